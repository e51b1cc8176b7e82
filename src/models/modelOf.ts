import { readRecord, type UnknownRecord } from '@kovani/platform/read';
import Course from './course/Course';
import CourseList from './course/CourseList';
import Lesson from './course/Lesson';
import Programme from './course/Programme';
import TopologyNodeDetails from './topology/TopologyNodeDetails';

/** Models hold time-dependent values such as "Starts today", so cached ones expire after a minute. */
const CACHE_TTL_MS = 60_000;

/**
 * Caches one model per server record. A row gets the same model on each render while its record is unchanged,
 * so models can be compared by reference.
 */
export function cachedByRecord<Model>(build: (record: UnknownRecord) => Model): (row: unknown) => Model {
  const cache = new WeakMap<UnknownRecord, { readonly model: Model; readonly time: number }>();
  return (row) => {
    const record = readRecord(row);
    const now = Date.now();
    const cached = cache.get(record);
    if (cached && now - cached.time < CACHE_TTL_MS) return cached.model;
    const model = build(record);
    cache.set(record, { model, time: now });
    return model;
  };
}

export const courseOf = cachedByRecord((record) => new Course(record));
export const courseListOf = cachedByRecord((record) => new CourseList(record));
export const lessonOf = cachedByRecord((record) => new Lesson(record));
export const programmeOf = cachedByRecord((record) => new Programme(record));
export const topologyNodeOf = cachedByRecord((record) => new TopologyNodeDetails(record));
