/*
 * Connects doubts to a class session through store watchers, storage and the room. Saved flags
 * enter the store once storage has been read, and a watcher opens the guidelines sheet when a
 * screenshot doubt calls for it. Outside replays and mentoring sessions, unsent doubts are picked
 * from the store and asked over the socket, and a lost one is marked and announced with a toast.
 */
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { deliverToRoom } from '@kovani/class-player/session/deliverToRoom';
import { keepDraft } from '@kovani/class-player/session/keepDraft';
import { onSheetClosed, openSheet } from '@kovani/class-player/session/sheets';
import { socketAskQuestion } from '@kovani/class-player/socket/socketActions';
import { ASYNC_STORAGE_KEYS, getItem, setItem } from '@kovani/class-player/storage/playerStorage';
import {
  setDoubtDelivery,
  setDoubtsWalkthroughDone,
  setIsDoubtsGuidelinesShown,
} from '@kovani/class-player/store/slices/doubts';
import type { Stop } from '@kovani/class-player/utils/Listeners';
import { showToast } from '@kovani/platform/ui/toast';
import { FIRST_PAGE, requestDoubts } from './doubtsRouter';
import { readDraft, restoreDraft, resumeAttaching } from './draft';
import { DOUBTS } from './strings';

const { DOUBTS_GUIDELINES_DONE, DOUBTS_WALK_THROUGH_DONE } = ASYNC_STORAGE_KEYS;

const RESPONSE_LIMIT = 15_000;

/** A response can get lost on a socket that stays up, and the list would then load for ever. */
function repeatUnansweredRequest(session: ClassSession): void {
  // Holds the running timer's stop function, so that at most one repeat is alive.
  let stop: Stop | undefined;
  session.watch(
    ({ doubts, sidebar }) => doubts.isFetchingFirstPage && sidebar.isSocketSubscribed,
    (isWaiting) => {
      // The old timer goes first on each change; when the wait is over, nothing replaces it.
      stop?.();
      // A first page still missing is asked for again after 15 s, 30 s and so on. Losing the
      // subscription ends the repeats, and regaining it starts a new interval.
      if (isWaiting)
        stop = session.scope.every(RESPONSE_LIMIT, () => requestDoubts(session.store, FIRST_PAGE));
    },
  );
}

/** Keeps the walkthrough and guidelines flags, delivers the learner's doubts, and reports them on leaving. */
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
      // Closing the sheet in another way sets neither flag, so the guidelines still count as not
      // shown.
      if (interaction !== 'PRIMARY') return;
      // A failed write is ignored: the store flag set next still holds for this session.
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
  repeatUnansweredRequest(session);
  // Replays and mentoring sessions keep the flags, guidelines and repeated requests above, but get
  // no draft, delivery or exit fields.
  if (session.props.replay || session.props.isLiveMentoring) return;
  keepDraft(session, {
    kind: 'DOUBT',
    read: readDraft,
    restore: (draft) => store.dispatch(restoreDraft(draft)),
  }).then(() => {
    // The draft may settle after the session's scope has been disposed, and then nothing may be
    // dispatched.
    if (!scope.isDisposed) store.dispatch(resumeAttaching());
  });
  deliverToRoom(session, {
    select: ({ doubts }) => doubts.unsentDoubts,
    send: ({ text, imageLink, token }) => store.dispatch(socketAskQuestion({ text, imageLink, token })),
    isCatchingUp: ({ doubts }) => doubts.isFetchingFirstPage,
    onLost(doubt) {
      store.dispatch(setDoubtDelivery(doubt, 'lost'));
      showToast(DOUBTS.NOT_DELIVERED, { duration: 'long' });
    },
  });
  session.addExitFields(() => ({ userDoubtInfo: { hasAskedDoubt: session.state.doubts.hasAskedDoubt } }));
}
