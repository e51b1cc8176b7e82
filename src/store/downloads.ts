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

/** Brings together what the servers tell of courses and lessons, and what the phone holds of them. */

const { NOT_DOWNLOADED } = DOWNLOAD_STATES;

// Lessons

/**
 * Gives an item the state of its download. One without a download keeps its own, but not if the entries have
 * just come from the phone: then it isn't downloaded any more.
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

/** A course's schedule as far as the phone holds its lessons. */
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

/** The course's schedule changed, or made of its downloads where there is none. */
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

/** Takes the phone's counts over into the course; a course that only the phone knows is shown from there. */
function withCourseDownloads(state: ZelraState, courseUid: string): ZelraState {
  const entry = entryOf(state.downloadedCourseInfo, courseUid);
  if (!entry && !entryOf(state.data, courseUid)) return state;
  const payload = readRecord(entry?.object);
  return zelraReducer(state, { type: types.UPDATE_COURSE_DOWNLOAD_COUNTS, uid: courseUid, payload });
}

function withDownloadStep(state: ZelraState, action: PlainAction): ZelraState {
  const { lessonUid, previousDownloadState, currentDownloadState, downloadProgress } = action;
  const courseUid = readText(action.key);
  const marked = withLessons(state, courseUid, (item) =>
    lessonUidOf(item) === lessonUid
      ? { ...item, download_state: currentDownloadState, downloadProgress }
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

/** The subscription store's reducer, its courses and lessons marked with their downloads. */
export function zelraWithDownloads(state: ZelraState | undefined, action: PlainAction): ZelraState {
  const next = zelraReducer(state, action);
  return merges[action.type]?.(next, action) ?? next;
}

// Answers

function markAnswer(answer: unknown, mark: ChangeLesson): unknown {
  if (Array.isArray(answer)) return answer.map((item) => (isRecord(item) ? mark(item) : item));
  return isRecord(answer) ? { ...answer, results: rowsOf(answer).map(mark) } : answer;
}

const PROGRESS_PAUSE = 250;

/** Marks the lessons of fresh answers, and fills in for those that didn't come. */
export const downloadMiddleware: Middleware<object, ZelraRootState & PaginatorRootState> = ({ getState }) => {
  const lastProgress = new Map<unknown, number>();

  /** Progress is told many times a second, and each time the whole schedule is looked through. */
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
        return next({ ...action, result: markAnswer(result, mark) });
      }
      case types.FETCH_LESSONS_V1_SUCCESS: {
        const answer = readRecord(result);
        if (!isRecord(answer.next_session)) return next(action);
        const mark = markDownloads(entriesOf(getState().zelra, readText(uid)));
        return next({ ...action, result: { ...answer, next_session: [mark(answer.next_session)] } });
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
