import type { PagedListsRootState } from '@kovani/app/store/lists/pagedList';
import type { Thunk } from '@kovani/app/store/requestAction';
import {
  topologyNodeChildren,
  topologyNodeChildrenCourses,
  topologyNodeCourses,
  topologyNodeLists,
} from '@kovani/app/store/slices/topology';

// Loading. A reloading list keeps its rows until the response arrives.

/** The paged lists' way of loading. A page that opens loads only what is missing or old. */
export type Loading = 'load' | 'loadMore' | 'refresh';

const loadCourses = (uid: string, sort: string, how: Loading) =>
  topologyNodeCourses[how](uid, sort, { limit: 6 });

export const loadTopics = (uid: string, how: Loading) => topologyNodeChildren[how](uid);

export const loadLists = (uid: string, how: Loading) => topologyNodeLists[how](uid, 6);

/** A node's topics with their courses. */
export const loadTopicCourses =
  (uid: string, how: Loading): Thunk<Promise<void>, PagedListsRootState> =>
  async (dispatch, getState, screenKey) => {
    const count = () => topologyNodeChildrenCourses.select(getState(), uid).results.length;
    const countBefore = how === 'loadMore' ? count() : 0;
    const load = topologyNodeChildrenCourses[how](uid);
    const response = await load(dispatch, getState, screenKey);
    // The page may hold only topics without courses, which aren't shown.
    if (response && count() === countBefore) {
      await loadTopicCourses(uid, 'loadMore')(dispatch, getState, screenKey);
    }
  };

/** The actions that every screen with courses needs. */
export const courseActions = { loadCourses };
