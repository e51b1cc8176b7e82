import { isIdentified } from '@kovani/app/models/isIdentified';
import type { ApiResponse, RequestClient } from '@kovani/app/services/apiTypes';
import { isOutdated } from '@kovani/app/utils/isOutdated';
import { readOptionalNumber, readOptionalText, readRecord, type UnknownRecord } from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import { defineAction, defineRequest, type RequestHandlers } from '../defineRequest';
import type { PlainAction, RequestAction, SuccessAction, Thunk } from '../requestAction';
import { type ByKey, entryOf, type Handlers, reducerOf, requireRows, rowsOf } from '../sliceTools';
import { dropRepeats, joinFirstPage } from './firstPage';
import { isBeingRead } from './listReaders';

/** One list, as `PaginatedList` takes it in `paginate`. */
export interface PagedListState<Row, Extra = undefined> {
  readonly results: readonly Row[];
  readonly isFetching: boolean;
  /** A request has ended, even if it failed. */
  readonly loaded: boolean;
  /** The page whose request failed last, until it is requested again. */
  readonly failed?: 'first' | 'next';
  /** Why it failed. */
  readonly reason?: string;
  readonly pageCount: number;
  /** URL of the next page: undefined before the first page, null after the last. */
  readonly next?: string | null;
  readonly total?: number;
  /** What `readExtra` made of the first page. */
  readonly extra?: Extra;
  /** Identifies the list among all paged lists, once it has been requested. */
  readonly id?: string;
  /** A newer first page that would move the rows under the reader: it waits for `showNewerRows`. */
  readonly newer?: object;
}

/** Shows the newer rows of the list with this id. */
export const showNewerRows = defineAction<string | undefined>('paginator/SHOW_NEWER_ROWS');

/** A list in the store, with the arguments it was loaded with. */
type StoredList<Args, Row, Extra> = PagedListState<Row, Extra> & {
  readonly args: Args;
  /** When its first page was last requested. */
  readonly requestedAt?: number;
  /** A newer first page is on its way. A next page can be requested meanwhile; a refresh overtakes it. */
  readonly isUpdating?: boolean;
  /** What the list held when its first page was last requested. */
  readonly atRequest?: Pick<PagedListState<Row, Extra>, 'results' | 'extra'>;
  readonly newer?: Page<Row, Extra> & { readonly heldWith: readonly Row[] };
};

interface PagedListDefinition<Args extends readonly unknown[], Row, Extra> {
  /** Unique among paged lists. */
  readonly name: string;
  /** The request's action type, such as "contest/LOAD_LEADERBOARD". */
  readonly request: string;
  /** URL of the first page. Its parameters become those of `load`, `select` and the rest. */
  readonly url: (...args: Args) => string;
  /** Runs once per row, when its page arrives. Return undefined to skip the row. */
  readonly readRow: (row: UnknownRecord) => Row | undefined;
  /** Tells the rows apart, where the same `uid` can rightly come twice. Defaults to the row's own id. */
  readonly rowId?: (row: NoInfer<Row>) => string;
  /** Each key has its own list. Defaults to the URL. */
  readonly key?: NoInfer<(...args: Args) => string>;
  /** For a response that is neither an array of rows nor `{ results, next, count }`: converts it to one. */
  readonly unwrap?: (response: UnknownRecord) => unknown;
  /** Parses what the first page holds besides rows. */
  readonly readExtra?: (response: UnknownRecord) => Extra;
  /** The action type of `reset`. Defaults to the request's with "_RESET". */
  readonly resetType?: string;
  /** For a page that may show only rows of later pages: an update brings as many rows as the list holds. */
  readonly updatesAllRows?: boolean;
  /** Suppresses the global error message. */
  readonly quiet?: boolean;
  /** For large rows: keeps only this many lists, those requested last. */
  readonly maxLists?: number;
  /** The base URL of a server other than the main one. */
  readonly server?: string;
}

type Lists = ByKey<unknown>;

const NO_LISTS: Lists = {};

export interface PagedListsRootState {
  /** Lists by name, then by key. */
  readonly paginator: ByKey<unknown>;
}

/** Returns null when there is nothing to request. */
type ListThunk = Thunk<Promise<SuccessAction | undefined> | null, PagedListsRootState>;

