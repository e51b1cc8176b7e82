import { DEFAULT_FAILURE } from '@kovani/app/utils/failureTexts';
import { onReconnect } from '@kovani/platform/network/onReconnect';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { useEffect } from 'react';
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
  heading = "We couldn't load this page",
  text,
  onRetry,
}: FailureTexts & { readonly onRetry: () => void }) {
  const reason = useFailureMessage(text === undefined);
  // The heading already says that something went wrong.
  const detail = text ?? (reason === DEFAULT_FAILURE ? undefined : reason);
  const retry = useEffectEvent(() => onRetry());
  useEffect(() => {
    const connection = onReconnect(() => retry());
    return () => connection.remove();
  }, []);
  return (
    <KvView style={styles.view}>
      <H2 text={heading} style={styles.centred} />
      {detail ? <P text={detail} style={[styles.centred, styles.text]} /> : null}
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
