import CourseList from '@kovani/app/models/CourseList';
import { withSave } from '@kovani/app/models/marks';
import { withChanges } from '@kovani/app/models/withChanges';
import * as at from '@kovani/app/services/endpoints/library';
import { EVENT_BUS_LIST_SAVE, eventBus } from '@kovani/app/services/eventBus';
import { readFlag, readRecord, readText } from '@kovani/platform/read';
import type { UpdateList } from '../lists/paginatedLists';
import { type ListFamilies, type PaginatorRootState, selectList } from '../lists/paginatorState';
import type { SuccessAction, Thunk } from '../requestAction';
import {
  type ByKey,
  changeInside,
  changeRows,
  entryOf,
  failureOf,
  getRequest,
  type Handler,
  listTypes,
  postRequest,
  reducerOf,
  requestFamily,
  requestOf,
  successOf,
  withEntry,
} from '../sliceTools';
import { getInfiniteListDispatchAction } from '../storeHelpers';
import { atEachStep, type Mark, placeOf, showAtOnce, withRowBack } from '../undo';
import { BOOKMARK_ITEM } from './userFeed';

const LOAD_LIST_DETAIL = requestFamily('list_detail/LOAD_LIST_DETAIL');
const LOAD_LIST_COURSES = requestFamily('list_courses/LOAD_LIST_COURSES');
const LOAD_LIST_EDUCATORS = requestFamily('list_educators/LOAD_LIST_EDUCATORS');
const SAVE_LIST = requestFamily('save_list/SAVE_LIST');
const REMOVE_COURSE_FROM_LIST = requestFamily('list/REMOVE_COURSE_FROM_LIST');
const RESET_LIST_COURSES = 'list/RESET_LIST_COURSES';
const BOOKMARK_LIST_COURSE_ITEM = 'list/BOOKMARK_LIST_COURSE_ITEM';

export const getListDetail = (listId: string) =>
  getRequest(LOAD_LIST_DETAIL, at.listPath(listId), { listId });

export const getListCourses = (listId: string, loadMore = false) =>
  getInfiniteListDispatchAction(
    at.listCoursesPath(listId),
    (address) => getRequest(LOAD_LIST_COURSES, address, { listId }),
    'listCourses',
    listId,
  )(loadMore);
export const resetListCoursesData = (listId: string) => ({ type: RESET_LIST_COURSES, listId });

export const getListEducators = (listId: string, loadMore = false) =>
  getInfiniteListDispatchAction(
    at.listEducatorsPath(listId),
    (address) => getRequest(LOAD_LIST_EDUCATORS, address, { listId }),
    'listEducators',
    listId,
  )(loadMore);

/**
 * Saves a list, or takes it back if it is saved now. Other screens hear of it once the server has agreed; a list
 * of lists shows it at once with `mark`, the action that turns the saved mark there.
 */
export const saveList =
  (listId: string, isSavedNow: boolean, mark?: Mark): Thunk<Promise<SuccessAction | undefined>> =>
  async (dispatch, _getState, screenKey) => {
    const address = isSavedNow ? at.listUnsavePath(listId) : at.listSavePath(listId);
    const fields = { listId, isSaved: !isSavedNow, screenKey };
    const answer = await dispatch(
      showAtOnce(postRequest(SAVE_LIST, address, undefined, fields), {
        subject: listId,
        field: 'isSaved',
        before: isSavedNow,
        mark,
      }),
    );
    if (answer) eventBus.publish(EVENT_BUS_LIST_SAVE, listId, !isSavedNow);
    return answer;
  };
/** The list was saved or taken back elsewhere. */
export const saveListEvent = (listId: string, isSaved: boolean, key?: string) => ({
  type: successOf(SAVE_LIST),
  listId,
  isSaved,
  key,
});

