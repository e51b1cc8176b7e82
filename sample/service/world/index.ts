import { type Clock, createClock } from './clock';
import { type LearnerState, startLearner } from './learnerState';
import type { Learner } from './learners';

/** The state of a running service: what learners did. The fixed data is in the modules beside this one. */
export interface World {
  readonly clock: Clock;
  /** Variations of experiments by their key; all others give "Control". */
  readonly experiments: Map<string, string>;
  /** Of everybody who has used the service. */
  readonly states: ReadonlyMap<Learner, LearnerState>;
  stateOf(learner: Learner): LearnerState;
}

export function createWorld(now?: () => number): World {
  const clock = createClock(now);
  const states = new Map<Learner, LearnerState>();
  return {
    clock,
    experiments: new Map(),
    states,
    stateOf(learner) {
      const state = states.get(learner) ?? startLearner(learner, clock);
      states.set(learner, state);
      return state;
    },
  };
}

/** What a phone's host remembers of a learner. */
export type Account = Pick<LearnerState, 'learner' | 'credits' | 'unlockedWith'>;

export const accountsIn = ({ states }: World): readonly Account[] =>
  [...states.values()].map(({ learner, credits, unlockedWith }) => ({ learner, credits, unlockedWith }));
