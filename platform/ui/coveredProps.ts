import type { ComponentProps } from 'react';
import type { View } from 'react-native';

export interface CoveredProps extends ComponentProps<typeof View> {
  readonly isCovered: boolean;
}
