import type Course from '@kovani/app/models/course/Course';
import type CourseList from '@kovani/app/models/course/CourseList';
import type { PagedListsRootState } from '@kovani/app/store/lists/pagedList';
import type { Thunk } from '@kovani/app/store/requestAction';
import { saveList } from '@kovani/app/store/slices/lists';
import { refreshLibrary, setUpDownloadedContent } from '@kovani/app/store/slices/profile';
import { topologyNodeChildrenCourses, topologyNodeCourses } from '@kovani/app/store/slices/topology';
import { toggleBookmarkItem } from '@kovani/app/store/slices/userFeed';
import { STORY_TYPES } from '@kovani/app/theme/tokens/codes';
import { nativeHelper } from '@kovani/platform/host/nativeHelper';
import { readList } from '@kovani/platform/read';

const { STORY_TYPE_COURSE, STORY_TYPE_LIST } = STORY_TYPES;

// Loading. A reloading list keeps its rows until the response arrives.

/** Reads the downloaded courses from the host, so that cards can show their download state. */
const loadDownloadedCourses = (): Thunk<Promise<void>> => (dispatch) =>
  nativeHelper.getDownloadCourses(
    false,
    (courses) => void dispatch(setUpDownloadedContent(readList(courses), STORY_TYPE_COURSE)),
  );

/** Reloads a node's courses, or loads the next page. */
const loadCourses = (uid: string, sort: string, isNext = false) =>
  topologyNodeCourses.get({ loadMore: true, reset: !isNext }, uid, sort, { limit: 6 });

/** Reloads a node's topics with their courses, or loads the next ones. */
export const loadTopicCourses =
  (uid: string, isNext = false): Thunk<Promise<void>, PagedListsRootState> =>
  async (dispatch, getState, screenKey) => {
    const count = () => topologyNodeChildrenCourses.select(getState(), uid).results.length;
    const countBefore = isNext ? count() : 0;
    const load = topologyNodeChildrenCourses.get({ loadMore: true, reset: !isNext }, uid);
    const response = await load(dispatch, getState, screenKey);
    // The page may hold only topics without courses, which aren't shown.
    if (response && count() === countBefore) {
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
  refreshLibrary,
  loadCourses,
  loadDownloadedCourses,
  toggleCourse,
};
