import type Course from '@kovani/app/models/course/Course';
import type CourseList from '@kovani/app/models/course/CourseList';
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
import { claimEvent } from '@kovani/app/utils/claimEvent';
import type { HostEvents } from '@kovani/platform/host';
import { nativeHelper } from '@kovani/platform/host/nativeHelper';
import { readList, readRecord } from '@kovani/platform/read';

const { STORY_TYPE_COURSE, STORY_TYPE_LIST } = STORY_TYPES;

type Answer = Promise<SuccessAction | undefined>;

// Loading. A reloading list keeps its rows until the response arrives.

/** Reads the downloaded courses from the host, so that cards can show their download state. */
const loadDownloadedCourses = (): Thunk<Promise<void>> => (dispatch) =>
  nativeHelper.getDownloadCourses(
    false,
    (courses) => void dispatch(setUpDownloadedContent(readList(courses), STORY_TYPE_COURSE)),
  );

const downloadsIn = (state: ProfileRootState) =>
  getDownloadedCoursesObject(selectDownloads(state, STORY_TYPE_COURSE));

/** Reloads a node's courses, or loads the next page. */
const loadCourses =
  (uid: string, sort: string, isNext = false): Thunk<Answer | null, ProfileRootState & PaginatorRootState> =>
  (dispatch, getState, screenKey) => {
    const load = getTopologyNodeCourses(uid, true, true, sort, [], !isNext, downloadsIn(getState()), 6);
    return load(dispatch, getState, screenKey);
  };

/** Topics without courses are hidden. */
export const hasCourses = (topic: unknown) => readList(readRecord(topic).courses).length > 0;

/** Reloads a node's topics with their courses, or loads the next topics that have courses. */
export const loadTopicCourses =
  (uid: string, isNext = false): Thunk<Promise<void>, ProfileRootState & PaginatorRootState> =>
  async (dispatch, getState, screenKey) => {
    const load = getTopologyNodeChildrenCourses(uid, true, !isNext, downloadsIn(getState()));
    const answer = await load(dispatch, getState, screenKey);
    if (answer && !rowsOf(answer.result).some(hasCourses)) {
      await loadTopicCourses(uid, true)(dispatch, getState, screenKey);
    }
  };

// Changes. Stacked screens can show the same course, so each change applies to every screen's lists.

const forAllKeys = (change: PlainAction): PlainAction => ({ ...change, key: undefined });

/** Toggles a course's saved flag, both in course lists and under its topic. */
const courseMarks = (uid: string) => [
  forAllKeys(bookmarkTopologyCourseItem('', uid)),
  forAllKeys(bookmarkTopologyNodeChildrenItem('', uid)),
];

const listMark = (uid: string) => forAllKeys(bookmarkTopologyListItem('', uid));

/** Saves or unsaves optimistically, and rolls back if the request fails. */
const toggle =
  (item: Course | CourseList, storyType: number, marks: Mark): Thunk<Answer, UserRootState> =>
  (dispatch, getState, screenKey) => {
    const goalUid = selectLaunchProperties(getState()).user_default_goal_id;
    return dispatch({ ...toggleBookmarkItem(item, storyType, goalUid, marks), screenKey });
  };

const toggleCourse = (course: Course) => toggle(course, STORY_TYPE_COURSE, courseMarks(course.uid));
export const toggleList = (list: CourseList) => toggle(list, STORY_TYPE_LIST, listMark(list.uid));

/** Saves or unsaves a goal's list and notifies the screens that show lists. */
export const toggleGoalList = ({ uid, isSaved }: CourseList) => saveList(uid, isSaved, listMark(uid));

/** A course was saved or unsaved on a host screen. */
const followCourseSave =
  (event: HostEvents['onCourseSave']): Thunk<void> =>
  (dispatch) => {
    if (!claimEvent(event, 'topology')) return;
    for (const mark of courseMarks(event.courseSavedUID ?? '')) dispatch(mark);
  };

/** A lesson moved from one download state to another. */
const followDownload =
  (event: HostEvents['onLessonDownloadStateChange']): Thunk<void> =>
  (dispatch) => {
    const { courseUid = '', lessonUid = '', currentDownloadState = 0, previousDownloadState = 0 } = event;
    if (!claimEvent(event, 'topology')) return;
    const step = [courseUid, lessonUid, currentDownloadState, previousDownloadState, ''] as const;
    dispatch(forAllKeys(updateLessonDownloadStatusInTopologyNodeCourses(...step)));
    dispatch(forAllKeys(updateLessonDownloadStatusInTopologyNodeChildrenCourses(...step)));
  };

/** The actions that every screen with courses needs. */
export const courseActions = {
  followCourseSave,
  followDownload,
  getLibrary,
  loadCourses,
  loadDownloadedCourses,
  toggleCourse,
};
