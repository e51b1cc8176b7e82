import { useContext, useMemo, useSyncExternalStore } from 'react';
import { ReactReduxContext, useDispatch, useSelector } from 'react-redux';
import type { Store } from 'redux';
import { type Markable, selectMarked } from './marks';
import type { Dispatch, Dispatchable } from './requestAction';
import type { RootState } from './rootReducer';
import { selectDownloaded } from './slices/downloads';
import { custombindActionCreators } from './storeHelpers';

export const useRootSelector = useSelector.withTypes<RootState>();
export const useRootDispatch = () => useDispatch<Dispatch>();

/** The record as it is now: with what the learner saved, followed, enrolled in or downloaded. */
export function useMarked<Item extends Markable | null | undefined>(item: Item): Item {
  // Cards can also be shown without a store.
  const store: Store<RootState> | undefined = useContext(ReactReduxContext)?.store;
  function getItem() {
    const state = store?.getState();
    return state ? selectMarked(state, selectDownloaded(state, item)) : item;
  }
  return useSyncExternalStore(store?.subscribe ?? subscribeToNothing, getItem, getItem);
}

const subscribeToNothing = () => () => undefined;

/** Binds action creators for a function component. Define `creators` outside the component. */
export function useActions<Creators extends Readonly<Record<string, (...args: never[]) => Dispatchable>>>(
  creators: Creators,
  name: string,
) {
  const dispatch = useRootDispatch();
  return useMemo(() => custombindActionCreators(creators, dispatch, name), [creators, dispatch, name]);
}
