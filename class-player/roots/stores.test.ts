/*
 * Checks the class and open house stores through dispatched actions: what a reset clears or keeps,
 * how token data merges into the class data, and how a canvas version is graded. The class store
 * is seeded with `begun`, while the open house store starts without a seed.
 */
import {
  resetStore,
  resetStoreForDoubts,
  setIsAsyncStorageDataFetched,
} from '@kovani/class-player/store/commonActions';
import {
  setActiveBottomSheet,
  setActiveBottomSheetInteraction,
  setLearnerFeedId,
} from '@kovani/class-player/store/slices/app';
import {
  type ClassData,
  setIsLiveDVR,
  setupLiveClass,
  setupReplayClass,
  UpdateType,
} from '@kovani/class-player/store/slices/classData';
import { expect, it } from 'vitest';
import { configureClassStore } from './configureClassStore';
import { configureOpenHouseStore } from './configureOpenHouseStore';

const begun: ClassData = {
  isReplay: false,
  isLive: true,
  sessionType: 'LIVE_CLASS',
  lessonData: { uid: 'CLS1' },
  proxyToken: 'given',
  hasSplashScreenExited: false,
  canUserInteract: true,
  canUserInteractState: 'DEFAULT',
  persona: 'learner',
  teachingAssistantExists: false,
};
/**
 * Has no `proxyToken` or `isLiveDVR`, so the merge test can tell kept values from overwritten
 * ones.
 */
const token = {
  classId: 'ROOM1',
  chatRoomId: 'CHAT1',
  persona: 'learner',
  teachingAssistantExists: true,
} as const;

it('resets every slice except the class data', () => {
  const store = configureClassStore(begun);
  const { app } = store.getState();
  store.dispatch(setLearnerFeedId(7));
  // No sheet is open yet, so the interaction has nothing to attach to and is ignored.
  store.dispatch(setActiveBottomSheetInteraction('PRIMARY'));
  expect(store.getState().app.activeBottomSheet).toBeNull();
  store.dispatch(setActiveBottomSheet('RAH_CONFIRM'));
  store.dispatch(setActiveBottomSheetInteraction('PRIMARY'));
  expect(store.getState().app.activeBottomSheet).toEqual({ type: 'RAH_CONFIRM', interaction: 'PRIMARY' });
  store.dispatch(setIsAsyncStorageDataFetched());

  const before = store.getState();
  // An unknown action must return the very same state object, because a new one would look like a
  // change.
  store.dispatch({ type: 'SOMETHING_ELSE' });
  expect(store.getState()).toBe(before);
  store.dispatch(resetStoreForDoubts());
  // This reset leaves the app slice as it is, unlike `resetStore` below.
  expect(store.getState().app).toBe(before.app);

  store.dispatch(resetStore());
  // Compares by identity: the slice goes back to its initial object, not to an equal copy.
  expect(store.getState().app).toBe(app);
  // The flag set above survives along with the seed, so a reset class doesn't lose what was read
  // from the device.
  expect(store.getState().classData).toEqual({ ...begun, isAsyncStorageDataFetched: true });
  // A second store still starts from the same seed object.
  expect(configureClassStore(begun).getState().classData).toBe(begun);
});

it('drops values read from the device when an audio room is retried', () => {
  const store = configureOpenHouseStore();
  store.dispatch(setIsAsyncStorageDataFetched());
  expect(store.getState().openHouse.isAsyncStorageDataFetched).toBe(true);
  store.dispatch(resetStore());
  // The opposite of the class store, where the same flag outlives a reset.
  expect(store.getState().openHouse.isAsyncStorageDataFetched).toBe(false);
});

it('keeps values that the class token doesn’t contain', () => {
  const store = configureClassStore(begun);
  store.dispatch(setupReplayClass(token));
  expect(store.getState().classData).toMatchObject({ ...token, proxyToken: 'given' });
  // Setting up a replay leaves this field unset, so the true value below can only come from
  // `setIsLiveDVR`.
  expect(store.getState().classData.isLiveDVR).toBeUndefined();
  store.dispatch(setIsLiveDVR(true));
  store.dispatch(
    setupLiveClass({
      ...token,
      userAllowedForRAH: true,
      rahFeatureEnabled: false,
      isExclusiveLearner: false,
      canUserInteract: false,
      canUserInteractState: 'BANNED',
    }),
  );
  // The second setup replaces what its token names and leaves `isLiveDVR` alone.
  expect(store.getState().classData).toMatchObject({ isLiveDVR: true, canUserInteractState: 'BANNED' });
});

// Without an available update the grade is `NO_UPDATE` and the version 0, even if `supported` is
// false. With one, `supported` decides whether version 12 may be skipped or is mandatory.
it.each([
  [undefined, UpdateType.NO_UPDATE, 0],
  [{ update_available: false, supported: false, latest_canvas_version: null }, UpdateType.NO_UPDATE, 0],
  [{ update_available: true, supported: true, latest_canvas_version: 12 }, UpdateType.SKIPPABLE_UPDATE, 12],
  [{ update_available: true, supported: false, latest_canvas_version: 12 }, UpdateType.MANDATORY_UPDATE, 12],
])('grades the canvas version %j', (canvasVersionData, updateType, latestCanvasVersion) => {
  const store = configureClassStore(begun);
  store.dispatch(setupReplayClass({ ...token, canvasVersionData }));
  expect(store.getState().classData.canvasVersionData).toEqual({ updateType, latestCanvasVersion });
});
