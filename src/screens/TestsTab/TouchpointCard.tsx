import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { LoadableImage } from '@kovani/app/ui-components/images/LoadableImage';
import {
  type EventProps,
  type KvAnimated,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, Span } from '@kovani/app/ui-components/primitives/texts';
import { Shimmer } from '@kovani/app/ui-components/status/Shimmer';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { StyleProp, ViewStyle } from 'react-native';

interface ImageCardProps extends EventProps {
  readonly title?: string;
  readonly iconUrl?: string;
  readonly onPress?: () => void;
  readonly style?: StyleProp<ViewStyle>;
  readonly iconStyle?: StyleProp<ViewStyle>;
  readonly showFeatureUpdateDot?: boolean;
  /** Renders a placeholder. */
  readonly dummy?: boolean;
  readonly shimmerPosition?: KvAnimated.Value;
}

interface Props extends ImageCardProps {
  readonly subTitle?: string;
  /** Puts the icon on the left and adds a chevron. */
  readonly isExpEnabled?: boolean;
}

const bar = (width: number, height: number) => ({
  width: scaledSize(width),
  height,
  borderRadius: T.BORDER_RADIUS,
});

/** A full-width card that leads to another feature. */
export function TouchpointCard(props: Props) {
  const {
    title,
    subTitle,
    iconUrl,
    iconStyle,
    style,
    dummy,
    shimmerPosition,
    isExpEnabled,
    showFeatureUpdateDot,
    ...press
  } = props;
  const styles = sheets(useKvTheme());
  const look = [styles.card, styles.wide, !isExpEnabled && styles.reversed, style];
  if (dummy) {
    return (
      <KvView style={look}>
        <Shimmer shimmerPosition={shimmerPosition} style={[styles.icon, styles.rounded]} />
        <KvView style={styles.texts}>
          <Shimmer shimmerPosition={shimmerPosition} style={bar(68, T.SPACING_MEDIUM)} />
          <Shimmer shimmerPosition={shimmerPosition} style={bar(157, T.SPACING_SMALL)} />
          <Shimmer shimmerPosition={shimmerPosition} style={bar(200, T.SPACING_SMALL)} />
        </KvView>
      </KvView>
    );
  }
  return (
    <KvTouchable {...press} style={look}>
      <LoadableImage source={{ uri: iconUrl }} resizeMode="contain" style={[styles.icon, iconStyle]} />
      <KvView style={styles.texts}>
        <KvView style={styles.line}>
          <H3 text={title} numberOfLines={1} style={styles.title} />
          {isExpEnabled && showFeatureUpdateDot && <KvView style={styles.dot} />}
          {isExpEnabled && <Icon kvIcon name="chevron2_right" color="secondary_v1" size="mid_save" />}
        </KvView>
        <Span text={subTitle} numberOfLines={2} />
      </KvView>
    </KvTouchable>
  );
}

/** Two of these fit side by side. */
export function TouchpointImageCard({
  title,
  iconUrl,
  iconStyle,
  style,
  dummy,
  shimmerPosition,
  showFeatureUpdateDot,
  ...press
}: ImageCardProps) {
  const styles = sheets(useKvTheme());
  if (dummy) {
    return (
      <KvView style={[styles.card, styles.half, style]}>
        <Shimmer shimmerPosition={shimmerPosition} style={styles.smallIcon} />
        <Shimmer shimmerPosition={shimmerPosition} style={bar(68, T.SPACING_MEDIUM)} />
      </KvView>
    );
  }
  return (
    <KvTouchable {...press} style={[styles.card, styles.half, style]}>
      <LoadableImage source={{ uri: iconUrl }} resizeMode="contain" style={[styles.smallIcon, iconStyle]} />
      <H3 text={title} numberOfLines={1} style={styles.title} />
      {showFeatureUpdateDot && <KvView style={styles.dot} />}
    </KvTouchable>
  );
}

const WIDTH = T.SCREEN_WIDTH - 2 * T.SPACING_SMALL;

const sheets = themedSheets((colors) => ({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    padding: T.SPACING_SMALL,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS_BIG,
    borderColor: colors.divider,
    backgroundColor: colors.cardBg,
  },
  wide: { width: WIDTH, alignSelf: 'center' },
  half: { width: (WIDTH - T.SPACING_MID) / 2 },
  reversed: { flexDirection: 'row-reverse' },
  texts: { flex: 1, gap: T.SPACING_MINIMUM },
  line: { flexDirection: 'row', alignItems: 'center' },
  title: { flex: 1 },
  icon: { width: T.SPACING_XXXLARGE, height: T.SPACING_XXXLARGE },
  rounded: { borderRadius: 12 },
  smallIcon: { width: T.SPACING_LARGE, height: T.SPACING_LARGE },
  dot: { width: T.DOT_WIDTH, height: T.DOT_HEIGHT, borderRadius: T.DOT_WIDTH, backgroundColor: colors.error },
}));
