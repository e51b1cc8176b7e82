/*
 * Sends two contest events whose properties are picked from a record by a key map. The press for
 * more credits goes to sendKv, with the event name inside the same object, while a successful
 * enrolment goes to the marketing services with the name as a separate argument.
 */
import { ANALYTICS_EVENT_NAMES as NAMES } from './eventNames';
import { type EventFields, eventProperties } from './eventProperties';
import { sendEventToAppsFlyerFireBaseAndFacebook } from './marketingEvents';
import { ANALYTICS_PROPERTY_KEYS as KEYS } from './propertyKeys';
import { sendKv } from './transports';

const learner = {
  learnerId: KEYS.LEARNER_ID,
  learnerUsername: KEYS.LEARNER_USERNAME,
  goalId: KEYS.GOAL_ID,
  goalName: KEYS.GOAL_NAME,
  isSubscribed: KEYS.IS_USER_SUBSCRIBED,
  userState: KEYS.USER_STATE,
  userContestLevel: KEYS.USER_CONTEST_LEVEL,
  classPreferenceDesc: KEYS.CLASS,
};

const enrolment = {
  ...learner,
  contestId: KEYS.CONTEST_ID,
  contestName: KEYS.CONTEST_NAME,
  credits: KEYS.CREDITS,
  code: KEYS.CODE,
  screenName: KEYS.SCREEN_NAME,
  contestEnrollmentType: KEYS.CONTEST_ENROLLMENT_TYPE,
};

export const contestEvents = {
  // No replacement for missing values is given, so null fields are sent as null and undefined ones
  // are left out.
  sendContestGetMoreCreditsPressEvent: (contest: EventFields<typeof learner>): void =>
    sendKv({ name: NAMES.CONTEST_GET_MORE_CREDITS_PRESS, ...eventProperties(contest, learner) }),

  sendContestSuccessfulEnrollEvent(contest: EventFields<typeof enrolment>, isSent = true): void {
    if (!isSent) return;
    const properties = eventProperties(contest, enrolment);
    sendEventToAppsFlyerFireBaseAndFacebook(NAMES.CONTEST_SUCCESSFUL_ENROLL, properties);
  },
} as const;
