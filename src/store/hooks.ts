import { useCallback, useContext, useEffect, useMemo, useSyncExternalStore } from 'react';
import { ReactReduxContext, useDispatch, useSelector } from 'react-redux';
import { type Markable, selectMarked } from './marks';
import type { Dispatch, Dispatchable } from './requestAction';
import type { RootState } from './rootReducer';
import { ScreenKey } from './ScreenKey';
import { isDownloadable, selectDownloaded } from './slices/downloads';
import { expectDownloads, storyTypeOf } from './slices/profile/library';
import type { AppStore } from './store';
import { bindForScreen, createScreenKey, withScreenKey } from './storeHelpers';

export const useRootSelector = useSelector.withTypes<RootState>();

/** Like a screen's own action creators, it sends the screen's key along. */
export function useRootDispatch(): Dispatch {
  const dispatch = useDispatch<Dispatch>();
  const screenKey = useContext(ScreenKey);
  const send = useCallback(
    (made: Dispatchable) => dispatch(withScreenKey(made, screenKey)),
    [dispatch, screenKey],
  );
  // It returns what `dispatch` does.
  return send as Dispatch;
}

/** Undefined for a component that is shown without a store. */
export const useOptionalStore = (): AppStore | undefined => useContext(ReactReduxContext)?.store;

/** The record as it is now: with what the learner saved, followed, enrolled in or downloaded. */
export function useMarked<Item extends Markable | null | undefined>(item: Item): Item {
  const store = useOptionalStore();
  function getItem() {
    const state = store?.getState();
    return state ? selectMarked(state, selectDownloaded(state, item)) : item;
  }
  return useSyncExternalStore(store?.subscribe ?? subscribeToNothing, getItem, getItem);
}

/** Like `useMarked`, for what shows whether the record is downloaded: has the store take the phone's downloads. */
export function useDownloaded<Item extends Markable | null | undefined>(item: Item): Item {
  const store = useOptionalStore();
  const storyType = isDownloadable(item) ? storyTypeOf(item) : undefined;
  useEffect(() => {
    if (storyType !== undefined) store?.dispatch(expectDownloads(storyType));
  }, [store, storyType]);
  return useMarked(item);
}

const subscribeToNothing = () => () => undefined;

/**
 * Binds action creators for a component, with the key of its screen or, outside of one, a key of its own. Define
 * `creators` outside the component.
 */
export function useActions<Creators extends Readonly<Record<string, (...args: never[]) => Dispatchable>>>(
  creators: Creators,
  name: string,
) {
  const dispatch = useDispatch<Dispatch>();
  const screenKey = useContext(ScreenKey);
  return useMemo(
    () => bindForScreen(creators, dispatch, screenKey ?? createScreenKey(name)),
    [creators, dispatch, screenKey, name],
  );
}
