import { readRecord, type UnknownRecord } from '../../utils/read';
import {
  initialListState,
  type ListFamily,
  mapLists,
  NO_LISTS,
  type PaginatedLists,
  paginatedListReducer,
  withList,
  withPage,
} from '../paginatedLists';
import type { PlainAction } from '../requestAction';
import { changeRows } from '../sliceTools';
import { userLists } from './user/lists';

const CHANGE_LIST_ITEM = 'paginator/CHANGE_LIST_ITEM';
const SHOW_LIST_PAGE = 'paginator/SHOW_LIST_PAGE';
const DROP_LIST = 'paginator/DROP_LIST';

/** Changes the row with this uid in every list of a name. */
export const changeListItem = (name: string, uid: string, change: (row: UnknownRecord) => UnknownRecord) => ({
  type: CHANGE_LIST_ITEM,
  name,
  uid,
  change,
});

/** Makes this page the whole list, without a request. */
export const showListPage = (name: string, key: string, page: unknown) => ({
  type: SHOW_LIST_PAGE,
  name,
  key,
  result: page,
});

/** Forgets one list, or every list of the name. */
export const dropList = (name: string, key?: string) => ({ type: DROP_LIST, name, key });

/** Lists by name and key. */
export type PaginatorState = Readonly<Record<string, PaginatedLists>>;

/**
 * Every family of paginated lists under the name that its lists have in the state. A feature exports its
 * families beside its action types; a name can be filled by several.
 */
const families: Readonly<Record<string, ListFamily | readonly ListFamily[]>> = {
  ...userLists,
};

interface ListReducer {
  readonly name: string;
  readonly reduce: ReturnType<typeof paginatedListReducer>;
}

const reducersByType = new Map<unknown, ListReducer[]>();
for (const [name, ofName] of Object.entries(families)) {
  for (const { types, mapActionToKey, updateReducer, updateTypes = [] } of [ofName].flat()) {
    const listReducer = { name, reduce: paginatedListReducer(types, mapActionToKey, updateReducer) };
    for (const type of new Set([...types, ...updateTypes])) {
      reducersByType.set(type, [...(reducersByType.get(type) ?? []), listReducer]);
    }
  }
}

const initialState: PaginatorState = Object.freeze({});

export function paginatorReducer(state: PaginatorState = initialState, action: PlainAction): PaginatorState {
  switch (action.type) {
    case CHANGE_LIST_ITEM:
    case SHOW_LIST_PAGE:
    case DROP_LIST: {
      const name = String(action.name);
      return withLists(state, name, changeLists(state[name] ?? NO_LISTS, action));
    }
    default:
      return (reducersByType.get(action.type) ?? []).reduce(
        (at, { name, reduce }) => withLists(at, name, reduce(at[name] ?? NO_LISTS, action)),
        state,
      );
  }
}

const withLists = (state: PaginatorState, name: string, lists: PaginatedLists): PaginatorState =>
  (state[name] ?? NO_LISTS) === lists ? state : { ...state, [name]: lists };

function changeLists(lists: PaginatedLists, action: PlainAction): PaginatedLists {
  const { type, uid, change } = action;
  if (type === CHANGE_LIST_ITEM && typeof change === 'function') {
    return mapLists(lists, (list) => changeRows(list, (row) => (isAbout(row, uid) ? change(row) : row)));
  }
  const key = String(action.key);
  if (type === SHOW_LIST_PAGE) return withList(lists, key, { ...withPage(initialListState, action), key });
  const { [key]: _dropped, ...rest } = lists;
  return action.key === undefined ? NO_LISTS : rest;
}

/** Rows carry their uid themselves or in the record that they wrap. */
const isAbout = (row: UnknownRecord, uid: unknown) =>
  [row, row.properties, row.value, row.object, row.data].some((record) => readRecord(record).uid === uid);
