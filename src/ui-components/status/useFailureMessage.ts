import { clearError, type ErrorState } from '@kovani/app/store/slices/error';
import { readText } from '@kovani/platform/read';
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
    const { error }: { error?: ErrorState } = store?.getState() ?? {};
    if (!isShown || !error) return;
    // Quiet requests may have failed since, so a global message comes first.
    const hasMessage = error.api_error?.requestId !== undefined;
    setReason(hasMessage ? readText(error.api_error?.message) : error.lastFailure);
    if (hasMessage) store?.dispatch(clearError());
  }, [store, isShown]);
  return reason;
}
