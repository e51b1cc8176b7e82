import { withFollow, withSave } from '@kovani/app/models/marks';
import { isRecord, readList, readRecord, type UnknownRecord } from '@kovani/platform/read';
import type { UpdateList } from '../../lists/paginatedLists';
import { type ListFamilies, type PaginatorRootState, selectList } from '../../lists/paginatorState';
import type { PlainAction } from '../../requestAction';
import { changeInside, changeRows, listTypes, successOf } from '../../sliceTools';
import { DELETE_STORY, TOGGLE_THUMB_UP_STORY } from '../educatorFeed';
import { FOLLOW_USER, REMOVE_ITEM_FROM_LIBRARY_FOR_FEED } from '../profile';
import * as types from './actionTypes';

type ChangeRow = (row: UnknownRecord, action: PlainAction) => UnknownRecord | undefined;

const changeStory =
  (change: (story: UnknownRecord, action: PlainAction) => UnknownRecord): ChangeRow =>
  (row, action) =>
    row.type === 'story' ? changeInside(row, 'data', (story) => change(story, action)) : row;

const changeSavedMark = changeStory((story, { uid, isSaved }) =>
  changeInside(story, 'object', (content) => (content.uid === uid ? withSave(content, isSaved) : content)),
);

const changeLike = changeStory((story, { storyId, reaction }) =>
  story.uid === storyId ? { ...story, ...readRecord(reaction) } : story,
);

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

const removeStory: ChangeRow = (row, { storyId }) =>
  row.type === 'story' && readRecord(row.data).uid === storyId ? undefined : row;

const changesOf = (actionTypes: readonly string[], change: ChangeRow) =>
  Object.fromEntries(actionTypes.map((type) => [type, change]));

/** These apply to the feeds of all goals. */
const changesEverywhere = {
  ...changesOf(types.BOOKMARK_ITEM, changeSavedMark),
  ...changesOf(TOGGLE_THUMB_UP_STORY, changeLike),
  ...changesOf(FOLLOW_USER, changeFollowMark),
  [successOf(DELETE_STORY)]: removeStory,
};

const changes: Readonly<Record<string, ChangeRow>> = {
  ...changesEverywhere,
  [types.BOOKMARK_ITEM_EVENT]: changeSavedMark,
  [types.LIST_SAVE_EVENT]: changeSavedMark,
  [REMOVE_ITEM_FROM_LIBRARY_FOR_FEED]: changeSavedMark,
  [types.FOLLOW_USER_EVENT]: changeFollowMark,
  [types.LESSON_DIST_KEY]: changePlaying,
};

const updateReducer: UpdateList = (list, action) => {
  const change = changes[action.type];
  return change ? changeRows(list, (row) => change(row, action)) : list;
};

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
