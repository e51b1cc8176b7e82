import { latestRequestId } from '@kovani/app/store/requestIds';
import { clearError, type ErrorState } from '@kovani/app/store/slices/error';
import { readNumber, readText } from '@kovani/platform/read';
import { useContext, useLayoutEffect, useState } from 'react';
import { ReactReduxContext } from 'react-redux';

/**
 * Why the last request failed, for the view that stands in for what it should have loaded. Takes the request's
 * global message over, so that the learner reads it once.
 */
export function useFailureMessage(isShown = true): string | undefined {
  const store = useContext(ReactReduxContext)?.store;
  const [reason, setReason] = useState<string>();
  useLayoutEffect(() => {
    const getError = (): ErrorState | undefined => store?.getState().error;
    const error = getError();
    if (!store || !isShown || !error) return undefined;
    // Quiet requests may have failed since, so a global message comes first.
    const hasMessage = error.api_error?.requestId !== undefined;
    const shown = hasMessage ? readText(error.api_error?.message) : error.lastFailure;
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
  }, [store, isShown]);
  return reason;
}
