/*
 * Builds the shared properties of live quiz events and sends two kinds of them: the start of a
 * quiz, and the marketing events for joining or creating one. The property builders nest, as the
 * goal's fields go into the quiz data, which the start event extends with a practice type. The
 * goal may be missing throughout, which leaves its fields undefined.
 */
import { goalAccess } from '@kovani/app/models/goalAccess';
import type { ScreenPollResult } from '@kovani/app/models/liveQuiz';
import type User from '@kovani/app/models/User';
import { PRACTICE_STARTED, PRACTICE_TYPE_LIVE_PRACTICE } from './catalogues/practiceAnalytics';
import * as quiz from './catalogues/quizAnalytics';
import { sendEventToAppsFlyerFireBaseAndFacebook } from './marketingEvents';
import { ANALYTICS_PROPERTY_KEYS as KEYS } from './propertyKeys';

export type QuizGoal = { readonly uid?: string; readonly name?: string } | null | undefined;

/**
 * The schedule is tested first, so a scheduled poll with an educator as host counts as scheduled.
 * Without a poll the result is the learner-hosted type.
 */
export function getQuizType(poll?: Pick<ScreenPollResult, 'isScheduled' | 'isHostEducator'>): string {
  if (poll?.isScheduled) return quiz.QUIZ_TYPE_SCHEDULED;
  return poll?.isHostEducator ? quiz.QUIZ_TYPE_EDUCATOR_HOSTED : quiz.QUIZ_TYPE_LEARNER_HOSTED;
}

export const practiceTypeOf = (poll?: ScreenPollResult) =>
  poll?.isPractice ? PRACTICE_TYPE_LIVE_PRACTICE : null;

export const goalEventData = (goal: QuizGoal) => ({ goalId: goal?.uid, goalName: goal?.name });

export const getQuizSegEventData = (goal: QuizGoal, quizUid: string, poll?: ScreenPollResult) => ({
  ...goalEventData(goal),
  quizUid,
  quizScreenPollData: poll,
  quizType: getQuizType(poll),
});

export function sendQuizStarted(goal: QuizGoal, quizUid: string, poll: ScreenPollResult): void {
  // A practice poll changes the event's name as well as its `practiceType`, which is null for an
  // ordinary quiz.
  quiz.quizAnalytics.sendEvent(poll.isPractice ? PRACTICE_STARTED : quiz.LIVE_QUIZ_LEARNER_STARTED, {
    ...getQuizSegEventData(goal, quizUid, poll),
    practiceType: practiceTypeOf(poll),
  });
}

export function sendQuizMarketingEvent(
  name: 'Join Live Quiz' | 'Create Live Quiz',
  goal: QuizGoal,
  user?: User | null,
): void {
  // The access check gets a string even without a goal, while the goal id in the event stays
  // undefined.
  const goalUid = goal?.uid ?? '';
  sendEventToAppsFlyerFireBaseAndFacebook(name, {
    [KEYS.GOAL_NAME]: goal?.name,
    [KEYS.GOAL_ID]: goal?.uid,
    [KEYS.IS_USER_SUBSCRIBED]: goalAccess(user, goalUid).hasPlan,
  });
}
