import { path } from './path';

type QueryValue = string | number | boolean | null | undefined;

/** GET the learner's profile, PATCH parts of it. */
export const profilePath = () => 'v1/user/me/';
export const freshProfilePath = () => 'v1/user/me/?refresh=true';
/** POST: sends a one-time code to a phone number. */
export const phoneCodePath = () => 'v1/user/me/phone/send_otp/';
/** POST: checks the one-time code. */
export const phoneVerificationPath = () => 'v1/user/me/phone/verify_otp/';

export const creditLogsPath = (username: string) => path`v1/user/${username}/credit_logs/`;
export const watchHistoryPath = (username: string) => path`v1/user/${username}/watch_history/`;
export const completedCoursesPath = (username: string) => path`v1/user/${username}/completed_courses/`;

/** POST: unlocks the platform with an invite code. */
export const platformUnlockPath = () => 'v1/kzelra/platform/unlock/';
export const accessControlPath = (goalUid: string) =>
  path`v1/kzelra/subscription/access_control/?goal_uid=${goalUid}`;
export const specialClassWatchTimePath = (userUid: string) =>
  path`v1/kzelra/special_class/watch_time/?user_uid=${userUid}`;
export const specialClassLimitPath = (goalUid: string) =>
  path`v1/kzelra/special_class/limit/?goal_uid=${goalUid}`;

/** POST to the experiment server. The trailing separator is part of the URL. */
export const experimentActivationPath = (parameters: Readonly<Record<string, QueryValue>>) =>
  Object.entries(parameters).reduce((url, [name, value]) => url + path`${name}=${value}&`, 'activate?');
export const experimentTimeStampsPath = () => 'v1/constants/experiment_timestamps/';

export const talkStatusPath = (goalUid: string) => path`v1/talk_to_us/status/?goal_uid=${goalUid}`;
export const talkQuestionsPath = (goalUid: string) => path`v1/talk_to_us/questions/?goal_uid=${goalUid}`;
/** POST: one answer to a talk-to-us question. */
export const talkAnswerPath = () => 'v1/talk_to_us/answers/';
/** POST: asks for a call. */
export const talkRequestPath = () => 'v1/talk_to_us/requests/';

/** GET a goal's general preference questions. */
export const generalPreferencesPath = (goalUid: string) =>
  path`v1/onboarding/general_preferences/?goal_uid=${goalUid}`;
/** POST: the chosen options. */
export const saveGeneralPreferencesPath = () => 'v1/onboarding/general_preferences/';

/** POST: a problem that the learner reports. */
export const bugReportPath = () => 'v1/feedback/bug_report/';
