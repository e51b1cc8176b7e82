/*
 * Builds the call and raised-hand icons from path strings. `lineIcon` fixes the outline and stroke
 * when the module loads and returns a component that takes size and colour at render. Call it
 * outside components: a call during render would make a new component type each time, and React
 * would remount the icon.
 */
import { moderateScale } from '@kovani/class-player/theme/scale';
import Svg, { Path } from 'react-native-svg';

export interface IconProps {
  /**
   * Before scaling; the icon passes it through `moderateScale`.
   */
  readonly size?: number;
  readonly color: string;
}

/** Makes an icon from an outline on a 24 × 24 grid. */
export function lineIcon(outline: string, { strokeWidth = 1.8, isFilled = false } = {}) {
  return function LineIcon({ size = 24, color }: IconProps) {
    return (
      <Svg width={moderateScale(size)} height={moderateScale(size)} viewBox="0 0 24 24">
        <Path
          d={outline}
          fill={isFilled ? color : 'none'}
          stroke={color}
          strokeWidth={strokeWidth}
          strokeLinecap="round"
          strokeLinejoin="round"
        />
      </Svg>
    );
  };
}

const MICROPHONE = 'M9 6a3 3 0 0 1 6 0v5a3 3 0 0 1-6 0zM5.5 11a6.5 6.5 0 0 0 13 0M12 17.5V21M9 21h6';
const PALM =
  'M8 14V5.5a1.5 1.5 0 0 1 3 0V4a1.5 1.5 0 0 1 3 0v1.5a1.5 1.5 0 0 1 3 0V8a1.5 1.5 0 0 1 3 0v7a6.5 6.5 0 0 1-11.8 3.8l-4-5.3a1.6 1.6 0 0 1 2.4-2z';
/**
 * Adds the lines between the fingers. The filled icon uses PALM alone, since lines in the fill's
 * own colour wouldn't show.
 */
const HAND = `${PALM}M11 5.5V11M14 5.5V11M17 8v3.5`;

export const MicrophoneIcon = lineIcon(MICROPHONE);
export const MutedMicrophoneIcon = lineIcon(`${MICROPHONE}M20 3 4 20`);
export const HangUpIcon = lineIcon(
  'M3 12.5c5-4.7 13-4.7 18 0l-2 2.8-3.5-1.3v-2.2a12 12 0 0 0-7 0V14L5 15.3z',
  { isFilled: true },
);
export const ConnectingDotsIcon = lineIcon('M4 12h.01M12 12h.01M20 12h.01', { strokeWidth: 4 });
export const OnCallIcon = lineIcon('M4 10v4M9.3 5v14M14.7 8v8M20 10.5v3', { strokeWidth: 2.6 });
export const RaiseHandEnabledIcon = lineIcon(HAND, { strokeWidth: 1.4 });
export const RaiseHandDisabledIcon = lineIcon(`${HAND}M3 3l18 18`, { strokeWidth: 1.4 });
export const RaiseHandFilledIcon = lineIcon(PALM, { isFilled: true });
