import {
  dailyTaskStatusPath,
  latestStreakPath,
  streakHistoryPath,
} from '@kovani/app/services/endpoints/profiles';
import { WEEKDAYS } from '@kovani/app/utils/calendar';
import { iso } from '../world/clock';
import { type LearnerState, secondsOfToday } from '../world/learnerState';
import { choices } from '../world/random';
import { type Ask, type Endpoint, get, page } from './endpoint';

const THRESHOLD = 1800;
const CURRENT_DAYS = 4;
const CREDITS_PER_DAY = 5;

const daysOf = ({ hasHistory }: LearnerState) => (hasHistory ? CURRENT_DAYS : 0);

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
  const days = daysOf(ask.state);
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
    days: daysOf(state),
    weekday: WEEKDAYS[new Date(clock.now()).getDay()],
    date: iso(clock.at({ day: 0, hour: 12 })),
    ...taskOfToday(state),
    multiplier: 1,
    total_days: '7',
    credits_to_earn: String(CREDITS_PER_DAY),
  })),
  get(latestStreakPath(), (ask) => ({ multiplier: 1, daily_tasks: currentStreak(ask).daily_tasks })),
  get(streakHistoryPath(), (ask) => {
    const earlier = ask.state.hasHistory ? [1, 23, 3, 9, 2] : [];
    const streaks = earlier.map((days, index) => streak(ask, days, 8 + 26 * index));
    return page(ask, [currentStreak(ask), ...streaks], (one) => one, 3);
  }),
];
