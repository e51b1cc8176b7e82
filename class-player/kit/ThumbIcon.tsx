/*
 * Draws a thumb, up or down, in one colour, as an outline or filled.
 */
import Svg, { Path } from 'react-native-svg';

/**
 * Drawn thumb up. Thumb down is the same path turned by 180 degrees around 12, 12, so the cuff
 * also moves from left to right.
 */
const THUMB =
  'M3.5 11h3v9h-3zM9 11l3.2-7c1.6 0 2.5 1.1 2.3 2.6L14 10h4.6a2 2 0 0 1 2 2.4l-1.2 6a2 2 0 0 1-2 1.6H9z';

interface Props {
  readonly isUp: boolean;
  readonly isFilled?: boolean;
  readonly size: number;
  readonly color: string;
}

export function ThumbIcon({ isUp, isFilled = false, size, color }: Props) {
  return (
    <Svg width={size} height={size} viewBox="0 0 24 24">
      <Path
        d={THUMB}
        transform={isUp ? undefined : 'rotate(180 12 12)'}
        fill={isFilled ? color : 'none'}
        stroke={color}
        strokeWidth={1.5}
        strokeLinejoin="round"
      />
    </Svg>
  );
}
