/*
 * Generates handlers for every entry in `requests`: the start of a request turns its loading field
 * on, and success or failure turns it off.
 */
import { failureText, type Handlers, reducerOf } from '../../sliceTools';
import { requests } from './actionTypes';
import { initialState, type RunningRequests, type ZelraState } from './state';

/**
 * Requests left out of this table have no loading field, but their failures still set `error`.
 */
const fields: Partial<Record<string, keyof RunningRequests>> = {
  LOAD: 'loading',
  FETCH_LESSONS: 'loadingLessons',
  LOAD_ONBOARDING_COURSES: 'loadingOnboardingCourses',
  LOAD_RECOMMENDED_COURSES: 'loadingOnboardingCourses',
  LOAD_SUBSCRIPTION_LANGUAGES: 'loadingSubscriptionLanguages',
  SET_SUBSCRIPTION_LANGUAGE: 'updatingLanguage',
  ENROLL_ZELRA_COURSE_SUBSCRIPTION: 'updatingEnrollStatus',
  REMOVE_COURSE_FROM_PLANNER: 'updatingPlannerRemovalStatus',
  FETCH_PART_PAYMENT_STATUS: 'partPaymentStatusLoading',
  FETCH_GOAL_PRICINGS: 'isLoadingGoalPricing',
} satisfies Partial<Record<keyof typeof requests, keyof RunningRequests>>;

const handlers = Object.entries(requests).map(([name, [request, success, failure]]): Handlers<ZelraState> => {
  const field = fields[name];
  // For `FETCH_LESSONS` this sets `loadingLessons`. For a name without a field it returns the same
  // object, so starting such a request changes nothing.
  const mark = (state: ZelraState, isRunning: boolean) => (field ? { ...state, [field]: isRunning } : state);
  return {
    [request]: (state) => mark(state, true),
    [success]: (state) => mark(state, false),
    [failure]: (state, action) => ({ ...mark(state, false), error: failureText(action) }),
  };
});

/** Tracks in-flight requests and the last error message. */
export const runningRequestsReducer = reducerOf(initialState, Object.assign({}, ...handlers));
