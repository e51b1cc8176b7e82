import Course from '@kovani/app/models/course/Course';
import CourseList from '@kovani/app/models/course/CourseList';
import { withChanges } from '@kovani/app/models/withChanges';
import * as at from '@kovani/app/services/endpoints/library';
import { EVENT_BUS_LIST_SAVE, eventBus } from '@kovani/app/services/eventBus';
import { readRecord, readText } from '@kovani/platform/read';
import { defineRequest } from '../defineRequest';
import { mapRows, type PagedListsRootState, pagedList } from '../lists/pagedList';
import type { SuccessAction, Thunk } from '../requestAction';
import {
  type ByKey,
  entryOf,
  failureOf,
  getRequest,
  reducerOf,
  requestFamily,
  requestOf,
  successOf,
  withEntry,
} from '../sliceTools';

const LOAD_LIST_DETAIL = requestFamily('list_detail/LOAD_LIST_DETAIL');

export const getListDetail = (listId: string) =>
  getRequest(LOAD_LIST_DETAIL, at.listPath(listId), { listId });

interface CourseRemoval {
  readonly listId: string;
  readonly courseId: string;
  /** The row and its position, to restore it on failure. */
  readonly course: Course | undefined;
  readonly index: number;
}

const removeCourse = defineRequest('list/REMOVE_COURSE_FROM_LIST', {
  url: ({ listId }: CourseRemoval) => at.removeCoursePath(listId),
  body: ({ courseId }) => ({ uid: courseId }),
});

export const listCourses = pagedList({
  name: 'listCourses',
  request: 'list_courses/LOAD_LIST_COURSES',
  address: (listId: string) => at.listCoursesPath(listId),
  readRow: (row) => new Course(row.course),
}).updateOn({
  ...removeCourse.on({
    request: (list, { listId, courseId }) =>
      list.args[0] === listId
        ? mapRows(list, (course) => (course.uid === courseId ? undefined : course))
        : list,
    failure: (list, { listId, course, index }) => {
      const { args, results } = list;
      if (args[0] !== listId || !course || results.some(({ uid }) => uid === course.uid)) return list;
      return { ...list, results: [...results.slice(0, index), course, ...results.slice(index)] };
    },
  }),
});

export const getListCourses = (listId: string, loadMore = false) =>
  loadMore ? listCourses.loadMore(listId) : listCourses.load(listId);
export const resetListCoursesData = listCourses.reset;

/** Only their number is shown. */
export const listEducators = pagedList({
  name: 'listEducators',
  request: 'list_educators/LOAD_LIST_EDUCATORS',
  address: (listId: string) => at.listEducatorsPath(listId),
  readRow: (row) => row,
  quiet: true,
});

export const getListEducators = (listId: string, loadMore = false) =>
  loadMore ? listEducators.loadMore(listId) : listEducators.refresh(listId);

const changeList = defineRequest('save_list/SAVE_LIST', {
  method: 'post',
  url: ({ listId, isSaved }: { listId: string; isSaved: boolean }) =>
    isSaved ? at.listSavePath(listId) : at.listUnsavePath(listId),
  optimistic: ({ listId, isSaved }) => ({
    subject: listId,
    value: isSaved,
    previous: !isSaved,
    flag: 'isSaved',
  }),
});

/** Saves or unsaves a list, and has the library load its lists again. */
export const saveList =
  (listId: string, isSavedNow: boolean): Thunk<Promise<SuccessAction | undefined>> =>
  async (dispatch, _getState, screenKey) => {
    const response = await dispatch({ ...changeList({ listId, isSaved: !isSavedNow }), screenKey });
    if (response) eventBus.publish(EVENT_BUS_LIST_SAVE, listId);
    return response;
  };

/** Removes the course optimistically and restores its position on failure. */
export const removeCourseFromThisList =
  (listId: string, courseId: string): Thunk<Promise<SuccessAction | undefined>, PagedListsRootState> =>
  (dispatch, getState, screenKey) => {
    const { results } = listCourses.select(getState(), listId);
    const index = results.findIndex(({ uid }) => uid === courseId);
    return dispatch({ ...removeCourse({ listId, courseId, course: results[index], index }), screenKey });
  };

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
    ...removeCourse.on({
      success: (state, { listId }) =>
        changeDetails(state, listId, ({ courseCount }) => ({ courseCount: Math.max(0, courseCount - 1) })),
    }),
  },
);

export const selectListDetail = ({ lists }: { readonly lists: ListsState }, listId: string) =>
  entryOf(lists.listDetails, listId);
export const selectListCourses = listCourses.select;
