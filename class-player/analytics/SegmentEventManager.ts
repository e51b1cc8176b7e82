/*
 * Sends product analytics with properties that are kept for the session. `initialize` sets these
 * and the kind of source, and `sendEvent` uses the source to decide whether an event goes out and
 * whether it carries the minute of the class. Data that the app passes in isn't added by itself:
 * callers fetch it through the two `FromExternalData` methods and pass it on as properties.
 * `cleanup` returns the shared instance to its initial state.
 */
import type { UnknownRecord } from '@kovani/platform/read';
import { settings } from '@kovani/platform/settings';
import { sendSegmentEvent } from '@kovani/platform/telemetry/hostAnalytics';
import { segmentEventProperties as KEYS, type SourceType, sourceTypes } from './names/segmentNames';
import { MinuteOfClassHelper } from './watchData';

/** Maps each analytics property to its field in the host's event data. */
const EVENT_FIELDS = {
  [KEYS.LAST_PRIMARY_SOURCE_SECTION]: 'lpss',
  [KEYS.CLASS_TYPE]: 'classType',
  [KEYS.TOPIC_ID]: 'topicId',
  [KEYS.AUTOPLAY]: 'autoplay',
} as const;

const IMPRESSION_FIELDS = {
  [KEYS.LAST_PRIMARY_SOURCE_SECTION]: 'lpss',
  [KEYS.CAROUSEL_NUMBER]: 'carouselNumber',
  [KEYS.CARD_TYPE]: 'cardType',
  [KEYS.ENTITY_CONTENT_TYPE]: 'entityContentType',
} as const;

const LIVE_SOURCES: readonly SourceType[] = [sourceTypes.LIVE, sourceTypes.LIVE_MENTORING];

/** Product analytics for the current session. */
class Manager {
  staticData: UnknownRecord = {};
  sourceType: SourceType = sourceTypes.DEFAULT;
  /** Attribution data passed in by the app. */
  externalEventData: UnknownRecord = {};

  /**
   * Replaces the earlier properties altogether, whereas `updateStaticData` merges into them.
   */
  initialize(staticData: UnknownRecord, sourceType: SourceType): void {
    this.staticData = staticData;
    this.sourceType = sourceType;
  }

  /** Updates the properties sent with every later event. */
  updateStaticData(properties: UnknownRecord): void {
    this.staticData = { ...this.staticData, ...properties };
  }

  sendEvent(name: string, properties: UnknownRecord, allowedSources: readonly SourceType[]): void {
    // An event needs a source that its caller allows and a name that the settings don't block;
    // otherwise it is dropped silently.
    if (!allowedSources.includes(this.sourceType) || settings.blockedClassEvents.includes(name)) return;
    const minute = LIVE_SOURCES.includes(this.sourceType)
      ? MinuteOfClassHelper.getMinuteOfClass()
      : undefined;
    // Later spreads win: the event's properties over the static ones, and the minute over both.
    // Minute 0 is still sent, since only `undefined` leaves the key out.
    sendSegmentEvent(name, {
      ...this.staticData,
      ...properties,
      ...(minute !== undefined && { [KEYS.MINUTE_OF_CLASS]: minute }),
    });
  }

  getEventParamsFromExternalData(): UnknownRecord {
    return this.#present(EVENT_FIELDS);
  }

  getImpressionEventParamsFromExternalData(): UnknownRecord {
    return this.#present(IMPRESSION_FIELDS);
  }

  /**
   * Renames the host's fields and leaves out those that are null, undefined or empty strings. From
   * `{ lpss: 'home', topicId: '', autoplay: false }`, the section and `false` remain, and the
   * topic is dropped.
   */
  #present(fields: Readonly<Record<string, string>>): UnknownRecord {
    const entries = Object.entries(fields).map(([key, field]) => [key, this.externalEventData[field]]);
    return Object.fromEntries(entries.filter(([, value]) => (value ?? '') !== ''));
  }

  cleanup(): void {
    this.initialize({}, sourceTypes.DEFAULT);
    this.externalEventData = {};
    // The class's start time lives outside this instance, so it has to be cleared separately.
    MinuteOfClassHelper.setClassStartTime({});
  }
}

export const SegmentEventManager = new Manager();
