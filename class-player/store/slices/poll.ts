/*
 * Keeps the poll part of the class state: the correct choice, the toppers of the last closed poll,
 * the class leaderboard and the answer that still waits for confirmation. Action creators build
 * plain objects and the reducer turns them into the next state. Raw leaderboard data is read and
 * ranked in `openGlobalLeaderBoard`, before the reducer runs, so the state holds typed entries
 * only. A waiting answer goes in with `setUnsentPollAnswer` and goes out when `confirmPollAnswer`
 * names its poll, when a newer answer replaces it, or on a reset.
 */
import { byName } from '@kovani/class-player/utils/byName';
import { isSameId } from '@kovani/class-player/utils/isSameId';
import { readName } from '@kovani/class-player/utils/people';
import { isRecord, readNumber, readRecords, readText, type UnknownRecord } from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import { type CommonAction, CommonActionTypes } from '../commonActions';
import { withFields } from '../fields';

export const PollActionTypes = byName(
  'SET_CORRECT_ANSWER',
  'SET_LEADERBOARD_STATS',
  'OPEN_GLOBAL_LEADER_BOARD',
  'CLOSE_GLOBAL_LEADER_BOARD',
  'RESET_POLL_STATE',
  'SET_UNSENT_POLL_ANSWER',
  'CONFIRM_POLL_ANSWER',
);

interface PollConstants {
  /** Keeps only the first entries of the class leaderboard. */
  readonly TRIM_LEADERBOARD: boolean;
  readonly LEADERBOARD_COUNT: number;
}

/**
 * `TRIM_LEADERBOARD` also switches on the rank lookup in `openGlobalLeaderBoard`: with false, the
 * learner's record keeps the rank it came with, even a negative one.
 */
export const POLL_CONSTANTS: PollConstants = { TRIM_LEADERBOARD: true, LEADERBOARD_COUNT: 10 };

/** A learner's result in one poll or in the whole class. Missing numbers are 0; times are in seconds. */
export interface LeaderBoardEntry {
  readonly uid: string;
  readonly name: string;
  readonly imageUrl: string;
  /** Meaningful only in the learner's own record. */
  readonly rank: number;
  readonly timeTaken: number;
  readonly totalTimeTaken: number;
  readonly correctAnswerCount: number;
  readonly totalQuestions: number;
}

/**
 * `||` rather than `??` makes an empty name count as missing too, so it also becomes 'Guest'.
 */
export const readLeaderBoardEntry = (entry: UnknownRecord): LeaderBoardEntry => ({
  uid: readText(entry.uid),
  name: readName(entry.name) || 'Guest',
  imageUrl: readText(optional(entry).image_url),
  rank: readNumber(optional(entry).rank),
  timeTaken: readNumber(entry.time_taken),
  totalTimeTaken: readNumber(optional(entry).total_time_taken),
  correctAnswerCount: readNumber(optional(entry).correct_answer_count),
  totalQuestions: readNumber(optional(entry).total_questions),
});

interface PollAnswer {
  readonly pollId: string | number;
  readonly choiceId: string | number;
}

interface PollState {
  /** The label of the open poll's correct choice; empty if it has none. */
  readonly correctAnswer: string;
  /** The toppers of the poll that closed last. */
  readonly leaderBoardStats: readonly LeaderBoardEntry[];
  /**
   * At most `LEADERBOARD_COUNT` entries while trimming is on, so the learner may be absent here
   * and still have a record in `globalLeaderBoardUserStats`.
   */
  readonly globalLeaderBoardData: readonly LeaderBoardEntry[];
  /**
   * Undefined while the leaderboard is closed, and also when it was opened with stats that are not
   * a record.
   */
  readonly globalLeaderBoardUserStats: LeaderBoardEntry | undefined;
  readonly isGlobalLeaderBoardVisible: boolean;
  /** The learner's answer, until the room has confirmed it or the poll is gone. */
  readonly unsentAnswers: readonly PollAnswer[];
}

/**
 * Shared by the initial state and the close action, so both mean the same closed leaderboard. A
 * leaderboard field added to the state belongs here too, or closing would leave its old value
 * behind.
 */
const NO_LEADERBOARD = {
  globalLeaderBoardData: [],
  globalLeaderBoardUserStats: undefined,
  isGlobalLeaderBoardVisible: false,
};

export const pollInitialState: PollState = {
  correctAnswer: '',
  leaderBoardStats: [],
  unsentAnswers: [],
  ...NO_LEADERBOARD,
};

