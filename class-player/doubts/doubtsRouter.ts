/*
 * Turns the room's messages about doubts into store changes, and requests the list whenever the
 * socket is subscribed in a live or replay class. Doubts that arrive are first compared with the
 * learner's pending ones and only then added, because a doubt that is already listed confirms
 * nothing. New doubts and votes of others go through `applySoon`, while the learner's own are
 * dispatched directly.
 */
import type { ClassSocketDataMessage } from '@kovani/class-player/socket/frames';
import { socketGetQuestions } from '@kovani/class-player/socket/socketActions';
import type { RouterStore, SocketRouter } from '@kovani/class-player/socket/socketRouter';
import type { ClassState } from '@kovani/class-player/store/classState';
import { type DoubtModel, readDoubt } from '@kovani/class-player/store/models/doubt';
import { applySoon } from '@kovani/class-player/store/playerStore';
import {
  addNewQuestion,
  addQuestions,
  downVoteQuestion,
  markDoubtAsSolved,
  setDoubtDelivery,
  setIsDoubtsEnabled,
  setIsFetchingDoubts,
  skipQuestion,
  upVoteQuestion,
} from '@kovani/class-player/store/slices/doubts';
import { readRecord, readText } from '@kovani/platform/read';
import { showToast } from '@kovani/platform/ui/toast';
import { DOUBTS } from './strings';

type Store = RouterStore<ClassState>;

export const FIRST_PAGE = -1;
const FILTER_CASE = { LIVE: 1, REPLAY: 2 } as const;

/**
 * `FIRST_PAGE` as the score also tells the store that this fetch starts the list rather than
 * continues it.
 */
export function requestDoubts({ dispatch, getState }: Store, fromScore: number): void {
  const filterCase = getState().classData.isLive ? FILTER_CASE.LIVE : FILTER_CASE.REPLAY;
  dispatch(setIsFetchingDoubts(true, fromScore === FIRST_PAGE));
  dispatch(socketGetQuestions({ fromScore, filterCase }));
}

function switchDoubts({ dispatch, getState }: Store, isOn: boolean) {
  const { doubts, classData } = getState();
  // Has to be worked out before the dispatch below, which overwrites the old value. A repeated
  // "on" is no news, and neither is a change during the splash screen.
  const isNews = isOn !== doubts.isDoubtsEnabled && classData.hasSplashScreenExited;
  if (isNews && classData.sessionType === 'LIVE_CLASS') {
    showToast(isOn ? DOUBTS.QUESTIONS_ENABLED : DOUBTS.QUESTIONS_DISABLED, {
      duration: 'long',
      gravity: 'bottom',
    });
  }
  dispatch(setIsDoubtsEnabled(isOn));
}

/** An announcement confirms the oldest unsent doubt even if the room changed its wording; a page must match it. */
function confirmOwnDoubts(
  { dispatch, getState }: Store,
  arrived: readonly DoubtModel[],
  isAnnounced: boolean,
) {
  for (const { id, sender, description, image } of arrived) {
    // Read anew for each doubt, as a confirmation changes the lists. Of two pending doubts with
    // the same text, a page with both then confirms one after the other.
    const { doubts, classData } = getState();
    // A known doubt was dealt with when it was first listed. Without this, an old doubt would
    // confirm a new one with the same text.
    if (sender.uid !== classData.userId || doubts.questions.some((known) => known.id === id)) continue;
    const match = [...doubts.unsentDoubts, ...doubts.lostDoubts].find(
      ({ text, imageLink = '' }) => text === description && imageLink === image,
    );
    // Only unsent doubts are confirmed without a match; a lost one needs the same text and image.
    const confirmed = match ?? (isAnnounced ? doubts.unsentDoubts[0] : undefined);
    if (confirmed) dispatch(setDoubtDelivery(confirmed, 'done'));
  }
}

/**
 * Also runs after a reconnection, when the new page confirms doubts whose announcement was missed.
 */
function onSocketSubscribed(store: Store) {
  const { sessionType } = store.getState().classData;
  if (sessionType === 'LIVE_CLASS' || sessionType === 'REPLAY_CLASS') requestDoubts(store, FIRST_PAGE);
}

function onSocketQnaMessage({ action, payload, sender }: ClassSocketDataMessage, store: Store) {
  const { dispatch } = store;
  const { userId } = store.getState().classData;
  const fields = readRecord(payload);
  switch (action) {
    case 'ASK_QUESTION': {
      const doubt = readDoubt(fields.full_response);
      if (!doubt) break;
      // Must come before the doubt is added, or it would count as known and be skipped.
      confirmOwnDoubts(store, [doubt], true);
      const change = addNewQuestion(doubt, userId);
      dispatch(doubt.sender.uid === userId ? change : applySoon(change));
      break;
    }
    case 'GET_QUESTIONS': {
      // The action already holds the parsed doubts, so they can be compared before it is
      // dispatched.
      const page = addQuestions(payload);
      confirmOwnDoubts(store, page.questions, false);
      dispatch(page);
      break;
    }
    case 'SKIP_QUESTION':
    case 'EA_REMOVE_DOUBT':
      if (fields.id) dispatch(skipQuestion(readText(fields.id)));
      break;
    case 'ENABLE_QUESTION':
    case 'DISABLE_QUESTION':
      switchDoubts(store, action === 'ENABLE_QUESTION');
      break;
    case 'UPVOTE_QUESTION':
    case 'DOWNVOTE_QUESTION': {
      const doubt = readDoubt(payload);
      if (!doubt) break;
      // The sender is the one who voted, not the one who asked.
      const isOwn = readText(sender.uid) === userId;
      const change = (action === 'UPVOTE_QUESTION' ? upVoteQuestion : downVoteQuestion)(doubt, isOwn);
      dispatch(isOwn ? change : applySoon(change));
      break;
    }
    case 'ANSWER_QUESTION':
      dispatch(markDoubtAsSolved(readText(fields.question_id)));
  }
}

export const doubtsRouter: SocketRouter<ClassState> = {
  messages: {
    QNA: onSocketQnaMessage,
    // Sets the switch without a toast, and ignores a configuration that doesn't mention it.
    CLASS_CONFIGURATION({ payload }, { dispatch }) {
      const { questionsEnabled } = readRecord(payload);
      if (typeof questionsEnabled === 'boolean') dispatch(setIsDoubtsEnabled(questionsEnabled));
    },
  },
  onSubscribed: onSocketSubscribed,
};
