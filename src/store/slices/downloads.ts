import Course from '@kovani/app/models/course/Course';
import Lesson from '@kovani/app/models/course/Lesson';
import { withChanges } from '@kovani/app/models/withChanges';
import { DOWNLOAD_STATES } from '@kovani/app/theme/tokens/codes';
import { memoizeLast } from '@kovani/app/utils/memoizeLast';
import { downloadHelper } from '@kovani/platform/host';
import { defineAction } from '../defineRequest';
import { type DownloadStep, withDownloadStep } from '../downloadCounters';
import { type ByKey, entryOf, reducerOf, withEntry } from '../sliceTools';

export type Downloadable = Course | Lesson;

/**
 * The phone's copies of the courses and lessons that it has downloaded, by uid. Lists keep their records as the
 * server sent them, without download states; cards read them through `useMarked`.
 */
type DownloadsState = ByKey<Downloadable>;

export interface DownloadsRootState {
  readonly downloads: DownloadsState;
}

interface Note {
  readonly items: readonly Downloadable[];
  /** The story type, if these are all downloads of it; "all" for those of every type. */
  readonly contentType?: string | number;
}

/** Downloads a lesson, or all lessons of a course. */
export function startDownload(item: Downloadable): void {
  const uid = item.uid ?? '';
  // The host reports progress through events, so the callback is unused.
  const done = () => {};
  if (item instanceof Lesson) downloadHelper.downloadLesson?.(uid, done);
  else downloadHelper.downloadCourse?.(uid, done);
}

/** Takes the phone's own records of downloads. */
export const noteDownloads = defineAction<Note>('downloads/NOTE');
/** The downloads of a course, or of a lesson, were deleted. */
export const forgetDownload = defineAction<string>('downloads/FORGET');
/** A lesson moved from one download state to another. */
export const changeDownload = defineAction<DownloadStep>('user/UPDATE_LESSON_DOWNLOAD_STATUS');

export const updateLessonDownloadStatus = (
  courseUid: string,
  lessonUid: string,
  currentDownloadState: number,
  previousDownloadState: number,
  _list?: string | number,
) => changeDownload({ courseUid, lessonUid, currentDownloadState, previousDownloadState });

/** Whether a step follows on what is known. The host may report one twice, too late, or not at all. */
export const isNextStep = (
  { downloads }: DownloadsRootState,
  { lessonUid, previousDownloadState, currentDownloadState }: DownloadStep,
) => {
  const lesson = entryOf(downloads, lessonUid);
  const state = lesson instanceof Lesson ? lesson.downloadState : DOWNLOAD_STATES.NOT_DOWNLOADED;
  return state === previousDownloadState || state === currentDownloadState;
};

export const downloadsReducer = reducerOf<DownloadsState>(
  {},
  {
    ...noteDownloads.on((state, { items }) => ({
      ...state,
      ...Object.fromEntries(items.map((item) => [item.uid, item])),
    })),
    ...forgetDownload.on((state, uid) => withEntry(state, uid, undefined)),
    ...changeDownload.on((state, given) => {
      const { courseUid, lessonUid, currentDownloadState: downloadState } = given;
      const course = entryOf(state, courseUid) ?? new Course({ uid: courseUid });
      const known = entryOf(state, lessonUid);
      const lesson = known ?? new Lesson({ uid: lessonUid });
      // The host may report a step twice, or leave one out.
      const previousDownloadState =
        known instanceof Lesson ? known.downloadState : given.previousDownloadState;
      if (previousDownloadState === downloadState) return state;
      const step = { ...given, previousDownloadState };
      return {
        ...state,
        [courseUid]: course instanceof Course ? withDownloadStep(course, step) : course,
        [lessonUid]: withChanges(lesson, { downloadState }),
      };
    }),
  },
);

const downloadFieldsOf = (item: Downloadable): Partial<Course> | Partial<Lesson> =>
  item instanceof Lesson
    ? { downloadState: item.downloadState, downloadTimeStamp: item.downloadTimeStamp }
    : {
        downloadedCount: item.downloadedCount,
        latestDownloadTimeStamp: item.latestDownloadTimeStamp,
        lessonsDownloaded: item.lessonsDownloaded,
        lessonsDownloading: item.lessonsDownloading,
        lessonsFailedDownloading: item.lessonsFailedDownloading,
        lessonsQueued: item.lessonsQueued,
      };

/** A record that has the fields already keeps its identity: a card may pass its result on to another card. */
const withDownload = memoizeLast((item: Downloadable, copy: Downloadable) => {
  const fields = downloadFieldsOf(copy);
  const isSame = Object.entries(fields).every(([name, value]) => Reflect.get(item, name) === value);
  return isSame ? item : withChanges<object>(item, fields);
});

export const isDownloadable = (item: unknown): item is Downloadable =>
  item instanceof Course || item instanceof Lesson;

/** A course or lesson with its download state; anything else as it is. */
export function selectDownloaded<Item>({ downloads }: DownloadsRootState, item: Item): Item {
  const copy = isDownloadable(item) && entryOf(downloads, item.uid ?? '');
  // The copy only has other values in the same fields.
  return copy ? (withDownload(item, copy) as Item) : item;
}

const withDownloads = memoizeLast((items: readonly unknown[], downloads: DownloadsState) =>
  items.map((item) => selectDownloaded({ downloads }, item)),
);

/** Returns the same array until the items or the downloads change. */
export const selectAllDownloaded = <Item>({ downloads }: DownloadsRootState, items: readonly Item[]) =>
  withDownloads(items, downloads) as readonly Item[];
