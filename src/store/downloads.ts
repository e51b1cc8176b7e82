import { withChanges } from '@kovani/app/models/withChanges';
import { DOWNLOAD_STATES } from '@kovani/app/theme/tokens/codes';
import {
  isRecord,
  readNumber,
  readPath,
  readRecord,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import type { Middleware } from 'redux';
import { getDownloadedLessonsObject } from './downloadedItems';
import { type PaginatorRootState, selectList } from './lists/paginatorState';
import { isPlainAction, type PlainAction } from './requestAction';
import { fillInList } from './slices/paginator';
import { countDownloadStep } from './slices/user';
import { zelraReducer } from './slices/zelra';
import * as types from './slices/zelra/actionTypes';
import { type ChangeLesson, type CourseLesson, changeLessons, lessonUidOf } from './slices/zelra/lessons';
import type { ZelraRootState, ZelraState } from './slices/zelra/state';
import { entryOf, type Handlers, rowsOf, withEntry } from './sliceTools';

/** Merges the local download state into the courses and lessons from the server. */

const { NOT_DOWNLOADED } = DOWNLOAD_STATES;

// Lessons

/**
 * Sets each item's download state. An item without an entry keeps its state, unless the entries are fresh
 * from the host, in which case it is no longer downloaded.
 */
function markDownloads(entries: unknown, areFresh = false): ChangeLesson {
  const downloads = getDownloadedLessonsObject(entries);
  return (item) => {
    const source = readRecord(entryOf(downloads, lessonUidOf(item)) ?? (areFresh ? undefined : item));
    const { download_state = NOT_DOWNLOADED, downloadProgress } = source;
    const isSame = item.download_state === download_state && item.downloadProgress === downloadProgress;
    return isSame ? item : { ...item, download_state, downloadProgress };
  };
}

/** Builds a course's schedule from its downloaded lessons. */
function downloadedLessons(entries: readonly UnknownRecord[]): readonly CourseLesson[] {
  const rankOf = (lesson: CourseLesson) => readNumber(readPath(lesson, 'properties.live_class.rank'));
  return entries
    .map(({ object }) => {
      const properties = readRecord(object);
      const { download_state = NOT_DOWNLOADED, downloadProgress } = properties;
      return { type: 'post', download_state, downloadProgress, properties };
    })
    .sort((a, b) => rankOf(a) - rankOf(b));
}

const entriesOf = ({ downloadedLessonsForCourse }: ZelraState, courseUid: string) =>
  entryOf(downloadedLessonsForCourse, courseUid) ?? [];

/** Updates the course's schedule, or builds one from its downloads if none is loaded. */
function withLessons(state: ZelraState, courseUid: string, change: ChangeLesson): ZelraState {
  const held = entryOf(state.lessons, courseUid);
  const entries = entriesOf(state, courseUid);
  const isEmpty = !held?.all?.length && !held?.results?.length;
  if (isEmpty && entries.length === 0) return state;
  const lessons =
    held && !isEmpty
      ? changeLessons(held, change)
      : { count: entries.length, results: downloadedLessons(entries) };
  return { ...state, lessons: withEntry(state.lessons, courseUid, lessons) };
}

// Courses

/**
 * Copies the download counts into the course. A course that isn't loaded is built from its download entry.
 */
function withCourseDownloads(state: ZelraState, courseUid: string): ZelraState {
  const entry = entryOf(state.downloadedCourseInfo, courseUid);
  if (!entry && !entryOf(state.data, courseUid)) return state;
  const payload = readRecord(entry?.object);
  return zelraReducer(state, { type: types.UPDATE_COURSE_DOWNLOAD_COUNTS, uid: courseUid, payload });
}

function withDownloadStep(state: ZelraState, action: PlainAction): ZelraState {
  const { lessonUid, previousDownloadState, currentDownloadState, downloadProgress } = action;
  const courseUid = readText(action.key);
  const progressOf = (item: UnknownRecord) =>
    currentDownloadState === NOT_DOWNLOADED ? undefined : (downloadProgress ?? item.downloadProgress);
  const marked = withLessons(state, courseUid, (item) =>
    lessonUidOf(item) === lessonUid
      ? { ...item, download_state: currentDownloadState, downloadProgress: progressOf(item) }
      : item,
  );
  const course = entryOf(state.data, courseUid);
  const counts = course && countDownloadStep(course, previousDownloadState, currentDownloadState);
  if (!counts) return marked;
  return { ...marked, data: withEntry(state.data, courseUid, withChanges(course, counts)) };
}

const merges: Handlers<ZelraState> = {
  [types.GET_DOWNLOADED_LESSONS_FOR_COURSE]: (state, { key, data }) =>
    withLessons(state, readText(key), markDownloads(data, true)),
  [types.FETCH_LESSONS_FAIL]: (state, { uid }) => withLessons(state, readText(uid), (item) => item),
  [types.GET_DOWNLOADED_COURSE_INFO]: (state, { key }) => withCourseDownloads(state, readText(key)),
  [types.LOAD_SUCCESS]: (state, { uid }) => withCourseDownloads(state, readText(uid)),
  [types.LOAD_FAIL]: (state, { uid }) =>
    entryOf(state.data, readText(uid)) ? state : withCourseDownloads(state, readText(uid)),
  [types.UPDATE_ZELRA_LESSON_DOWNLOAD_STATUS]: withDownloadStep,
};

/** Wraps the subscription reducer to add download state to its courses and lessons. */
export function zelraWithDownloads(state: ZelraState | undefined, action: PlainAction): ZelraState {
  const next = zelraReducer(state, action);
  return merges[action.type]?.(next, action) ?? next;
}

// Responses

function markResponse(body: unknown, mark: ChangeLesson): unknown {
  if (Array.isArray(body)) return body.map((item) => (isRecord(item) ? mark(item) : item));
  return isRecord(body) ? { ...body, results: rowsOf(body).map(mark) } : body;
}

const PROGRESS_PAUSE = 250;

/** Adds download state to the lessons in responses, and falls back to downloads when a request fails. */
export const downloadMiddleware: Middleware<object, ZelraRootState & PaginatorRootState> = ({ getState }) => {
  const lastProgress = new Map<unknown, number>();

  /** Throttles progress events: they arrive many times a second, and each one scans the whole schedule. */
  function isTooSoon({ lessonUid, previousDownloadState, currentDownloadState }: PlainAction): boolean {
    if (previousDownloadState !== currentDownloadState) return false;
    const now = Date.now();
    const isSoon = now - (lastProgress.get(lessonUid) ?? 0) < PROGRESS_PAUSE;
    if (!isSoon) lastProgress.set(lessonUid, now);
    return isSoon;
  }

  return (next) => (action) => {
    if (!isPlainAction(action)) return next(action);
    const { type, key, uid, result } = action;
    switch (type) {
      case types.LOAD_COURSE_ITEMS_SUCCESS:
      case types.FETCH_LESSONS_SUCCESS: {
        const mark = markDownloads(entriesOf(getState().zelra, readText(key ?? uid)));
        return next({ ...action, result: markResponse(result, mark) });
      }
      case types.FETCH_LESSONS_V1_SUCCESS: {
        const body = readRecord(result);
        if (!isRecord(body.next_session)) return next(action);
        const mark = markDownloads(entriesOf(getState().zelra, readText(uid)));
        return next({ ...action, result: { ...body, next_session: [mark(body.next_session)] } });
      }
      case types.LOAD_COURSE_ITEMS_FAIL: {
        const passed = next(action);
        const courseUid = readText(key);
        const entries = entriesOf(getState().zelra, courseUid);
        const { results } = selectList(getState(), 'zelraCourseItems', courseUid);
        if (results.length === 0 && entries.length > 0) {
          next(fillInList('zelraCourseItems', courseUid, downloadedLessons(entries)));
        }
        return passed;
      }
      case types.UPDATE_ZELRA_LESSON_DOWNLOAD_STATUS:
        return isTooSoon(action) ? action : next(action);
      default:
        return next(action);
    }
  };
};
