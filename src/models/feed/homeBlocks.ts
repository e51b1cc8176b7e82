import { readRecords, readText, type UnknownRecord } from '@kovani/platform/read';
import BatchModel from '../course/BatchModel';
import Programme from '../course/Programme';
import { isIdentified } from '../isIdentified';

/** The types of the home feed's blocks that hold courses. */
const COURSE_BLOCKS: readonly unknown[] = [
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

/** Undefined for a block without cards, and for one of an unknown type. */
export function readHomeBlock({ type, title, data }: UnknownRecord): HomeBlock | undefined {
  if (type !== 'batches' && !COURSE_BLOCKS.includes(type)) return undefined;
  const cards = readRecords(data)
    .map((record) => (type === 'batches' ? new BatchModel(record) : new Programme(record)))
    .filter(isIdentified);
  if (cards.length === 0) return undefined;
  return {
    uid: `${readText(type)} ${readText(title)}`,
    title: readText(title),
    cards,
  };
}
