import { DEFAULT_FAILURE } from '@kovani/app/utils/failureTexts';
import { LiveRegion } from '@kovani/platform/ui/LiveRegion';
import type { StyleProp, TextStyle } from 'react-native';
import { useKvTheme } from '../primitives/KvPrimitives';
import { P } from '../primitives/texts';
import { useFailureReason } from './useFailureReason';

interface Props {
  readonly reason: string | undefined;
  readonly style?: StyleProp<TextStyle>;
}

/** Says why a request failed, beside the button that sends it again. Unmount it meanwhile. */
export function FailureLine({ reason = DEFAULT_FAILURE, style }: Props) {
  const { colors } = useKvTheme();
  return (
    <LiveRegion>
      <P text={useFailureReason(reason)} style={[{ color: colors.error }, style]} />
    </LiveRegion>
  );
}
