/*
 * Shows a card at the bottom of a modal, with a small triangle below it that points at one tab of
 * the bar. The triangle's place is worked out from the number of tabs, as a percentage of the full
 * width, so no tab is measured. The component holds no state; visibility and presses belong to the
 * parent.
 */
import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { StyleProp, ViewStyle } from 'react-native';
import { Icon } from '../../icons/Icon';
import { LoadableImage } from '../../images/LoadableImage';
import { CustomModal } from '../../overlays/CustomModal';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '../../primitives/KvPrimitives';
import { H2, P } from '../../primitives/texts';

interface Props {
  readonly showModal: boolean;
  readonly handleModalClose: () => void;
  readonly title: string;
  readonly subTitle: string;
  readonly imageUrl: string;
  /**
   * Laid over the default square of 36 scaled units.
   */
  readonly imageStyle?: StyleProp<ViewStyle>;
  readonly iconName?: KvGlyph;
  /**
   * Removes the icon together with its press area, so `onActionPress` can't be reached then.
   */
  readonly hideActionIcon?: boolean;
  /**
   * For a press on the card; the icon inside it has `onActionPress`.
   */
  readonly onPress?: () => void;
  readonly onActionPress?: () => void;
  readonly tabsCount: number;
  /** Index of the tab that it points at. */
  readonly trianglePosition: number;
}

/** A card just above the bottom bar that points at one of its tabs. */
export function TouchpointTooltipModalCard(props: Props) {
  const { iconName = 'arrow-forward', tabsCount, trianglePosition } = props;
  const styles = sheets(useKvTheme());
  // Width of one tab in percent, which assumes that the tabs are equally wide. With 4 tabs and
  // position 2, the slot is 25% wide and starts at 50%, so the triangle's tip is at 62.5%. A
  // position outside the tabs, such as -1, draws no triangle. That check also covers 0 tabs, where
  // this value is Infinity.
  const slot = 100 / tabsCount;
  return (
    <CustomModal
      showModal={props.showModal}
      handleModalClose={props.handleModalClose}
      animationType="fade"
      outerWrapperStyle={styles.layer}
      innerWrapperStyle={styles.content}
    >
      <KvTouchable role="link" style={styles.card} onPress={props.onPress}>
        <KvView style={styles.row}>
          <LoadableImage source={{ uri: props.imageUrl }} style={[styles.image, props.imageStyle]} />
          {!props.hideActionIcon && (
            <KvTouchable aria-label={`Open ${props.title}`} onPress={props.onActionPress}>
              <Icon kvIcon name={iconName} color="heading" />
            </KvTouchable>
          )}
        </KvView>
        <H2 text={props.title} />
        <P text={props.subTitle} />
      </KvTouchable>
      {trianglePosition >= 0 && trianglePosition < tabsCount && (
        <KvView style={[styles.slot, { width: `${slot}%`, marginLeft: `${slot * trianglePosition}%` }]}>
          <KvView style={styles.triangle} />
        </KvView>
      )}
    </CustomModal>
  );
}

/**
 * `content` has the full width and no padding because the slot's percentages are measured against
 * it; the card brings its own margins. The triangle is a view without content whose top border
 * alone is coloured, so it points down. It shares the card's background colour so that both look
 * like one shape.
 */
const sheets = themedSheets((colors) => ({
  layer: { justifyContent: 'flex-end', paddingBottom: T.SPACING_XXLARGE },
  content: { width: '100%', padding: 0, alignItems: 'stretch', backgroundColor: 'transparent' },
  card: {
    marginHorizontal: T.SPACING_SMALL,
    padding: T.SPACING_SMALL,
    gap: T.SPACING_TINY,
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: colors.cardBg,
  },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  image: { width: scaledSize(36), height: scaledSize(36) },
  slot: { alignItems: 'center' },
  triangle: {
    borderTopWidth: T.TOOL_TIP_TRIANGLE_HEIGHT,
    borderLeftWidth: T.TOOL_TIP_TRIANGLE_WIDTH / 2,
    borderRightWidth: T.TOOL_TIP_TRIANGLE_WIDTH / 2,
    borderColor: 'transparent',
    borderTopColor: colors.cardBg,
  },
}));
