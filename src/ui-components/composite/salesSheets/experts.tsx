/*
 * Draws two people with headsets as one SVG picture. Each figure is drawn around its own origin at
 * the bottom centre, with negative y going up, and its group then moves and scales it into place.
 * Shapes are painted in order, so later ones cover earlier ones.
 */
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import Svg, { Circle, G, Path, Rect } from 'react-native-svg';
import { usePictureColors } from '../../pictures/pictureColors';

/**
 * Fixed, unlike the other colours, which come from `usePictureColors`.
 */
const HAIR = '#5E4334';

interface ExpertProps {
  readonly x: number;
  readonly y: number;
  /**
   * Grows the figure from its origin, so the shoulders stay on `y`. They span 68 units, which a
   * scale of 1.35 makes about 92.
   */
  readonly scale?: number;
  readonly shirt: string;
  readonly hair: 'short' | 'long';
}

/** A person with a headset, whose shoulders end at the given point. */
function Expert({ shirt, hair, ...place }: ExpertProps) {
  const { orange, green } = usePictureColors();
  return (
    <G {...place}>
      {hair === 'long' && (
        <Path d="M-20 -62a20 21 0 0 1 40 0v24a7 7 0 0 1 -7 7h-26a7 7 0 0 1 -7 -7z" fill={HAIR} />
      )}
      <Path d="M-34 0v-4a24 24 0 0 1 24 -24h20a24 24 0 0 1 24 24v4z" fill={shirt} />
      <Path d="M-8 -38h16v12a8 8 0 0 1 -16 0z" fill={orange} />
      <Circle cx={0} cy={-54} r={16} fill={orange} />
      <Path d="M-17 -54c-2 -24 36 -26 34 0c-4 -3 -6 -7 -7 -11c-8 5 -17 6 -22 5c-1 3 -3 5 -5 6z" fill={HAIR} />
      <Path d="M-18 -54a18 19 0 0 1 36 0" fill="none" stroke={green} strokeWidth={3.5} />
      <Rect x={-21} y={-57} width={7} height={12} rx={3.5} fill={green} />
      <Rect x={14} y={-57} width={7} height={12} rx={3.5} fill={green} />
      <Path
        d="M17.5 -46c0 6 -4 8.5 -10 8.5"
        fill="none"
        stroke={green}
        strokeWidth={2.5}
        strokeLinecap="round"
      />
    </G>
  );
}

/** Two counsellors in the lower right corner of a sheet. */
export function CounsellorsPicture() {
  // The circle reaches past the right and bottom edges (102 + 92 = 194 of 170) and is cut off
  // there. The figures overlap, so the second one stands in front.
  const { background, green, orange } = usePictureColors();
  return (
    <Svg aria-hidden width={scaledSize(170)} height={scaledSize(140)} viewBox="0 0 170 140">
      <Circle cx={102} cy={112} r={92} fill={background} />
      <Expert x={128} y={140} scale={1.2} shirt={orange} hair="short" />
      <Expert x={72} y={140} scale={1.35} shirt={green} hair="long" />
    </Svg>
  );
}
