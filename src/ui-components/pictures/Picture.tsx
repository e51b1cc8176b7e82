/*
 * Puts a named illustration on a round backdrop at the requested size. The name picks a component
 * from one table, and that component supplies just the shapes; the `Svg` element, its coordinates
 * and the backdrop come from here.
 */
import { memo } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import Svg, { Circle } from 'react-native-svg';
import { KvView } from '../primitives/KvPrimitives';
import * as nothingHere from './emptyStates';
import * as learning from './learning';
import * as moments from './moments';
import { usePictureColors } from './pictureColors';

/** The built-in illustrations, by name. */
const PICTURES = {
  emptyList: nothingHere.EmptyList,
  emptyLibrary: nothingHere.EmptyLibrary,
  noClasses: nothingHere.NoClasses,
  noInternet: nothingHere.NoInternet,
  noResults: nothingHere.NoResults,
  serverError: nothingHere.ServerError,

  liveClass: learning.LiveClass,
  notes: learning.Notes,
  practice: learning.Practice,
  syllabus: learning.Syllabus,
  test: learning.Test,
  addToPlan: learning.AddToPlan,
  addedToPlan: learning.AddedToPlan,

  appUpdate: moments.AppUpdate,
  celebration: moments.Celebration,
  gift: moments.Gift,
  locked: moments.Locked,
} as const;

/**
 * Follows the table's keys, so a new entry becomes a valid name without further changes.
 */
export type PictureName = keyof typeof PICTURES;

interface Props {
  readonly name: PictureName;
  /** Width and height. */
  readonly size?: number;
  /**
   * Applied after `size`, so a width given here changes the outer view but not the drawing inside
   * it.
   */
  readonly style?: StyleProp<ViewStyle>;
}

/** A built-in illustration. Hidden from screen readers, since the adjacent text says the same. */
export const Picture = memo(function Picture({ name, size = 160, style }: Props) {
  const { background } = usePictureColors();
  // Drawings use 160 units whatever the size: at `size` 80, one unit is half a point.
  const Drawing = PICTURES[name];
  return (
    <KvView aria-hidden style={[{ width: size, height: size }, style]}>
      <Svg width={size} height={size} viewBox="0 0 160 160">
        <Circle cx={80} cy={80} r={64} fill={background} />
        <Drawing />
      </Svg>
    </KvView>
  );
});
