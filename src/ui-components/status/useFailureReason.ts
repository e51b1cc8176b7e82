import { useOptionalStore } from '@kovani/app/store/hooks';
import { latestRequestId } from '@kovani/app/store/requestIds';
import { ScreenKey } from '@kovani/app/store/ScreenKey';
import { clearError } from '@kovani/app/store/slices/error';
import { CONNECTION_FAILURE, DEFAULT_FAILURE } from '@kovani/app/utils/failureTexts';
import { readNumber, readText } from '@kovani/platform/read';
import { createContext, useContext, useLayoutEffect } from 'react';

/** Why requests of the screen's latest `load` failed. */
export const LoadFailure = createContext<string | undefined>(undefined);

/** They say no more than the view itself. */
const GENERAL_TEXTS = [CONNECTION_FAILURE, DEFAULT_FAILURE];

/**
 * For the view that stands in for what is missing: `own`, or else why the screen's latest `load` failed. Takes over the
 * global messages that say the same, so that the learner reads it once.
 */
export function useFailureReason(own?: string, isShown = true): string | undefined {
  const store = useOptionalStore();
  const ofLoad = useContext(LoadFailure);
  const screen = useContext(ScreenKey);
  const reason = own ?? ofLoad;
  useLayoutEffect(() => {
    if (!store || !isShown) return undefined;
    // The content's other requests may fail after this one, for the same reason.
    const latestId = latestRequestId();
    const takeOver = () => {
      const { requestId, screenKey, message } = store.getState().error?.api_error ?? {};
      const isOfContent =
        requestId !== undefined && screenKey === screen && readNumber(requestId) <= latestId;
      if (isOfContent && [reason, ...GENERAL_TEXTS].includes(readText(message))) store.dispatch(clearError());
    };
    takeOver();
    return store.subscribe(takeOver);
  }, [store, isShown, screen, reason]);
  return reason;
}
