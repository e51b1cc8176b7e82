import Programme from '@kovani/app/models/course/Programme';
import { withChanges } from '@kovani/app/models/withChanges';
import { DOWNLOAD_STATES } from '@kovani/app/theme/tokens/codes';
import { memoizeLast } from '@kovani/app/utils/memoizeLast';
import { nativeHelper } from '@kovani/platform/host/nativeHelper';
import {
  isRecord,
  readFlag,
  readList,
  readNumber,
  readPath,
  readRecord,
  readText,
} from '@kovani/platform/read';
import { defineAction } from '../../defineRequest';
import { countDownloadStep, type DownloadCounts } from '../../downloadCounters';
import type { PagedListsRootState } from '../../lists/pagedList';
import { type MarksRootState, selectMarked } from '../../marks';
import type { Thunk } from '../../requestAction';
import { type ByKey, entryOf, reducerOf, withEntry } from '../../sliceTools';
import { type CourseLesson, type CourseLessons, changeLessons, lessonUidOf } from './lessons';
import { zelraCourseItems } from './lists';

/**
 * What the phone has downloaded, beside the server's courses and schedules. The selectors join the two, and
 * show the downloads where the server's data is missing.
 */
interface DownloadsState {
  /** Classes that are downloaded, downloading or queued, by course. */
  readonly downloadedLessonsForCourse: ByKey<readonly CourseLesson[]>;
  /** The courses as the phone stores them. */
  readonly downloadedCourseInfo: ByKey<Programme>;
  /** How many of a course's classes are in which state, as the phone counts them. */
  readonly downloadCounts: ByKey<DownloadCounts>;
}

interface Entries {
  readonly courseUid: string;
  readonly entries: readonly unknown[];
}

const keepLessons = defineAction<Entries>('zelra/GET_DOWNLOADED_LESSONS_FOR_COURSE');
/** Stores the course's downloaded lessons; each entry has its lesson in `object`, and its state beside it. */
export const getDownloadedLessonsForCourse = (entries: readonly unknown[], courseUid: string) =>
  keepLessons({ courseUid, entries });

const keepCourse = defineAction<Entries>('zelra/GET_DOWNLOADED_COURSE_INFO');
/** Stores the course's own download entry; the list is empty if nothing is downloaded. */
export const getSpecificDownloadCourse = (entries: readonly unknown[], courseUid: string) =>
  keepCourse({ courseUid, entries });

/** Whether a step follows on what is known. One that came too early or too late doesn't: then the phone's own list tells. */
export const isNextStep =
  (courseUid: string, lessonUid: string, ...states: readonly number[]): Thunk<boolean, Pick<Root, 'zelra'>> =>
  (_dispatch, getState) => {
    const known = entryOf(getState().zelra.downloadedLessonsForCourse, courseUid);
    return !known || states.includes(stateOf(known, lessonUid));
  };

/** Reads the course's own download entry from the phone. */
export const readDownloadedCourse =
  (courseUid: string): Thunk<Promise<void>> =>
  (dispatch) =>
    nativeHelper.getSpecificDownloadCourse(courseUid, (found) =>
      dispatch(getSpecificDownloadCourse(isRecord(found) ? [found] : readList(found), courseUid)),
    );

interface DownloadStep {
  readonly courseUid: string;
  readonly lessonUid: string;
  readonly state: number;
  readonly previousState: number;
  /** In percent. */
  readonly progress?: number;
}

const takeStep = defineAction<DownloadStep>('zelra/UPDATE_ZELRA_LESSON_DOWNLOAD_STATUS');
export const updateZelraLessonDownloadStatus = (
  courseUid: string,
  lessonUid: string,
  state: number,
  previousState: number,
  progress?: number,
) => takeStep({ courseUid, lessonUid, state, previousState, progress });

const { NOT_DOWNLOADED } = DOWNLOAD_STATES;

const stateOf = (lessons: readonly CourseLesson[], lessonUid: string) =>
  readNumber(lessons.find((lesson) => lessonUidOf(lesson) === lessonUid)?.download_state, NOT_DOWNLOADED);

