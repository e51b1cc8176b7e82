/*
 * Holds the parts that illustrations are put together from. They return SVG elements without an
 * `Svg` around them, so the caller supplies it. Movable parts are drawn around the point 0, 0 and
 * shifted by a `G`, while `Phone` and `Calendar` have fixed coordinates centred on x = 80. Each
 * part but `Star` reads the theme's colours itself.
 */
import type { ReactNode } from 'react';
import { Circle, G, Path, Rect } from 'react-native-svg';
import { usePictureColors } from './pictureColors';

/** Width of the background-coloured outline that separates overlapping shapes. */
export const GAP = 8;

/**
 * Drawn around 0, 0, so that the badge's `G` can move a sign together with its circles.
 */
const SIGNS = {
  cross: 'M-5 -5l10 10M5 -5l-10 10',
  plus: 'M-6.5 0h13M0 -6.5v13',
  check: 'M-6.5 0.5l4.5 4.5l8.5 -9',
} as const;

/** A round badge at the lower right of an illustration. */
export function Badge({ sign, color }: { readonly sign: keyof typeof SIGNS; readonly color: string }) {
  const colors = usePictureColors();
  // A stroke lies half inside its circle, so the first one covers radius 12 to 20. The second
  // circle paints over the inner half and leaves a ring of `GAP` / 2 = 4 around the full badge.
  return (
    <G x={114} y={112}>
      <Circle r={16} fill={color} stroke={colors.background} strokeWidth={GAP} />
      <Circle r={16} fill={color} />
      <Path
        d={SIGNS[sign]}
        fill="none"
        stroke={colors.sign}
        strokeWidth={4}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </G>
  );
}

interface WritingProps {
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly color?: string;
}

/** A bar that represents a line of text. */
export function Writing({ color, ...place }: WritingProps) {
  const { line } = usePictureColors();
  return <Rect {...place} height={5} rx={2.5} fill={color ?? line} />;
}

/**
 * Children are drawn last, on top of the paper. Nothing clips them, so they must stay within the
 * screen: x from 57 to 103 and y from 33 to 127.
 */
export function Phone({ children }: { readonly children: ReactNode }) {
  const { ink, paper } = usePictureColors();
  return (
    <>
      <Rect x={51} y={26} width={58} height={108} rx={12} fill={ink} />
      <Rect x={57} y={33} width={46} height={94} rx={6} fill={paper} />
      {children}
    </>
  );
}

/**
 * The days are 17 apart, from 51 to 102 + 8 = 110 on a sheet that spans 38 to 122. Each row is an
 * array of its own, so `x` is enough as a key.
 */
export function Calendar() {
  const { paper, green, ink, line } = usePictureColors();
  return (
    <>
      <Rect x={38} y={42} width={84} height={78} rx={10} fill={paper} />
      <Path d="M38 64v-12a10 10 0 0 1 10 -10h64a10 10 0 0 1 10 10v12z" fill={green} />
      <Rect x={55} y={33} width={7} height={18} rx={3.5} fill={ink} />
      <Rect x={98} y={33} width={7} height={18} rx={3.5} fill={ink} />
      {[75, 89, 103].map((y) =>
        [51, 68, 85, 102].map((x) => <Rect key={x} x={x} y={y} width={8} height={7} rx={2} fill={line} />),
      )}
    </>
  );
}

interface StarProps {
  readonly x: number;
  readonly y: number;
  readonly scale?: number;
  readonly color: string;
}

/**
 * `x`, `y` and `scale` go to the group, which therefore scales the star about its own middle.
 */
export const Star = ({ color, ...place }: StarProps) => (
  <G {...place}>
    <Path
      d="M0 -14l4.3 8.7l9.6 1.4l-7 6.8l1.700 9.600l-8.600 -4.600l-8.600 4.600l1.700 -9.600l-7 -6.800l9.600 -1.400z"
      fill={color}
    />
  </G>
);

/** A pencil with its tip at the given point. */
export function Pencil(tip: { readonly x: number; readonly y: number }) {
  // Drawn upright with the tip at 0, 0, so the rotation turns it about the tip, which stays at the
  // given point. The outline in the background colour has to come first, under the pencil.
  const { background, paper, ink, orange, orangeShade } = usePictureColors();
  return (
    <G {...tip} rotation={40}>
      <Path
        d="M0 0l-8 -16v-42a5 5 0 0 1 5 -5h6a5 5 0 0 1 5 5v42z"
        fill={background}
        stroke={background}
        strokeWidth={GAP}
        strokeLinejoin="round"
      />
      <Path d="M0 0l-8 -16h16z" fill={paper} />
      <Path d="M0 0l-3.500 -7h7z" fill={ink} />
      <Rect x={-8} y={-54} width={8} height={38} fill={orange} />
      <Rect y={-54} width={8} height={38} fill={orangeShade} />
      <Path d="M-8 -54v-4a5 5 0 0 1 5 -5h6a5 5 0 0 1 5 5v4z" fill={ink} />
    </G>
  );
}
