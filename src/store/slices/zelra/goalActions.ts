/*
 * Creates the actions that load a goal's data and the onboarding choices. Most pair a request type
 * with an endpoint path and hand both to getRequest. Saving the language posts a body instead, and
 * selecting a goal makes no request at all.
 */
import * as at from '@kovani/app/services/endpoints/zelra';
import { getRequest, postRequest } from '../../sliceTools';
import { requests, UPDATE_SELECTED_ZELRA_GOAL_ID } from './actionTypes';

/** The goals to which the learner is subscribed. */
export const getZelraGoals = () =>
  getRequest(requests.LOAD_ZELRA_GOALS, at.subscriptionGoalsPath(), { hideGloabalErrorToast: true });
/** Only counts the goal's tests, so a failure stays quiet. */
export const fetchGoalInfo = (goalUid: string) =>
  getRequest(requests.FETCH_GOAL_INFO, at.goalInfoPath(goalUid), {
    uid: goalUid,
    hideGloabalErrorToast: true,
  });
/**
 * The language only affects the path. The uid is the goal alone, so suggestions in different
 * languages carry the same uid.
 */
export const getPracticeSessionSugesstedTopics = (goalUid: string, language?: string) =>
  getRequest(requests.LOAD_PRACTICE_TOPIC_SUGESSTION, at.suggestedPracticePath(goalUid, language), {
    uid: goalUid,
    hideGloabalErrorToast: true,
  });
export const fetchTestRevampUserSavedLanguage = (goalUid: string) =>
  getRequest(requests.FETCH_SAVED_TEST_LANGUAGES, at.savedTestLanguagesPath(goalUid));
export const subscriptionFAQ = (goalUid: string) =>
  getRequest(requests.LOAD_SUBSCRIPTION_FAQ, at.subscriptionFaqPath(goalUid));
/**
 * A plain action, so the selection changes nothing until it is dispatched.
 */
export const updateSelectedZelraGoalUid = (goalId: string) => ({
  type: UPDATE_SELECTED_ZELRA_GOAL_ID,
  goalId,
});

// Onboarding

export const subscriptionOnboardingLanguages = (goalUid: string) =>
  getRequest(requests.LOAD_SUBSCRIPTION_LANGUAGES, at.subscriptionLanguagesPath(goalUid));
/**
 * The body holds the language as text, so 2 is sent as "2", while the last argument keeps the
 * value with the type the caller gave.
 */
export const subscriptionSetLanguage = (language: string | number, goalUid: string) =>
  postRequest(
    requests.SET_SUBSCRIPTION_LANGUAGE,
    at.subscriptionSetLanguagePath(),
    { language: String(language), goal_uid: goalUid },
    { language },
  );
export const subscriptionOnboardingCourses = (goalUid: string, isFreeTrial: boolean) =>
  getRequest(requests.LOAD_ONBOARDING_COURSES, at.onboardingCoursesPath(goalUid, isFreeTrial));
export const subscriptionOnboardingRecommendedCourses = (goalUid: string, source: string) =>
  getRequest(requests.LOAD_RECOMMENDED_COURSES, at.recommendedCoursesPath(goalUid, source));
