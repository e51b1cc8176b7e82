/*
 * Requests, stores and selects the two upper steps of the syllabus: the topic groups of a goal,
 * then the topics and concepts of a group. Each request pairs a path with a reader, `responsesOf`
 * turns it into a reducer, and the selectors look up the result by the uid it was requested with.
 * The state type is derived from `topicReducers`, so requests, reducers and selectors stay in step
 * through their types.
 */
import * as api from '@kovani/app/services/endpoints/syllabus';
import {
  readNumber,
  readOptionalNumber,
  readRecord,
  readRecords,
  readText,
  requireRecords,
  type UnknownRecord,
} from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import type { StateFromReducersMapObject } from 'redux';
import { defineRequest } from '../../defineRequest';
import { responsesOf } from '../../responsesOf';
import { entryOf, requireRows } from '../../sliceTools';

// The syllabus of a plan. Records keep the server's field names; `dataKey` goes into analytics events.

/** Levels of the syllabus, as the server numbers them. */
export const SyllabusLevels = {
  GOAL: 10,
  TOPIC: 15,
  CONCEPT: 20,
  SUB_CONCEPT: 23,
  CONCEPT_FIELD: 25,
  GROUP: 30,
} as const;

export const SYLLABUS_TOPIC_MAX_LENGTH = 24;

export type TopicGroup = ReturnType<typeof readTopicGroup>;
/**
 * `total_count` is optional, so a count the server left out can be told from a real 0; the other
 * two counts don't make that difference.
 */
const readTopicGroup = (json: UnknownRecord) => ({
  uid: readText(json.uid),
  name: readText(json.name),
  title: readText(json.title),
  color: readText(json.color),
  total_count: readOptionalNumber(json.total_count),
  upcoming_count: readNumber(json.upcoming_count),
  enrolled_count: readNumber(json.enrolled_count),
  dataKey: readText(json.dataKey),
});

export const fetchSyllabusTopicGroups = defineRequest('syllabus/FETCH_TOPIC_GROUP', {
  url: (goalUid: string) => api.topicGroupsPath(goalUid),
  // Converts the rows before they are stored, so the state holds typed records and not the raw
  // response.
  read: (response) => requireRows(response).map(readTopicGroup),
});

export type SyllabusConcept = ReturnType<typeof readConcept>;
/**
 * Reads a concept, and for `readTopic` also the topic's own fields. `window` is optional because 0
 * already means today.
 */
const readConcept = (json: UnknownRecord) => ({
  uid: readText(json.uid),
  name: readText(json.name),
  title: readText(json.title),
  color: readText(json.color),
  /** When the next courses start: 0 today, 1 tomorrow. */
  window: readOptionalNumber(json.window),
  window_count: readNumber(json.window_count),
  enrolled_count: readNumber(json.enrolled_count),
  upcoming_count: readNumber(json.upcoming_count),
  upcoming_this_month: readNumber(json.upcoming_this_month),
  /** In percent. */
  progress: readNumber(json.progress),
  dataKey: readText(json.dataKey),
});

export type SyllabusTopic = ReturnType<typeof readTopic>;
/**
 * `children` goes through `optional` because a group may list concepts directly, and those have no
 * level below them. In `readTopicGroupChildren` the list is what was asked for, so it goes through
 * `requireRecords`.
 */
const readTopic = (json: UnknownRecord) => ({
  ...readConcept(json),
  children: readRecords(optional(json).children).map(readConcept),
});

export type TopicGroupChildren = ReturnType<typeof readTopicGroupChildren>;
/**
 * Both kinds of children are read as topics. Callers that need to know which kind they have must
 * look at `children_level_flag`.
 */
function readTopicGroupChildren(response: unknown) {
  const json = readRecord(response);
  return {
    name: readText(json.name),
    /** What the children are: 1 concepts, 2 topics with their concepts. */
    children_level_flag: readNumber(json.children_level_flag),
    children: requireRecords(json.children).map(readTopic),
  };
}

export const fetchSyllabusTopics = defineRequest('syllabus/FETCH_TOPIC', {
  url: (topicGroupUid: string) => api.syllabusTopicsPath(topicGroupUid),
  read: readTopicGroupChildren,
});

/**
 * The property names become the keys of the state, which the selectors below use; renaming one
 * changes both.
 */
export const topicReducers = {
  /** By goal. */
  topicGroup: responsesOf(fetchSyllabusTopicGroups),
  /** By topic group. */
  topic: responsesOf(fetchSyllabusTopics),
};

/**
 * These reducers must be mounted under `syllabus` for the selectors to find their data.
 */
interface Root {
  readonly syllabus: StateFromReducersMapObject<typeof topicReducers>;
}

export const selectTopicGroups = ({ syllabus }: Root, goalUid: string) =>
  entryOf(syllabus.topicGroup, goalUid);
export const selectSyllabusTopics = ({ syllabus }: Root, topicGroupUid: string) =>
  entryOf(syllabus.topic, topicGroupUid);
/** The name of a topic or concept, taken from its parent pages' data. */
export const selectPlaceName = ({ syllabus }: Root, uid: string) =>
  Object.values(syllabus.topic)
    .flatMap((group) => group?.children ?? [])
    .flatMap((topic) => [topic, ...topic.children])
    .find((place) => place.uid === uid)?.name;
