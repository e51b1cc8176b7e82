import * as at from '@kovani/app/services/endpoints/practice';
import { personRecord } from '../records/people';
import { dayRecords, levelRecord } from '../records/practice';
import { classmates } from '../world/people';
import { progressIn } from '../world/practice';
import { choices } from '../world/random';
import { type Ask, type Endpoint, get, page, post, remove } from './endpoint';
import { goalIn } from './goals';

const WEEK = 7;

const progressOf = (ask: Ask) => progressIn(ask.state, goalIn(ask).uid, ask.world.clock);

/** The other learners, best first, and the learner's own score among them. */
function standings(ask: Ask, duration: number) {
  const goalUid = goalIn(ask).uid;
  const others = classmates
    .map((person) => {
      const chosen = choices(`xp ${goalUid} ${person.uid}`);
      const total = chosen.whole(8, 78) ** 2;
      return {
        person,
        total,
        score: duration === WEEK ? Math.round((total * chosen.whole(3, 40)) / 100) : total,
      };
    })
    .sort((one, other) => other.score - one.score);
  const week = dayRecords(ask, goalUid).slice(0, WEEK);
  const xp = duration === WEEK ? week.reduce((sum, day) => sum + day.xp, 0) : progressOf(ask).xp;
  const percentileOf = (score: number) =>
    (100 * others.filter((other) => other.score < score).length) / others.length;
  return { others, xp, percentileOf, percentile: percentileOf(xp) };
}

const boardIn = (ask: Ask) => standings(ask, Number(ask.value('duration')));

export const practiceProgressEndpoints: readonly Endpoint[] = [
  get(at.levelDetailsPath(':goal'), (ask) => {
    const { xp, dailyGoal } = progressOf(ask);
    return {
      xp,
      level: levelRecord(xp),
      practice_streak: { daily_streaks: dayRecords(ask, goalIn(ask).uid).slice(0, WEEK) },
      streak_threshold: dailyGoal,
      '7_day_percentile': standings(ask, WEEK).percentile,
    };
  }),
  post(at.dailyGoalPath(':goal'), { current_threshold: 'number' }, (ask) => {
    progressOf(ask).dailyGoal = ask.body.current_threshold;
    return { success: true };
  }),
  get(at.practiceStreakPath(':goal'), (ask) => page(ask, dayRecords(ask, goalIn(ask).uid), (day) => day, 12)),

  get(at.practiceReminderPath(':goal'), (ask) => {
    const { reminderAt, dailyGoal } = progressOf(ask);
    return {
      is_active: reminderAt !== null,
      daily_goal: Math.max(0, dailyGoal),
      daily_reminder_at: reminderAt,
    };
  }),
  // Only the host app sends this.
  post(at.practiceReminderPath(':goal'), { daily_reminder_at: 'text' }, (ask) => {
    progressOf(ask).reminderAt = ask.body.daily_reminder_at;
    return { success: true };
  }),
  remove(at.practiceReminderPath(':goal'), (ask) => {
    progressOf(ask).reminderAt = null;
    return { success: true };
  }),
  get(at.reminderCardPath(':goal'), (ask) => ({ is_displayable: progressOf(ask).reminderAt === null })),

  get(at.xpLeaderboardPath(':goal', ':duration'), (ask) => {
    const { others, percentileOf } = boardIn(ask);
    return page(ask, others, ({ person, total, score }) => ({
      user: personRecord(ask, person),
      level: levelRecord(total),
      percentile: percentileOf(score),
      score,
    }));
  }),
  get(at.ownXpPath(':goal', ':duration'), (ask) => {
    const { xp, percentile } = boardIn(ask);
    return { xp, percentile, total_xp_details: { level: levelRecord(progressOf(ask).xp) } };
  }),
  get(at.xpGraphPath(':goal', ':duration', ':points'), (ask) => {
    const { percentile } = boardIn(ask);
    const count = Math.min(200, Number(ask.value('points')));
    const x_axis = Array.from({ length: count }, (_, index) => index);
    return {
      x_axis,
      y_axis: x_axis.map((x) => Math.round(900 * Math.exp(-(((x / count - 0.42) / 0.24) ** 2)))),
      index_to_which_user_belongs_to: Math.round((percentile * (count - 1)) / 100),
      percentile,
    };
  }),
];
