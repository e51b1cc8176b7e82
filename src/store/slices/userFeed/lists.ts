import { withFollow } from '@kovani/app/models/marks';
import { isRecord, readList, readRecord, type UnknownRecord } from '@kovani/platform/read';
import { type ListFamilies, type PaginatorRootState, selectList } from '../../lists/paginatorState';
import type { PlainAction } from '../../requestAction';
import { type ChangeRow, listTypes, updateRows } from '../../sliceTools';
import { FOLLOW_USER, REMOVE_ITEM_FROM_LIBRARY_FOR_FEED } from '../profile';
import * as types from './actionTypes';
import { changeSavedMark, storyChanges } from './storyChanges';

const changeStory =
  (change: ChangeRow): ChangeRow =>
  (row, action) => {
    if (row.type !== 'story' || !isRecord(row.data)) return row;
    const data = change(row.data, action);
    return data === row.data ? row : data && { ...row, data };
  };

const changeSaved = changeStory(changeSavedMark);

const changePlaying = changeStory((story, { storyId, distKey, play, distUid }) => {
  if (story.uid === storyId) return { ...story, distKey: distKey ?? null, play, distUid };
  return story.distKey ? { ...story, distKey: null, play: false, distUid: false } : story;
});

function changeFollowMark(row: UnknownRecord, { username, isFollowing }: PlainAction): UnknownRecord {
  const people = readList(row.data);
  const isAbout = (person: unknown) => readRecord(person).username === username;
  if (row.type !== 'recommended_educators' || !people.some(isAbout)) return row;
  return {
    ...row,
    data: people.map((person) =>
      isRecord(person) && isAbout(person) ? withFollow(person, isFollowing) : person,
    ),
  };
}

const changesOf = (actionTypes: readonly string[], change: ChangeRow) =>
  Object.fromEntries(actionTypes.map((type) => [type, change]));

/** These apply to the feeds of all goals. */
const changesEverywhere = {
  ...Object.fromEntries(Object.entries(storyChanges).map(([type, change]) => [type, changeStory(change)])),
  ...changesOf(FOLLOW_USER, changeFollowMark),
};

const changes: Readonly<Record<string, ChangeRow>> = {
  ...changesEverywhere,
  [types.BOOKMARK_ITEM_EVENT]: changeSaved,
  [types.LIST_SAVE_EVENT]: changeSaved,
  [REMOVE_ITEM_FROM_LIBRARY_FOR_FEED]: changeSaved,
  [types.FOLLOW_USER_EVENT]: changeFollowMark,
  [types.LESSON_DIST_KEY]: changePlaying,
};

const updateReducer = updateRows(changes);

export const userFeedLists: ListFamilies = {
  userFeed: {
    types: listTypes(types.requests.LOAD_USER_FEED, types.RESET_USER_FEED),
    mapActionToKey: ({ type, key }) => (Object.hasOwn(changesEverywhere, type) ? undefined : key),
    updateReducer,
    updateTypes: Object.keys(changes),
  },
};

export const selectUserFeed = (state: PaginatorRootState, goalUid: string) =>
  selectList(state, 'userFeed', goalUid);
