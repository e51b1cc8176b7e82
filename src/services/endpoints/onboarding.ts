import { path } from './address';

// The questions about a goal that the service asks one after the other

/** POST `goal_uid`: gives the first question. */
export const onboardingStartPath = () => 'v1/onboarding/start/';
/** POST `preference_uid` and `options_uid`: gives the next question. */
export const onboardingAnswerPath = () => 'v1/onboarding/preference/';
export const onboardingQuestionsPath = (goalUid: string) =>
  path`v1/onboarding/preferences/?goal_uid=${goalUid}`;
