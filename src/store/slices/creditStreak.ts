import { dailyTaskStatusPath } from '@kovani/app/services/endpoints/profiles';
import { readFlag, readNumber, readOptionalNumber, readRecord } from '@kovani/platform/read';
import { failureOf, getRequest, reducerOf, requestFamilies, requestOf, successOf } from '../sliceTools';

const requests = requestFamilies('creditStreak', ['LOAD_STREAK_DATA']);
const STREAK_UPDATE_TIME = 'creditStreak/STREAK_UPDATE_TIME';
const UPDATE_GAMIFICATION_ANIMATION_STATUS = 'creditStreak/UPDATE_GAMIFICATION_ANIMATION_STATUS';

/** Loads today's learning progress. */
export const loadStreakData = () => getRequest(requests.LOAD_STREAK_DATA, dailyTaskStatusPath());
export const updateStreakLoadTime = (time: number) => ({ type: STREAK_UPDATE_TIME, time });
export const updateGamificationAnimationStatus = (isAnimationPending: boolean) => ({
  type: UPDATE_GAMIFICATION_ANIMATION_STATUS,
  isAnimationPending,
});

interface CreditStreakState {
  readonly streakDataLoading: boolean;
  readonly streakLastUpdated: number | null;
  /** The progress ring around the learner's avatar. */
  readonly gamification: {
    /** Nothing was loaded yet. */
    readonly isInitialState: boolean;
    /** How much of today's goal is done, in percent. */
    readonly currentProgress: number;
    readonly previousProgress: number;
    readonly isAnimationPending: boolean;
  };
}

/** Celebrates reaching the goal once, and not if it was already reached before launch. */
function withProgress(
  {
    isInitialState,
    currentProgress,
    previousProgress,
    isAnimationPending,
  }: CreditStreakState['gamification'],
  percent: number,
): CreditStreakState['gamification'] {
  const wasDone = currentProgress === 100;
  return {
    isInitialState: false,
    currentProgress: Math.min(percent, 100),
    previousProgress: wasDone ? previousProgress : currentProgress,
    isAnimationPending: isAnimationPending || (percent === 100 && !wasDone && !isInitialState),
  };
}

export const creditStreakReducer = reducerOf<CreditStreakState>(
  {
    streakDataLoading: false,
    streakLastUpdated: null,
    gamification: {
      isInitialState: true,
      currentProgress: 0,
      previousProgress: 0,
      isAnimationPending: false,
    },
  },
  {
    [requestOf(requests.LOAD_STREAK_DATA)]: (state) => ({ ...state, streakDataLoading: true }),
    [successOf(requests.LOAD_STREAK_DATA)]: (state, { result }) => ({
      ...state,
      streakDataLoading: false,
      gamification: withProgress(state.gamification, readNumber(readRecord(result).percentage_completed)),
    }),
    [failureOf(requests.LOAD_STREAK_DATA)]: (state) => ({ ...state, streakDataLoading: false }),
    [STREAK_UPDATE_TIME]: (state, { time }) => ({
      ...state,
      streakLastUpdated: readOptionalNumber(time) ?? null,
    }),
    [UPDATE_GAMIFICATION_ANIMATION_STATUS]: (state, { isAnimationPending }) => ({
      ...state,
      gamification: { ...state.gamification, isAnimationPending: readFlag(isAnimationPending) },
    }),
  },
);

/** Actions that a screen binds so that `BaseScreen` can update the streak. */
export const streakActions = { loadStreakData, updateStreakLoadTime };

export const selectStreakLoad = ({ creditStreak }: { readonly creditStreak: CreditStreakState }) => ({
  streakDataLoading: creditStreak.streakDataLoading,
  streakLastUpdated: creditStreak.streakLastUpdated,
});
