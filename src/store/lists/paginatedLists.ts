import { readRecord } from '@kovani/platform/read';
import type { PlainAction } from '../requestAction';

export interface ListPage {
  readonly page: number;
  readonly results: readonly unknown[];
}

export interface PaginatedListState {
  readonly isFetching: boolean;
  /** Address of the next page: not set before the first answer, null after the last page. */
  readonly next?: string | null;
  readonly pageCount: number;
  readonly name: string;
  /** At least one answer came, be it a failure. */
  readonly loaded: boolean;
  readonly results: readonly unknown[];
  readonly resultsPage: readonly ListPage[];
  readonly key?: string;
  readonly unseen: unknown;
  readonly resetWithoutEmpty: boolean;
  readonly total?: number;
  readonly heading?: unknown;
  readonly subHeading?: unknown;
  /** The request whose answer the list waits for; any other answer came too late. */
  readonly requestId?: unknown;
}

export type PaginatedLists = Readonly<Record<string, PaginatedListState>>;

export const NO_LISTS: PaginatedLists = Object.freeze({});

export const initialListState: PaginatedListState = Object.freeze({
  isFetching: false,
  pageCount: 0,
  name: '',
  loaded: false,
  results: Object.freeze([]),
  resultsPage: Object.freeze([]),
  unseen: null,
  resetWithoutEmpty: false,
});

/** Request, success, failure and, where a feature empties its lists, reset. */
export type ListTypes = readonly [request: string, success: string, failure: string, reset?: string];

export type UpdateList = (list: PaginatedListState, action: PlainAction) => PaginatedListState;

/** One family of lists in the `paginator` slice, as the feature that fills it describes it. */
export interface ListFamily {
  readonly types: ListTypes;
  /** Names the list that an action of these types is about. */
  readonly mapActionToKey: (action: PlainAction) => unknown;
  /** Changes rows of lists that are already held, also right after a page has come. */
  readonly updateReducer?: UpdateList;
  /** The action types that `updateReducer` answers to; it hears no others. */
  readonly updateTypes?: readonly string[];
}

/**
 * Keeps one list for each key that `mapActionToKey` finds in the actions of the four types. Any other
 * action goes to `updateReducer` for the list that it names, or for every list when it names none; so does a
 * success, once its page is in the list.
 */
export function paginatedListReducer(
  [request, success, failure, reset]: ListTypes,
  mapActionToKey: (action: PlainAction) => unknown,
  updateReducer?: UpdateList,
): (lists: PaginatedLists | undefined, action: PlainAction) => PaginatedLists {
  return (lists = NO_LISTS, action) => {
    const named = mapActionToKey(action);
    const key = String(named);
    const list = Object.hasOwn(lists, key) ? lists[key] : undefined;
    switch (action.type) {
      case request:
        return withList(lists, key, {
          ...(list ?? initialListState),
          key,
          isFetching: true,
          requestId: action.requestId,
        });
      case success:
      case failure: {
        if (action.requestId !== undefined && action.requestId !== list?.requestId) return lists;
        const held = list ?? initialListState;
        if (action.type === failure) {
          return withList(lists, key, {
            ...held,
            key,
            isFetching: false,
            loaded: true,
            requestId: undefined,
          });
        }
        const answered = { ...withPage(held, action), key };
        return withList(lists, key, updateReducer?.(answered, action) ?? answered);
      }
      case reset:
        return withList(lists, key, initialListState);
      default:
        if (!updateReducer) return lists;
        if (named === undefined) return mapLists(lists, (each) => updateReducer(each, action));
        return list ? withList(lists, key, updateReducer(list, action)) : lists;
    }
  };
}

/** The lists with the change made to each; the same object when it changes none. */
export function mapLists(
  lists: PaginatedLists,
  change: (list: PaginatedListState) => PaginatedListState,
): PaginatedLists {
  return Object.entries(lists).reduce((at, [key, list]) => withList(at, key, change(list)), lists);
}

export function withList(lists: PaginatedLists, key: string, list: PaginatedListState): PaginatedLists {
  return lists[key] === list ? lists : { ...lists, [key]: list };
}

/** The list with the page that a success action brings, behind the others or in their place. */
function withPage(list: PaginatedListState, action: PlainAction): PaginatedListState {
  const page = readRecord(action.result);
  const replaces = Boolean(action.resetWithoutEmpty);
  const rows: readonly unknown[] = Array.isArray(page.results) ? page.results : [action.result];
  // Rows that the list shows before its first page only fill in for it.
  const held = replaces || list.pageCount === 0 ? initialListState : list;
  const pageCount = held.pageCount + 1;
  return {
    isFetching: false,
    next: typeof page.next === 'string' ? page.next : null,
    pageCount,
    name: typeof page.name === 'string' ? page.name : '',
    loaded: true,
    results: [...new Set([...held.results, ...rows])],
    resultsPage: [...held.resultsPage, { page: pageCount, results: rows }],
    unseen: page.unseen,
    resetWithoutEmpty: replaces,
    total: typeof page.count === 'number' ? page.count : undefined,
    heading: page.heading,
    subHeading: page.sub_heading,
  };
}
