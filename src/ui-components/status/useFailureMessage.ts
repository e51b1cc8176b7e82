import { clearError, type ErrorState } from '@kovani/app/store/slices/error';
import { readOptionalText } from '@kovani/platform/read';
import { useContext, useLayoutEffect, useState } from 'react';
import { ReactReduxContext } from 'react-redux';

/**
 * For views that stand in for what couldn't be loaded: takes the reason over from the global message, so that
 * the learner reads it once.
 */
export function useFailureMessage(isShown = true): string | undefined {
  const store = useContext(ReactReduxContext)?.store;
  const [message, setMessage] = useState<string>();
  useLayoutEffect(() => {
    const { error }: { error?: ErrorState } = store?.getState() ?? {};
    if (!isShown || !error?.api_error?.isRead) return;
    setMessage(readOptionalText(error.api_error.message));
    store?.dispatch(clearError());
  }, [store, isShown]);
  return message;
}