const rankOf = (lesson: CourseLesson) => readNumber(readPath(lesson, 'properties.live_class.rank'));

/** The host app sends the download's own fields beside the course or lesson, or among its fields. */
function readEntry(entry: unknown) {
  const record = readRecord(entry);
  const object = readRecord(record.object ?? record);
  return { object, download: { ...object, ...record } };
}

function readLesson(entry: unknown): CourseLesson {
  const { object: properties, download } = readEntry(entry);
  const { download_state = NOT_DOWNLOADED, downloadProgress } = download;
  return { type: 'post', download_state, downloadProgress, properties };
}

function readCounts(entry: unknown): DownloadCounts {
  const { download } = readEntry(entry);
  return {
    downloadedCount: readNumber(download.downloadedCount),
    lessons_downloaded: readNumber(download.lessons_downloaded),
    lessons_downloading: readNumber(download.lessons_downloading),
    lessons_queued: readNumber(download.lessons_queued),
    lessons_failed_downloading: readNumber(download.lessons_failed_downloading),
  };
}

/** Progress arrives many times a second, and a smaller step can't be seen on the card. */
const MIN_PROGRESS_STEP = 5;

function changeLesson(lessons: readonly CourseLesson[], step: DownloadStep): readonly CourseLesson[] {
  const { lessonUid, state } = step;
  const index = lessons.findIndex((lesson) => lessonUidOf(lesson) === lessonUid);
  if (state === NOT_DOWNLOADED) return lessons.filter((_, place) => place !== index);
  const lesson = lessons[index] ?? { type: 'post', properties: { uid: lessonUid } };
  const { progress = lesson.downloadProgress } = step;
  const change = Math.abs(readNumber(progress) - readNumber(lesson.downloadProgress));
  if (lesson.download_state === state && change < MIN_PROGRESS_STEP) return lessons;
  const changed = { ...lesson, download_state: state, downloadProgress: progress };
  return index === -1 ? [...lessons, changed] : lessons.with(index, changed);
}

export const downloadsReducer = reducerOf<DownloadsState>(
  { downloadedLessonsForCourse: {}, downloadedCourseInfo: {}, downloadCounts: {} },
  {
    ...keepLessons.on((state, { courseUid, entries }) => {
      const lessons = entries.map(readLesson).sort((one, other) => rankOf(one) - rankOf(other));
      return withLessons(state, courseUid, lessons);
    }),
    ...takeStep.on((state, step) => {
      const { courseUid } = step;
      const known = entryOf(state.downloadedLessonsForCourse, courseUid);
      const lessons = known ?? [];
      // The step can come twice.
      const previousState = known ? stateOf(known, step.lessonUid) : step.previousState;
      const changed = changeLesson(lessons, step);
      if (changed === lessons) return state;
      const counts = entryOf(state.downloadCounts, courseUid);
      const changes = countDownloadStep(counts ?? {}, previousState, step.state);
      return {
        ...withLessons(state, courseUid, changed),
        downloadCounts: changes
          ? withEntry(state.downloadCounts, courseUid, { ...counts, ...changes })
          : state.downloadCounts,
      };
    }),
    ...keepCourse.on((state, { courseUid, entries: [entry] }) => {
      // Only enrolled learners can download, so offline this opens the page that plays the downloads.
      const { object } = readEntry(entry);
      const course = object.uid ? withChanges(new Programme(object), { isEnrolled: true }) : undefined;
      return {
        ...state,
        downloadedCourseInfo: withEntry(state.downloadedCourseInfo, courseUid, course),
        downloadCounts: withEntry(state.downloadCounts, courseUid, readCounts(entry)),
      };
    }),
  },
);

const withLessons = (state: DownloadsState, courseUid: string, lessons: readonly CourseLesson[]) => ({
  ...state,
  downloadedLessonsForCourse: withEntry(state.downloadedLessonsForCourse, courseUid, lessons),
});

// Selectors

