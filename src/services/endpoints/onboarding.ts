import { path } from './path';

// A goal's onboarding questions, served one at a time

/** POST `goal_uid`: gives the first question. */
export const onboardingStartPath = () => 'v1/onboarding/start/';
/** POST `preference_uid` and `options_uid`: gives the next question. */
export const onboardingAnswerPath = () => 'v1/onboarding/preference/';
export const onboardingQuestionsPath = (goalUid: string) =>
  path`v1/onboarding/preferences/?goal_uid=${goalUid}`;
