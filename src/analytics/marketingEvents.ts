/*
 * Sends marketing events through Segment, each with a `marketing_services` list that names its
 * receivers. A sender is made in two steps: the event name and services are fixed first, and the
 * properties come with the call. The list is added after the caller's properties, so they can't
 * replace it.
 */
import { ANALYTICS_EVENT_NAMES as NAMES } from './eventNames';
import { ANALYTICS_PROPERTY_KEYS as KEYS } from './propertyKeys';
import { type EventProperties, sendSegmentEvent } from './transports';

/**
 * These strings are sent as they stand in the event, so renaming one changes the data and not just
 * the type.
 */
type MarketingService = 'AppsFlyer' | 'Facebook' | 'Firebase' | 'WebEngage';

/** Product analytics forwards the event to the services listed in it. */
const marketingEvent =
  (name: string, ...services: readonly MarketingService[]) =>
  (properties: EventProperties): void =>
    sendSegmentEvent(name, { ...properties, marketing_services: services });

/**
 * Several senders share this name and differ only in their service. Each call sends an event of
 * its own, so reaching Facebook and AppsFlyer takes two calls.
 */
const TEST_STARTED = 'Test Series: Start Test';
const FREE_TEST_STARTED = 'Test Series: Start Free Test';

/**
 * One event lists all three services here, and the caller chooses its name.
 */
export const sendEventToAppsFlyerFireBaseAndFacebook = (name: string, properties: EventProperties): void =>
  marketingEvent(name, 'AppsFlyer', 'Firebase', 'Facebook')(properties);

/** Events for the ad attribution services. */
export const marketingEvents = {
  sendEventToAppsFlyerFireBaseAndFacebook,
  sendWebEngageEvent: marketingEvent(NAMES.PROCEED_PAYMENT, 'WebEngage'),
  sendViewToFacebook: marketingEvent('Zelra: View Course', 'Facebook'),
  sendZelraTapCourseToAppsFlyer: marketingEvent(NAMES.ZELRA_TAP_COURSE_PAGE, 'AppsFlyer'),
  sendTestSeriesStartEventToFacebook: marketingEvent(TEST_STARTED, 'Facebook'),
  sendTestSeriesStartEventToAppsFlyer: marketingEvent(TEST_STARTED, 'AppsFlyer'),
  sendFreeTestSeriesStartEventToFacebook: marketingEvent(FREE_TEST_STARTED, 'Facebook'),
  sendFreeTestSeriesStartEventToAppsFlyer: marketingEvent(FREE_TEST_STARTED, 'AppsFlyer'),
  sendFreeTestSeriesStartEventToFirebase: marketingEvent(FREE_TEST_STARTED, 'Firebase'),
  sendTestSeriesFinishEventToAppsFlyer: marketingEvent('Test Series: Finish Test', 'AppsFlyer'),

  sendAddToCartEventToFireBase: (
    item: string,
    price: number | undefined,
    goalUid: string,
    goalName: string,
  ): void =>
    marketingEvent(
      'Add To Cart',
      'Firebase',
    )({ item_name: item, price, [KEYS.GOAL_ID]: goalUid, [KEYS.GOAL_NAME]: goalName }),
} as const;
