import {
  dailyTaskStatusPath,
  latestStreakPath,
  streakHistoryPath,
} from '@kovani/app/services/endpoints/profiles';
import { WEEKDAYS } from '@kovani/app/utils/calendar';
import { iso } from '../world/clock';
import { type LearnerState, secondsOfToday, streakDaysOf } from '../world/learnerState';
import { choices } from '../world/random';
import { type Ask, type Endpoint, get, page } from './endpoint';

const THRESHOLD = 1800;
const CREDITS_PER_DAY = 5;

/** The streaks before the current one, by length and by how many days ago they ended. */
const EARLIER_STREAKS = [
  { days: 2, ended: 6 },
  { days: 5, ended: 9 },
  { days: 1, ended: 15 },
  { days: 3, ended: 18 },
  { days: 23, ended: 26 },
  { days: 9, ended: 60 },
] as const;

/** Whether the daily goal was reached on an earlier day. */
export const wasGoalReached = (state: LearnerState, daysAgo: number) =>
  state.hasHistory &&
  [{ days: streakDaysOf(state), ended: 1 }, ...EARLIER_STREAKS].some(
    ({ days, ended }) => daysAgo >= ended && daysAgo < ended + days,
  );

export function taskOfToday(state: LearnerState) {
  const duration = secondsOfToday(state);
  return {
    duration,
    threshold: THRESHOLD,
    is_completed: duration >= THRESHOLD,
    percentage_completed: Math.min(100, (100 * duration) / THRESHOLD),
  };
}

/** A streak that ended `endedDaysAgo`, newest day first. */
function streak({ world }: Ask, days: number, endedDaysAgo: number) {
  const daily_tasks = Array.from({ length: days }, (_, index) => ({
    date: iso(world.clock.at({ day: -endedDaysAgo - index, hour: 12 })),
    day: days - index,
    duration: THRESHOLD + 60 * choices(`watched ${endedDaysAgo + index}`).whole(0, 95),
    threshold: THRESHOLD,
    is_completed: true,
    credits: CREDITS_PER_DAY * Math.ceil((days - index) / 7),
  }));
  return { days, daily_tasks };
}

function currentStreak(ask: Ask) {
  const days = streakDaysOf(ask.state);
  const today = {
    date: iso(ask.world.clock.at({ day: 0, hour: 12 })),
    day: days + 1,
    ...taskOfToday(ask.state),
    credits: CREDITS_PER_DAY,
  };
  return { days, daily_tasks: [today, ...streak(ask, days, 1).daily_tasks] };
}

export const creditStreakEndpoints: readonly Endpoint[] = [
  get(dailyTaskStatusPath(), ({ state, world: { clock } }) => ({
    days: streakDaysOf(state),
    weekday: WEEKDAYS[new Date(clock.now()).getDay()],
    date: iso(clock.at({ day: 0, hour: 12 })),
    ...taskOfToday(state),
    multiplier: 1,
    total_days: '7',
    credits_to_earn: String(CREDITS_PER_DAY),
  })),
  get(latestStreakPath(), (ask) => ({ multiplier: 1, daily_tasks: currentStreak(ask).daily_tasks })),
  get(streakHistoryPath(), (ask) => {
    const earlier = ask.state.hasHistory ? EARLIER_STREAKS : [];
    const streaks = earlier.map(({ days, ended }) => streak(ask, days, ended));
    return page(ask, [currentStreak(ask), ...streaks], (one) => one, 3);
  }),
];