/** Which page of which list a request is for. */
interface PageParams<Args> {
  readonly key: string;
  readonly args: Args;
  /** Undefined for the first page. */
  readonly next?: string;
  /** URL of the first page, if it isn't the list's `url`. */
  readonly first?: string;
  /** The list shows what it holds meanwhile, and after a failure. */
  readonly isUpdate?: boolean;
}

interface Page<Row, Extra> {
  readonly rows: readonly Row[];
  readonly next: string | null;
  readonly total: number | undefined;
  /** Only with the first page. */
  readonly extra: Extra | undefined;
  /** Somebody was reading the list when the page arrived, and wasn't waiting for it, so no row may move. */
  readonly keepsPlace: boolean;
}

interface ListHandlers<State, Args, Row, Extra>
  extends RequestHandlers<State, PageParams<Args>, Page<Row, Extra>, never> {
  readonly reset?: (state: State, params: PageParams<Args>) => State;
}

interface PagedList<Args extends readonly unknown[], Row, Extra> {
  /** Loads the first page, unless it is loaded or loading. An old one stays until a newer one has replaced it. */
  readonly load: (...args: Args) => ListThunk;
  /** Loads the next page, or the first if that is still missing. */
  readonly loadMore: (...args: Args) => ListThunk;
  /** Requests the first page again, however new it is. As with an old one, the learner sees nothing of it. */
  readonly update: (...args: Args) => ListThunk;
  /** Reloads the first page and supersedes a running request. The old rows stay until it arrives. */
  readonly refresh: (...args: Args) => Thunk<Promise<SuccessAction | undefined>>;
  /** Only for the agreed names of `ListFlags`. */
  readonly get: (flags: ListFlags, ...args: Args) => ListThunk;
  /** The request for the page at this URL: it replaces the list as its first page, or continues it. */
  readonly pageAt: (url: string, isFirst: boolean, ...args: Args) => RequestAction;
  /** Marks the first page as loading, for a response that comes from elsewhere. */
  readonly expect: (...args: Args) => PlainAction;
  /** Takes a first page that was loaded elsewhere. */
  readonly receive: (response: unknown, ...args: Args) => PlainAction;
  /** Empties the list and ignores a running request. */
  readonly reset: (...args: Args) => PlainAction;
  /** Returns the same object until the list changes. */
  readonly select: (state: PagedListsRootState, ...args: Args) => PagedListState<Row, Extra>;
  /** Lets other actions change the rows. A handler runs for every stored list; `list.args` tells them apart. */
  readonly updateOn: (handlers: Handlers<StoredList<Args, Row, Extra>>) => PagedList<Args, Row, Extra>;
  /** Handlers to spread into a slice's `reducerOf`, for state that follows this list. */
  readonly on: <State>(handlers: ListHandlers<NoInfer<State>, Args, Row, Extra>) => Handlers<State>;
}

/**
 * The layer's interface also names an action creator for each list, such as `getLibrary`, which takes these flags. The
 * slices keep theirs together under "Agreed names". The app's own code calls `load`, `loadMore` and `refresh` instead.
 *
 * With both flags, the first page is reloaded. `reset` alone does nothing once the list has a page.
 */
export type ListFlags = readonly [loadMore?: boolean, reset?: boolean];

const EMPTY_LIST: PagedListState<never, never> & { readonly newer?: undefined } = {
  results: [],
  isFetching: false,
  loaded: false,
  pageCount: 0,
};

const MAX_EMPTY_PAGES = 5;

type ListsReducer = (lists: Lists | undefined, action: PlainAction) => Lists;

const requestsByName = new Map<string, string>();
/** By action type, then by list name. A list has no state before its module loads, so late entries miss nothing. */
const reducers = new Map<string, Map<string, ListsReducer>>();

function claimName(name: string, request: string): void {
  for (const [otherName, otherRequest] of requestsByName) {
    // The same pair again is a hot reload.
    if ((otherName === name) !== (otherRequest === request)) {
      throw new Error(
        `Paged lists need their own name and request: "${name}" (${request}) clashes with "${otherName}" (${otherRequest})`,
      );
    }
  }
  requestsByName.set(name, request);
}

