import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

type Range = readonly [from: number, to: number];

/** Define it as a constant: a new object counts as a new animation. */
export interface Movement {
  readonly milliseconds: number;
  readonly opacity: Range;
  readonly scale?: Range;
  /** Loops while the view is mounted. */
  readonly repeats?: boolean;
}

export interface MotionProps {
  readonly movement: Movement;
  readonly style?: StyleProp<ViewStyle>;
  readonly children?: ReactNode;
}
