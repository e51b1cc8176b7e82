/*
 * Sends the analytics events for starting and finishing a test. The start functions build two
 * property sets: one describes the test and goes to Facebook, the other names the goal and learner
 * and goes to AppsFlyer and Firebase.
 */
import { analyticsSender } from '@kovani/app/analytics/analyticsSender';
import { testAnalytics } from '@kovani/app/analytics/catalogues/testAnalytics';
import { ANALYTICS_PROPERTY_KEYS as KEYS } from '@kovani/app/analytics/propertyKeys';
import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import type User from '@kovani/app/models/User';

type Learner = User | null | undefined;

/**
 * Callers run this without testAnalytics in front, so the function must not depend on this.
 */
export const sendTestEvent = testAnalytics.sendQuizEvent;

/**
 * Without a user the learner's fields are undefined, and the event is still sent.
 */
function marketingProperties({ collection: { programme } }: Quiz, user: Learner) {
  return {
    [KEYS.GOAL_ID]: programme.goal.uid,
    [KEYS.GOAL_NAME]: programme.goal.name,
    [KEYS.LEARNER_ID]: user?.uid,
    [KEYS.LEARNER_USERNAME]: user?.username,
    [KEYS.IS_SPECIAL]: programme.is_special,
  };
}

export function sendStartMarketingEvents(quiz: Quiz, user: Learner): void {
  const { for_zelra, programme } = quiz.collection;
  const learner = marketingProperties(quiz, user);
  const content = {
    [KEYS.FB_CONTENT_TYPE]: 'product',
    [KEYS.FB_CONTENT_NAME]: quiz.title,
    [KEYS.FB_CONTENT_ID]: quiz.uid,
    [KEYS.FB_CONTENT_CATEGORY]: programme.goal.uid,
    [KEYS.FB_FOR_ZELRA]: for_zelra,
    [KEYS.FB_IS_SPECIAL]: programme.is_special,
  };
  analyticsSender.sendTestSeriesStartEventToFacebook(content);
  analyticsSender.sendTestSeriesStartEventToAppsFlyer(learner);
  // A special programme sends the free-test events in addition, five in all instead of two.
  if (!programme.is_special) return;
  analyticsSender.sendFreeTestSeriesStartEventToFacebook(content);
  analyticsSender.sendFreeTestSeriesStartEventToAppsFlyer(learner);
  analyticsSender.sendFreeTestSeriesStartEventToFirebase(learner);
}

export const sendAnalyticsForFinishTest = (quiz: Quiz, user: Learner) =>
  analyticsSender.sendTestSeriesFinishEventToAppsFlyer(marketingProperties(quiz, user));