export const setCorrectAnswer = (correctAnswer: string) => ({
  type: PollActionTypes.SET_CORRECT_ANSWER,
  correctAnswer,
});
export const setLeaderBoardStats = (leaderBoardStats: readonly LeaderBoardEntry[]) => ({
  type: PollActionTypes.SET_LEADERBOARD_STATS,
  leaderBoardStats,
});

/** A negative rank means that the learner's place is their position in the whole list. */
const withRank = (own: LeaderBoardEntry, entries: readonly UnknownRecord[]): LeaderBoardEntry =>
  own.rank < 0 ? { ...own, rank: entries.findIndex(({ uid }) => readText(uid) === own.uid) + 1 || -1 } : own;

/** The server ranks everybody in the class, so only what is kept is read. */
export function openGlobalLeaderBoard(leaderBoard: unknown, myStats: unknown) {
  const { TRIM_LEADERBOARD, LEADERBOARD_COUNT } = POLL_CONSTANTS;
  // The whole list stays at hand until the learner's rank is settled; cutting it first would lose
  // everybody below the last kept place.
  const entries = readRecords(leaderBoard);
  const own = isRecord(myStats) ? readLeaderBoardEntry(myStats) : undefined;
  // Entries are cut before they are read, but `withRank` gets the uncut list. A learner with rank
  // -1 who stands 14th is found at index 13 and gets rank 14, although only ten entries are kept.
  // If the uid is not in the list, -1 + 1 gives 0, and `|| -1` turns that back into -1, so 0 never
  // passes for a place.
  return {
    type: PollActionTypes.OPEN_GLOBAL_LEADER_BOARD,
    globalLeaderBoardData: (TRIM_LEADERBOARD ? entries.slice(0, LEADERBOARD_COUNT) : entries).map(
      readLeaderBoardEntry,
    ),
    globalLeaderBoardUserStats: own && TRIM_LEADERBOARD ? withRank(own, entries) : own,
  };
}

export const closeGlobalLeaderBoard = () => ({ type: PollActionTypes.CLOSE_GLOBAL_LEADER_BOARD });
/** Also closes the class leaderboard. */
export const resetPollState = () => ({ type: PollActionTypes.RESET_POLL_STATE });

/**
 * The one-item list takes the place of the earlier one, so no more than one answer waits at a
 * time.
 */
export const setUnsentPollAnswer = (answer: PollAnswer) => ({
  type: PollActionTypes.SET_UNSENT_POLL_ANSWER,
  unsentAnswers: [answer],
});
export const confirmPollAnswer = (pollId: PollAnswer['pollId']) => ({
  type: PollActionTypes.CONFIRM_POLL_ANSWER,
  pollId,
});

type PollAction =
  | CommonAction
  | ReturnType<
      | typeof setCorrectAnswer
      | typeof setLeaderBoardStats
      | typeof openGlobalLeaderBoard
      | typeof closeGlobalLeaderBoard
      | typeof resetPollState
      | typeof setUnsentPollAnswer
      | typeof confirmPollAnswer
    >;

export function pollReducer(state: PollState = pollInitialState, action: PollAction): PollState {
  switch (action.type) {
    case PollActionTypes.SET_CORRECT_ANSWER:
    case PollActionTypes.SET_LEADERBOARD_STATS:
    case PollActionTypes.SET_UNSENT_POLL_ANSWER: {
      // What is left without `type` is written to the state under its own key, so a creator's
      // payload key must match the `PollState` field exactly.
      const { type: _, ...field } = action;
      return withFields(state, field);
    }
    case PollActionTypes.OPEN_GLOBAL_LEADER_BOARD: {
      // The spread also carries an undefined `globalLeaderBoardUserStats`, which clears the
      // learner's record from an earlier opening.
      const { type: _, ...fields } = action;
      return { ...state, ...fields, isGlobalLeaderBoardVisible: true };
    }
    case PollActionTypes.CLOSE_GLOBAL_LEADER_BOARD:
      return withFields(state, NO_LEADERBOARD);
    case PollActionTypes.CONFIRM_POLL_ANSWER: {
      // Poll ids may be strings or numbers, hence `isSameId` instead of `===`.
      const unsentAnswers = state.unsentAnswers.filter(({ pollId }) => !isSameId(pollId, action.pollId));
      // `filter` builds a new array even when nothing matches. Comparing lengths lets a repeated
      // or unrelated confirmation return the same state object, so subscribers see no change.
      return unsentAnswers.length < state.unsentAnswers.length ? { ...state, unsentAnswers } : state;
    }
    case PollActionTypes.RESET_POLL_STATE:
    case CommonActionTypes.RESET_STORE:
      return pollInitialState;
    default:
      return state;
  }
}
