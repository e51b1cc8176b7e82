import type { Subscription } from '@kovani/platform/types';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { createContext, useContext, useEffect } from 'react';

/** Tells when something that the page had asked for in vain has arrived. */
export const LateAnswers = createContext<{ onAnswer(retry: () => void): Subscription } | undefined>(
  undefined,
);

/** For a view with "Try Again", which then isn't needed. */
export function useLateAnswers(onRetry: (() => void) | undefined) {
  const answers = useContext(LateAnswers);
  const retry = useEffectEvent(() => onRetry?.());
  useEffect(() => {
    const subscription = answers?.onAnswer(() => retry());
    return () => subscription?.remove();
  }, [answers]);
}
