import type Course from '@kovani/app/models/course/Course';
import type CourseList from '@kovani/app/models/course/CourseList';
import { getDownloadedCoursesObject } from '@kovani/app/store/downloadedItems';
import type { PaginatorRootState } from '@kovani/app/store/lists/paginatorState';
import type { SuccessAction, Thunk } from '@kovani/app/store/requestAction';
import { saveList } from '@kovani/app/store/slices/lists';
import {
  getLibrary,
  type ProfileRootState,
  selectDownloads,
  setUpDownloadedContent,
} from '@kovani/app/store/slices/profile';
import { getTopologyNodeChildrenCourses, getTopologyNodeCourses } from '@kovani/app/store/slices/topology';
import { toggleBookmarkItem } from '@kovani/app/store/slices/userFeed';
import { rowsOf } from '@kovani/app/store/sliceTools';
import { STORY_TYPES } from '@kovani/app/theme/tokens/codes';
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

// Saving

const toggleCourse = (course: Course) => toggleBookmarkItem(course, STORY_TYPE_COURSE);
export const toggleList = (list: CourseList) => toggleBookmarkItem(list, STORY_TYPE_LIST);
/** Saves or unsaves a goal's list. */
export const toggleGoalList = ({ uid, isSaved }: CourseList) => saveList(uid, isSaved);

/** The actions that every screen with courses needs. */
export const courseActions = {
  getLibrary,
  loadCourses,
  loadDownloadedCourses,
  toggleCourse,
};
