import * as api from '@kovani/app/services/endpoints/practice';
import { personRecord } from '../records/people';
import { dayRecords, levelRecord } from '../records/practice';
import { classmates } from '../world/people';
import { progressIn } from '../world/practice';
import { choices } from '../world/random';
import { type ApiRequest, type Endpoint, get, page, post, remove } from './endpoint';
import { goalIn } from './goals';

const WEEK = 7;

const progressOf = (request: ApiRequest) =>
  progressIn(request.state, goalIn(request).uid, request.world.clock);

/** The other learners, best first, and the learner's own score among them. */
function standings(request: ApiRequest, duration: number) {
  const goalUid = goalIn(request).uid;
  const others = classmates
    .map((person) => {
      const chosen = choices(`xp ${goalUid} ${person.uid}`);
      const total = chosen.integer(8, 78) ** 2;
      return {
        person,
        total,
        score: duration === WEEK ? Math.round((total * chosen.integer(3, 40)) / 100) : total,
      };
    })
    .sort((one, other) => other.score - one.score);
  const week = dayRecords(request, goalUid).slice(0, WEEK);
  const xp = duration === WEEK ? week.reduce((sum, day) => sum + day.xp, 0) : progressOf(request).xp;
  const percentileOf = (score: number) =>
    (100 * others.filter((other) => other.score < score).length) / others.length;
  return { others, xp, percentileOf, percentile: percentileOf(xp) };
}

const boardIn = (request: ApiRequest) => standings(request, Number(request.value('duration')));

export const practiceProgressEndpoints: readonly Endpoint[] = [
  get(api.levelDetailsPath(':goal'), (request) => {
    const { xp, dailyGoal } = progressOf(request);
    return {
      xp,
      level: levelRecord(xp),
      practice_streak: { daily_streaks: dayRecords(request, goalIn(request).uid).slice(0, WEEK) },
      streak_threshold: dailyGoal,
      '7_day_percentile': standings(request, WEEK).percentile,
    };
  }),
  post(api.dailyGoalPath(':goal'), { current_threshold: 'number' }, (request) => {
    progressOf(request).dailyGoal = request.body.current_threshold;
    return { success: true };
  }),
  get(api.practiceStreakPath(':goal'), (request) =>
    page(request, dayRecords(request, goalIn(request).uid), (day) => day, 12),
  ),

  get(api.practiceReminderPath(':goal'), (request) => {
    const { reminderAt, dailyGoal } = progressOf(request);
    return {
      is_active: reminderAt !== null,
      daily_goal: Math.max(0, dailyGoal),
      daily_reminder_at: reminderAt,
    };
  }),
  // Only the host app sends this.
  post(api.practiceReminderPath(':goal'), { daily_reminder_at: 'text' }, (request) => {
    progressOf(request).reminderAt = request.body.daily_reminder_at;
    return { success: true };
  }),
  remove(api.practiceReminderPath(':goal'), (request) => {
    progressOf(request).reminderAt = null;
    return { success: true };
  }),
  get(api.reminderCardPath(':goal'), (request) => ({
    is_displayable: progressOf(request).reminderAt === null,
  })),

  get(api.xpLeaderboardPath(':goal', ':duration'), (request) => {
    const { others, percentileOf } = boardIn(request);
    return page(request, others, ({ person, total, score }) => ({
      user: personRecord(request, person),
      level: levelRecord(total),
      percentile: percentileOf(score),
      score,
    }));
  }),
  get(api.ownXpPath(':goal', ':duration'), (request) => {
    const { xp, percentile } = boardIn(request);
    return { xp, percentile, total_xp_details: { level: levelRecord(progressOf(request).xp) } };
  }),
  get(api.xpGraphPath(':goal', ':duration', ':points'), (request) => {
    const { percentile } = boardIn(request);
    const count = Math.min(200, Number(request.value('points')));
    const x_axis = Array.from({ length: count }, (_, index) => index);
    return {
      x_axis,
      y_axis: x_axis.map((x) => Math.round(900 * Math.exp(-(((x / count - 0.42) / 0.24) ** 2)))),
      index_to_which_user_belongs_to: Math.round((percentile * (count - 1)) / 100),
      percentile,
    };
  }),
];
