import { useMemo } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch, Dispatchable } from './requestAction';
import type { RootState } from './rootReducer';
import { custombindActionCreators } from './storeHelpers';

export const useRootSelector = useSelector.withTypes<RootState>();
export const useRootDispatch = () => useDispatch<Dispatch>();

/** Binds action creators for a function component. Define `creators` outside the component. */
export function useActions<Creators extends Readonly<Record<string, (...args: never[]) => Dispatchable>>>(
  creators: Creators,
  name: string,
) {
  const dispatch = useRootDispatch();
  return useMemo(() => custombindActionCreators(creators, dispatch, name), [creators, dispatch, name]);
}
