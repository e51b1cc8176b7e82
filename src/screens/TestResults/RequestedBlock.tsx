import { withReason } from '@kovani/app/store/storeHelpers';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { FailureView } from '@kovani/app/ui-components/status/FailureView';
import { ScreenLoader } from '@kovani/app/ui-components/status/ScreenLoader';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { type ReactNode, useEffect, useState } from 'react';

interface Props {
  /** Resolves to undefined on failure. Give the block a `key` if what it asks for changes. */
  readonly request: () => Promise<unknown>;
  /** Shown as soon as there are any, even before the request has ended. */
  readonly children: ReactNode;
  /** Shown if the response left nothing to show. */
  readonly whenMissing?: ReactNode;
}

interface Ended {
  readonly attempt: number;
  readonly hasFailed: boolean;
  readonly reason?: string;
}

/** The part of a page that one request fills. Its failure leaves the rest of the page as it is. */
export function RequestedBlock({ request, children, whenMissing }: Props) {
  const [attempt, setAttempt] = useState(1);
  /** The attempt that has ended, and how. */
  const [ended, setEnded] = useState<Ended>({ attempt: 0, hasFailed: false });
  const send = useEffectEvent(request);
  useEffect(() => {
    let isShown = true;
    const [sent, getReason] = withReason(() => send());
    sent.then((response) => {
      if (isShown) setEnded({ attempt, hasFailed: response === undefined, reason: getReason() });
    });
    return () => {
      isShown = false;
    };
  }, [attempt]);
  if (children) return children;
  if (ended.attempt < attempt) {
    return (
      <KvView style={LOADER}>
        <ScreenLoader />
      </KvView>
    );
  }
  if (!ended.hasFailed) return whenMissing;
  return <FailureView text={ended.reason} onRetry={() => setAttempt(attempt + 1)} />;
}

const LOADER = { height: 2 * T.SPACING_XXXXLARGE };
