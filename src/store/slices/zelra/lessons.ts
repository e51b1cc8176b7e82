import {
  readNumber,
  readOptionalNumber,
  readOptionalText,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';

/** A class, quiz or test of a course's schedule. */
export interface CourseLesson extends UnknownRecord {
  readonly properties: UnknownRecord;
}

export interface CourseWeek {
  readonly week: number;
  readonly lessons: readonly CourseLesson[];
}

/** A course's schedule, complete or just the pages loaded so far. */
export interface CourseLessons {
  readonly all?: readonly CourseLesson[];
  /** Null if the schedule is too short or sparse to group by week. */
  readonly weekWise?: readonly CourseWeek[] | null;
  readonly count?: number;
  readonly previous?: string;
  readonly next?: string;
  readonly results?: readonly CourseLesson[];
}

const MAX_FLAT_LIST_LENGTH = 10;
const MIN_WEEK_LENGTH = 2;

export function readLessons(body: unknown): CourseLessons {
  if (Array.isArray(body)) {
    const all = readRecords(body).map(readLesson).filter(lessonUidOf);
    return { all, weekWise: groupByWeek(all) };
  }
  const page = readRecord(body);
  return {
    count: readOptionalNumber(page.count),
    previous: readOptionalText(page.previous),
    next: readOptionalText(page.next),
    results: readRecords(page.results).map(readLesson).filter(lessonUidOf),
  };
}

export function readLesson(item: UnknownRecord): CourseLesson {
  const value = readRecord(item.value ?? item.properties);
  return { ...item, properties: { ...value, ...readRecord(optional(readRecord(item.value)).live_class) } };
}

function groupByWeek(lessons: readonly CourseLesson[]): readonly CourseWeek[] | null {
  const weekCount = readNumber(lessons.at(-1)?.week);
  if (lessons.length <= MAX_FLAT_LIST_LENGTH || !weekCount || lessons.length / weekCount <= MIN_WEEK_LENGTH) {
    return null;
  }
  const weeks = new Map<number, CourseLesson[]>();
  let week = 1;
  for (const lesson of lessons) {
    // An item without a week goes in the previous item's week.
    week = readNumber(lesson.week, week);
    const others = weeks.get(week);
    if (others) others.push(lesson);
    else weeks.set(week, [lesson]);
  }
  return [...weeks].map(([week, ofWeek]) => ({ week, lessons: ofWeek }));
}

// Changes

export const lessonUidOf = (item: UnknownRecord) =>
  readText(readRecord(item.properties).uid) || readText(readRecord(item.value).uid);

export type ChangeLesson = <Item extends UnknownRecord>(item: Item) => Item;

/**
 * Applies the change wherever the lesson appears. Unchanged parts keep their identity to avoid re-renders.
 */
export const changeLessons = (lessons: CourseLessons, change: ChangeLesson): CourseLessons => ({
  ...lessons,
  ...(lessons.all && { all: changeEach(lessons.all, change) }),
  ...(lessons.results && { results: changeEach(lessons.results, change) }),
  ...(lessons.weekWise && {
    weekWise: changeEach(lessons.weekWise, (week) => {
      const changed = changeEach(week.lessons, change);
      return changed === week.lessons ? week : { ...week, lessons: changed };
    }),
  }),
});

/** Maps the items; returns the same array if none changed. */
function changeEach<Item>(items: readonly Item[], change: (item: Item) => Item): readonly Item[] {
  const changed = items.map(change);
  return changed.some((item, index) => item !== items[index]) ? changed : items;
}
