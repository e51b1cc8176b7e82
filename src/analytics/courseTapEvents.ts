/*
 * Turns a tap on a course or batch into one event that goes to both sendKv and AppsFlyer, and into
 * a separate view event for Facebook with its own keys. The subscription values come from the
 * learner's plan for the course's goal and fall back to false or 0 without a user or a plan.
 */
import type BatchModel from '@kovani/app/models/course/BatchModel';
import type Programme from '@kovani/app/models/course/Programme';
import { timeLeftOf } from '@kovani/app/models/subscription/SubscriptionEntry';
import type User from '@kovani/app/models/User';
import { ANALYTICS_EVENT_NAMES } from './eventNames';
import { marketingEvents } from './marketingEvents';
import { ANALYTICS_PROPERTY_KEYS as KEYS } from './propertyKeys';
import { type EventProperties, sendKv } from './transports';

/**
 * Converts the time left into days: 129,600,000 ms is 1.5 days, which rounds to 2.
 */
const DAY_MS = 86_400_000;

interface CourseTap {
  readonly course: Programme | BatchModel;
  /** The course's position in the visible list. */
  readonly index?: number;
  readonly user: User | null;
  /** Source properties passed on from the previous screen. */
  readonly extraEventsData?: EventProperties;
}

/** Reports opening a subscription course or a batch from a list. */
export function sendCourseTap({ course, index, user, extraEventsData }: CourseTap): void {
  const plan = user?.getSubscriptionDetailsForGoal(course.goalUid);
  // The check looks for the property, not its value. For a batch without it, programme is
  // undefined, so the event says it isn't special and the language is empty.
  const programme = 'isSpecialCourse' in course ? course : undefined;
  // The passed-on properties come first so that they can't replace the event's own name or keys.
  const event = {
    ...extraEventsData,
    name: ANALYTICS_EVENT_NAMES.ZELRA_TAP_COURSE_PAGE,
    [KEYS.COURSE_ID]: course.uid,
    [KEYS.COURSE_NAME]: course.name,
    [KEYS.EDUCATOR_ID]: course.educatorId,
    [KEYS.EDUCATOR_NAME]: course.educatorName,
    [KEYS.INDEX]: index,
    [KEYS.LEARNER_ID]: user?.uid,
    [KEYS.LEARNER_USERNAME]: user?.username,
    [KEYS.IS_USER_SUBSCRIBED]: Boolean(plan),
    [KEYS.IS_SPECIAL]: programme?.isSpecialCourse ?? false,
    [KEYS.ZELRA_SUBSCRIPTION_DURATION]: plan?.subscription.duration ?? 0,
    [KEYS.DAYS_REMAINING_IN_SUBSCRIPTION]: plan ? Math.round(timeLeftOf(plan) / DAY_MS) : 0,
  };
  marketingEvents.sendViewToFacebook({
    [KEYS.FB_CONTENT_TYPE]: 'product',
    [KEYS.FB_CONTENT_ID]: course.uid,
    [KEYS.FB_CONTENT_NAME]: course.title,
    [KEYS.FB_CONTENT_CATEGORY]: course.goalUid,
    [KEYS.FB_LANGUAGE]: programme?.languageDisplay ?? '',
    [KEYS.FB_CLASS_EDUCATOR]: course.educatorName,
    [KEYS.FB_CLASS_START_TIME]: course.startsAt,
  });
  sendKv(event);
  marketingEvents.sendZelraTapCourseToAppsFlyer(event);
}
