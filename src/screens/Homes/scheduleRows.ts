import type ProgrammeItem from '@kovani/app/models/course/ProgrammeItem';
import { programmeItemOf } from '@kovani/app/models/modelOf';
import { dayName } from '@kovani/app/utils/dayName';

export interface ScheduleRow {
  readonly uid: string;
  /** Set on the first class of each day. */
  readonly heading?: string;
  readonly item: ProgrammeItem;
  /** The server's record, which the player needs. */
  readonly record: unknown;
}

/** The goal's classes under day headings. The server lists those of all goals, earliest first. */
export function scheduleRows(records: readonly unknown[], goalUid: string): readonly ScheduleRow[] {
  const rows = new Map<string, ScheduleRow>();
  let previousDay: string | undefined;
  for (const record of records) {
    const item = programmeItemOf(record);
    if (rows.has(item.uid) || (item.goalUid && item.goalUid !== goalUid)) continue;
    const day = item.isLive ? 'Live now' : dayName(item.startsAt);
    rows.set(item.uid, { uid: item.uid, heading: day === previousDay ? undefined : day, item, record });
    previousDay = day;
  }
  return [...rows.values()];
}

/** Seconds until the next class begins, by the server's clock; Infinity if none is coming. */
export const secondsToNextClass = (rows: readonly ScheduleRow[]) =>
  Math.min(...rows.map(({ item }) => item.secondsBeforeLive).filter((seconds) => seconds > 0));
