import {
  isRecord,
  readOptionalText,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import type { ListTypes, PaginatedListState } from './lists/paginatedLists';
import type { PlainAction, RequestAction } from './requestAction';

/** Request, success and failure, and the failure once more for an unauthorised answer. */
export type RequestFamily = readonly [
  request: string,
  success: string,
  failure: string,
  unauthorised: string,
];

/** The types of one request: "user/ME", "user/ME_SUCCESS" and "user/ME_FAIL". */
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
  // Every name has its entry; only the library's type of `fromEntries` forgets the names.
  return Object.fromEntries(families) as Record<Name, RequestFamily>;
}

export const requestOf = ([request]: RequestFamily) => request;
export const successOf = ([, success]: RequestFamily) => success;
export const failureOf = ([, , failure]: RequestFamily) => failure;

/** A request's types as those of a family of paginated lists. */
export const listTypes = ([request, success, failure]: RequestFamily, reset?: string): ListTypes => [
  request,
  success,
  failure,
  reset,
];

type Fields = Readonly<Record<string, unknown>>;

/** A request action that reads an address; the fields come back on each resulting action. */
export const getRequest = (types: RequestFamily, address: string, fields: Fields = {}): RequestAction => ({
  ...fields,
  types,
  promise: (client) => client.get(address),
});

/** A request action that sends data to an address. */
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

export const DEFAULT_FAILURE = 'Something went wrong. Please try again later.';

/** What a failure action tells the learner. */
export function failureText(action: PlainAction): string {
  const error = readRecord(action.error);
  return readOptionalText(error.message) ?? readOptionalText(error.detail) ?? DEFAULT_FAILURE;
}

/**
 * The list with its rows changed where `change` gives another row, and without those for which it gives
 * nothing; the same list when all stay.
 */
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

/** A row whose record under this name is changed; the same row when the record stays or is none. */
export function changeInside(
  row: UnknownRecord,
  name: string,
  change: (record: UnknownRecord) => UnknownRecord,
): UnknownRecord {
  const held = row[name];
  if (!isRecord(held)) return row;
  const record = change(held);
  return record === held ? row : { ...row, [name]: record };
}

/** The rows of an answer: some answers are the list itself, others hold it as their `results`. */
export const rowsOf = (answer: unknown) =>
  readRecords(Array.isArray(answer) ? answer : readRecord(answer).results);

export type ByKey<Value> = Readonly<Record<string, Value | undefined>>;

/** The map with this entry; nothing as value takes the entry away. */
export const withEntry = <Value>(
  map: ByKey<Value>,
  key: unknown,
  value: Value | undefined,
): ByKey<Value> => ({
  ...map,
  [readText(key)]: value,
});

/** A map's own entry; keys come from links and servers, so an inherited name such as "constructor" counts as none. */
export const entryOf = <Value>(map: ByKey<Value>, key: string): Value | undefined =>
  Object.hasOwn(map, key) ? map[key] : undefined;
