import { useMemo } from 'react';
import { useStore } from 'react-redux';
import type { Dispatch, Dispatchable } from './requestAction';
import { custombindActionCreators } from './storeHelpers';

/** Binds action creators for a function component. Define `creators` outside the component. */
export function useActions<Creators extends Readonly<Record<string, (...args: never[]) => Dispatchable>>>(
  creators: Creators,
  name: string,
) {
  // The library's types know neither thunks nor request actions, which this store's dispatch takes.
  const dispatch = useStore().dispatch as Dispatch;
  return useMemo(() => custombindActionCreators(creators, dispatch, name), [creators, dispatch, name]);
}
