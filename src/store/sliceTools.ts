import { failureReason } from '@kovani/app/utils/failureTexts';
import { isRecord, readRecord, readRecords, readText, type UnknownRecord } from '@kovani/platform/read';
import type { ListTypes, PaginatedListState, UpdateList } from './lists/paginatedLists';
import type { PlainAction, RequestAction } from './requestAction';

/** Request, success and failure, and the failure again for a 401 response. */
export type RequestFamily = readonly [
  request: string,
  success: string,
  failure: string,
  unauthorised: string,
];

/** The types of one request: "user/ME", "user/ME_SUCCESS" and "user/ME_FAIL". New code uses `defineRequest`. */
export const requestFamily = (type: string, outcome = type): RequestFamily => [
  type,
  `${outcome}_SUCCESS`,
  `${outcome}_FAIL`,
  `${outcome}_FAIL`,
];

/** The types of a slice's requests, by name. */
export function requestFamilies<Name extends string>(
  prefix: string,
  names: readonly Name[],
): Readonly<Record<Name, RequestFamily>> {
  const families = names.map((name) => [name, requestFamily(`${prefix}/${name}`)]);
  // `Object.fromEntries` loses the key type.
  return Object.fromEntries(families) as Record<Name, RequestFamily>;
}

export const requestOf = ([request]: RequestFamily) => request;
export const successOf = ([, success]: RequestFamily) => success;
export const failureOf = ([, , failure]: RequestFamily) => failure;

/** A request's types in the form that a `ListFamily` takes. */
export const listTypes = ([request, success, failure]: RequestFamily, reset?: string): ListTypes => [
  request,
  success,
  failure,
  reset,
];

type Fields = Readonly<Record<string, unknown>>;

/** An untyped GET request; `fields` are copied onto each resulting action. */
export const getRequest = (types: RequestFamily, address: string, fields: Fields = {}): RequestAction => ({
  ...fields,
  types,
  promise: (client) => client.get(address),
});

/** An untyped POST request. */
export const postRequest = (
  types: RequestFamily,
  address: string,
  data: unknown,
  fields: Fields = {},
): RequestAction => ({ ...fields, types, promise: (client) => client.post(address, { data }) });

export type Handler<State> = (state: State, action: PlainAction) => State;
export type Handlers<State> = Readonly<Record<string, Handler<State>>>;

const NO_ACTION: PlainAction = { type: '' };

/** A reducer that looks its handler up by action type, so that other actions cost nothing. */
export function reducerOf<State>(initialState: State, handlers: Handlers<State>) {
  return (state: State = initialState, action: PlainAction = NO_ACTION): State =>
    Object.hasOwn(handlers, action.type) ? (handlers[action.type]?.(state, action) ?? state) : state;
}

/** The message to show for a failure action. */
export const failureText = ({ error }: PlainAction) => failureReason(error);

/** Maps a list's raw rows; undefined removes a row. Returns the same list if no row changed. */
export function changeRows(
  list: PaginatedListState,
  change: (row: UnknownRecord) => UnknownRecord | undefined,
): PaginatedListState {
  const changed = new Map<unknown, UnknownRecord | undefined>();
  for (const row of list.results.filter(isRecord)) {
    const next = change(row);
    if (next !== row) changed.set(row, next);
  }
  if (changed.size === 0) return list;
  const apply = (rows: readonly unknown[]) =>
    rows.flatMap((row) => (changed.has(row) ? (changed.get(row) ?? []) : [row]));
  return {
    ...list,
    results: apply(list.results),
    resultsPage: list.resultsPage.map((page) => ({ ...page, results: apply(page.results) })),
  };
}

export type ChangeRow = (row: UnknownRecord, action: PlainAction) => UnknownRecord | undefined;

/** A list's `updateReducer`, from the change that each action type makes to a row. */
export const updateRows =
  (changes: Readonly<Record<string, ChangeRow>>): UpdateList =>
  (list, action) => {
    const change = changes[action.type];
    return change ? changeRows(list, (row) => change(row, action)) : list;
  };

/** Updates the record at `row[name]`. Returns the same row if it is unchanged or not a record. */
export function changeInside(
  row: UnknownRecord,
  name: string,
  change: (record: UnknownRecord) => UnknownRecord,
): UnknownRecord {
  const current = row[name];
  if (!isRecord(current)) return row;
  const record = change(current);
  return record === current ? row : { ...row, [name]: record };
}

/** The rows of a response that is either an array or has `results`. */
export const rowsOf = (response: unknown) =>
  readRecords(Array.isArray(response) ? response : readRecord(response).results);

export type ByKey<Value> = Readonly<Record<string, Value | undefined>>;

/** Sets an entry; undefined clears it. */
export const withEntry = <Value>(
  map: ByKey<Value>,
  key: unknown,
  value: Value | undefined,
): ByKey<Value> => ({
  ...map,
  [readText(key)]: value,
});

/** Reads own properties only: keys come from links and servers, and could be "constructor". */
export const entryOf = <Value>(map: ByKey<Value>, key: string): Value | undefined =>
  Object.hasOwn(map, key) ? map[key] : undefined;
