/*
 * Loads the parts of an educator's profile, from tabs, courses and syllabus to practice sets and
 * ranks, and reads each loosely typed response into a fixed shape. The requests feed
 * `educatorFields`, whose reducers hold the responses by educator, and the selectors read them
 * back, several with a shared empty value as fallback. Course lists and testimonials are paged
 * lists kept apart from these fields. Enrolment doesn't rewrite loaded courses: it sets an
 * `isEnrolled` mark under the course or batch id.
 */
import BatchModel from '@kovani/app/models/course/BatchModel';
import CourseList from '@kovani/app/models/course/CourseList';
import Programme from '@kovani/app/models/course/Programme';
import { isIdentified } from '@kovani/app/models/isIdentified';
import User from '@kovani/app/models/User';
import * as api from '@kovani/app/services/endpoints/profiles';
import {
  readFlag,
  readNumber,
  readOptionalText,
  readPath,
  readRecord,
  readRecords,
  readText,
  requireRecords,
  type UnknownRecord,
} from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import type { StateFromReducersMapObject } from 'redux';
import { defineRequest } from '../../defineRequest';
import { type ListFlags, type PagedListsRootState, pagedList } from '../../lists/pagedList';
import { setMark } from '../../marks';
import { responsesOf } from '../../responsesOf';
import { type ByKey, entryOf, requireRows } from '../../sliceTools';

// The parts of an educator's profile, by username

interface EducatorInGoal {
  readonly username: string;
  readonly educatorUid: string;
  readonly goalUid: string;
}

/** The names of tabs that the server sends without one. */
const HEADERS: ByKey<string> = {
  batches_and_courses: 'Courses',
  free_classes: 'Free classes',
  topics: 'Topics',
  practice: 'Practice',
  about: 'About',
};

/**
 * All three values go into the URL, but the tabs are stored by username alone, so the tabs for
 * another goal take the same place.
 */
const loadTabs = defineRequest('profile/LOAD_EDUCATOR_TABS', {
  url: ({ username, goalUid, educatorUid }: EducatorInGoal) =>
    api.educatorTabsPath(username, goalUid, educatorUid),
  read: (response) =>
    requireRecords(readRecord(response).educator_profile_tabs_order).map((tab) => {
      const type = readText(tab.type);
      // `||` lets an empty header fall through to `HEADERS`, where `??` would keep it. A `topics`
      // tab without a header becomes 'Topics'; an unlisted type gets an empty header.
      return {
        type,
        header: readText(tab.header) || (entryOf(HEADERS, type) ?? ''),
        isDefault: readFlag(tab.is_default_tab),
      };
    }),
});
/**
 * Callers pass positional arguments; the request takes one object, from which `byUsername` picks
 * the key.
 */
export const fetchEducatorProfileTabs = (username: string, goalUid: string, educatorUid: string) =>
  loadTabs({ username, goalUid, educatorUid });

export interface CourseEntry<Course = Programme | BatchModel> {
  readonly course: Course;
  readonly dataKey: string;
}

/**
 * An entry either wraps its course in `value` or is the course record itself. The entry's own
 * `dataKey` wins over the one inside the record.
 */
function readCourse(entry: UnknownRecord): CourseEntry<Programme> {
  const record = readRecord(optional(entry).value ?? entry);
  return { course: new Programme(record), dataKey: readText(entry.dataKey ?? record.dataKey) };
}

const hasCourse = ({ course }: CourseEntry) => isIdentified(course);

/**
 * Copes with missing sections; `NO_COURSES` relies on this by passing undefined. The banner is the
 * first entry with an identified course. A block's `goalUid` is the first non-empty one among its
 * raw courses, read before filtering, so a course that is then dropped can still supply it.
 */
function readZelraCourses(response: unknown) {
  const { banner, batches, goals, specialclasses, batch_groups } = readRecord(response);
  // The groups sit one level deeper, under a field of the same name. The `&&` passes undefined on,
  // which keeps a missing list distinct from an empty one.
  const groups = batch_groups && readRecord(batch_groups).batch_groups;
  return {
    banner: readRecords(banner).map(readCourse).find(hasCourse)?.course,
    batches: readRecords(readRecord(batches).batches)
      .map(
        (entry): CourseEntry => ({
          course: new BatchModel(entry.value),
          dataKey: readText(entry.dataKey ?? readPath(entry, 'value.dataKey')),
        }),
      )
      .filter(hasCourse),
    goals: readRecords(goals).map((block) => ({
      id: readText(block.id),
      name: readText(block.name),
      goalUid: readRecords(block.courses)
        .map((course) => readOptionalText(readPath(course, 'value.programme.goal_uid')))
        .find(Boolean),
      courses: readRecords(block.courses).map(readCourse).filter(hasCourse),
    })),
    specialClasses: readRecords(specialclasses).map(readCourse).filter(hasCourse),
    /** The host's card takes the server's record. Undefined if the list didn't come. */
    batchGroups:
      groups === undefined
        ? undefined
        : readRecords(groups).map((record) => ({ batch: new BatchModel(record), record })),
  };
}

