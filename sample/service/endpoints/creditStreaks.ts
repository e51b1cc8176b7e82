import {
  dailyTaskStatusPath,
  latestStreakPath,
  streakHistoryPath,
} from '@kovani/app/services/endpoints/profiles';
import { WEEKDAYS } from '@kovani/app/utils/calendar';
import { iso } from '../world/clock';
import { choices } from '../world/random';
import { type Ask, type Endpoint, get, page } from './endpoint';

const THRESHOLD = 1800;
const WATCHED_TODAY = 720;
const CURRENT_DAYS = 4;
const CREDITS_PER_DAY = 5;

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
  const today = {
    date: iso(ask.world.clock.at({ day: 0, hour: 12 })),
    day: CURRENT_DAYS + 1,
    duration: WATCHED_TODAY,
    threshold: THRESHOLD,
    is_completed: false,
    credits: CREDITS_PER_DAY,
  };
  return { days: CURRENT_DAYS, daily_tasks: [today, ...streak(ask, CURRENT_DAYS, 1).daily_tasks] };
}

export const creditStreakEndpoints: readonly Endpoint[] = [
  get(dailyTaskStatusPath(), ({ world: { clock } }) => ({
    days: CURRENT_DAYS,
    weekday: WEEKDAYS[new Date(clock.now()).getDay()],
    date: iso(clock.at({ day: 0, hour: 12 })),
    duration: WATCHED_TODAY,
    threshold: THRESHOLD,
    is_completed: false,
    percentage_completed: (100 * WATCHED_TODAY) / THRESHOLD,
    multiplier: 1,
    total_days: '7',
    credits_to_earn: String(CREDITS_PER_DAY),
  })),
  get(latestStreakPath(), (ask) => ({ multiplier: 1, daily_tasks: currentStreak(ask).daily_tasks })),
  get(streakHistoryPath(), (ask) => {
    const earlier = ask.state.learner.subscriptions.length > 0 ? [1, 23, 3, 9, 2] : [];
    const streaks = earlier.map((days, index) => streak(ask, days, 8 + 26 * index));
    return page(ask, [currentStreak(ask), ...streaks], (one) => one, 3);
  }),
];
