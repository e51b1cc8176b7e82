/*
 * Gathers the transports and the event groups of several areas into one object, through which
 * callers send everything. Later entries win: a group's method would replace a transport function
 * of the same name, and the methods written out at the end would replace both.
 */
import { contentEvents } from './contentEvents';
import { contestEvents } from './contestEvents';
import { ANALYTICS_EVENT_NAMES as NAMES } from './eventNames';
import { marketingEvents } from './marketingEvents';
import { ANALYTICS_PROPERTY_KEYS as KEYS } from './propertyKeys';
import { screenEvents } from './screenEvents';
import { subscriptionEvents } from './subscriptionEvents';
import {
  type AnalyticsEvent,
  type EventProperties,
  sendKv,
  sendMixpanelEvent,
  sendSegmentEvent,
} from './transports';

/**
 * Passes on the event alone, so the second argument of sendKv, which marks a product event, can't
 * be set through it.
 */
const send = (event: AnalyticsEvent): void => sendKv(event);

/** Sends analytics events. Fire and forget: failures are ignored. */
export const analyticsSender = {
  sendKv,
  sendSegmentEvent,
  sendMixpanelEvent,
  send,
  ...screenEvents,
  ...subscriptionEvents,
  ...contentEvents,
  ...contestEvents,
  ...marketingEvents,

  // The trailing space is part of the event name. A name among the properties would replace it.
  sendFollowAnalytics: (properties: EventProperties): void => send({ name: 'Follow ', ...properties }),

  // The first four arguments are all strings, so the compiler doesn't notice when two are swapped.
  sendRatingBannerActionPressEvent: (
    uid: string,
    username: string,
    goalUid: string,
    goalName: string,
    isSubscribed: boolean,
    action: string,
  ): void =>
    sendKv({
      name: NAMES.RATING_BANNER_ACTION_PRESS,
      [KEYS.LEARNER_ID]: uid,
      [KEYS.LEARNER_USERNAME]: username,
      [KEYS.GOAL_ID]: goalUid,
      [KEYS.GOAL_NAME]: goalName,
      [KEYS.IS_USER_SUBSCRIBED]: isSubscribed,
      [KEYS.TYPE]: action,
    }),
} as const;
