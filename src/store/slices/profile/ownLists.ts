/*
 * Keeps the learner's saved and created lists, and changes which courses the created ones hold. A
 * change of membership shows at once through its optimistic value, while a removal made elsewhere
 * lowers the course count after it succeeds. Created lists are stored separately for each course
 * they were requested with, so updates of `courseExists` must find the entry of the right course.
 * Creating a list together with a course runs the steps in sequence and then reloads that entry.
 */
import CourseList from '@kovani/app/models/course/CourseList';
import { withChanges } from '@kovani/app/models/withChanges';
import * as api from '@kovani/app/services/endpoints/library';
import { readText } from '@kovani/platform/read';
import { isNewSince, type ReadForCheck } from '../../confirmedWrite';
import { defineAction, defineRequest } from '../../defineRequest';
import { type ListFlags, mapRows, pagedList } from '../../lists/pagedList';
import type { Thunk } from '../../requestAction';
import { rowsOf } from '../../sliceTools';
import { removeCourse } from '../lists';

/** The lists of others that the learner saved. */
export const savedLists = pagedList({
  name: 'savedLists',
  request: 'profile/LOAD_SAVED_LIST',
  url: api.savedListsPath,
  key: () => 'saved_lists',
  readRow: (row) => new CourseList(row),
  resetType: 'profile/RESET_SAVED_LIST',
});

interface CourseChange {
  readonly listUid: string;
  readonly courseUid: string;
  /**
   * The state to reach, not the present one.
   */
  readonly isAdded: boolean;
}

const changeCourseOfList = defineRequest('profile/CHANGE_COURSE_OF_LIST', {
  url: ({ listUid, isAdded }: CourseChange) =>
    isAdded ? api.addCoursePath(listUid) : api.removeCoursePath(listUid),
  body: ({ courseUid }) => ({ uid: courseUid }),
  confirm: 'unnecessary',
  // The subject joins course and list, so changes to different pairs stay apart. Adding gives the
  // value true with false as the previous one; removing gives the reverse.
  optimistic: ({ listUid, courseUid, isAdded }) => ({
    subject: `${courseUid} in ${listUid}`,
    value: isAdded,
    previous: !isAdded,
  }),
});

const toggleCourseExists = defineAction<{ listUid: string; courseUid: string }>(
  'profile/TOGGLE_COURSE_EXISTS',
);

/** The learner's own lists. With a course, `courseExists` says whether each of them has it. */
export const createdLists = pagedList({
  name: 'createdLists',
  request: 'profile/LOAD_CREATED_LIST',
  url: (courseUid?: string) => api.createdListsPath(courseUid),
  // A course gets its own entry, such as `created_lists_C1`, because `courseExists` has a meaning
  // for that course alone.
  key: (courseUid) => (courseUid ? `created_lists_${courseUid}` : 'created_lists'),
  readRow: (row) => new CourseList(row),
  resetType: 'profile/RESET_CREATED_LIST',
}).updateOn({
  ...changeCourseOfList.on({
    // Entries for another course, or for none, stay as they are: their `courseExists` doesn't
    // answer for this course.
    optimistic: (lists, { listUid, courseUid }, courseExists) =>
      lists.args[0] === courseUid ? changeList(lists, listUid, () => ({ courseExists })) : lists,
  }),
  ...toggleCourseExists.on((lists, { listUid, courseUid }) =>
    lists.args[0] === courseUid
      ? changeList(lists, listUid, ({ courseExists }) => ({ courseExists: !courseExists }))
      : lists,
  ),
  ...removeCourse.on({
    // Applies to every entry, since the count doesn't depend on the course asked about. A count of
    // 3 becomes 2, while 0 or a missing count stays unchanged.
    success: (lists, { listId }) =>
      changeList(lists, listId, ({ courseCount }) => ({ courseCount: courseCount && courseCount - 1 })),
  }),
});

function changeList<Lists extends { readonly results: readonly CourseList[] }>(
  lists: Lists,
  listUid: string,
  change: (list: CourseList) => Partial<CourseList>,
): Lists {
  // Other rows are handed back as they are. Returning undefined here would remove a row.
  return mapRows(lists, (list) => (list.uid === listUid ? withChanges(list, change(list)) : list));
}

export const createNewList = defineRequest('profile/CREATE_LIST', {
  url: () => api.newListPath(),
  body: (name: string) => ({ name }),
  read: (response) => new CourseList(response),
  // Looks for the list on the server by its trimmed name. It must also be new since the request,
  // so an older list of the same name doesn't pass for this one.
  confirm: async (get: ReadForCheck, name, since) =>
    rowsOf(await get(api.createdListsPath())).find(
      (row) => readText(row.name).trim() === name.trim() && isNewSince(row, since),
    ),
});

/**
 * Asks for the opposite of what the given list says, so callers must pass the current row. A list
 * without `courseExists` gets the course added.
 */
export const addOrRemoveCourseFromList = ({ uid, courseExists }: CourseList, courseUid: string) =>
  changeCourseOfList({ listUid: uid, courseUid, isAdded: !courseExists });
/** Shows that a course was added to the list or removed, without a request. */
export const updateCourseExistsInList = ({ uid }: CourseList, courseUid: string) =>
  toggleCourseExists({ listUid: uid, courseUid });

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
    // A failure gives undefined instead of ending the function, so the reload below still runs.
    const added = await dispatch(addOrRemoveCourseFromList(created.data, courseUid));
    dispatch(createdLists.reset(courseUid));
    await dispatch(createdLists.load(courseUid));
    return { isCreated: true, isAdded: added !== undefined };
  };

// Agreed names (see `ListFlags`)
export const getSavedLists = (...flags: ListFlags) => savedLists.get(flags);
export const resetSavedList = savedLists.reset;
/**
 * `loadMore` comes first, so a caller with just a course must still pass false.
 */
export const getCreatedList = (loadMore = false, courseUid?: string) =>
  createdLists.get([loadMore], courseUid);
export const resetCreatedList = createdLists.reset;
