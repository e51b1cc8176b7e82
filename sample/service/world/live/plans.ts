/*
 * Builds the room plans from which the live server opens quizzes and contests on request. The
 * server tries a code as a standing quiz first and, when that yields undefined, as a contest, so
 * an unknown code has to come back undefined from both. Questions are drawn with keys made from
 * the code, and start times are in milliseconds.
 */
import { contests } from '../contests';
import { findGoal, GOAL_UIDS, type Goal, goals } from '../goals';
import type { World } from '../index';
import { classmates } from '../people';
import { drawQuestions } from '../questions';
import type { RoomPlan, Timing } from './LiveRoom';

export const USUAL_TIMING: Timing = {
  INIT_TICKER: 5000,
  QUESTION: 20_000,
  ANSWER: 5000,
  LEADERBOARD: 4000,
  ROUND_SUMMARY: 8000,
};

export const FRIENDS_QUIZ_CODE = 'ABC123';
const PRACTICE_CODE = 'PRA456';

/**
 * The goal's place in the list makes the code: the first gets LQ7310, the third LQ7312. Reordering
 * the goals therefore changes their codes.
 */
export const scheduledCode = (goal: Goal) => `LQ${String(7310 + goals.indexOf(goal))}`;

/** The standing quiz with this code. `run` counts how often it has been played. */
export function quizPlan(code: string, run: number, now: number): RoomPlan | undefined {
  const scheduledGoal = goals.find((goal) => scheduledCode(goal) === code);
  const goal = scheduledGoal ?? findGoal(GOAL_UIDS.medical);
  if (!goal) return undefined;
  // The run goes into the uid alone, so a repeat is a new room under the same code, with the same
  // question keys.
  const base = { uid: `LQZ${code}R${run}`, code, goal, timing: USUAL_TIMING };
  if (code === FRIENDS_QUIZ_CODE) {
    return {
      ...base,
      title: 'Friday night physics',
      topic: 'Physics - Kinematics and 2 more',
      rounds: [
        drawQuestions(code, 20, [1], 'Physics', true)
          .filter(({ text }) => text[1])
          .slice(0, 2),
      ],
      crowd: 1,
      host: classmates[3],
      hostWaits: 12_000,
    };
  }
  // The goal falls back to medical above, so without this check an unknown code would open a quiz
  // and keep contests from being found.
  if (!scheduledGoal && code !== PRACTICE_CODE) return undefined;
  return {
    ...base,
    title: scheduledGoal ? 'Daily rapid fire' : 'Evening revision',
    topic: 'Mixed revision: formulas and facts that come up every year',
    // One question of each kind, then two ordinary ones.
    rounds: [
      [1, 2, 3, 1, 1].flatMap((type, index) => drawQuestions(`${code}${index}`, 1, [type], undefined, true)),
    ],
    crowd: 23,
    startsAt: now + 50_000,
    isPractice: !scheduledGoal,
  };
}

/** The room of the contest with this code or quiz uid. */
export function contestPlan(world: World, codeOrUid: string): RoomPlan | undefined {
  const contest = contests.find(({ code, quiz_uid }) => code === codeOrUid || quiz_uid === codeOrUid);
  if (!contest) return undefined;
  // A round of one question is limited to type 1. A contest without a date starts a minute after
  // its plan is made.
  return {
    uid: contest.quiz_uid,
    code: contest.code,
    title: contest.name,
    topic: contest.goal.name,
    goal: contest.goal,
    rounds: contest.rounds.map(([subject, count]) =>
      drawQuestions(contest.code + subject, count, count > 1 ? undefined : [1], subject, true),
    ),
    timing: USUAL_TIMING,
    crowd: contest.crowd,
    startsAt: contest.begins ? world.clock.at(contest.begins) : world.clock.now() + 60_000,
    isContest: true,
  };
}
