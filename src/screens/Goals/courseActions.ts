import type { HostEvents } from '@kovani/platform/host';
import { nativeHelper } from '@kovani/platform/nativeHelper';
import type Course from '../../models/Course';
import type CourseList from '../../models/CourseList';
import { getDownloadedCoursesObject } from '../../store/downloadedItems';
import type { PaginatorRootState } from '../../store/paginatorState';
import type { PlainAction, SuccessAction, Thunk } from '../../store/requestAction';
import { saveList } from '../../store/slices/lists';
import {
  getLibrary,
  type ProfileRootState,
  selectDownloads,
  setUpDownloadedContent,
} from '../../store/slices/profile';
import {
  bookmarkTopologyCourseItem,
  bookmarkTopologyListItem,
  bookmarkTopologyNodeChildrenItem,
  getTopologyNodeChildrenCourses,
  getTopologyNodeCourses,
  updateLessonDownloadStatusInTopologyNodeChildrenCourses,
  updateLessonDownloadStatusInTopologyNodeCourses,
} from '../../store/slices/topology';
import { selectLaunchProperties, type UserRootState } from '../../store/slices/user';
import { toggleBookmarkItem } from '../../store/slices/userFeed';
import { rowsOf } from '../../store/sliceTools';
import { STORY_TYPES } from '../../theme/tokens/codes';
import { readList, readRecord } from '../../utils/read';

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

const goalUidIn = (state: UserRootState) => selectLaunchProperties(state).user_default_goal_id;

/** Saves a course or takes it back; a refusal turns its marks back. */
export const toggleCourse =
  (course: Course): Thunk<Answer, UserRootState> =>
  async (dispatch, getState, screenKey) => {
    const { uid, isSaved } = course;
    const markInTopics = (value: boolean) =>
      dispatch({ ...everywhere(bookmarkTopologyNodeChildrenItem('', uid)), isSaved: value });
    markInTopics(!isSaved);
    const mark = everywhere(bookmarkTopologyCourseItem('', uid));
    const request = toggleBookmarkItem(course, STORY_TYPE_COURSE, goalUidIn(getState()), mark);
    const answer = await dispatch({ ...request, screenKey });
    if (!answer) markInTopics(isSaved);
    return answer;
  };

/** The same for a list of courses. */
export const toggleList =
  (list: CourseList): Thunk<Answer, UserRootState> =>
  (dispatch, getState, screenKey) => {
    const mark = everywhere(bookmarkTopologyListItem('', list.uid));
    const request = toggleBookmarkItem(list, STORY_TYPE_LIST, goalUidIn(getState()), mark);
    return dispatch({ ...request, screenKey });
  };

/** The same, which also tells the screens that show lists. */
export const toggleGoalList =
  ({ uid, isSaved }: CourseList): Thunk<Answer> =>
  async (dispatch, getState, screenKey) => {
    const mark = (value: boolean) => dispatch(everywhere(bookmarkTopologyListItem('', uid, value)));
    mark(!isSaved);
    const answer = await saveList(uid, isSaved)(dispatch, getState, screenKey);
    if (!answer) mark(isSaved);
    return answer;
  };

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
    const { courseSavedUID = '' } = event;
    if (!isNew(event)) return;
    dispatch(everywhere(bookmarkTopologyCourseItem('', courseSavedUID)));
    dispatch(everywhere(bookmarkTopologyNodeChildrenItem('', courseSavedUID)));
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
