import Course from '@kovani/app/models/course/Course';
import CourseList from '@kovani/app/models/course/CourseList';
import { withChanges } from '@kovani/app/models/withChanges';
import * as api from '@kovani/app/services/endpoints/library';
import { EVENT_BUS_LIST_SAVE, eventBus } from '@kovani/app/services/eventBus';
import { readRecord } from '@kovani/platform/read';
import { defineRequest } from '../defineRequest';
import { type ListFlags, mapRows, type PagedListsRootState, pagedList, restoreRow } from '../lists/pagedList';
import type { SuccessAction, Thunk } from '../requestAction';
import { type ByKey, entryOf, reducerOf, withEntry } from '../sliceTools';

export const getListDetail = defineRequest('list_detail/LOAD_LIST_DETAIL', {
  url: (listId: string) => api.listPath(listId),
  read(response) {
    const record = readRecord(response);
    return new CourseList({ ...record, bookmarked: record.is_saved });
  },
});

interface CourseRemoval {
  readonly listId: string;
  readonly courseId: string;
  /** The row and its position, to restore it on failure. */
  readonly course: Course | undefined;
  readonly index: number;
}

export const removeCourse = defineRequest('list/REMOVE_COURSE_FROM_LIST', {
  url: ({ listId }: CourseRemoval) => api.removeCoursePath(listId),
  body: ({ courseId }) => ({ uid: courseId }),
  confirm: 'unnecessary',
});

export const listCourses = pagedList({
  name: 'listCourses',
  request: 'list_courses/LOAD_LIST_COURSES',
  url: (listId: string) => api.listCoursesPath(listId),
  readRow: (row) => new Course(row.course),
}).updateOn({
  ...removeCourse.on({
    request: (list, { listId, courseId }) =>
      list.args[0] === listId
        ? mapRows(list, (course) => (course.uid === courseId ? undefined : course))
        : list,
    failure: (list, { listId, course, index }) =>
      list.args[0] === listId ? restoreRow(list, course, index) : list,
  }),
});

/** Only their number is shown. */
export const listEducators = pagedList({
  name: 'listEducators',
  request: 'list_educators/LOAD_LIST_EDUCATORS',
  url: (listId: string) => api.listEducatorsPath(listId),
  readRow: (row) => row,
  quiet: true,
});

export const changeListSave = defineRequest('save_list/SAVE_LIST', {
  method: 'post',
  url: ({ listId, isSaved }: { listId: string; isSaved: boolean }) =>
    isSaved ? api.listSavePath(listId) : api.listUnsavePath(listId),
  confirm: 'unnecessary',
  optimistic: ({ listId, isSaved }) => ({
    subject: listId,
    value: isSaved,
    previous: !isSaved,
    flag: 'isSaved',
  }),
});

/** Saves or unsaves a list. */
export const saveList =
  (listId: string, isSavedNow: boolean): Thunk<Promise<SuccessAction | undefined>> =>
  async (dispatch, _getState, screenKey) => {
    const response = await dispatch({ ...changeListSave({ listId, isSaved: !isSavedNow }), screenKey });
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

export const listsReducer = reducerOf<ListsState>(
  { listDetails: {}, loading: false },
  {
    ...getListDetail.on({
      request: (state) => ({ ...state, loading: true }),
      success: (state, listId, list) => ({
        loading: false,
        listDetails: withEntry(state.listDetails, listId, list),
      }),
      failure: (state) => ({ ...state, loading: false }),
    }),
    ...removeCourse.on({
      success(state, { listId }) {
        const list = entryOf(state.listDetails, listId);
        if (!list) return state;
        const shorter = withChanges(list, { courseCount: list.courseCount && list.courseCount - 1 });
        return { ...state, listDetails: withEntry(state.listDetails, listId, shorter) };
      },
    }),
  },
);

/** Flips a list record's `is_saved` in a copy; returns the same records if the list isn't among them. */
export function updateListDetail<List extends { readonly is_saved?: boolean }>(
  details: ByKey<List>,
  { listId }: { readonly listId: string },
): ByKey<List> {
  const list = entryOf(details, listId);
  return list ? withEntry(details, listId, { ...list, is_saved: !list.is_saved }) : details;
}

export const selectListDetail = ({ lists }: { readonly lists: ListsState }, listId: string) =>
  entryOf(lists.listDetails, listId);

// Agreed names (see `ListFlags`)
export const getListCourses = (listId: string, ...flags: ListFlags) => listCourses.get(flags, listId);
export const getListEducators = (listId: string, ...flags: ListFlags) => listEducators.get(flags, listId);
export const resetListCoursesData = listCourses.reset;
