/*
 * Props shared by the phone and browser versions of the host view.
 */
import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { UnknownRecord } from '../read';

export interface HostViewProps {
  readonly name: 'KvBatchGroupCardManager' | 'KvTopicImage';
  /**
   * Spread onto the native view as separate props, so the keys must be the prop names it expects.
   */
  readonly properties: UnknownRecord;
  readonly onClick?: (event: UnknownRecord) => void;
  readonly style?: StyleProp<ViewStyle>;
  /** Rendered where the host has no such view. */
  readonly fallback: ReactNode;
}