function register<List>(name: string, handlers: Handlers<ByKey<List>>): void {
  // The state under a name is only ever written by that name's handlers.
  const reducer = reducerOf({}, handlers) as ListsReducer;
  for (const type of Object.keys(handlers)) {
    reducers.set(type, (reducers.get(type) ?? new Map()).set(name, reducer));
  }
}

/** Holds every paged list, by its name. */
export function pagedListsReducer(state: Lists = NO_LISTS, action: PlainAction): Lists {
  let next = state;
  for (const [name, reduce] of reducers.get(action.type) ?? []) {
    const lists = listsOf(next, name);
    const changed = reduce(lists, action);
    if (changed !== lists) next = { ...next, [name]: changed };
  }
  return next;
}

const listsOf = (state: PagedListsRootState['paginator'], name: string) =>
  (entryOf(state, name) as Lists | undefined) ?? NO_LISTS;

/** None if the page lacks its rows: no later page stands in for them, and the request fails. */
function nextOf(page: unknown): string | undefined {
  const { results, next } = readRecord(page);
  return results === undefined ? undefined : readOptionalText(next);
}

/** Defines a paged list. It registers itself, so it can live in a module that loads with its feature. */
export function pagedList<Args extends readonly unknown[], Row, Extra = undefined>(
  definition: PagedListDefinition<Args, Row, Extra>,
): PagedList<Args, Row, Extra> {
  type List = StoredList<Args, Row, Extra>;
  const { name, request, url, readRow, key: keyOf = url, rowId, unwrap, readExtra, quiet } = definition;
  claimName(name, request);

  const pageOf = (response: unknown) => (unwrap ? unwrap(readRecord(response)) : response);
  function readIdentified(record: UnknownRecord): Row | undefined {
    const row = readRow(record);
    return isIdentified(readRecord(row)) ? row : undefined;
  }

  const requestPage = defineRequest(request, {
    url: ({ args, next, first }: PageParams<Args>) => next ?? first ?? url(...args),
    latest: ({ key, isUpdate }) => (isUpdate ? `${key} update` : key),
    server: definition.server,
    quiet,
    read(response, { key, next, isUpdate = false }, _servedAt, isRepeat): Page<Row, Extra> {
      const page = pageOf(response);
      const { next: nextUrl, count } = optional(readRecord(page));
      return {
        rows: requireRows(page)
          .map(readIdentified)
          .filter((row) => row !== undefined),
        next: readOptionalText(nextUrl) || null,
        total: readOptionalNumber(count),
        extra: next ? undefined : readExtra?.(readRecord(response)),
        keepsPlace: (isUpdate || isRepeat) && isBeingRead(idOfList(key)),
      };
    },
  });

  /** A server that filters after paging sends pages without rows. The next one that has some stands in for them. */
  async function skipEmptyPages(client: RequestClient, first: Promise<ApiResponse>): Promise<ApiResponse> {
    const answer = await first;
    let { response } = answer;
    for (let skipped = 0; skipped < MAX_EMPTY_PAGES; skipped += 1) {
      const page = pageOf(response);
      const next = nextOf(page);
      if (!next || rowsOf(page).some((row) => readIdentified(row) !== undefined)) break;
      const later = await client.get(next, undefined, definition.server);
      response = { ...readRecord(response), ...readRecord(later.response) };
    }
    return { ...answer, response };
  }

  async function fetchRows(client: RequestClient, first: Promise<ApiResponse>, count: number) {
    const answer = await skipEmptyPages(client, first);
    let { response } = answer;
    while (rowsOf(response).length < count) {
      const next = nextOf(response);
      if (!next) break;
      const later = await client.get(next, undefined, definition.server);
      if (rowsOf(later.response).length === 0) break;
      response = { ...readRecord(later.response), results: [...rowsOf(response), ...rowsOf(later.response)] };
    }
    return { ...answer, response };
  }

  function fetchPage(params: PageParams<Args>, rowCount = 0) {
    const request = requestPage(params);
    return {
      ...request,
      promise: (client: RequestClient) => fetchRows(client, request.promise(client), rowCount),
    };
  }

  const resetList = defineAction<PageParams<Args>>(definition.resetType ?? `${request}_RESET`);

  const idOfList = (key: string) => `${name} ${key}`;

  function withFirstPage(list: List, page: Page<Row, Extra>, isUpdate = false): Partial<List> {
    const { atRequest = list } = list;
    const { rows, newer, isReplaced } = joinFirstPage(list.results, page.rows, {
      before: atRequest.results,
      idOf: rowId,
      // Whoever waits for the next page is reading, too.
      keepsPlace: list.pageCount > 0 && (page.keepsPlace || (isUpdate && list.isFetching)),
      isWhole: page.next === null,
    });
    return {
      results: rows,
      total: page.total,
      extra: list.extra === atRequest.extra ? page.extra : list.extra,
      newer: newer && { ...page, rows: newer, keepsPlace: false, heldWith: rows },
      atRequest: undefined,
      ...(isReplaced && { pageCount: 1, next: page.next, failed: undefined }),
    };
  }

  function withNewerRows(list: List): List {
    const { newer, total, extra } = list;
    if (!newer) return list;
    const held = { ...list, atRequest: { results: newer.heldWith, extra } };
    return { ...list, ...withFirstPage(held, newer), total, extra };
  }

  /** Ends the running request; a list that was reset meanwhile stays empty. */
  function settle(
    lists: ByKey<List>,
    { key, isUpdate }: PageParams<Args>,
    change: (list: List) => Partial<List>,
  ): ByKey<List> {
    const list = entryOf(lists, key);
    if (!list || (isUpdate && !list.isUpdating)) return lists;
    const end = isUpdate ? { isUpdating: false } : { isFetching: false, loaded: true };
    return { ...lists, [key]: { ...list, ...end, ...change(list) } };
  }

  register<List>(name, {
    ...requestPage.on<ByKey<List>>({
      request(lists, { key, args, next, isUpdate }) {
        const list = entryOf(lists, key) ?? EMPTY_LIST;
        const progress = isUpdate ? undefined : { isFetching: true, failed: undefined };
        const atRequest = { results: list.results, extra: list.extra };
        const start = next ? undefined : { requestedAt: Date.now(), isUpdating: isUpdate, atRequest };
        return {
          ...(definition.maxLists ? latestOthers(lists, key, definition.maxLists - 1) : lists),
          [key]: { ...list, id: idOfList(key), args, ...progress, ...start },
        };
      },
      success: (lists, params, page) =>
        settle(lists, params, (list) => {
          if (!params.next) return withFirstPage(list, page, params.isUpdate);
          // A newer first page has replaced the list, which now continues elsewhere.
          if (list.next && list.next !== params.next) return {};
          return {
            results: [...list.results, ...dropRepeats(list.results, page.rows, rowId)],
            pageCount: list.pageCount + 1,
            // A page that leads to itself is the last.
            next: page.next === params.next ? null : page.next,
            total: page.total ?? list.total,
          };
        }),
      failure: (lists, params, { message: reason }) =>
        settle(lists, params, () =>
          params.isUpdate ? { requestedAt: undefined } : { failed: params.next ? 'next' : 'first', reason },
        ),
    }),
    ...resetList.on<ByKey<List>>((lists, { key }) => {
      const { [key]: removed, ...rest } = lists;
      return removed ? rest : lists;
    }),
    ...showNewerRows.on<ByKey<List>>((lists, id) =>
      mapValues(lists, (list) => (list.id === id ? withNewerRows(list) : list)),
    ),
  });

  const select = ({ paginator }: PagedListsRootState, ...args: Args): PagedListState<Row, Extra> =>
    (entryOf(listsOf(paginator, name), keyOf(...args)) as List | undefined) ?? EMPTY_LIST;

  const pageAt = (url: string, isFirst: boolean, ...args: Args) =>
    fetchPage({ key: keyOf(...args), args, [isFirst ? 'first' : 'next']: url });

  function get([loadMore, reset]: ListFlags, ...args: Args): ListThunk {
    const firstPage = url(...args);
    const createRequest = (url: string) => pageAt(url, url === firstPage, ...args);
    const request = getInfiniteListDispatchAction(
      firstPage,
      createRequest,
      name,
      keyOf(...args),
      reset,
    )(loadMore);
    if (loadMore) return request;
    return (dispatch, getState, screenKey) => {
      const running = request(dispatch, getState, screenKey);
      const list = entryOf(listsOf(getState().paginator, name), keyOf(...args)) as List | undefined;
      const isOld = isOutdated(list?.requestedAt);
      if (!running && isOld) update(...args)(dispatch, getState, screenKey);
      return running;
    };
  }

  const update =
    (...args: Args): ListThunk =>
    (dispatch, getState, screenKey) => {
      const { isFetching, pageCount, results } = select(getState(), ...args);
      if (isFetching) return null;
      const isUpdate = pageCount > 0;
      const rowCount = definition.updatesAllRows ? results.length : 0;
      const request = fetchPage({ key: keyOf(...args), args, isUpdate }, rowCount);
      return dispatch({ ...request, screenKey, ...(isUpdate && { hideGloabalErrorToast: true }) });
    };

  const firstPageOf = (args: Args) => fetchPage({ key: keyOf(...args), args });

  const list: PagedList<Args, Row, Extra> = {
    load: (...args) => get([], ...args),
    loadMore: (...args) => get([true], ...args),
    update,
    refresh:
      (...args) =>
      (dispatch, _getState, screenKey) =>
        dispatch({ ...firstPageOf(args), screenKey }),
    get,
    pageAt,
    expect: (...args) => stepOf(firstPageOf(args), 0),
    receive: (response, ...args) => ({ ...stepOf(firstPageOf(args), 1), result: response }),
    reset: (...args) => resetList({ key: keyOf(...args), args }),
    select,
    on: ({ reset, ...handlers }) => ({ ...requestPage.on(handlers), ...(reset && resetList.on(reset)) }),
    updateOn(handlers) {
      for (const [type, handler] of Object.entries(handlers)) {
        register<List>(name, {
          [type]: (lists, action) => mapValues(lists, (each) => handler(each, action)),
        });
      }
      return list;
    },
  };
  return list;
}

