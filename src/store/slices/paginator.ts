import { readList, readRecord, type UnknownRecord } from '@kovani/platform/read';
import { pagedListsReducer } from '../lists/pagedList';
import {
  initialListState,
  mapLists,
  NO_LISTS,
  type PaginatedLists,
  paginatedListReducer,
  withList,
} from '../lists/paginatedLists';
import {
  emptyPaginator,
  LIST_NAMES,
  type ListFamilies,
  type ListName,
  type PaginatorState,
} from '../lists/paginatorState';
import type { PlainAction } from '../requestAction';
import { changeRows } from '../sliceTools';
import { continueWatchingLists, libraryLists, ownLists, peopleLists } from './profile';
import { searchLists } from './search';
import { syllabusLists } from './syllabus';
import { topologyLists } from './topology';
import { userFeedLists } from './userFeed';
import { zelraSearchLists } from './zelraSearch';

const CHANGE_LIST_ITEM = 'paginator/CHANGE_LIST_ITEM';
const FILL_IN_LIST = 'paginator/FILL_IN_LIST';
const DROP_LIST = 'paginator/DROP_LIST';

/** Changes the row with this uid in every list of a name. */
export const changeListItem = (
  name: ListName,
  uid: string,
  change: (row: UnknownRecord) => UnknownRecord,
) => ({ type: CHANGE_LIST_ITEM, name, uid, change });

/** Shows placeholder rows until the first page arrives. */
export const fillInList = (name: ListName, key: string, rows: readonly unknown[]) => ({
  type: FILL_IN_LIST,
  name,
  key,
  rows,
});

/** Removes one list, or every list of the name. */
export const dropList = (name: ListName, key?: string) => ({ type: DROP_LIST, name, key });

/** Each feature's families of lists, which it exports beside its action types. */
const features: readonly ListFamilies[] = [
  continueWatchingLists,
  libraryLists,
  ownLists,
  peopleLists,
  searchLists,
  syllabusLists,
  topologyLists,
  userFeedLists,
  zelraSearchLists,
];

interface ListReducer {
  readonly name: ListName;
  readonly reduce: ReturnType<typeof paginatedListReducer>;
}

const reducersByType = new Map<unknown, ListReducer[]>();
for (const name of LIST_NAMES) {
  const families = features.flatMap((feature) => feature[name] ?? []);
  if (families.length === 0) {
    throw new Error(
      `The list "${name}" has no reducer in slices/paginator.ts. Define new lists with pagedList.`,
    );
  }
  for (const family of families) {
    const { types, mapActionToKey, updateReducer, updateTypes = [] } = family;
    const listReducer = { name, reduce: paginatedListReducer(types, mapActionToKey, updateReducer) };
    for (const type of new Set([...types, ...updateTypes])) {
      reducersByType.set(type, [...(reducersByType.get(type) ?? []), listReducer]);
    }
  }
}

export const paginatorReducer = (state: PaginatorState = emptyPaginator, action: PlainAction) =>
  pagedListsReducer(rawListsReducer(state, action), action);

function rawListsReducer(state: PaginatorState, action: PlainAction): PaginatorState {
  switch (action.type) {
    case CHANGE_LIST_ITEM:
    case FILL_IN_LIST:
    case DROP_LIST: {
      const name = LIST_NAMES.find((known) => known === action.name);
      return name ? withLists(state, name, changeLists(state[name], action)) : state;
    }
    default:
      return (reducersByType.get(action.type) ?? []).reduce(
        (at, { name, reduce }) => withLists(at, name, reduce(at[name], action)),
        state,
      );
  }
}

const withLists = (state: PaginatorState, name: ListName, lists: PaginatedLists): PaginatorState =>
  state[name] === lists ? state : { ...state, [name]: lists };

function changeLists(lists: PaginatedLists, action: PlainAction): PaginatedLists {
  const { type, uid, change } = action;
  if (type === CHANGE_LIST_ITEM && typeof change === 'function') {
    return mapLists(lists, (list) => changeRows(list, (row) => (hasUid(row, uid) ? change(row) : row)));
  }
  const key = String(action.key);
  if (type === FILL_IN_LIST) {
    const results = readList(action.rows);
    const resultsPage = [{ page: 1, results }];
    return withList(lists, key, { ...initialListState, key, loaded: true, results, resultsPage });
  }
  const { [key]: _dropped, ...rest } = lists;
  return action.key === undefined ? NO_LISTS : rest;
}

/** The uid is on the row or on the record that it wraps. */
const hasUid = (row: UnknownRecord, uid: unknown) =>
  [row, row.properties, row.value, row.object, row.data].some((record) => readRecord(record).uid === uid);
