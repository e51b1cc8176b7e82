import type Course from '@kovani/app/models/course/Course';
import type CourseList from '@kovani/app/models/course/CourseList';
import type { ListFlags, PagedListsRootState } from '@kovani/app/store/lists/pagedList';
import type { Thunk } from '@kovani/app/store/requestAction';
import { saveList } from '@kovani/app/store/slices/lists';
import { refreshLibrary, setUpDownloadedContent } from '@kovani/app/store/slices/profile';
import {
  topologyNodeChildren,
  topologyNodeChildrenCourses,
  topologyNodeCourses,
  topologyNodeLists,
} from '@kovani/app/store/slices/topology';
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

/** For a page that opens, only what is missing or old. */
const FLAGS = {
  open: {},
  reload: { loadMore: true, reset: true },
  next: { loadMore: true },
} satisfies Record<string, ListFlags>;

export type Loading = keyof typeof FLAGS;

const loadCourses = (uid: string, sort: string, how: Loading) =>
  topologyNodeCourses.get(FLAGS[how], uid, sort, { limit: 6 });

export const loadTopics = (uid: string, how: Loading) => topologyNodeChildren.get(FLAGS[how], uid);

export const loadLists = (uid: string, how: Loading) => topologyNodeLists.get(FLAGS[how], uid, 6);

/** A node's topics with their courses. */
export const loadTopicCourses =
  (uid: string, how: Loading): Thunk<Promise<void>, PagedListsRootState> =>
  async (dispatch, getState, screenKey) => {
    const count = () => topologyNodeChildrenCourses.select(getState(), uid).results.length;
    const countBefore = how === 'next' ? count() : 0;
    const load = topologyNodeChildrenCourses.get(FLAGS[how], uid);
    const response = await load(dispatch, getState, screenKey);
    // The page may hold only topics without courses, which aren't shown.
    if (response && count() === countBefore) {
      await loadTopicCourses(uid, 'next')(dispatch, getState, screenKey);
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
