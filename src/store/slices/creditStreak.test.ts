/*
 * Feeds a series of loaded percentages through the reducer and checks that the progress ring
 * celebrates a goal reached between two loads, but not one already reached at the first.
 */
import { StreakStatus } from '@kovani/app/models/rewards/StreakStatus';
import { expect, it } from 'vitest';
import { creditStreakReducer } from './creditStreak';

it.each([
  ['reached while the app runs', [40, 80, 100], [100, 80, true]],
  ['reached before the app was started', [100, 100], [100, 0, false]],
  ['not reached yet', [40, 90], [90, 40, false]],
])(
  'animates a daily goal that was %s only if it was just reached',
  (_, loads, [current, previous, isPending]) => {
    const load = (state: ReturnType<typeof creditStreakReducer> | undefined, percentage_completed: number) =>
      creditStreakReducer(state, {
        type: 'creditStreak/LOAD_STREAK_DATA_SUCCESS',
        data: new StreakStatus({ percentage_completed }),
      });
    // An action of no known type yields the initial state, from which the loads are applied in
    // order.
    expect(loads.reduce(load, creditStreakReducer(undefined, { type: '' })).gamification).toMatchObject({
      currentProgress: current,
      previousProgress: previous,
      isAnimationPending: isPending,
    });
  },
);