/** The course leaves the list at once, and comes back to its place if the server refuses. */
export const removeCourseFromThisList =
  (listId: string, courseId: string): Thunk<Promise<SuccessAction | undefined>, PaginatorRootState> =>
  (dispatch, getState, screenKey) => {
    const place = placeOf(selectListCourses(getState(), listId), ({ course }) => isCourse(course, courseId));
    const fields = { listId, courseId, ...place, screenKey };
    return dispatch(
      postRequest(REMOVE_COURSE_FROM_LIST, at.removeCoursePath(listId), { uid: courseId }, fields),
    );
  };
/** Turns the saved mark of a course; as the `mark` of a bookmark request it follows that. */
export const bookmarkListCourseItem = (listId: string, courseUid: string) => ({
  type: BOOKMARK_LIST_COURSE_ITEM,
  listId,
  courseUid,
});

const isCourse = (course: unknown, uid: unknown) => readRecord(course).uid === uid;

interface ListsState {
  readonly listDetails: ByKey<CourseList>;
  readonly loading: boolean;
}

const changeDetails = (
  state: ListsState,
  listId: unknown,
  change: (list: CourseList) => Partial<CourseList>,
): ListsState => {
  const list = entryOf(state.listDetails, readText(listId));
  if (!list) return state;
  return { ...state, listDetails: withEntry(state.listDetails, listId, withChanges(list, change(list))) };
};

const changeSavedMark: Handler<ListsState> = (state, { listId, uid, isSaved }) =>
  changeDetails(state, listId ?? uid, (list) => {
    const saves = list.saveCount + Number(readFlag(isSaved)) - Number(list.isSaved);
    return { isSaved: readFlag(isSaved), saveCount: Math.max(0, saves) };
  });

export const listsReducer = reducerOf<ListsState>(
  { listDetails: {}, loading: false },
  {
    [requestOf(LOAD_LIST_DETAIL)]: (state) => ({ ...state, loading: true }),
    [successOf(LOAD_LIST_DETAIL)]: (state, { listId, result }) => {
      const record = readRecord(result);
      const list = new CourseList({ ...record, bookmarked: record.is_saved });
      return { ...state, loading: false, listDetails: withEntry(state.listDetails, listId, list) };
    },
    [failureOf(LOAD_LIST_DETAIL)]: (state) => ({ ...state, loading: false }),
    ...atEachStep(SAVE_LIST, changeSavedMark),
    ...atEachStep(BOOKMARK_ITEM, changeSavedMark),
    [successOf(REMOVE_COURSE_FROM_LIST)]: (state, { listId }) =>
      changeDetails(state, listId, ({ courseCount }) => ({ courseCount: Math.max(0, courseCount - 1) })),
  },
);

const updateReducer: UpdateList = (list, action) => {
  switch (action.type) {
    case requestOf(REMOVE_COURSE_FROM_LIST):
      return changeRows(list, (row) => (isCourse(row.course, action.courseId) ? undefined : row));
    case failureOf(REMOVE_COURSE_FROM_LIST):
      return withRowBack(list, action);
    case BOOKMARK_LIST_COURSE_ITEM:
      return changeRows(list, (row) =>
        changeInside(row, 'course', (course) =>
          course.uid === action.courseUid ? withSave(course, action.isSaved) : course,
        ),
      );
    default:
      return list;
  }
};

export const listLists: ListFamilies = {
  listCourses: {
    types: listTypes(LOAD_LIST_COURSES, RESET_LIST_COURSES),
    mapActionToKey: ({ listId }) => listId,
    updateReducer,
    updateTypes: [...REMOVE_COURSE_FROM_LIST, BOOKMARK_LIST_COURSE_ITEM],
  },
  listEducators: { types: listTypes(LOAD_LIST_EDUCATORS), mapActionToKey: ({ listId }) => listId },
};

export const selectListDetail = ({ lists }: { readonly lists: ListsState }, listId: string) =>
  entryOf(lists.listDetails, listId);
export const selectListCourses = (state: PaginatorRootState, listId: string) =>
  selectList(state, 'listCourses', listId);
export const selectListEducators = (state: PaginatorRootState, listId: string) =>
  selectList(state, 'listEducators', listId);
