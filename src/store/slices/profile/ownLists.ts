import CourseList from '@kovani/app/models/course/CourseList';
import * as at from '@kovani/app/services/endpoints/library';
import { readFlag } from '@kovani/platform/read';
import { type ListFamilies, type PaginatorRootState, selectList } from '../../lists/paginatorState';
import type { PlainAction, Thunk } from '../../requestAction';
import { changeRows, getRequest, listTypes, postRequest } from '../../sliceTools';
import { getInfiniteListDispatchAction } from '../../storeHelpers';
import { withOptimisticUpdate } from '../../undo';
import * as types from './actionTypes';

const { requests } = types;

export const SAVED_LISTS_KEY = 'saved_lists';
/**
 * Key of the learner's own lists. With a course uid, each list's `course_exists` says whether it contains
 * that course.
 */
export const createdListsKey = (courseUid = '') =>
  courseUid ? `created_lists_${courseUid}` : 'created_lists';

export const getSavedLists = (loadMore = false) =>
  getInfiniteListDispatchAction(
    at.savedListsPath(),
    (address) => getRequest(requests.LOAD_SAVED_LIST, address, { key: SAVED_LISTS_KEY }),
    'savedLists',
    SAVED_LISTS_KEY,
  )(loadMore);
export const resetSavedList = (key: string) => ({ type: types.RESET_SAVED_LIST, key });

export const getCreatedList = (loadMore = false, courseUid = '') => {
  const key = createdListsKey(courseUid);
  return getInfiniteListDispatchAction(
    at.createdListsPath(courseUid),
    (address) => getRequest(requests.LOAD_CREATED_LIST, address, { key }),
    'createdLists',
    key,
  )(loadMore);
};
export const resetCreatedList = (key: string) => ({ type: types.RESET_CREATED_LIST, key });

/** The response is the new list. */
export const createNewList = (name: string) => postRequest(requests.CREATE_LIST, at.newListPath(), { name });
/** Pass `updateCourseExistsInList(…)` as `mark` for an optimistic update that is rolled back on failure. */
export function addOrRemoveCourseFromList(
  { uid, courseExists }: CourseList,
  courseUid: string,
  mark?: PlainAction,
) {
  const address = courseExists ? at.removeCoursePath(uid) : at.addCoursePath(uid);
  const fields = { courseExists: !courseExists };
  return withOptimisticUpdate(
    postRequest(requests.CHANGE_COURSE_OF_LIST, address, { uid: courseUid }, fields),
    {
      subject: `${courseUid} in ${uid}`,
      field: 'courseExists',
      before: courseExists,
      mark,
    },
  );
}
/**
 * Creates a list, adds the course and reloads the course's lists. Reloads even if adding fails, so that the
 * learner sees the new list and doesn't create a duplicate.
 */
export const createListWithCourse =
  (
    name: string,
    courseUid: string,
  ): Thunk<Promise<{ readonly isCreated: boolean; readonly isAdded: boolean }>> =>
  async (dispatch) => {
    const created = await dispatch(createNewList(name));
    if (!created) return { isCreated: false, isAdded: false };
    const added = await dispatch(addOrRemoveCourseFromList(new CourseList(created.result), courseUid));
    dispatch(resetCreatedList(createdListsKey(courseUid)));
    await dispatch(getCreatedList(false, courseUid));
    return { isCreated: true, isAdded: added !== undefined };
  };
/** Toggles the list's `course_exists` flag. */
export const updateCourseExistsInList = (list: CourseList, key: string) => ({
  type: types.TOGGLE_COURSE_EXISTS,
  key,
  uid: list.uid,
});

export const ownLists: ListFamilies = {
  savedLists: {
    types: listTypes(requests.LOAD_SAVED_LIST, types.RESET_SAVED_LIST),
    mapActionToKey: ({ key }) => key,
  },
  createdLists: {
    types: listTypes(requests.LOAD_CREATED_LIST, types.RESET_CREATED_LIST),
    mapActionToKey: ({ key }) => key,
    updateReducer(list, { type, uid, courseExists }) {
      if (type !== types.TOGGLE_COURSE_EXISTS) return list;
      return changeRows(list, (row) =>
        row.uid === uid ? { ...row, course_exists: courseExists ?? !readFlag(row.course_exists) } : row,
      );
    },
    updateTypes: [types.TOGGLE_COURSE_EXISTS],
  },
};

export const selectCreatedLists = (state: PaginatorRootState, courseUid = '') =>
  selectList(state, 'createdLists', createdListsKey(courseUid));
