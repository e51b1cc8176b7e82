import { deviceUtils } from '@kovani/platform/device/deviceUtils';
import type { HostRecord } from '@kovani/platform/host';
import { attempt, sendEsEvent, sendSegmentEvent } from '@kovani/platform/telemetry/hostAnalytics';

export { sendSegmentEvent } from '@kovani/platform/telemetry/hostAnalytics';

export type EventProperties = HostRecord;

export interface AnalyticsEvent extends EventProperties {
  /** The event's display name. */
  readonly name: string;
}

declare global {
  /** The embedding web page's analytics script, if any. */
  var webAnalytics: { track(name: string, properties: EventProperties): void } | undefined;
}

export const sendMixpanelEvent = (name: string, properties: EventProperties): void =>
  attempt(() => globalThis.webAnalytics?.track(name, { ...properties }));

/** Sends the event through the host app's analytics or product analytics, depending on the platform. */
export function sendKv(event: AnalyticsEvent, isProductEvent = false): void {
  const { name, ...properties } = event;
  if (deviceUtils.isWeb()) {
    const { token: _, ...sent } = properties;
    sendMixpanelEvent(name, { ...sent, Platform: 'Mobile web' });
  } else if (isProductEvent) {
    sendSegmentEvent(name, properties);
  } else {
    sendEsEvent(event);
  }
}
