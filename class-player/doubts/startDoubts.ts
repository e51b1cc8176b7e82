import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { onSheetClosed, openSheet } from '@kovani/class-player/session/sheets';
import { ASYNC_STORAGE_KEYS, getItem, setItem } from '@kovani/class-player/storage/playerStorage';
import {
  setDoubtsWalkthroughDone,
  setIsDoubtsGuidelinesShown,
} from '@kovani/class-player/store/slices/doubts';

const { DOUBTS_GUIDELINES_DONE, DOUBTS_WALK_THROUGH_DONE } = ASYNC_STORAGE_KEYS;

/** Keeps the walkthrough and guidelines flags, and tells the app about the learner's doubts on leaving. */
export function startDoubts(session: ClassSession): void {
  const { store, scope } = session;
  session.when(
    ({ classData }) => classData.isAsyncStorageDataFetched === true,
    () => {
      store.dispatch(setDoubtsWalkthroughDone(getItem(DOUBTS_WALK_THROUGH_DONE) === true));
      store.dispatch(setIsDoubtsGuidelinesShown(getItem(DOUBTS_GUIDELINES_DONE) === true));
    },
  );
  scope.add(
    onSheetClosed(store, 'DOUBTS_GUIDELINES', (interaction) => {
      if (interaction !== 'PRIMARY') return;
      setItem(DOUBTS_GUIDELINES_DONE, true).catch(() => {});
      store.dispatch(setIsDoubtsGuidelinesShown(true));
    }),
  );
  session.watch(
    ({ doubts }) =>
      doubts.doubtSource === 'SCREENSHOT' &&
      doubts.isDoubtsWalkThroughDone &&
      !doubts.isDoubtsGuidelinesShown,
    (areGuidelinesDue) => areGuidelinesDue && store.dispatch(openSheet('DOUBTS_GUIDELINES')),
  );
  if (session.props.replay || session.props.isLiveMentoring) return;
  session.addExitFields(() => ({ userDoubtInfo: { hasAskedDoubt: session.state.doubts.hasAskedDoubt } }));
}