const loadZelraCourses = defineRequest('profile/LOAD_EDUCATOR_ZELRA_COURSES', {
  url: ({ username, goalUid }: { username: string; goalUid: string }) =>
    api.educatorSubscriptionCoursesPath(username, goalUid),
  read: readZelraCourses,
});
export const fetchEducatorZelraCourses = (username: string, goalUid: string) =>
  loadZelraCourses({ username, goalUid });

/** The educator's classes that are live now. */
export const fetchEducatorLiveClass = defineRequest('profile/LOAD_EDUCATOR_LIVE_CLASS', {
  url: (username: string) => api.educatorLiveClassPath(username),
  read: (response) => requireRows(response).map(readCourse).filter(hasCourse),
});

const loadSyllabus = defineRequest('profile/LOAD_EDUCATOR_SYLLABUS', {
  // `username` isn't part of the URL; it is a parameter so that the reply can be stored under it.
  url: ({ goalUid, educatorUid }: EducatorInGoal) => api.educatorSyllabusPath(goalUid, educatorUid),
  read: (response) =>
    requireRecords(readRecord(response).data).map((group) => ({
      name: readText(group.name ?? group.title),
      isCovered: readFlag(group.educator_covered_topic_group),
      topics: readRecords(group.topics).map((topic) => ({
        uid: readText(topic.uid),
        title: readText(topic.title),
        isCovered: readFlag(topic.educator_covered_topic),
      })),
    })),
});
/**
 * All three arguments are strings and their order differs from `fetchEducatorProfileTabs`, so a
 * mix-up would still compile.
 */
export const fetchEducatorSyllabus = (goalUid: string, educatorUid: string, username: string) =>
  loadSyllabus({ goalUid, educatorUid, username });

/**
 * Joins class and session details into one flat set. The session's uid stands in when `value.uid`
 * is null or absent, and `hasSession` tells whether there is a session at all.
 */
function readPracticeSet({ value }: UnknownRecord) {
  const details = readRecord(readPath(value, 'class_details'));
  const session = readRecord(readPath(value, 'session_details'));
  return {
    uid: readText(readPath(value, 'uid') ?? session.session_uid),
    title: readText(details.class_name),
    subject: readText(details.topic_group_name),
    color: readOptionalText(details.topic_color),
    courseName: readText(readPath(value, 'course_name')),
    avatar: readText(readPath(value, 'educator_details.avatar')),
    hasSession: Boolean(session.session_uid),
    /** 0 until the set is finished. */
    status: readNumber(session.status),
    questions: readNumber(session.num_questions),
    solved: readNumber(session.solved_questions),
  };
}

export type DppSet = ReturnType<typeof readPracticeSet>;

/** The educator's daily practice sets for one goal. */
export const fetchEducatorPracticeCards = defineRequest('profile/LOAD_EDUCATOR_PRACTICE', {
  url: (username: string) => api.educatorPracticePath(username),
  read(response) {
    const sets = readRecord(response);
    const { id, name } = optional(sets);
    return {
      id: readText(id),
      name: readText(name),
      dpp: readRecords(sets.dpp).map(readPracticeSet).filter(isIdentified),
    };
  },
});

export const loadSimilarEducators = defineRequest('profile/LOAD_SIMILAR_EDUCATORS', {
  url: (username: string) => api.similarEducatorsPath(username),
  read: (response) => requireRows(response).map((record) => new User(record)),
});

/** Loads the goals in which the educator has a community. */
export const fetchRelatedCommunitiesInfo = defineRequest('profile/LOAD_RELATED_COMMUNITIES', {
  url: (educatorUid: string) => api.relatedCommunitiesPath(educatorUid),
  // Keeps the first goal for each uid and drops goals without one: the uids A, B, A leave A, B.
  read: (response) =>
    readRecords(readRecord(response).educator_communities)
      .map(({ goal }) => readRecord(goal))
      .map(({ uid, name }) => ({ uid: readText(uid), name: readText(name) }))
      .filter(({ uid }, index, goals) => uid && goals.findIndex((goal) => goal.uid === uid) === index),
  quiet: true,
});

export const fetchEducatorRanks = defineRequest('profile/LOAD_EDUCATOR_RANKS', {
  url: (username: string) => api.educatorRanksPath(username),
  read: readRecord,
});

export const fetchEducatorMilestoneStatistics = defineRequest('profile/LOAD_EDUCATOR_MILESTONE_STATISTICS', {
  url: (username: string) => api.educatorMilestonesPath(username),
  read: readRecord,
});

// Lists

/** The course lists that the educator made. The profile loads them ahead. */
export const educatorLists = pagedList({
  name: 'educatorLists',
  request: 'profile/LOAD_EDUCATOR_LISTS',
  url: (educatorUid: string, _username: string) => api.educatorListsPath(educatorUid),
  // The URL needs the uid and the key needs the username, so callers pass both.
  key: (_educatorUid, username) => username,
  readRow: (row) => new CourseList(row),
  quiet: true,
});
/**
 * The uid can be left blank because `key` ignores it; the username alone finds the list.
 */
