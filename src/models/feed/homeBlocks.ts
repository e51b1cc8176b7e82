import { readRecords, readText } from '@kovani/platform/read';
import type BatchModel from '../course/BatchModel';
import type Programme from '../course/Programme';
import { batchOf, cachedByRecord, programmeOf } from '../modelOf';

/** The types of the home feed's blocks that hold courses. */
export const COURSE_BLOCKS: readonly unknown[] = [
  'upcoming',
  'today_courses',
  'live_now',
  'topic_group',
  'test_series',
  'recommended_courses',
  'continue_watching',
  'recently_started',
  'crash_courses',
  'popular_courses',
];

export interface HomeBlock {
  readonly uid: string;
  readonly title: string;
  readonly cards: readonly (Programme | BatchModel)[];
}

/** A block of an unknown type has no cards. */
export const homeBlockOf = cachedByRecord(({ type, title, data }): HomeBlock => {
  const modelOf = type === 'batches' ? batchOf : COURSE_BLOCKS.includes(type) ? programmeOf : undefined;
  return {
    uid: `${readText(type)} ${readText(title)}`,
    title: readText(title),
    cards: modelOf ? readRecords(data).map((record) => modelOf(record)) : [],
  };
});
