/*
 * Draws a small pressable chip with an optional icon, a title and either a count or a selected
 * look. One set of props drives both uses: isSortCard drops the count, makes the title semi-bold
 * and lets isSelected fill the chip, while a topic chip ignores isSelected. Both render methods
 * take their styles from sheets, called with the theme in the props. The id is handed back on
 * press, so one handler can serve many chips.
 */
import { ContentCard } from '@kovani/app/ui-components/composite/cards/ContentCard';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import type { MaterialGlyph } from '@kovani/app/ui-components/icons/iconSets';
import { circle } from '@kovani/app/ui-components/primitives/circle';
import {
  KvText,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  themedSheets,
  withKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { LayoutChangeEvent, StyleProp, ViewStyle } from 'react-native';

interface Props extends ThemedProps {
  readonly id?: string;
  readonly title?: string;
  /** The number of courses. */
  readonly subTitle?: number;
  /** Renders as a sort option, filled when selected. */
  readonly isSortCard?: boolean;
  readonly isSelected?: boolean;
  readonly materialIconName?: MaterialGlyph;
  /** Shows a "new" dot on the icon. */
  readonly showDot?: boolean;
  readonly onPress?: (id?: string) => void;
  readonly onLayout?: (event: LayoutChangeEvent) => void;
  readonly style?: StyleProp<ViewStyle>;
}

class TopicAndSortCardView extends ContentCard<Props> {
  /**
   * The name has to match the method that ContentCard declares, since override makes a mismatch a
   * compile error.
   */
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'new_list_card', 'Component Name': 'TopicAndSortCard' };
  }

  /**
   * An arrow field stays bound to the instance when it is passed on as a bare handler. It reads
   * the props at press time, so a changed id or onPress is picked up.
   */
  private readonly press = () => this.props.onPress?.(this.props.id);

  override render() {
    const { theme, title, subTitle, isSortCard, isSelected, materialIconName, onLayout, style } = this.props;
    const styles = sheets(theme);
    const isFilled = isSortCard && isSelected;
    // The count is compared with undefined instead of tested for truth, so a topic with 0 courses
    // still shows 0. The caller's style comes last in the array and can therefore override the
    // chip's own values, the fill included.
    return (
      <KvTouchable
        accessibilityState={isSortCard ? { selected: isSelected } : undefined}
        onPress={this.press}
        onLayout={onLayout}
        hitSlop={T.SPACING_TINY}
        style={[styles.chip, isFilled && styles.filled, style]}
      >
        {materialIconName && this.renderIcon(materialIconName)}
        <KvText style={[styles.title, isSortCard && styles.choice, isFilled && styles.chosen]}>
          {title}
        </KvText>
        {!isSortCard && subTitle !== undefined && (
          <KvText numberOfLines={1} ellipsizeMode="tail" style={styles.count}>
            {subTitle}
          </KvText>
        )}
      </KvTouchable>
    );
  }

  /**
   * The dot is two circles: a rim of 10 in the card's background colour and a dot of 6 centred in
   * it. That leaves a ring of (10 - 6) / 2 = 2 before scaling, which sets the dot apart from the
   * icon beneath.
   */
  private renderIcon(name: MaterialGlyph) {
    const styles = sheets(this.props.theme);
    return (
      <KvView>
        <Icon name={name} size="mid" color="heading" />
        {this.props.showDot && (
          <KvView style={styles.dotRim}>
            <KvView style={styles.dot} />
          </KvView>
        )}
      </KvView>
    );
  }
}

/**
 * The text styles are layered: choice changes only the font of title, and chosen only its colour.
 * The negative offsets of dotRim push it past the icon's top right corner.
 */
const sheets = themedSheets((colors) => ({
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: T.SPACING_MINIMUM,
    height: 32,
    paddingHorizontal: T.SPACING_XSMALL,
    borderRadius: T.BORDER_RADIUS,
    backgroundColor: colors.cardBg,
  },
  filled: { backgroundColor: colors.success },
  title: { color: colors.heading, fontFamily: T.AVERTA_FONT_NORMAL, fontSize: T.P_SIZE, textAlign: 'center' },
  choice: { fontFamily: T.AVERTA_FONT_SEMI_BOLD },
  chosen: { color: colors.onAccent },
  count: { color: colors.textSecondary, fontFamily: T.AVERTA_FONT_NORMAL, fontSize: T.SPAN_SIZE },
  dotRim: {
    ...circle(scaledSize(10)),
    position: 'absolute',
    top: -scaledSize(2),
    right: -scaledSize(2),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.cardBg,
  },
  dot: { ...circle(scaledSize(6)), backgroundColor: colors.orange },
}));

/** A row for a topic and its course count, or for a sort option. */
export const TopicAndSortCard = withKvTheme(TopicAndSortCardView);
