import { byName } from '@kovani/class-player/utils/byName';
import { type CommonAction, CommonActionTypes } from '../commonActions';
import { withFields } from '../fields';

export const PollActionTypes = byName(
  'SET_CORRECT_ANSWER',
  'SET_LEADERBOARD_STATS',
  'OPEN_GLOBAL_LEADER_BOARD',
  'CLOSE_GLOBAL_LEADER_BOARD',
  'RESET_POLL_STATE',
);

interface PollConstants {
  /** Keeps only the first entries of the class leaderboard. */
  readonly TRIM_LEADERBOARD: boolean;
  readonly LEADERBOARD_COUNT: number;
}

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

interface PollState {
  /** The label of the open poll's correct choice; empty if it has none. */
  readonly correctAnswer: string;
  /** The toppers of the poll that closed last. */
  readonly leaderBoardStats: readonly LeaderBoardEntry[];
  readonly globalLeaderBoardData: readonly LeaderBoardEntry[];
  readonly globalLeaderBoardUserStats: LeaderBoardEntry | undefined;
  readonly isGlobalLeaderBoardVisible: boolean;
}

const NO_LEADERBOARD = {
  globalLeaderBoardData: [],
  globalLeaderBoardUserStats: undefined,
  isGlobalLeaderBoardVisible: false,
};

export const pollInitialState: PollState = { correctAnswer: '', leaderBoardStats: [], ...NO_LEADERBOARD };

export const setCorrectAnswer = (correctAnswer: string) => ({
  type: PollActionTypes.SET_CORRECT_ANSWER,
  correctAnswer,
});
export const setLeaderBoardStats = (leaderBoardStats: readonly LeaderBoardEntry[]) => ({
  type: PollActionTypes.SET_LEADERBOARD_STATS,
  leaderBoardStats,
});
export const openGlobalLeaderBoard = (
  globalLeaderBoardData: readonly LeaderBoardEntry[],
  globalLeaderBoardUserStats?: LeaderBoardEntry,
) => ({ type: PollActionTypes.OPEN_GLOBAL_LEADER_BOARD, globalLeaderBoardData, globalLeaderBoardUserStats });
export const closeGlobalLeaderBoard = () => ({ type: PollActionTypes.CLOSE_GLOBAL_LEADER_BOARD });
/** Also closes the class leaderboard. */
export const resetPollState = () => ({ type: PollActionTypes.RESET_POLL_STATE });

type PollAction =
  | CommonAction
  | ReturnType<
      | typeof setCorrectAnswer
      | typeof setLeaderBoardStats
      | typeof openGlobalLeaderBoard
      | typeof closeGlobalLeaderBoard
      | typeof resetPollState
    >;

/** A negative rank means that the learner's place is their position in the whole list. */
const withRank = (own: LeaderBoardEntry | undefined, entries: readonly LeaderBoardEntry[]) =>
  own && own.rank < 0 ? { ...own, rank: entries.findIndex(({ uid }) => uid === own.uid) + 1 || -1 } : own;

export function pollReducer(state: PollState = pollInitialState, action: PollAction): PollState {
  switch (action.type) {
    case PollActionTypes.SET_CORRECT_ANSWER:
    case PollActionTypes.SET_LEADERBOARD_STATS: {
      const { type: _, ...field } = action;
      return withFields(state, field);
    }
    case PollActionTypes.OPEN_GLOBAL_LEADER_BOARD: {
      const { globalLeaderBoardData: entries, globalLeaderBoardUserStats: own } = action;
      const { TRIM_LEADERBOARD, LEADERBOARD_COUNT } = POLL_CONSTANTS;
      return {
        ...state,
        globalLeaderBoardData: TRIM_LEADERBOARD ? entries.slice(0, LEADERBOARD_COUNT) : entries,
        globalLeaderBoardUserStats: TRIM_LEADERBOARD ? withRank(own, entries) : own,
        isGlobalLeaderBoardVisible: true,
      };
    }
    case PollActionTypes.CLOSE_GLOBAL_LEADER_BOARD:
      return withFields(state, NO_LEADERBOARD);
    case PollActionTypes.RESET_POLL_STATE:
    case CommonActionTypes.RESET_STORE:
      return pollInitialState;
    default:
      return state;
  }
}
