import type { ComponentProps } from 'react';
import { Platform, View } from 'react-native';

/**
 * Browsers announce a region that appears together with its text only if it is an alert. On Android, a view with a role
 * repeats the texts in it: TalkBack would stop at the region, and then at each text again.
 */
const role = Platform.OS === 'web' ? 'alert' : undefined;

/**
 * Has screen readers announce what appears or changes in it unasked, once they have finished speaking. Keep clocks
 * and counts out of it, which would be read at each change.
 */
export function LiveRegion(props: ComponentProps<typeof View>) {
  // Android announces nothing of a view that it has flattened.
  return <View {...props} role={role} aria-live="polite" collapsable={false} />;
}
