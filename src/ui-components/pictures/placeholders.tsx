/*
 * Draws the pictures that stand where a photo is absent. `Cover` lays one `Svg` over its parent
 * and hides it from screen readers; the two exported components give it a view box and their
 * shapes. Each starts with a rectangle as large as its view box, so that the background reaches
 * every edge.
 */
import type { ReactNode } from 'react';
import Svg, { Circle, G, Path, Rect } from 'react-native-svg';
import { KvStyleSheet, KvView } from '../primitives/KvPrimitives';
import { usePictureColors } from './pictureColors';

/** Fills its container and crops the overflow, like `resizeMode="cover"`. */
function Cover({ viewBox, children }: { readonly viewBox: string; readonly children: ReactNode }) {
  // `slice` scales by the larger ratio: a view box of 80 by 80 in a container of 160 by 90 grows
  // to 160 by 160, and 35 are cut off at the top and at the bottom.
  return (
    <KvView aria-hidden style={KvStyleSheet.absoluteFill}>
      <Svg width="100%" height="100%" viewBox={viewBox} preserveAspectRatio="xMidYMid slice">
        {children}
      </Svg>
    </KvView>
  );
}

/** Placeholder for an educator or learner without a photo. */
export function PersonPlaceholder() {
  const { background, green } = usePictureColors();
  // The head ends at y = 31 + 14 = 45 and the shoulders begin at 80 - 28 = 52, which leaves a gap
  // of 7.
  return (
    <Cover viewBox="0 0 80 80">
      <Rect width={80} height={80} fill={background} />
      <G fill={green} opacity={0.5}>
        <Circle cx={40} cy={31} r={14} />
        <Path d="M12 80a28 28 0 0 1 56 0z" />
      </G>
    </Cover>
  );
}

/** Placeholder for a course image that is loading or missing. */
export function CoursePlaceholder() {
  const { background, paper, line, green, orange } = usePictureColors();
  // Used twice: the green copy's stroke of 13 sticks out by 6.5 around the paper and so becomes
  // the book's cover.
  const pages =
    'M160 65c-14 -11 -34 -13 -54 -10v68c20 -3 40 -1 54 10c14 -11 34 -13 54 -10v-68c-20 -3 -40 -1 -54 10z';
  return (
    <Cover viewBox="0 0 320 180">
      <Rect width={320} height={180} fill={background} />
      <G fill={green} opacity={0.12}>
        <Circle cx={296} cy={14} r={62} />
        <Circle cx={20} cy={172} r={74} />
      </G>
      <G y={4}>
        <Path d={pages} fill={green} stroke={green} strokeWidth={13} strokeLinejoin="round" />
      </G>
      <Path d={pages} fill={paper} />
      <G fill="none" stroke={line} strokeWidth={5} strokeLinecap="round">
        <Path d="M160 68v61" strokeWidth={3} />
        <Path d="M118 71c10 -1 20 0 29 4M118 85c10 -1 20 0 29 4M118 99c10 -1 20 0 29 4" />
        <Path d="M173 89c9 -4 19 -5 29 -4M173 103c9 -4 19 -5 29 -4" />
      </G>
      <Path d="M184 54v25l7 -6l7 6v-25.500c-4 -0.300 -10 0 -14 0.500z" fill={orange} />
    </Cover>
  );
}
