import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

/** A value at the start and at the end. */
type Way = readonly [from: number, to: number];

/** Keep it in a constant: another object is another movement. */
export interface Movement {
  readonly milliseconds: number;
  readonly opacity: Way;
  readonly scale?: Way;
  /** Begins anew for as long as the view is drawn. */
  readonly repeats?: boolean;
}

export interface MotionProps {
  readonly movement: Movement;
  readonly style?: StyleProp<ViewStyle>;
  readonly children?: ReactNode;
}
