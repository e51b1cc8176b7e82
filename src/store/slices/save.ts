import { saveContentAnalytics } from '@kovani/app/analytics/catalogues/saveContentAnalytics';
import {
  saveCountsPath,
  savedContentPath,
  savePath,
  unsavePath,
} from '@kovani/app/services/endpoints/library';
import {
  EVENT_BUS_REFRESH_SAVED_LESSONS_LIST,
  EVENT_BUS_REFRESH_SAVED_QUESTIONS_LIST,
  EVENT_BUS_REFRESH_SAVED_TESTS_LIST,
  eventBus,
} from '@kovani/app/services/eventBus';
import { rememberLearner } from '@kovani/app/services/storage';
import { readRecord, type UnknownRecord } from '@kovani/platform/read';
import type { ListFamilies } from '../lists/paginatorState';
import type { SuccessAction, Thunk } from '../requestAction';
import {
  type ByKey,
  DEFAULT_FAILURE,
  entryOf,
  getRequest,
  listTypes,
  postRequest,
  reducerOf,
  requestFamilies,
  successOf,
  withEntry,
} from '../sliceTools';
import { getInfiniteListDispatchAction } from '../storeHelpers';
import { raiseError } from './error';

const requests = requestFamilies('live', [
  'ADD_TO_SAVE',
  'REMOVE_FROM_SAVE',
  'FETCH_SAVE_STATS',
  'FETCH_SAVED_LIST',
]);

/** Types of saveable content, with the server's ids. */
export const ENTITY_TYPE_LESSON = 1 as const;
export const ENTITY_TYPE_TEST = 2 as const;
export const ENTITY_TYPE_QUESTION = 3 as const;
export type SavedEntity = typeof ENTITY_TYPE_LESSON | typeof ENTITY_TYPE_TEST | typeof ENTITY_TYPE_QUESTION;

interface SaveBody {
  readonly object_uid: string;
  readonly entity_type: SavedEntity;
}

export const addToSavedList = (body: SaveBody) => postRequest(requests.ADD_TO_SAVE, savePath(), body);
export const removeFromSavedList = (body: SaveBody) =>
  postRequest(requests.REMOVE_FROM_SAVE, unsavePath(), body);

const refreshEvents = {
  [ENTITY_TYPE_LESSON]: EVENT_BUS_REFRESH_SAVED_LESSONS_LIST,
  [ENTITY_TYPE_TEST]: EVENT_BUS_REFRESH_SAVED_TESTS_LIST,
  [ENTITY_TYPE_QUESTION]: EVENT_BUS_REFRESH_SAVED_QUESTIONS_LIST,
} as const;

interface SavedContent {
  readonly uid: string;
  readonly entityType: SavedEntity;
  readonly title: string;
}

/** Saves or unsaves a class, test or question, then notifies open lists and analytics. Shows a failure. */
export const changeSavedContent =
  (
    { uid, entityType, title }: SavedContent,
    isSaved: boolean,
    goal: { readonly uid?: string; readonly name?: string } | null,
  ): Thunk<Promise<SuccessAction | undefined>> =>
  async (dispatch) => {
    const isSameLearner = rememberLearner();
    const body = { object_uid: uid, entity_type: entityType };
    const response = await dispatch(isSaved ? addToSavedList(body) : removeFromSavedList(body));
    if (!response) {
      if (isSameLearner()) dispatch(raiseError(DEFAULT_FAILURE));
      return undefined;
    }
    eventBus.publish(refreshEvents[entityType]);
    const { sendSaveContent, sendUnsaveContent } = saveContentAnalytics;
    (isSaved ? sendSaveContent : sendUnsaveContent)(goal, entityType, uid, title);
    return response;
  };

/** Loads the goal's saved counts by content type. */
export const fetchSaveStats = (goalUid: string) =>
  getRequest(requests.FETCH_SAVE_STATS, saveCountsPath(goalUid), { goalId: goalUid });

/** The key of the list `savedContent`. */
export const savedContentKey = (goalUid: string, entityType: SavedEntity, keyword = '') =>
  `${goalUid}_${entityType}_${keyword}`;

/** Makes the request for a page, given its URL. */
const fetchSavedList = (entityType: SavedEntity, reset: boolean, key: string) => (address: string) =>
  getRequest(requests.FETCH_SAVED_LIST, address, { key, entityType, resetWithoutEmpty: reset });

export const fetchAllSavedItems = (
  goalUid: string,
  entityType: SavedEntity,
  keyword = '',
  loadMore = false,
  reset = false,
) => {
  const key = savedContentKey(goalUid, entityType, keyword);
  return getInfiniteListDispatchAction(
    savedContentPath(goalUid, entityType, keyword),
    fetchSavedList(entityType, reset, key),
    'savedContent',
    key,
    reset,
  )(loadMore);
};

interface SaveState {
  /** By goal. */
  readonly savedCount: ByKey<UnknownRecord>;
}

export const saveReducer = reducerOf<SaveState>(
  { savedCount: {} },
  {
    [successOf(requests.FETCH_SAVE_STATS)]: (state, { goalId, result }) => ({
      savedCount: withEntry(state.savedCount, goalId, readRecord(result)),
    }),
  },
);

export const saveLists: ListFamilies = {
  savedContent: { types: listTypes(requests.FETCH_SAVED_LIST), mapActionToKey: ({ key }) => key },
};

export const selectSavedCount = ({ save }: { readonly save: SaveState }, goalUid: string) =>
  entryOf(save.savedCount, goalUid);
