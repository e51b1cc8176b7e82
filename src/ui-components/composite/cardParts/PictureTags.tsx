/*
 * Small labels and pills drawn over course images: live marks, times, durations and item counts.
 * They hold no state and take their look from one shared style table, where later entries in a
 * style array override earlier ones. DurationTag and Centred position themselves absolutely, so
 * they need the image's container as their direct parent; the others are placed by the caller's
 * style or by a wrapper such as Centred.
 */
import { getTimeFormat } from '@kovani/app/utils/durations';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { type GlyphNames, Icon } from '../../icons/Icon';
import { KvText, KvView, THEME_CONSTANTS as T } from '../../primitives/KvPrimitives';

// Images look the same in both themes, so these overlays use fixed colours.

interface LiveTagProps {
  /** The small variants are for small thumbnails; the box has no dot. */
  readonly look?: 'pill' | 'smallPill' | 'smallBox';
  readonly style?: StyleProp<ViewStyle>;
}

export function LiveTag({ look = 'pill', style }: LiveTagProps) {
  // The value of look is itself a key of STYLES, so a new variant needs an entry of the same name
  // there. Only "pill" has a fixed height; the small ones are as tall as their text.
  return (
    <KvView style={[STYLES.tag, STYLES.red, STYLES[look], style]}>
      {look !== 'smallBox' && <KvView style={STYLES.dot} />}
      <KvText style={[STYLES.text, STYLES.bold, look !== 'pill' && STYLES.smallText]}>LIVE</KvText>
    </KvView>
  );
}

interface PictureTagProps {
  readonly icon?: KvGlyph;
  readonly text: string;
  readonly style?: StyleProp<ViewStyle>;
}

/** A dark pill, e.g. for a start time or a viewer count. */
export function PictureTag({ icon, text, style }: PictureTagProps) {
  // Shares the "pill" shape with the default LiveTag, so the two have equal height when placed
  // next to each other.
  return (
    <KvView style={[STYLES.tag, STYLES.pill, STYLES.dark, style]}>
      {icon && <Icon kvIcon name={icon} size="tiny" color="white_pure" />}
      <KvText style={STYLES.text}>{text}</KvText>
    </KvView>
  );
}

/** Course duration, in the corner of its thumbnail. */
export function DurationTag({ seconds, radius }: { readonly seconds: number; readonly radius: number }) {
  // An unknown or empty duration, given as 0, shows no tag at all.
  if (seconds <= 0) return null;
  // The bottom right corner follows the rounding of the thumbnail, and the opposite one mirrors
  // it; the two corners on the image's edges stay square.
  const corners = { borderTopLeftRadius: radius, borderBottomRightRadius: radius };
  return (
    <KvView style={[STYLES.duration, corners]}>
      <KvText style={[STYLES.text, STYLES.plain]}>{getTimeFormat(seconds)}</KvText>
    </KvView>
  );
}

interface CountPillProps {
  readonly text: string;
  readonly color?: string;
  /**
   * A set of icon props that is spread onto Icon, unlike the single glyph name that PictureTag
   * takes.
   */
  readonly icon?: GlyphNames<'name'>;
  readonly style?: StyleProp<ViewStyle>;
}

/** An item count in the centre of a large thumbnail. */
export function CountPill({
  text,
  color = T.COLOR_THUMBNAIL_PLAY_BACKGROUND_COLOR,
  icon,
  style,
}: CountPillProps) {
  // The size and colour come after the spread, so the icon's props can't change them. An empty
  // text is left out entirely, which gives a pill with only an icon and no gap beside it.
  return (
    <KvView style={[STYLES.count, { backgroundColor: color }, style]}>
      {icon && <Icon {...icon} size="mid_save" color="white_pure" />}
      {text !== '' && <KvText style={STYLES.countText}>{text}</KvText>}
    </KvView>
  );
}

/** Centres its children over the parent. */
export const Centred = ({ children }: { readonly children: ReactNode }) => (
  <KvView style={STYLES.centred}>{children}</KvView>
);

/**
 * Order matters where these are combined: "bold", "plain" and "smallText" override parts of "text"
 * and must come after it. The dot's radius is half its side, 3 of 6, which makes it a circle.
 */
const STYLES = {
  tag: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_MINIMUM },
  pill: {
    height: scaledSize(20),
    paddingHorizontal: T.SPACING_TINY,
    borderRadius: T.BORDER_RADIUS_ROUND,
  },
  smallPill: { paddingHorizontal: scaledSize(6), borderRadius: T.BORDER_RADIUS_ROUND },
  smallBox: { paddingHorizontal: T.SPACING_MINIMUM, borderRadius: T.BORDER_RADIUS_MINIMUM },
  red: { backgroundColor: T.COLOR_ERROR },
  dark: { backgroundColor: 'rgba(0, 0, 0, 0.6)' },
  dot: {
    width: scaledSize(6),
    height: scaledSize(6),
    borderRadius: scaledSize(3),
    backgroundColor: T.COLOR_WHITE,
  },
  text: {
    color: T.COLOR_WHITE,
    fontFamily: T.AVERTA_FONT_SEMI_BOLD,
    fontSize: T.fontSize11,
    lineHeight: scaledSize(13),
  },
  plain: { fontFamily: T.AVERTA_FONT_NORMAL },
  bold: { fontFamily: T.AVERTA_FONT_BOLD },
  smallText: { fontSize: T.fontSize10 },
  duration: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    paddingHorizontal: T.SPACING_MINIMUM,
    paddingVertical: T.SPACING_DWARF,
    backgroundColor: T.new_grey,
  },
  count: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: T.SPACING_MINIMUM,
    height: scaledSize(36),
    paddingHorizontal: T.SPACING_SMALL,
    borderRadius: T.COURSE_PLAY_BORDER_RADIUS,
  },
  countText: { color: T.COLOR_WHITE, fontFamily: T.AVERTA_FONT_SEMI_BOLD, fontSize: T.P_SIZE },
  centred: {
    position: 'absolute',
    top: 0,
    right: 0,
    bottom: 0,
    left: 0,
    alignItems: 'center',
    justifyContent: 'center',
  },
} as const;