/** One of the actions that a request is dispatched as, without sending it. */
function stepOf({ types, promise: _promise, ...fields }: RequestAction, step: 0 | 1): PlainAction {
  return { ...fields, type: types[step] };
}

/**
 * Makes the thunk that loads a list: its first page once, and the next one with `loadMore`. It returns the
 * request's promise, or null when there is nothing to fetch.
 */
export function getInfiniteListDispatchAction(
  firstPage: string,
  createAction: (url: string) => RequestAction,
  name: string,
  listKey: string,
  fromStart = false,
) {
  return (loadMore = false): ListThunk =>
    (dispatch, getState, screenKey) => {
      const list = entryOf(listsOf(getState().paginator, name), listKey) as
        | PagedListState<unknown>
        | undefined;
      const { pageCount, isFetching, next } = list ?? EMPTY_LIST;
      const hasPage = pageCount > 0;
      const isWaiting = isFetching && !fromStart;
      const url = fromStart || next === undefined ? firstPage : next;
      if ((hasPage && !loadMore) || isWaiting || !url) return null;
      return dispatch({ ...createAction(url), screenKey });
    };
}

function latestOthers<Value>(map: ByKey<Value>, key: string, count: number): ByKey<Value> {
  const others = Object.entries(map).filter(([other]) => other !== key);
  return Object.fromEntries(others.slice(Math.max(0, others.length - count)));
}

function mapValues<Value>(map: ByKey<Value>, change: (value: Value) => Value): ByKey<Value> {
  let next = map;
  for (const [key, value] of Object.entries(map)) {
    const changed = value && change(value);
    if (changed !== value) next = { ...next, [key]: changed };
  }
  return next;
}

/** Maps a list's rows; undefined removes a row. Returns the same list if no row changed. */
export function mapRows<List extends { readonly results: readonly unknown[] }>(
  list: List,
  change: (row: List['results'][number]) => List['results'][number] | undefined,
): List {
  const rows = list.results.map((row) => change(row));
  if (rows.every((row, index) => row === list.results[index])) return list;
  return { ...list, results: rows.filter((row) => row !== undefined) };
}

/** Puts back a row whose removal failed, unless a refresh has brought it back. */
export function restoreRow<
  Row extends { readonly uid: unknown },
  List extends { readonly results: readonly Row[] },
>(list: List, row: Row | undefined, index: number): List {
  const { results } = list;
  if (!row || results.some(({ uid }) => uid === row.uid)) return list;
  return { ...list, results: [...results.slice(0, index), row, ...results.slice(index)] };
}
