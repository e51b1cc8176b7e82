/*
 * Turns a lesson or an openhouse session into watch properties keyed by the shared segment names,
 * and works out plan names and the current minute of class. Times are compared with the server's
 * clock in milliseconds, and a start that can't be read leaves the properties derived from it
 * undefined.
 */
import { LEARNER_TYPE } from '@kovani/class-player/constants/wire';
import { capitalize } from '@kovani/class-player/utils/texts';
import { serverNow } from '@kovani/platform/network/serverTime';
import { readNumber, readText, type UnknownRecord } from '@kovani/platform/read';
import { segmentEventProperties as KEYS, segmentEventDefaults } from './names/segmentNames';

/** Watch-related properties for product analytics. */

const MINUTE_MS = 60_000;

const minutesSince = (time: number) => (serverNow() - time) / MINUTE_MS;

/** The actual or scheduled start of the class, in milliseconds. */
function startOf({ started_at, live_at }: UnknownRecord): number | undefined {
  // A `started_at` of 0 or NaN stays falsy after the multiplication, so `live_at` is parsed
  // instead. 1,700,000,000 seconds becomes 1,700,000,000,000 ms.
  const start = new Date(readNumber(started_at) * 1000 || readText(live_at)).getTime();
  // An invalid date must not get through: `toISOString` in `startProperties` would throw on it.
  return Number.isNaN(start) ? undefined : start;
}

function startProperties(start: number | undefined) {
  return {
    [KEYS.CLASS_LIVE_TIME]: start === undefined ? undefined : new Date(start).toISOString(),
    [KEYS.JOIN_TIME_DELAY]: start === undefined ? undefined : minutesSince(start),
  };
}

/**
 * A `video_duration` of 5400 is reported as 90.
 */
export function getLessonWatchDataForSegment(lesson: UnknownRecord, isDownloaded = false, isLive?: boolean) {
  const { video_duration, is_saved, programme_type } = lesson;
  return {
    [KEYS.LESSON_DURATION]: typeof video_duration === 'number' ? video_duration / 60 : undefined,
    ...startProperties(startOf(lesson)),
    [KEYS.IS_DOWNLOADED]: isDownloaded,
    [KEYS.IS_SAVED]: is_saved ?? segmentEventDefaults.NA,
    [KEYS.PROGRAMME_TYPE]: programme_type,
    [KEYS.IS_LIVE]: isLive,
  };
}

/** The start time is in Unix seconds and defaults to now. */
export function getOpenhouseWatchDataForSegment(duration = 0, startedAt?: number) {
  // Unlike the lesson's, this duration is passed on undivided.
  return {
    [KEYS.LESSON_DURATION]: duration,
    ...startProperties(startedAt === undefined ? serverNow() : startedAt * 1000),
    [KEYS.IS_DOWNLOADED]: false,
    [KEYS.IS_SAVED]: segmentEventDefaults.NA,
    [KEYS.IS_LIVE]: true,
  };
}

/** The analytics name of the learner's plan, such as "Free". */
export function getSubscriptionType(learnerType: number): string {
  // Without a matching code, the empty array lets the default 'FREE' apply.
  const [name = 'FREE'] = Object.entries(LEARNER_TYPE).find(([, code]) => code === learnerType) ?? [];
  return capitalize(name.toLowerCase());
}

/**
 * Shared by the whole module, so setting another class's start replaces the previous one.
 */
let classStart: number | undefined;

/** Tracks the elapsed time of the current class. */
export const MinuteOfClassHelper = {
  setClassStartTime(lesson: UnknownRecord): void {
    classStart = startOf(lesson);
  },

  getMinuteOfClass(): number | undefined {
    // Ninety seconds in gives 1; before the start it stays at 0.
    return classStart === undefined ? undefined : Math.max(0, Math.floor(minutesSince(classStart)));
  },
};
