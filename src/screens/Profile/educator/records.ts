/*
 * Turns the profile slice's raw server records into models and plain objects for the educator's
 * page. Each selector finds the entry for a username and passes it, or its first record, to a
 * reader wrapped in `cachedByRecord`. The wrappers are created once at module level and shared by
 * all calls; one created inside a selector would be new on every call.
 */
import BatchModel from '@kovani/app/models/course/BatchModel';
import Programme from '@kovani/app/models/course/Programme';
import { cachedByRecord } from '@kovani/app/models/modelOf';
import User from '@kovani/app/models/User';
import { entryOf } from '@kovani/app/store/sliceTools';
import type { RootState } from '@kovani/app/store/store';
import {
  readFlag,
  readOptionalText,
  readPath,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { EducatorProfileTabs as TABS } from '../constants';

export interface CourseEntry<Course = Programme | BatchModel> {
  readonly course: Course;
  readonly dataKey: string;
}

/**
 * Accepts a course wrapped in `value` as well as the bare record. The wrapper's key wins: `{
 * dataKey: 'a', value: { dataKey: 'b' } }` gives "a".
 */
function readCourse(entry: UnknownRecord): CourseEntry<Programme> {
  const record = readRecord(entry.value ?? entry);
  return { course: new Programme(record), dataKey: readText(entry.dataKey ?? record.dataKey) };
}

const liveClassOf = cachedByRecord(readCourse);
export const educatorOf = cachedByRecord((record) => new User(record));

/**
 * The banner is the first record of its list, or undefined when the list is empty. Batches are
 * read from `value` without the fallback to a bare record that `readCourse` has. A goal block
 * takes its `goalUid` from its first course alone, not from its own id.
 */
const zelraCoursesOf = cachedByRecord((record) => ({
  banner: readRecords(record.banner).map(readCourse)[0]?.course,
  batches: readRecords(readPath(record, 'batches.batches')).map(
    (entry): CourseEntry => ({
      course: new BatchModel(entry.value),
      dataKey: readText(entry.dataKey ?? readPath(entry, 'value.dataKey')),
    }),
  ),
  goals: readRecords(record.goals).map((block) => ({
    id: readText(block.id),
    name: readText(block.name),
    goalUid: readOptionalText(readPath(block, 'courses.0.value.programme.goal_uid')),
    courses: readRecords(block.courses).map(readCourse),
  })),
  specialClasses: readRecords(record.specialclasses).map(readCourse),
  /** The host's card takes the server's record. */
  batchGroups: readRecords(readPath(record, 'batch_groups.batch_groups')).map((group) => ({
    batch: new BatchModel(group),
    record: group,
  })),
}));

export const selectZelraCourses = ({ profile }: RootState, username: string) =>
  zelraCoursesOf(entryOf(profile.zelraCourses, username));

/**
 * The keys are typed `unknown` so that a tab's raw type can be looked up without converting it
 * first.
 */
const DEFAULT_HEADERS = new Map<unknown, string>([
  [TABS.ZELRA, 'Courses'],
  [TABS.FREE_COURSES, 'Free classes'],
  [TABS.TOPICS, 'Topics'],
  [TABS.PRACTICE, 'Practice'],
  [TABS.ABOUT, 'About'],
]);

/**
 * An empty header is replaced by the default one, and a type without a default gets an empty
 * header. The server's order is kept.
 */
const tabOrderOf = cachedByRecord((record) =>
  readRecords(record.educator_profile_tabs_order).map((tab) => ({
    type: readText(tab.type),
    header: readText(tab.header) || DEFAULT_HEADERS.get(tab.type) || '',
    isDefault: readFlag(tab.is_default_tab),
  })),
);

export const selectTabOrder = ({ profile }: RootState, username: string) =>
  tabOrderOf(entryOf(profile.educatorProfileTabs, username));

/**
 * `title` stands in only for a null or undefined `name`; an empty name stays empty.
 */
const syllabusOf = cachedByRecord((record) =>
  readRecords(record.data).map((group) => ({
    name: readText(group.name ?? group.title),
    isCovered: readFlag(group.educator_covered_topic_group),
    topics: readRecords(group.topics).map((topic) => ({
      uid: readText(topic.uid),
      title: readText(topic.title),
      isCovered: readFlag(topic.educator_covered_topic),
    })),
  })),
);

export type SyllabusTopic = ReturnType<typeof syllabusOf>[number]['topics'][number];

export const selectSyllabus = ({ profile }: RootState, username: string) =>
  syllabusOf(entryOf(profile.educatorSyllabus, username));

/**
 * The entry is a list here, and only its first record counts. Without an entry or a first record
 * the result is undefined.
 */
export function selectLiveClass({ profile }: RootState, username: string) {
  const record = entryOf(profile.educatorLiveClass, username)?.[0];
  return record && liveClassOf(record);
}
