import { readRecord } from '@kovani/platform/read';
import type { PlainAction } from '../requestAction';

interface ListPage {
  readonly page: number;
  readonly results: readonly unknown[];
}

export interface PaginatedListState {
  readonly isFetching: boolean;
  /** URL of the next page: undefined before the first response, null after the last page. */
  readonly next?: string | null;
  readonly pageCount: number;
  readonly name: string;
  /** At least one request has ended, even if it failed. */
  readonly loaded: boolean;
  /** The page whose request failed last, until it is requested again. */
  readonly failed?: 'first' | 'next';
  readonly results: readonly unknown[];
  readonly resultsPage: readonly ListPage[];
  readonly key?: string;
  readonly unseen: unknown;
  readonly resetWithoutEmpty: boolean;
  readonly total?: number;
  readonly heading?: unknown;
  readonly subHeading?: unknown;
  /** The pending request; responses to any other are ignored. */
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

/** Request, success, failure and, optionally, reset. */
export type ListTypes = readonly [request: string, success: string, failure: string, reset?: string];

export type UpdateList = (list: PaginatedListState, action: PlainAction) => PaginatedListState;

/** Describes a group of lists in the `paginator` slice. */
export interface ListFamily {
  readonly types: ListTypes;
  /** The key of the list that an action targets. */
  readonly mapActionToKey: (action: PlainAction) => unknown;
  /** Updates the rows of stored lists; also runs after each page arrives. */
  readonly updateReducer?: UpdateList;
  /** The only other action types that reach `updateReducer`. */
  readonly updateTypes?: readonly string[];
}

/**
 * Keeps one list per key from `mapActionToKey`. Other actions go to `updateReducer`, for the list with their
 * key or, without a key, for every list. A success also goes there after its page is added.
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
          failed: undefined,
          requestId: action.requestId,
        });
      case success:
      case failure: {
        if (action.requestId !== undefined && action.requestId !== list?.requestId) return lists;
        const base = list ?? initialListState;
        if (action.type === failure) {
          return withList(lists, key, {
            ...base,
            key,
            isFetching: false,
            loaded: true,
            failed: action.resetWithoutEmpty || base.pageCount === 0 ? 'first' : 'next',
            requestId: undefined,
          });
        }
        const updated = { ...withPage(base, action), key };
        return withList(lists, key, updateReducer?.(updated, action) ?? updated);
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

/** Maps every list. Returns the same object if none changed. */
export function mapLists(
  lists: PaginatedLists,
  change: (list: PaginatedListState) => PaginatedListState,
): PaginatedLists {
  return Object.entries(lists).reduce((at, [key, list]) => withList(at, key, change(list)), lists);
}

export function withList(lists: PaginatedLists, key: string, list: PaginatedListState): PaginatedLists {
  return lists[key] === list ? lists : { ...lists, [key]: list };
}

/** `dataKey` is added to every response, for analytics. */
const PAGING_FIELDS = ['count', 'next', 'previous', 'unseen', 'dataKey'];

/** A response without `results` is itself a row, unless it holds nothing but paging fields. */
function rowsOfPage(response: unknown): readonly unknown[] {
  const page = readRecord(response);
  if (Array.isArray(page.results)) return page.results;
  const fields = Object.keys(page);
  return fields.length > 0 && fields.every((field) => PAGING_FIELDS.includes(field)) ? [] : [response];
}

/** Appends a success action's page, or replaces the rows on a refresh. */
function withPage(list: PaginatedListState, action: PlainAction): PaginatedListState {
  const page = readRecord(action.result);
  const replaces = Boolean(action.resetWithoutEmpty);
  const rows = rowsOfPage(action.result);
  // Rows present before the first page are placeholders.
  const base = replaces || list.pageCount === 0 ? initialListState : list;
  const pageCount = base.pageCount + 1;
  return {
    isFetching: false,
    next: typeof page.next === 'string' ? page.next : null,
    pageCount,
    name: typeof page.name === 'string' ? page.name : '',
    loaded: true,
    results: [...new Set([...base.results, ...rows])],
    resultsPage: [...base.resultsPage, { page: pageCount, results: rows }],
    unseen: page.unseen,
    resetWithoutEmpty: replaces,
    total: typeof page.count === 'number' ? page.count : undefined,
    heading: page.heading,
    subHeading: page.sub_heading,
  };
}
