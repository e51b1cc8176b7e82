import type { ScheduledClass } from '@kovani/app/store/slices/zelra';
import { dayName } from '@kovani/app/utils/dayName';

export interface ScheduleRow extends ScheduledClass {
  readonly previous?: ScheduledClass;
}

/** The goal's classes, once each. The server lists those of all goals, earliest first. */
export function scheduleRows(classes: readonly ScheduledClass[], goalUid: string): readonly ScheduleRow[] {
  const rows = new Map<string, ScheduleRow>();
  let previous: ScheduledClass | undefined;
  for (const scheduled of classes) {
    const { uid, item } = scheduled;
    if (rows.has(uid) || (item.goalUid && item.goalUid !== goalUid)) continue;
    rows.set(uid, { previous, ...scheduled });
    previous = scheduled;
  }
  return [...rows.values()];
}

const dayOf = ({ item }: ScheduledClass) => (item.isLive ? 'Live now' : dayName(item.startsAt));

/** The heading above the first class of a day, as of now. */
export function headingOf(row: ScheduleRow): string | undefined {
  const day = dayOf(row);
  return row.previous && dayOf(row.previous) === day ? undefined : day;
}
