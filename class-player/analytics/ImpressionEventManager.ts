/*
 * Keeps one set of properties for the whole module and adds it to impressions, where a property of
 * the event itself wins over a kept one.
 */
import type { UnknownRecord } from '@kovani/platform/read';
import { sendSegmentEvent } from '@kovani/platform/telemetry/hostAnalytics';

const IMPRESSION = 'Impression';

let staticData: UnknownRecord = {};

/** Reports class impressions to product analytics. */
export const ImpressionEventManager = {
  initialize(properties: UnknownRecord): void {
    staticData = properties;
  },

  sendEvent(properties: UnknownRecord): void {
    sendSegmentEvent(IMPRESSION, { ...staticData, ...properties });
  },
};
