import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import {
  readFlag,
  readNumber,
  readOptionalNumber,
  readRecord,
  type UnknownRecord,
} from '@kovani/platform/read';
import { CLASS_STATES, PRERECORDED_CLASS, THREE_HOURS_MS } from './classStates';

/** A class, quiz or test of a course's schedule, as the store keeps it. */
interface ScheduledItem extends UnknownRecord {
  readonly properties: UnknownRecord;
}

/** When a class goes live or a test opens. */
export const startOf = ({ properties }: ScheduledItem): unknown =>
  properties.live_at || readRecord(properties.live_class).live_at || properties.start_time;

/** An item's number in its course. */
export const rankOf = ({ content_type_item_rank, rank }: ScheduledItem): number =>
  readNumber(content_type_item_rank) || readNumber(rank);

function hasEnded(item: ScheduledItem, now: number): boolean {
  const { state, duration, class_type, has_watched } = item.properties;
  // It waits for the learner.
  if (class_type === PRERECORDED_CLASS) return readFlag(has_watched);
  if (state === CLASS_STATES.ENDED) return true;
  if (state === CLASS_STATES.RUNNING) return false;
  // A class that nobody ever started is over as well, and a test once its time is.
  const length = item.type === 'post' ? THREE_HOURS_MS : readNumber(duration) * 1000;
  return now - DateTimeUtils.getMillisFromIso(startOf(item)) > length;
}

/** The week that the course is in: that of its first item that isn't over, else its last one. */
export function getOngoingWeek(items: readonly ScheduledItem[], now = Date.now()): number | undefined {
  return readOptionalNumber((items.find((item) => !hasEnded(item, now)) ?? items.at(-1))?.week);
}

/** The rank of the first item that begins after the learner's plan has ended; -1 without one. */
export function getFirstRankAfter(items: readonly ScheduledItem[], expiresAt: string): number {
  const expiry = DateTimeUtils.getMillisFromIso(expiresAt);
  const late = items.find((item) => DateTimeUtils.getMillisFromIso(startOf(item)) > expiry);
  return late ? rankOf(late) : -1;
}
