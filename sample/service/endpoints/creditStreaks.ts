import {
  dailyTaskStatusPath,
  latestStreakPath,
  streakHistoryPath,
} from '@kovani/app/services/endpoints/profiles';
import { WEEKDAYS } from '@kovani/app/utils/calendar';
import { iso, noonOf } from '../world/clock';
import type { LearnerState } from '../world/learnerState';
import { DAILY_GOAL, secondsInLast, streakDaysOf, streaksOf, watchedDays } from '../world/watching';
import { type ApiRequest, type Endpoint, get, page } from './endpoint';

const CREDITS_PER_DAY = 5;

/** A day's streak task, after so many seconds of watching. */
export const taskRecord = (duration: number) => ({
  duration,
  threshold: DAILY_GOAL,
  is_completed: duration >= DAILY_GOAL,
  percentage_completed: Math.min(100, (100 * duration) / DAILY_GOAL),
});

const taskOfToday = (state: LearnerState) => taskRecord(secondsInLast(state, 1));

/** A streak that ended `endedDaysAgo`, newest day first. */
function streak({ state, world }: ApiRequest, days: number, endedDaysAgo: number) {
  const watched = watchedDays(state);
  const daily_tasks = Array.from({ length: days }, (_, index) => ({
    date: iso(noonOf(world.clock, endedDaysAgo + index)),
    day: days - index,
    ...taskRecord(watched[endedDaysAgo + index] ?? 0),
    credits: CREDITS_PER_DAY * Math.ceil((days - index) / 7),
  }));
  return { days, daily_tasks };
}

function currentStreak(request: ApiRequest) {
  const days = streakDaysOf(request.state);
  const today = {
    date: iso(noonOf(request.world.clock, 0)),
    day: days + 1,
    ...taskOfToday(request.state),
    credits: CREDITS_PER_DAY,
  };
  return { days, daily_tasks: [today, ...streak(request, days, 1).daily_tasks] };
}

export const creditStreakEndpoints: readonly Endpoint[] = [
  get(dailyTaskStatusPath(), ({ state, world: { clock } }) => ({
    days: streakDaysOf(state),
    weekday: WEEKDAYS[new Date(noonOf(clock, 0)).getUTCDay()],
    date: iso(noonOf(clock, 0)),
    ...taskOfToday(state),
    multiplier: 1,
    total_days: '7',
    credits_to_earn: String(CREDITS_PER_DAY),
  })),
  get(latestStreakPath(), (request) => ({ multiplier: 1, daily_tasks: currentStreak(request).daily_tasks })),
  get(streakHistoryPath(), (request) => {
    const earlier = streaksOf(request.state).filter(({ ended }) => ended > 1);
    const streaks = earlier.map(({ days, ended }) => streak(request, days, ended));
    return page(request, [currentStreak(request), ...streaks], (one) => one, 3);
  }),
];
