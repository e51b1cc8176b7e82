import CourseList from '@kovani/app/models/course/CourseList';
import * as at from '@kovani/app/services/endpoints/library';
import { readFlag } from '@kovani/platform/read';
import { defineRequest } from '../../defineRequest';
import type { PaginatedListState } from '../../lists/paginatedLists';
import { type ListFamilies, type PaginatorRootState, selectList } from '../../lists/paginatorState';
import type { Thunk } from '../../requestAction';
import { changeRows, getRequest, type Handlers, listTypes, postRequest } from '../../sliceTools';
import { getInfiniteListDispatchAction } from '../../storeHelpers';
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

interface CourseChange {
  readonly listUid: string;
  readonly courseUid: string;
  readonly isAdded: boolean;
}

const changeCourseOfList = defineRequest('profile/CHANGE_COURSE_OF_LIST', {
  url: ({ listUid, isAdded }: CourseChange) =>
    isAdded ? at.addCoursePath(listUid) : at.removeCoursePath(listUid),
  body: ({ courseUid }) => ({ uid: courseUid }),
  optimistic: ({ listUid, courseUid, isAdded }) => ({
    subject: `${courseUid} in ${listUid}`,
    value: isAdded,
    previous: !isAdded,
  }),
});

export const addOrRemoveCourseFromList = ({ uid, courseExists }: CourseList, courseUid: string) =>
  changeCourseOfList({ listUid: uid, courseUid, isAdded: !courseExists });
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

const setCourseExists = (list: PaginatedListState, uid: unknown, exists?: boolean) =>
  changeRows(list, (row) =>
    row.uid === uid ? { ...row, course_exists: exists ?? !readFlag(row.course_exists) } : row,
  );

const createdListsHandlers: Handlers<PaginatedListState> = {
  [types.TOGGLE_COURSE_EXISTS]: (list, { uid }) => setCourseExists(list, uid),
  ...changeCourseOfList.on<PaginatedListState>({
    optimistic: (list, { listUid, courseUid }, exists) =>
      list.key === createdListsKey(courseUid) ? setCourseExists(list, listUid, exists) : list,
  }),
};

export const ownLists: ListFamilies = {
  savedLists: {
    types: listTypes(requests.LOAD_SAVED_LIST, types.RESET_SAVED_LIST),
    mapActionToKey: ({ key }) => key,
  },
  createdLists: {
    types: listTypes(requests.LOAD_CREATED_LIST, types.RESET_CREATED_LIST),
    mapActionToKey: ({ key }) => key,
    updateReducer: (list, action) => createdListsHandlers[action.type]?.(list, action) ?? list,
    updateTypes: Object.keys(createdListsHandlers),
  },
};

export const selectCreatedLists = (state: PaginatorRootState, courseUid = '') =>
  selectList(state, 'createdLists', createdListsKey(courseUid));
