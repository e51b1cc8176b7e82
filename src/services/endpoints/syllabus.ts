/*
 * Builds the URLs for browsing a plan's syllabus, going from a goal to its topic groups, then to
 * topics and concepts, and on to the courses and notes of one of them. A topic's or concept's uid
 * is sent as `topology_uid`, so the same functions serve both levels. Recorded lessons have their
 * own endpoints.
 */
import { optional, path } from './path';

// The syllabus of a plan

export const topicGroupsPath = (goalUid: string) => path`v1/kzelra/syllabus/goal/?goal_uid=${goalUid}`;
/** GET the topics of a topic group with their concepts, or its concepts alone. */
export const syllabusTopicsPath = (topicGroupUid: string) =>
  path`v1/kzelra/syllabus/children/?topic_group_uid=${topicGroupUid}`;
export const courseFiltersPath = (goalUid: string) =>
  path`v1/kzelra/syllabus/course_filters/?goal_uid=${goalUid}`;

// Content of one topic or concept

export const topicEnrolledCoursesPath = (uid: string) =>
  path`v1/kzelra/syllabus/enrolled_courses/?topology_uid=${uid}`;
export const topicCoursesForYouPath = (uid: string) =>
  path`v1/kzelra/syllabus/courses_for_you/?topology_uid=${uid}`;
export const topicCompletedCoursesPath = (uid: string) =>
  path`v1/kzelra/syllabus/completed_courses/?topology_uid=${uid}`;
/**
 * Null filters are left out: ('t1', 2, null, 'en') ends in
 * `?topology_uid=t1&status=2&language=en`. `optional` tests for a truthy value, so 0 and '' are
 * left out too and can't be used as filter values.
 */
export const topicMoreCoursesPath = (
  uid: string,
  status: string | number | null,
  type: string | number | null,
  language: string | number | null,
) =>
  path`v1/kzelra/syllabus/more_courses/?topology_uid=${uid}` +
  optional('status', status) +
  optional('type', type) +
  optional('language', language);
export const topicNotesPath = (uid: string) => path`api/v1/topology/notes/?topology_uid=${uid}`;

// Recorded lessons of the premium edition

export const videoLibraryBannerPath = (goalUid: string) =>
  path`/api/v1/kzelra/video_library/video_library_banner/?goal_uid=${goalUid}`;
export const recordedTopicsPath = (topicGroupUid: string) =>
  path`/api/v1/kzelra/video_library/list_topics/?topic_group_uid=${topicGroupUid}`;
/**
 * Concepts are listed by batch uid, not by the topic group uid that `recordedTopicsPath` takes.
 */
export const recordedConceptsPath = (batchUid: string) =>
  path`/api/v1/kzelra/video_library/list_concepts/?batch_uid=${batchUid}`;
