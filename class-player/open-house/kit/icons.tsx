/*
 * Supplies the line icons of the room and a few round badges. The line icons are SVG paths handed
 * to lineIcon, while the badges put an icon inside a Disc. Disc scales its own size, so callers
 * pass it plain numbers.
 */
import { lineIcon, MutedMicrophoneIcon, RaiseHandFilledIcon } from '@kovani/class-player/kit/callIcons';
import { circle } from '@kovani/class-player/kit/Illustration';
import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import type { ReactNode } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';

export const ChevronDownIcon = lineIcon('M6 9l6 6 6-6', { strokeWidth: 2.2 });
export const ShareArrowIcon = lineIcon('M14 4.5l7.5 7-7.5 7v-4c-5 0-8.5 1.5-11.5 5 .8-6 4-10.3 11.5-11z', {
  strokeWidth: 1.5,
});
/**
 * The arcs after the first person draw only the right half of a second head and shoulder, so that
 * person seems to stand behind.
 */
export const PeopleIcon = lineIcon(
  `${circle(9, 8, 3.5)}M2.5 20a6.5 6.5 0 0 1 13 0M16 4.8a3.5 3.5 0 0 1 0 6.4M18.5 14.5a6.5 6.5 0 0 1 3 5.5`,
);
export const ClockIcon = lineIcon(`${circle(12, 12, 10)}M12 6v6l4 2`, { strokeWidth: 2.2 });
export const LeaveRoomIcon = lineIcon('M13 4H6v16h7M11 12h10M17 8l4 4-4 4');
export const LeaveStageIcon = lineIcon('M3 9h5v5.5h5V20h8M13 4l7 7M20 5.5V11h-5.5');
export const ReactionIcon = lineIcon(
  'M2.5 8 5 6v9M8 8.5a2.5 2.5 0 0 1 5 0v4a2.5 2.5 0 0 1-5 0zM16 8.5a2.5 2.5 0 0 1 5 0v4a2.5 2.5 0 0 1-5 0zM4 19.5l17-1',
);
/**
 * The segments are only 0.01 long, so the dots get their size from strokeWidth and not from the
 * path.
 */
export const MoreIcon = lineIcon('M6 12h.01M12 12h.01M18 12h.01', { strokeWidth: 3 });
export const CheckIcon = lineIcon(`${circle(12, 12, 9.5)}M8 12.5l3 3 5-6`);
export const WarningIcon = lineIcon('M12 3.5 22 20H2zM12 10v4.5M12 17.3h.01', { strokeWidth: 1.5 });
/**
 * The last segment, from 4,3 to 21,21, is the slash across the signal arcs.
 */
export const NoInternetIcon = lineIcon(
  'M2 9a15 15 0 0 1 20 0M5.5 12.5a10 10 0 0 1 13 0M9 16a5 5 0 0 1 6 0M12 19.5h.01M4 3l17 18',
  { strokeWidth: 1.5 },
);
export const StarIcon = lineIcon('M12 3l2.8 5.8 6.2.9-4.5 4.4 1 6.3-5.5-3-5.5 3 1-6.3L3 9.7l6.2-.9z', {
  strokeWidth: 1.5,
});
export const SpeechIcon = lineIcon('M4 4h16v12h-9l-4.5 4v-4H4zM8 8.5h8M8 12h5', { strokeWidth: 1.5 });
export const RulesIcon = lineIcon('M12 3l8 3v6c0 4.5-3.3 7.7-8 9-4.7-1.3-8-4.5-8-9V6zM8.5 12l2.5 2.5 4.5-5', {
  strokeWidth: 1.5,
});

interface DiscProps extends Pick<ViewProps, 'style' | 'testID'> {
  readonly size: number;
  readonly color: string;
  readonly children?: ReactNode;
}

/** A filled circle with its content in the middle. */
export function Disc({ size, color, style, ...view }: DiscProps) {
  // One scaled number serves for width, height and radius, which keeps the shape round: a width of
  // 40 gets a radius of 20. The caller's style comes last in the array and so overrides these
  // values, while children pass through with the rest of the props.
  const width = moderateScale(size);
  return (
    <View
      {...view}
      style={[STYLES.disc, { width, height: width, borderRadius: width / 2, backgroundColor: color }, style]}
    />
  );
}

/**
 * The text colour fills the disc and the background colour draws the icon, so the badge inverts
 * with the theme. At size 20 the icon gets 14.
 */
export function MicOffIcon({ size }: { readonly size: number }) {
  const { NEW_TEXT_PRIMARY, BG_MAIN } = usePlayerTheme();
  return (
    <Disc size={size} color={NEW_TEXT_PRIMARY}>
      <MutedMicrophoneIcon size={size * 0.7} color={BG_MAIN} />
    </Disc>
  );
}

export function RaisedHandBadgeIcon({
  color,
  background,
}: {
  readonly color: string;
  readonly background: string;
}) {
  return (
    <Disc size={18} color={background}>
      <RaiseHandFilledIcon size={11} color={color} />
    </Disc>
  );
}

const STYLES = StyleSheet.create({ disc: { alignItems: 'center', justifyContent: 'center' } });
