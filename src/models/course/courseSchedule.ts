import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { serverNow } from '@kovani/app/utils/serverTime';
import {
  readFlag,
  readNumber,
  readOptionalNumber,
  readOptionalText,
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

/** The item's position in its course. */
export const rankOf = ({ content_type_item_rank, rank }: ScheduledItem): number =>
  readNumber(content_type_item_rank) || readNumber(rank);

function hasEnded(item: ScheduledItem, now: number): boolean {
  const { state, duration, class_type, has_watched } = item.properties;
  // A prerecorded class is only over once it has been watched.
  if (class_type === PRERECORDED_CLASS) return readFlag(has_watched);
  if (state === CLASS_STATES.ENDED) return true;
  if (state === CLASS_STATES.RUNNING) return false;
  // A class that never started also counts as over; a test is over after its duration.
  const length = item.type === 'post' ? THREE_HOURS_MS : readNumber(duration) * 1000;
  // An undated item doesn't hold the schedule up.
  return !(now - DateTimeUtils.getMillisFromIso(startOf(item)) <= length);
}

/** The week of the first unfinished item, or else the last week. */
export function getOngoingWeek(items: readonly ScheduledItem[], now = serverNow()): number | undefined {
  return readOptionalNumber((items.find((item) => !hasEnded(item, now)) ?? items.at(-1))?.week);
}

/** The uid of the first item that starts after the learner's plan expires. */
export function getFirstUidAfter(items: readonly ScheduledItem[], expiresAt: string): string | undefined {
  const expiry = DateTimeUtils.getMillisFromIso(expiresAt);
  const late = items.find((item) => DateTimeUtils.getMillisFromIso(startOf(item)) > expiry);
  return readOptionalText(late?.properties.uid);
}
