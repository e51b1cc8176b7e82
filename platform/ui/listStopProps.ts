import type { ComponentProps } from 'react';
import type { View } from 'react-native';

export interface ListStopProps extends ComponentProps<typeof View> {
  /** The list's name for screen readers. */
  readonly label: string;
}