const withCounts = memoizeLast((course: Programme, counts: DownloadCounts) => withChanges(course, counts));

type Schedule = Omit<CourseLessons, 'next'>;

const joinedSchedules = new WeakMap<
  Schedule,
  { readonly lessons: readonly CourseLesson[]; readonly joined: Schedule }
>();

/** The schedule with the state of each download. Returns the same result until either changes. */
function withDownloadStates(schedule: Schedule, lessons: readonly CourseLesson[] | undefined): Schedule {
  if (!lessons) return schedule;
  const last = joinedSchedules.get(schedule);
  if (last?.lessons === lessons) return last.joined;
  const downloads = new Map(lessons.map((lesson) => [lessonUidOf(lesson), lesson]));
  // Unchanged rows of the last result keep their identity.
  const joined = changeLessons(last?.joined ?? schedule, (item) => {
    const lesson = downloads.get(lessonUidOf(item));
    const download_state = lesson?.download_state;
    const downloadProgress = lesson?.downloadProgress;
    const isSame = item.download_state === download_state && item.downloadProgress === downloadProgress;
    return isSame ? item : { ...item, download_state, downloadProgress };
  });
  joinedSchedules.set(schedule, { lessons, joined });
  return joined;
}

/** Shows what the learner saved since the schedule was loaded. */
const withSaves = memoizeLast((schedule: CourseLessons, marks: MarksRootState['marks']) =>
  changeLessons(schedule, (item) => {
    const uid = lessonUidOf(item);
    if (!entryOf(marks, uid)) return item;
    const { is_saved = readPath(item, 'properties.is_saved'), dataKey } = item;
    const record = { uid, dataKey: readText(dataKey), isSaved: readFlag(is_saved) };
    return { ...item, is_saved: selectMarked({ marks }, record).isSaved };
  }),
);

const isEmpty = ({ all = [], results = [] }: CourseLessons) => all.length + results.length === 0;

const schedules = new WeakMap<readonly CourseLesson[], CourseLessons>();

/** The schedule of a course that is known only from its downloads. */
function scheduleOf(lessons: readonly CourseLesson[]): CourseLessons {
  const known = schedules.get(lessons);
  if (known) return known;
  // A download that began after the phone's list was read has no name yet.
  const results = lessons.filter(({ properties }) => readText(properties.name));
  const schedule = { count: results.length, results };
  schedules.set(lessons, schedule);
  return schedule;
}

interface Root extends MarksRootState {
  readonly zelra: DownloadsState & {
    readonly data: ByKey<Programme>;
    readonly lessons: ByKey<CourseLessons>;
  };
}

/** The course with the learner's enrolment and downloads. */
export function selectCourse(state: Root, courseUid: string): Programme | undefined {
  const { data, downloadedCourseInfo, downloadCounts } = state.zelra;
  const course = entryOf(data, courseUid) ?? entryOf(downloadedCourseInfo, courseUid);
  const counts = entryOf(downloadCounts, courseUid);
  return course && selectMarked(state, counts ? withCounts(course, counts) : course);
}

export function selectLessons({ zelra, marks }: Root, courseUid: string): CourseLessons | undefined {
  const schedule = entryOf(zelra.lessons, courseUid);
  const lessons = entryOf(zelra.downloadedLessonsForCourse, courseUid);
  if (schedule && !isEmpty(schedule)) return withDownloadStates(withSaves(schedule, marks), lessons);
  return lessons && lessons.length > 0 ? scheduleOf(lessons) : schedule;
}

/** The rows of the schedule in pages; the downloaded classes if the first page failed. */
export function selectCourseItems(state: Pick<Root, 'zelra'> & PagedListsRootState, courseUid: string) {
  const list = zelraCourseItems.select(state, courseUid);
  const lessons = entryOf(state.zelra.downloadedLessonsForCourse, courseUid);
  const { results = list.results } =
    list.failed === 'first' && lessons ? scheduleOf(lessons) : withDownloadStates(list, lessons);
  return results;
}
