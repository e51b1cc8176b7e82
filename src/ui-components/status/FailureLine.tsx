import { LiveRegion } from '@kovani/platform/ui/LiveRegion';
import type { StyleProp, TextStyle } from 'react-native';
import { useKvTheme } from '../primitives/KvPrimitives';
import { P } from '../primitives/texts';
import { useFailureMessage } from './useFailureMessage';

/** Says why a request failed, beside the button that sends it again. Unmount it meanwhile. */
export function FailureLine({ style }: { readonly style?: StyleProp<TextStyle> }) {
  const { colors } = useKvTheme();
  return (
    <LiveRegion>
      <P text={useFailureMessage()} style={[{ color: colors.error }, style]} />
    </LiveRegion>
  );
}
