/*
 * Draws small line pictures from data. A drawing lists SVG paths with the names of theme colours,
 * `circle` and `box` build common path strings, and `Illustration` looks the colours up in the
 * current theme, so one drawing suits every theme.
 */
import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import type { PlayerTheme } from '@kovani/class-player/theme/themes';
import Svg, { Path } from 'react-native-svg';

/**
 * Leaves out the theme's keys that can't be used as a colour here.
 */
type Color = Exclude<keyof PlayerTheme, 'TYPE' | 'DS'>;

/** A line drawing on a 72 × 48 grid, in theme colours. */
export type Drawing = readonly { readonly d: string; readonly stroke?: Color; readonly fill?: Color }[];

/** The path of a circle. */
export const circle = (x: number, y: number, r: number) =>
  `M${x - r} ${y}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0`;

/** The path of a rectangle with rounded corners. */
export const box = (x: number, y: number, width: number, height: number, r = 3) =>
  `M${x + r} ${y}h${width - 2 * r}q${r} 0 ${r} ${r}v${height - 2 * r}q0 ${r} ${-r} ${r}h${2 * r - width}q${-r} 0 ${-r} ${-r}v${2 * r - height}q0 ${-r} ${r} ${-r}z`;

interface Props {
  readonly drawing: Drawing;
  /**
   * Before scaling. The width follows at 1.5 times the height, the ratio of the grid: 48 gives 72.
   */
  readonly height?: number;
}

export function Illustration({ drawing, height = 48 }: Props) {
  const theme = usePlayerTheme();
  // The path string serves as the key, so a drawing must not repeat one. A missing `fill` becomes
  // `none` because SVG would otherwise fill the shape with black.
  return (
    <Svg aria-hidden width={moderateScale(height * 1.5)} height={moderateScale(height)} viewBox="0 0 72 48">
      {drawing.map(({ d, stroke, fill }) => (
        <Path
          key={d}
          d={d}
          fill={fill ? theme[fill] : 'none'}
          stroke={stroke && theme[stroke]}
          strokeWidth={2}
          strokeLinecap="round"
          strokeLinejoin="round"
        />
      ))}
    </Svg>
  );
}
