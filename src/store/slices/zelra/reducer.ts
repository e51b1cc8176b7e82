/*
 * Combines the feature reducers into one reducer over a single flat state. An action that reports
 * a failure first sets the shared `error`, then the action passes through the reducers in list
 * order, each seeing the changes of those before it.
 */
import type { PlainAction } from '../../requestAction';
import { failureText } from '../../sliceTools';
import { codesReducer } from './codes';
import { coursesReducer } from './courses';
import { downloadsReducer } from './downloads';
import { enrolmentReducer } from './enrolment';
import { feedbackReducer } from './feedback';
import { goalsReducer } from './goals';
import { homeFeedReducer } from './homeFeed';
import { onboardingReducer } from './onboarding';
import { paymentsReducer } from './payments';
import { plansReducer } from './plans';
import { reservedFields } from './reserved';

/**
 * Called without arguments, each reducer returns its own initial fields. If two define the same
 * field, the later spread wins.
 */
const initialState = {
  ...reservedFields,
  ...codesReducer(),
  ...coursesReducer(),
  ...downloadsReducer(),
  ...enrolmentReducer(),
  ...feedbackReducer(),
  ...goalsReducer(),
  ...homeFeedReducer(),
  ...onboardingReducer(),
  ...paymentsReducer(),
  ...plansReducer(),
  /** The message of the slice's last failed request. */
  error: '',
};

export type ZelraState = Readonly<typeof initialState>;

/** Each one gets the whole state and changes its own fields. */
const reducers: readonly ((state: ZelraState, action: PlainAction) => Partial<ZelraState>)[] = [
  codesReducer,
  coursesReducer,
  downloadsReducer,
  enrolmentReducer,
  feedbackReducer,
  goalsReducer,
  homeFeedReducer,
  onboardingReducer,
  paymentsReducer,
  plansReducer,
];

/**
 * Successful actions carry no `error`, and the prefix keeps failures of other slices out of this
 * message.
 */
const isFailure = ({ type, error }: PlainAction) => error !== undefined && type.startsWith('zelra/');

export function zelraReducer(state: ZelraState = initialState, action: PlainAction): ZelraState {
  let next = isFailure(action) ? { ...state, error: failureText(action) } : state;
  for (const reduce of reducers) {
    const changed = reduce(next, action);
    // A reducer that returns its input unchanged causes no copy, so an action that nobody handles
    // yields the same state object.
    if (changed !== next) next = { ...next, ...changed };
  }
  return next;
}

/** Keeps the plan that a guest chose across login. */
export const keepForNextLearner = ({ referralData }: ZelraState): ZelraState => ({
  ...initialState,
  referralData,
});
