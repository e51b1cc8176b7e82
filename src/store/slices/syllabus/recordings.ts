import * as api from '@kovani/app/services/endpoints/syllabus';
import {
  readNumber,
  readOptionalNumber,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import type { StateFromReducersMapObject } from 'redux';
import { defineRequest } from '../../defineRequest';
import { responsesOf } from '../../responsesOf';
import { entryOf, requireRows, rowsOf } from '../../sliceTools';
import { readLesson } from '../zelra/lessons';

// Recorded lessons of the premium edition

export type BannerEntry = ReturnType<typeof readBannerEntry>;
const readBannerEntry = ({ uid, name }: UnknownRecord) => ({ uid: readText(uid), name: readText(name) });

export const getVideoLibraryBanner = defineRequest('syllabus/VIDEO_LIBRARY_BANNER', {
  url: (goalUid: string) => api.videoLibraryBannerPath(goalUid),
  read: (response) => rowsOf(response).map(readBannerEntry),
  quiet: true,
});

export type RecordedSection = ReturnType<typeof readSection>;
const readSection = (json: UnknownRecord) => ({
  name: readText(json.name),
  color_code: readText(json.color_code),
  children: readRecords(json.children).map((topic) => ({
    name: readText(topic.name),
    lessons_completed: readNumber(topic.lessons_completed),
    item_count: readOptionalNumber(topic.item_count),
    batch_uid: readText(topic.batch_uid),
  })),
});

export const listAllTopics = defineRequest('syllabus/RECORDED_TOPICS', {
  url: (topicGroupUid: string) => api.recordedTopicsPath(topicGroupUid),
  read: (response) => requireRows(response).map(readSection),
});

export type RecordedChapter = ReturnType<typeof readChapter>;
const readChapter = (json: UnknownRecord) => ({
  name: readText(json.name),
  /** In seconds; 0 if the server omits it. */
  total_time: readNumber(json.total_time),
  items: readRecords(json.items).map(readLesson),
});

export const listAllConcepts = defineRequest('syllabus/RECORDED_CONCEPTS', {
  url: (batchUid: string) => api.recordedConceptsPath(batchUid),
  read: (response) => requireRows(response).map(readChapter),
});

export const recordingReducers = {
  /** By goal. */
  videoLibraryBanner: responsesOf(getVideoLibraryBanner),
  /** By topic group. */
  recordedTopicGroups: responsesOf(listAllTopics),
  /** By batch. */
  recordedConcepts: responsesOf(listAllConcepts),
};

interface Root {
  readonly syllabus: StateFromReducersMapObject<typeof recordingReducers>;
}

export const selectVideoLibraryBanner = ({ syllabus }: Root, goalUid: string) =>
  entryOf(syllabus.videoLibraryBanner, goalUid);
export const selectRecordedTopics = ({ syllabus }: Root, topicGroupUid: string) =>
  entryOf(syllabus.recordedTopicGroups, topicGroupUid);
export const selectRecordedConcepts = ({ syllabus }: Root, batchUid: string) =>
  entryOf(syllabus.recordedConcepts, batchUid);
