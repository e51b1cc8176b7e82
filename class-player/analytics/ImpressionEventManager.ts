import type { UnknownRecord } from '@kovani/platform/read';
import { sendSegmentEvent } from '@kovani/platform/telemetry/hostAnalytics';

const IMPRESSION = 'Impression';

let staticData: UnknownRecord = {};

/** Tells the product analytics that a class was seen. */
export const ImpressionEventManager = {
  initialize(properties: UnknownRecord): void {
    staticData = properties;
  },

  sendEvent(properties: UnknownRecord): void {
    sendSegmentEvent(IMPRESSION, { ...staticData, ...properties });
  },
};
