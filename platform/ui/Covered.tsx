import { View } from 'react-native';
import type { CoveredProps } from './coveredProps';

/**
 * Holds what a sheet or dialog covers, if that is drawn in the same window rather than as a modal. While it is
 * covered, screen readers don't reach it.
 */
export function Covered({ isCovered, ...view }: CoveredProps) {
  return <View {...view} aria-hidden={isCovered} collapsable={false} />;
}
