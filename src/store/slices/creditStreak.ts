/*
 * Holds today's learning progress, the latest streak and whether credits are enabled; the streak
 * history is a paged list outside this reducer. Today's progress arrives by two routes.
 * `loadStreakData` sets the previous and current figures alike and moves the progress ring.
 * `updateStreakData` moves only the current figures while the date is the same, so a gap remains
 * for a view to show until `updatePreviousTime` and `updatePreviousDays` close it. Screens go
 * through `refreshStreak`, which keeps loads from overlapping.
 */
import { StreakStatus } from '@kovani/app/models/rewards/StreakStatus';
import { creditsControlUrl } from '@kovani/app/services/endpoints/editions';
import {
  dailyTaskStatusPath,
  latestStreakPath,
  streakHistoryPath,
} from '@kovani/app/services/endpoints/profiles';
import { isOutdated } from '@kovani/app/utils/isOutdated';
import {
  readFlag,
  readNumber,
  readOptionalNumber,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { defineAction, defineRequest } from '../defineRequest';
import { type ListFlags, pagedList } from '../lists/pagedList';
import type { Thunk } from '../requestAction';
import { reducerOf } from '../sliceTools';

/** Loads today's learning progress. Every home shows it in a corner, so a failure stays quiet. */
export const loadStreakData = defineRequest('creditStreak/LOAD_STREAK_DATA', {
  url: () => dailyTaskStatusPath(),
  read: (response) => new StreakStatus(readRecord(response)),
  quiet: true,
});
/**
 * Takes milliseconds since the epoch, as `refreshStreak` passes `Date.now()`.
 */
export const updateStreakLoadTime = defineAction<number>('creditStreak/STREAK_UPDATE_TIME');
/**
 * The way back to false for the pending animation: further loads keep it pending once it is set.
 */
export const updateGamificationAnimationStatus = defineAction<boolean>(
  'creditStreak/UPDATE_GAMIFICATION_ANIMATION_STATUS',
);

/** Takes a daily-task status record that arrived outside `loadStreakData`. */
export const updateStreakData = defineAction<UnknownRecord>('creditStreak/UPDATE_STREAK_DATA');
/**
 * Closes the gap between the previous and current seconds once the gain needs no more showing;
 * `updatePreviousDays` does the same for days.
 */
export const updatePreviousTime = defineAction<number>('creditStreak/UPDATE_PREVIOUS_TIME');
export const updatePreviousDays = defineAction<number>('creditStreak/UPDATE_PREVIOUS_DAY');

/**
 * Shared by the latest streak and the history, so a day has the same shape in both.
 */
const readStreakDay = (task: UnknownRecord) => ({
  date: readText(task.date),
  /** The day's number within its streak. */
  day: readNumber(task.day),
  /** Seconds watched, and seconds needed. */
  duration: readOptionalNumber(task.duration),
  threshold: readOptionalNumber(task.threshold),
  is_completed: readFlag(task.is_completed),
  credits: readOptionalNumber(task.credits),
});

export type StreakDay = ReturnType<typeof readStreakDay>;

export interface LatestStreak {
  readonly multiplier: number;
  /** Seven slots, oldest first; those still to come are undefined. */
  readonly daily_tasks: readonly (StreakDay | undefined)[];
}

const WEEK = 7;

export const loadLatestStreak = defineRequest('creditStreak/LOAD_LATEST_STREAK', {
  url: () => latestStreakPath(),
  read(response): LatestStreak {
    const { multiplier, daily_tasks } = readRecord(response);
    // The server lists the newest day first, so cutting must precede reversing. Of days 9 to 1,
    // the cut keeps 9 to 3 and the reversal gives 3 to 9; the other order would keep the oldest
    // seven.
    const days = readRecords(daily_tasks).slice(0, WEEK).map(readStreakDay).reverse();
    // Fills up to seven slots: with three days, indexes 3 to 6 read past the end and become
    // undefined.
    return {
      multiplier: readNumber(multiplier),
      daily_tasks: Array.from({ length: WEEK }, (_, index) => days[index]),
    };
  },
});

/** The signed-in learner's streaks, newest first. */
export const streakHistory = pagedList({
  name: 'streakHistory',
  request: 'creditStreak/LOAD_STREAK_HISTORY',
  // The path takes no username. It serves only as the key below, which keeps one learner's list
  // apart from another's.
  url: (_username: string) => streakHistoryPath(),
  key: (username) => username,
  readRow: (row) => ({
    days: readOptionalNumber(row.days),
    daily_tasks: readRecords(row.daily_tasks).map(readStreakDay),
  }),
});

export const fetchIsCreditsEnabled = defineRequest('creditStreak/FETCH_IS_CREDITS_ENABLED', {
  url: () => creditsControlUrl(),
  // The flag sits one level down, inside `experimentValue`.
  read: (response) =>
    readFlag(readRecord(readRecord(response).experimentValue).is_credits_enabled_on_platform),
});

interface CreditStreakState {
  readonly isCreditsEnabledOnPlatform: boolean;
  readonly streakStatus: StreakStatus | null;
  /** Seconds watched today, before and after the last update. */
  readonly previousTime: number | undefined;
  /**
   * Runs ahead of `previousTime` after `updateStreakData`, and equals it after a load.
   */
  readonly currentTime: number | undefined;
  readonly previousCompletedDays: number;
  readonly currentCompletedDays: number;
  readonly latestStreak: LatestStreak | null;
  readonly streakDataLoading: boolean;
  /**
   * When the last load through `refreshStreak` began, whether or not it succeeded.
   */
  readonly streakLastUpdated: number | null;
  /** The progress ring around the learner's avatar. */
  readonly gamification: {
    /** Nothing was loaded yet. */
    readonly isInitialState: boolean;
    /** How much of today's goal is done, in percent. */
    readonly currentProgress: number;
    /**
     * The value before the goal was reached, kept through later loads so that the ring can still
     * start from it.
     */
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
  // The stored progress is capped at 100, so equality is enough to recognise a reached goal.
  const wasDone = currentProgress === 100;
  // Loads of 40, 80 and 100 end with current 100, previous 80 and a pending animation; another 100
  // changes none of these. If the very first load is 100, previous stays 0 and nothing is pending,
  // then or at the next 100.
  return {
    isInitialState: false,
    currentProgress: Math.min(percent, 100),
    previousProgress: wasDone ? previousProgress : currentProgress,
    isAnimationPending: isAnimationPending || (percent === 100 && !wasDone && !isInitialState),
  };
}

/**
 * Sets previous and current to the same values, so there is no gain to show. Used for a load and
 * for the first record of another day.
 */
const withStatus = (state: CreditStreakState, status: StreakStatus): CreditStreakState => ({
  ...state,
  streakStatus: status,
  previousTime: status.todayWatchedSec,
  currentTime: status.todayWatchedSec,
  previousCompletedDays: status.completedDays,
  currentCompletedDays: status.completedDays,
  streakDataLoading: false,
});

export const creditStreakReducer = reducerOf<CreditStreakState>(
  {
    streakStatus: null,
    previousTime: 0,
    currentTime: 0,
    previousCompletedDays: 0,
    currentCompletedDays: 0,
    latestStreak: null,
    isCreditsEnabledOnPlatform: false,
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
    ...fetchIsCreditsEnabled.on({
      success: (state, _params, isCreditsEnabledOnPlatform) => ({ ...state, isCreditsEnabledOnPlatform }),
    }),
    ...loadStreakData.on({
      request: (state) => ({ ...state, streakDataLoading: true }),
      // Only a load moves the ring; records taken by `updateStreakData` leave it as it is.
      success: (state, _params, status) => ({
        ...withStatus(state, status),
        gamification: withProgress(state.gamification, status.completedPercentage),
      }),
      // Keeps the last known figures. The flag must be cleared, or `refreshStreak` would never
      // load again.
      failure: (state) => ({ ...state, streakDataLoading: false }),
    }),
    ...updateStreakData.on((state, record) => {
      const [stored, status] = [state.streakStatus, new StreakStatus(record)];
      // A record of another day starts over, since a gain over yesterday's seconds would mean
      // nothing.
      if (stored?.date !== status.date) return withStatus(state, status);
      // The previous figures stay behind on purpose: with 300 seconds stored and 420 in the
      // record, current becomes 420 and previous remains 300. The count of completed days cannot
      // fall within a day, even if a record arrives late.
      return {
        ...state,
        streakStatus: status,
        currentTime: status.todayWatchedSec,
        currentCompletedDays: Math.max(stored.completedDays, status.completedDays),
      };
    }),
    ...updatePreviousTime.on((state, previousTime) => ({ ...state, previousTime })),
    ...updatePreviousDays.on((state, previousCompletedDays) => ({ ...state, previousCompletedDays })),
    ...loadLatestStreak.on({ success: (state, _params, latestStreak) => ({ ...state, latestStreak }) }),
    ...updateStreakLoadTime.on((state, streakLastUpdated) => ({ ...state, streakLastUpdated })),
    ...updateGamificationAnimationStatus.on((state, isAnimationPending) => ({
      ...state,
      gamification: { ...state.gamification, isAnimationPending },
    })),
  },
);

/** Loads today's progress, unless it is loading already. A screen that opens needs it only if it is old. */
const refreshStreak =
  (isOpening: boolean): Thunk<void, StreakRootState> =>
  (dispatch, getState) => {
    const { streakDataLoading, streakLastUpdated } = selectCreditStreak(getState());
    // A load under way stops both kinds of call. Age matters only to a screen that opens; any
    // other call loads even if the data is recent.
    if (streakDataLoading || (isOpening && !isOutdated(streakLastUpdated ?? undefined))) return;
    // Stamped before the answer arrives, so a failed load also counts as recent for the next
    // screen that opens.
    dispatch(updateStreakLoadTime(Date.now()));
    dispatch(loadStreakData());
  };

/** Actions that a screen binds so that `BaseScreen` can update the streak. */
export const streakActions = { refreshStreak };

interface StreakRootState {
  readonly creditStreak: CreditStreakState;
}

export const selectCreditStreak = ({ creditStreak }: StreakRootState) => creditStreak;

export const selectIsCreditsEnabled = ({ creditStreak }: StreakRootState) =>
  creditStreak.isCreditsEnabledOnPlatform;

// Agreed names (see `ListFlags`)
export const getStreakHistory = (username: string, ...flags: ListFlags) => streakHistory.get(flags, username);
