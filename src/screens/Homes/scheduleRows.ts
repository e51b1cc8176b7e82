import type { ScheduledClass } from '@kovani/app/store/slices/zelra';
import { dayName } from '@kovani/app/utils/dayName';

export interface ScheduleRow extends ScheduledClass {
  readonly uid: string;
  /** Set on the first class of each day. */
  readonly heading?: string;
}

/** The goal's classes under day headings. The server lists those of all goals, earliest first. */
export function scheduleRows(classes: readonly ScheduledClass[], goalUid: string): readonly ScheduleRow[] {
  const rows = new Map<string, ScheduleRow>();
  let previousDay: string | undefined;
  for (const scheduled of classes) {
    const { item } = scheduled;
    if (rows.has(item.uid) || (item.goalUid && item.goalUid !== goalUid)) continue;
    const day = item.isLive ? 'Live now' : dayName(item.startsAt);
    rows.set(item.uid, { uid: item.uid, heading: day === previousDay ? undefined : day, ...scheduled });
    previousDay = day;
  }
  return [...rows.values()];
}

/** Seconds until the next class begins, by the server's clock; Infinity if none is coming. */
export const secondsToNextClass = (classes: readonly ScheduledClass[]) =>
  Math.min(...classes.map(({ item }) => item.secondsBeforeLive).filter((seconds) => seconds > 0));
