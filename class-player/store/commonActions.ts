import { byName } from '@kovani/class-player/utils/byName';

export const CommonActionTypes = byName(
  'RESET_STORE',
  'RESET_STORE_FOR_DOUBTS',
  'SET_IS_ASYNC_STORAGE_DATA_FETCHED',
);

/** Resets every slice except `classData`. */
export const resetStore = () => ({ type: CommonActionTypes.RESET_STORE });

/** Dispatched when the doubt player switches to another solution. */
export const resetStoreForDoubts = () => ({ type: CommonActionTypes.RESET_STORE_FOR_DOUBTS });

/** Signals that persisted values are loaded. Must be dispatched to each new store. */
export const setIsAsyncStorageDataFetched = () => ({
  type: CommonActionTypes.SET_IS_ASYNC_STORAGE_DATA_FETCHED,
});

export type CommonAction = ReturnType<
  typeof resetStore | typeof resetStoreForDoubts | typeof setIsAsyncStorageDataFetched
>;
