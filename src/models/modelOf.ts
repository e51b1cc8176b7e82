import { readRecord, type UnknownRecord } from '@kovani/platform/read';
import Course from './Course';
import CourseList from './CourseList';
import Lesson from './Lesson';
import Programme from './Programme';
import ProgrammeItem from './ProgrammeItem';
import TopologyNodeDetails from './TopologyNodeDetails';

/** Models tell what held when they were built, such as "Starts today"; after a minute they are built anew. */
const LIFETIME = 60_000;

/**
 * Builds a model once for each server record. Rows that are drawn again keep their model as long as the list
 * keeps their record, so that comparing the model tells whether anything changed.
 */
export function builtOnce<Model>(build: (record: UnknownRecord) => Model): (row: unknown) => Model {
  const held = new WeakMap<UnknownRecord, { readonly model: Model; readonly time: number }>();
  return (row) => {
    const record = readRecord(row);
    const now = Date.now();
    const earlier = held.get(record);
    if (earlier && now - earlier.time < LIFETIME) return earlier.model;
    const model = build(record);
    held.set(record, { model, time: now });
    return model;
  };
}

export const courseOf = builtOnce((record) => new Course(record));
export const courseListOf = builtOnce((record) => new CourseList(record));
export const lessonOf = builtOnce((record) => new Lesson(record));
export const programmeOf = builtOnce((record) => new Programme(record));
export const programmeItemOf = builtOnce((record) => new ProgrammeItem(record));
export const topologyNodeOf = builtOnce((record) => new TopologyNodeDetails(record));
