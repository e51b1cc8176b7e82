import { isRecord } from '@kovani/platform/read';
import { type ListFamilies, type PaginatorRootState, selectList } from '../../lists/paginatorState';
import { type ChangeRow, listTypes, updateRows } from '../../sliceTools';
import * as types from './actionTypes';
import { storyChanges } from './storyChanges';

const changeStory =
  (change: ChangeRow): ChangeRow =>
  (row, action) => {
    if (row.type !== 'story' || !isRecord(row.data)) return row;
    const data = change(row.data, action);
    return data === row.data ? row : data && { ...row, data };
  };

const changePlaying = changeStory((story, { storyId, distKey, play, distUid }) => {
  if (story.uid === storyId) return { ...story, distKey: distKey ?? null, play, distUid };
  return story.distKey ? { ...story, distKey: null, play: false, distUid: false } : story;
});

const changes: Readonly<Record<string, ChangeRow>> = {
  ...Object.fromEntries(Object.entries(storyChanges).map(([type, change]) => [type, changeStory(change)])),
  [types.LESSON_DIST_KEY]: changePlaying,
};

export const userFeedLists: ListFamilies = {
  userFeed: {
    types: listTypes(types.requests.LOAD_USER_FEED, types.RESET_USER_FEED),
    // A story changes in the feeds of all goals.
    mapActionToKey: ({ type, key }) => (Object.hasOwn(storyChanges, type) ? undefined : key),
    updateReducer: updateRows(changes),
    updateTypes: Object.keys(changes),
  },
};

export const selectUserFeed = (state: PaginatorRootState, goalUid: string) =>
  selectList(state, 'userFeed', goalUid);
