import { byName } from '@kovani/class-player/utils/byName';

export const CommonActionTypes = byName(
  'RESET_STORE',
  'RESET_STORE_FOR_DOUBTS',
  'SET_IS_ASYNC_STORAGE_DATA_FETCHED',
);

/** Every slice but `classData` begins anew. */
export const resetStore = () => ({ type: CommonActionTypes.RESET_STORE });

/** The doubt player goes on to another solution. */
export const resetStoreForDoubts = () => ({ type: CommonActionTypes.RESET_STORE_FOR_DOUBTS });

/** What the player keeps on the device can be read from now on. Each new store has to be told. */
export const setIsAsyncStorageDataFetched = () => ({
  type: CommonActionTypes.SET_IS_ASYNC_STORAGE_DATA_FETCHED,
});

export type CommonAction = ReturnType<
  typeof resetStore | typeof resetStoreForDoubts | typeof setIsAsyncStorageDataFetched
>;
