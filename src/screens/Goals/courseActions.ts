import type Course from '@kovani/app/models/Course';
import type CourseList from '@kovani/app/models/CourseList';
import { getDownloadedCoursesObject } from '@kovani/app/store/downloadedItems';
import type { PaginatorRootState } from '@kovani/app/store/lists/paginatorState';
import type { PlainAction, SuccessAction, Thunk } from '@kovani/app/store/requestAction';
import { saveList } from '@kovani/app/store/slices/lists';
import {
  getLibrary,
  type ProfileRootState,
  selectDownloads,
  setUpDownloadedContent,
} from '@kovani/app/store/slices/profile';
import {
  bookmarkTopologyCourseItem,
  bookmarkTopologyListItem,
  bookmarkTopologyNodeChildrenItem,
  getTopologyNodeChildrenCourses,
  getTopologyNodeCourses,
  updateLessonDownloadStatusInTopologyNodeChildrenCourses,
  updateLessonDownloadStatusInTopologyNodeCourses,
} from '@kovani/app/store/slices/topology';
import { selectLaunchProperties, type UserRootState } from '@kovani/app/store/slices/user';
import { toggleBookmarkItem } from '@kovani/app/store/slices/userFeed';
import { rowsOf } from '@kovani/app/store/sliceTools';
import type { Mark } from '@kovani/app/store/undo';
import { STORY_TYPES } from '@kovani/app/theme/tokens/codes';
import type { HostEvents } from '@kovani/platform/host';
import { nativeHelper } from '@kovani/platform/host/nativeHelper';
import { readList, readRecord } from '@kovani/platform/read';

const { STORY_TYPE_COURSE, STORY_TYPE_LIST } = STORY_TYPES;

type Answer = Promise<SuccessAction | undefined>;

// Loading. A list that is loaded anew keeps its rows until the answer has come.

/** Learns from the phone which courses it holds, so that their cards can tell. */
export const loadDownloadedCourses = (): Thunk<Promise<void>> => (dispatch) =>
  nativeHelper.getDownloadCourses(
    false,
    (courses) => void dispatch(setUpDownloadedContent(readList(courses), STORY_TYPE_COURSE)),
  );

const downloadsIn = (state: ProfileRootState) =>
  getDownloadedCoursesObject(selectDownloads(state, STORY_TYPE_COURSE));

/** Loads a place's courses anew, or the next ones. */
export const loadCourses =
  (uid: string, sort: string, isNext = false): Thunk<Answer | null, ProfileRootState & PaginatorRootState> =>
  (dispatch, getState, screenKey) => {
    const load = getTopologyNodeCourses(uid, true, true, sort, [], !isNext, downloadsIn(getState()), 6);
    return load(dispatch, getState, screenKey);
  };

/** Topics without courses don't show. */
export const hasCourses = (topic: unknown) => readList(readRecord(topic).courses).length > 0;

/** Loads the topics below a place, each with its courses, anew, or the next ones that have any. */
export const loadTopicCourses =
  (uid: string, isNext = false): Thunk<Promise<void>, ProfileRootState & PaginatorRootState> =>
  async (dispatch, getState, screenKey) => {
    const load = getTopologyNodeChildrenCourses(uid, true, !isNext, downloadsIn(getState()));
    const answer = await load(dispatch, getState, screenKey);
    if (answer && !rowsOf(answer.result).some(hasCourses)) {
      await loadTopicCourses(uid, true)(dispatch, getState, screenKey);
    }
  };

// Changes. Pages lie above one another and can show the same course, so each change goes to the lists of all.

const everywhere = (change: PlainAction): PlainAction => ({ ...change, key: undefined });

/** Turns a course's saved mark, where it stands by itself and where it stands below its topic. */
const courseMarks = (uid: string) => [
  everywhere(bookmarkTopologyCourseItem('', uid)),
  everywhere(bookmarkTopologyNodeChildrenItem('', uid)),
];

const listMark = (uid: string) => everywhere(bookmarkTopologyListItem('', uid));

/** Saves something or takes it back; its marks turn at once, and back if the server refuses. */
const toggle =
  (item: Course | CourseList, storyType: number, marks: Mark): Thunk<Answer, UserRootState> =>
  (dispatch, getState, screenKey) => {
    const goalUid = selectLaunchProperties(getState()).user_default_goal_id;
    return dispatch({ ...toggleBookmarkItem(item, storyType, goalUid, marks), screenKey });
  };

export const toggleCourse = (course: Course) => toggle(course, STORY_TYPE_COURSE, courseMarks(course.uid));
export const toggleList = (list: CourseList) => toggle(list, STORY_TYPE_LIST, listMark(list.uid));

/** The same for a list of a goal, which also tells the screens that show lists. */
export const toggleGoalList = ({ uid, isSaved }: CourseList) => saveList(uid, isSaved, listMark(uid));

/** What the phone told already: each open page hears of it, but it counts once. */
const followed = new WeakSet<object>();

function isNew(event: object): boolean {
  const isFirst = !followed.has(event);
  followed.add(event);
  return isFirst;
}

/** A course was saved or taken back on a screen of the host app. */
export const followCourseSave =
  (event: HostEvents['onCourseSave']): Thunk<void> =>
  (dispatch) => {
    if (!isNew(event)) return;
    for (const mark of courseMarks(event.courseSavedUID ?? '')) dispatch(mark);
  };

/** A lesson moved from one download state to another. */
export const followDownload =
  (event: HostEvents['onLessonDownloadStateChange']): Thunk<void> =>
  (dispatch) => {
    const { courseUid = '', lessonUid = '', currentDownloadState = 0, previousDownloadState = 0 } = event;
    if (!isNew(event)) return;
    const step = [courseUid, lessonUid, currentDownloadState, previousDownloadState, ''] as const;
    dispatch(everywhere(updateLessonDownloadStatusInTopologyNodeCourses(...step)));
    dispatch(everywhere(updateLessonDownloadStatusInTopologyNodeChildrenCourses(...step)));
  };

/** What every page with courses needs. */
export const courseActions = {
  followCourseSave,
  followDownload,
  getLibrary,
  loadCourses,
  loadDownloadedCourses,
  toggleCourse,
};
