import { CONNECTION_FAILURE, DEFAULT_FAILURE } from '@kovani/app/utils/failureTexts';
import { onConnectivityChange } from '@kovani/platform/network/connectivity';
import { LiveRegion } from '@kovani/platform/ui/LiveRegion';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { useLayoutEffect, useState } from 'react';
import { Button } from '../controls/Button';
import { Picture } from '../pictures/Picture';
import { KvView, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';
import { H2, P } from '../primitives/texts';
import { useFailureReason } from './useFailureReason';
import { useLateAnswers } from './useLateAnswers';

export interface FailureTexts {
  readonly heading?: string;
  readonly text?: string;
}

export interface FailureProps extends FailureTexts {
  readonly onRetry: () => void;
  /** For a page that opens something else: when the connection returns, nobody may be looking. */
  readonly retriesOnlyOnTap?: boolean;
}

/** Error state for a failed load; set `text` if it wasn't the screen's own `load`. Retries on tap and on reconnect. */
export function FailureView({
  heading = "We couldn't load this page",
  text,
  onRetry,
  retriesOnlyOnTap = false,
}: FailureProps) {
  const reason = useFailureReason(text);
  // The screen repeats its own `load`.
  useLateAnswers(text === undefined ? undefined : onRetry);
  const [isOffline, setOffline] = useState(false);
  const followConnection = useEffectEvent((isConnected: boolean) => {
    setOffline(!isConnected);
    if (isConnected && isOffline && !retriesOnlyOnTap) onRetry();
  });
  // Before the texts are drawn, since a change of them would be announced again.
  useLayoutEffect(() => {
    const connection = onConnectivityChange((isConnected) => followConnection(isConnected));
    return () => connection.remove();
  }, []);
  // The heading already says that something went wrong, and a silent server isn't the learner's connection.
  const isExplained = reason !== DEFAULT_FAILURE && (reason !== CONNECTION_FAILURE || isOffline);
  return (
    <KvView style={styles.view}>
      <Picture name={isOffline ? 'noInternet' : 'serverError'} size={128} />
      <LiveRegion>
        <H2 text={heading} style={styles.centred} />
        <P
          color="secondary"
          text={reason && isExplained ? reason : 'Please try again in a moment'}
          style={[styles.centred, styles.text]}
        />
      </LiveRegion>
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
