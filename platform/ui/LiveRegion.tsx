import type { ComponentProps } from 'react';
import { View } from 'react-native';

/**
 * Has screen readers announce what appears or changes in it unasked, once they have finished speaking. Keep clocks
 * and counts out of it, which would be read at each change.
 */
export function LiveRegion(props: ComponentProps<typeof View>) {
  // Browsers announce a region that appears together with its text only if it is an alert, and Android only one that
  // isn't flattened.
  return <View {...props} role="alert" aria-live="polite" collapsable={false} />;
}
