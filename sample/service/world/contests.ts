import type { Moment } from './clock';
import { type Goal, goals } from './goals';

/** A quiz that many learners of a goal take at the same time. */
export interface Contest {
  readonly uid: string;
  readonly quiz_uid: string;
  readonly code: string;
  readonly name: string;
  readonly goal: Goal;
  readonly begins: Moment;
  readonly seconds: number;
}

export const contests: readonly Contest[] = goals
  .filter((goal) => goal.offer.is_contest_feature_enabled)
  .map((goal, index) => ({
    uid: `CON${goal.uid}1`,
    quiz_uid: `LQZ${goal.uid}1`,
    code: `VAN${index + 1}23`,
    name: `Sunday Contest: ${goal.name}`,
    goal,
    begins: { minutes: 30 },
    seconds: 1800,
  }));
