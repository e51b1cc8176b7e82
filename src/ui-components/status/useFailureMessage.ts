import { latestRequestId } from '@kovani/app/store/requestIds';
import { ScreenRequests } from '@kovani/app/store/ScreenRequests';
import { clearError, type ErrorState, failureSince } from '@kovani/app/store/slices/error';
import { readNumber } from '@kovani/platform/read';
import { useContext, useLayoutEffect, useState } from 'react';
import { ReactReduxContext } from 'react-redux';

/**
 * Why the screen's latest `load` failed, or a request that it sent since, for the view that stands in for what is missing.
 * Takes the request's global message over, so that the learner reads it once.
 */
export function useFailureMessage(isShown = true): string | undefined {
  const store = useContext(ReactReduxContext)?.store;
  const { screenKey, loadingSince } = useContext(ScreenRequests);
  const [reason, setReason] = useState<string>();
  useLayoutEffect(() => {
    const getError = (): ErrorState | undefined => store?.getState().error;
    const error = getError();
    if (!store || !isShown || !error) return undefined;
    const shown = failureSince(error, screenKey, loadingSince);
    setReason(shown);
    // The content's other requests may fail after this one, for the same reason.
    const latestId = latestRequestId();
    const takeOver = () => {
      const { requestId, message } = getError()?.api_error ?? {};
      const isOfContent = requestId !== undefined && readNumber(requestId) <= latestId;
      if (isOfContent && message === shown) store.dispatch(clearError());
    };
    takeOver();
    return store.subscribe(takeOver);
  }, [store, isShown, screenKey, loadingSince]);
  return reason;
}
