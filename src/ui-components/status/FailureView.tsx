import { CONNECTION_FAILURE } from '@kovani/app/utils/failureTexts';
import { onConnectivityChange } from '@kovani/platform/network/connectivity';
import { useEffect, useEffectEvent } from 'react';
import { Button } from '../controls/Button';
import { KvView, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';
import { H2, P } from '../primitives/texts';
import { useFailureMessage } from './useFailureMessage';

export interface FailureTexts {
  readonly heading?: string;
  readonly text?: string;
}

/** Error state for a failed load; set `text` if that wasn't a request. Retries on tap and on reconnect. */
export function FailureView({
  heading = 'This did not load',
  text,
  onRetry,
}: FailureTexts & { readonly onRetry: () => void }) {
  const reason = useFailureMessage(text === undefined);
  const retry = useEffectEvent(() => onRetry());
  useEffect(() => {
    let wasConnected = true;
    const connection = onConnectivityChange((isConnected) => {
      if (isConnected && !wasConnected) retry();
      wasConnected = isConnected;
    });
    return () => connection.remove();
  }, []);
  return (
    <KvView style={styles.view}>
      <H2 text={heading} style={styles.centred} />
      <P text={text ?? reason ?? CONNECTION_FAILURE} style={[styles.centred, styles.text]} />
      <Button type="hollow" size="large" label="Try Again" style={styles.button} onPress={onRetry} />
    </KvView>
  );
}

const styles = {
  view: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: T.SPACING_MEDIUM },
  centred: { textAlign: 'center' },
  text: { marginTop: T.SPACING_TINY },
  button: { marginTop: T.SPACING_MEDIUM },
} as const;
