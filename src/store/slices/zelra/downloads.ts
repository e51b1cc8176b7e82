import Programme from '@kovani/app/models/course/Programme';
import { withChanges } from '@kovani/app/models/withChanges';
import { DOWNLOAD_STATES } from '@kovani/app/theme/tokens/codes';
import { memoizeLast } from '@kovani/app/utils/memoizeLast';
import { readFlag, readNumber, readPath, readRecord, readText } from '@kovani/platform/read';
import { defineAction } from '../../defineRequest';
import type { PagedListsRootState } from '../../lists/pagedList';
import { type MarksRootState, selectMarked } from '../../marks';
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
}

interface Entries {
  readonly courseUid: string;
  readonly entries: readonly unknown[];
}

const keepLessons = defineAction<Entries>('zelra/GET_DOWNLOADED_LESSONS_FOR_COURSE');
/** Stores the course's downloaded lessons; each entry has its lesson in `object`. */
export const getDownloadedLessonsForCourse = (entries: readonly unknown[], courseUid: string) =>
  keepLessons({ courseUid, entries });

const keepCourse = defineAction<Entries>('zelra/GET_DOWNLOADED_COURSE_INFO');
/** Stores the course's own download entry; the list is empty if nothing is downloaded. */
export const getSpecificDownloadCourse = (entries: readonly unknown[], courseUid: string) =>
  keepCourse({ courseUid, entries });

interface DownloadStep {
  readonly courseUid: string;
  readonly lessonUid: string;
  readonly state: number;
  /** In percent. */
  readonly progress?: number;
}

const takeStep = defineAction<DownloadStep>('zelra/UPDATE_ZELRA_LESSON_DOWNLOAD_STATUS');
export const updateZelraLessonDownloadStatus = (
  courseUid: string,
  lessonUid: string,
  state: number,
  _previousState: number,
  progress?: number,
) => takeStep({ courseUid, lessonUid, state, progress });

const { DOWNLOADED, DOWNLOADING, NOT_DOWNLOADED, QUEUED } = DOWNLOAD_STATES;

const rankOf = (lesson: CourseLesson) => readNumber(readPath(lesson, 'properties.live_class.rank'));

function readLesson(entry: unknown): CourseLesson {
  const properties = readRecord(readRecord(entry).object);
  const { download_state = NOT_DOWNLOADED, downloadProgress } = properties;
  return { type: 'post', download_state, downloadProgress, properties };
}

/** Progress arrives many times a second, and a smaller step can't be seen on the card. */
const SMALLEST_STEP = 5;

function changeLesson(lessons: readonly CourseLesson[], step: DownloadStep): readonly CourseLesson[] {
  const { lessonUid, state } = step;
  const index = lessons.findIndex((lesson) => lessonUidOf(lesson) === lessonUid);
  if (state === NOT_DOWNLOADED) return lessons.filter((_, place) => place !== index);
  const lesson = lessons[index] ?? { type: 'post', properties: { uid: lessonUid } };
  const { progress = lesson.downloadProgress } = step;
  const change = Math.abs(readNumber(progress) - readNumber(lesson.downloadProgress));
  if (lesson.download_state === state && change < SMALLEST_STEP) return lessons;
  const changed = { ...lesson, download_state: state, downloadProgress: progress };
  return index === -1 ? [...lessons, changed] : lessons.with(index, changed);
}

export const downloadsReducer = reducerOf<DownloadsState>(
  { downloadedLessonsForCourse: {}, downloadedCourseInfo: {} },
  {
    ...keepLessons.on((state, { courseUid, entries }) => {
      const lessons = entries.map(readLesson).toSorted((one, other) => rankOf(one) - rankOf(other));
      return withLessons(state, courseUid, lessons);
    }),
    ...takeStep.on((state, step) => {
      const lessons = entryOf(state.downloadedLessonsForCourse, step.courseUid) ?? [];
      const changed = changeLesson(lessons, step);
      return changed === lessons ? state : withLessons(state, step.courseUid, changed);
    }),
    ...keepCourse.on((state, { courseUid, entries: [entry] }) => {
      // Only enrolled learners can download, so offline this opens the page that plays the downloads.
      const course = entry
        ? withChanges(new Programme(readRecord(entry).object), { isEnrolled: true })
        : undefined;
      return {
        ...state,
        downloadedCourseInfo: withEntry(state.downloadedCourseInfo, courseUid, course),
      };
    }),
  },
);

const withLessons = (state: DownloadsState, courseUid: string, lessons: readonly CourseLesson[]) => ({
  ...state,
  downloadedLessonsForCourse: withEntry(state.downloadedLessonsForCourse, courseUid, lessons),
});

// Selectors

/** Joins a server object with its course's downloads. Returns the same result until either changes. */
function joinedWithDownloads<Item extends object>(
  join: (item: Item, lessons: readonly CourseLesson[]) => Item,
) {
  const results = new WeakMap<Item, { readonly lessons: readonly CourseLesson[]; readonly joined: Item }>();
  return (item: Item, lessons: readonly CourseLesson[] | undefined): Item => {
    if (!lessons) return item;
    const last = results.get(item);
    if (last?.lessons === lessons) return last.joined;
    // Unchanged rows of the last result keep their identity.
    const joined = join(last?.joined ?? item, lessons);
    results.set(item, { lessons, joined });
    return joined;
  };
}

const withCounts = joinedWithDownloads((course: Programme, lessons) => {
  const count = (...states: readonly unknown[]) =>
    lessons.filter(({ download_state }) => states.includes(download_state)).length;
  return withChanges(course, {
    downloadedCount: count(DOWNLOADED, DOWNLOADING, QUEUED),
    lessons_downloaded: count(DOWNLOADED),
    lessons_downloading: count(DOWNLOADING),
    lessons_queued: count(QUEUED),
  });
});

const withDownloadStates = joinedWithDownloads((schedule: Omit<CourseLessons, 'next'>, lessons) => {
  const downloads = new Map(lessons.map((lesson) => [lessonUidOf(lesson), lesson]));
  return changeLessons(schedule, (item) => {
    const lesson = downloads.get(lessonUidOf(item));
    const download_state = lesson?.download_state;
    const downloadProgress = lesson?.downloadProgress;
    const isSame = item.download_state === download_state && item.downloadProgress === downloadProgress;
    return isSame ? item : { ...item, download_state, downloadProgress };
  });
});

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
  const { data, downloadedCourseInfo, downloadedLessonsForCourse } = state.zelra;
  const course = entryOf(data, courseUid) ?? entryOf(downloadedCourseInfo, courseUid);
  return course && selectMarked(state, withCounts(course, entryOf(downloadedLessonsForCourse, courseUid)));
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