export const selectEducatorLists = (state: PagedListsRootState, username: string) =>
  educatorLists.select(state, '', username);

/** What learners wrote when they dedicated a hat to the educator. */
export const educatorTestimonials = pagedList({
  name: 'educatorTestimonials',
  request: 'profile/LOAD_EDUCATOR_TESTIMONIALS',
  url: api.testimonialsPath,
  readRow: (row) => ({
    commenter: new User(row.commenter),
    createdAt: readText(row.created_at),
    text: readText(row.text),
  }),
});

// Enrolment from a profile

export const updateProfileZelraCourseEnrollments = (_username: string, courseUid: string, status: boolean) =>
  setMark('isEnrolled', courseUid, status);
/**
 * Takes the id first and the username last, the reverse of the function above. Neither uses the
 * username: the mark belongs to the course or batch id, so it isn't tied to one profile.
 */
export const updateProfileBatchCourseEnrollments = (batchId: string, enroll: boolean, _username: string) =>
  setMark('isEnrolled', batchId, enroll);

const changeBatchEnrolment = defineRequest('profile/ENROLL_BATCH', {
  url: ({ batchId }: { batchId: string; enroll: boolean }) => api.batchEnrolmentPath(batchId),
  body: ({ enroll }) => ({ enroll }),
  confirm: 'unnecessary',
  // `previous` is derived, not read: enrolling gives value true and previous false. This holds
  // only if the caller asks for a change from the current state.
  optimistic: ({ batchId, enroll }) => ({
    subject: batchId,
    flag: 'isEnrolled',
    value: enroll,
    previous: !enroll,
  }),
});
export const enrollOrUnenrollInBatch = (batchId: string, enroll: boolean) =>
  changeBatchEnrolment({ batchId, enroll });

// State

const byUsername = ({ username }: { readonly username: string }) => username;

/**
 * Requests that take an object name their key through `byUsername`; those that take one string are
 * found by that string.
 */
export const educatorFields = {
  educatorProfileTabs: responsesOf(loadTabs, byUsername),
  zelraCourses: responsesOf(loadZelraCourses, byUsername),
  educatorLiveClass: responsesOf(fetchEducatorLiveClass),
  educatorSyllabus: responsesOf(loadSyllabus, byUsername),
  dpp: responsesOf(fetchEducatorPracticeCards),
  similarEducators: responsesOf(loadSimilarEducators),
  /** By the educator's uid. */
  relatedCommunitiesInfo: responsesOf(fetchRelatedCommunitiesInfo),
  educatorRanks: responsesOf(fetchEducatorRanks),
  educatorMilestoneStatistics: responsesOf(fetchEducatorMilestoneStatistics),
};

type State = StateFromReducersMapObject<typeof educatorFields>;

interface Root {
  readonly profile: State;
}

export type DppSection = NonNullable<State['dpp'][string]>;
/**
 * One topic inside one group of the syllabus, derived from what `loadSyllabus` reads so that the
 * two can't drift apart.
 */
export type SyllabusTopic = NonNullable<State['educatorSyllabus'][string]>[number]['topics'][number];

/**
 * Made once, so `selectZelraCourses` returns the same object on each call before anything is
 * loaded. Building it per call would look like a change to a caller that compares references.
 */
const NO_COURSES = readZelraCourses(undefined);
/**
 * `never` elements let this one list stand in for a list of any type.
 */
const NONE: readonly never[] = [];

export const selectTabOrder = ({ profile }: Root, username: string) =>
  entryOf(profile.educatorProfileTabs, username) ?? NONE;
export const selectZelraCourses = ({ profile }: Root, username: string) =>
  entryOf(profile.zelraCourses, username) ?? NO_COURSES;
/**
 * Undefined both before loading and when no class is live; of several live classes, the first is
 * given.
 */
export const selectLiveClass = ({ profile }: Root, username: string) =>
  entryOf(profile.educatorLiveClass, username)?.[0];
export const selectSyllabus = ({ profile }: Root, username: string) =>
  entryOf(profile.educatorSyllabus, username) ?? NONE;
/**
 * There is no fallback here: undefined tells the caller that no sets have been stored yet.
 */
export const selectPracticeSets = ({ profile }: Root, username: string) => entryOf(profile.dpp, username);
export const selectSimilarEducators = ({ profile }: Root, username: string) =>
  entryOf(profile.similarEducators, username) ?? NONE;
/** The goals in which the educator has a community. Empty while the host has communities switched off. */
export const selectCommunityGoals = ({ profile }: Root, educatorUid: string) =>
  entryOf(profile.relatedCommunitiesInfo, educatorUid) ?? NONE;

// Agreed names (see `ListFlags`)
export const getEducatorLists = (educatorUid: string, username: string, ...flags: ListFlags) =>
  educatorLists.get(flags, educatorUid, username);
