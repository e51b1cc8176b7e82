import { failureReason } from '@kovani/app/utils/failureTexts';
import { readRecord, readRecords, readText, requireRecords } from '@kovani/platform/read';
import type { PlainAction } from './requestAction';

export type Handler<State> = (state: State, action: PlainAction) => State;
export type Handlers<State> = Readonly<Record<string, Handler<State>>>;

const NO_ACTION: PlainAction = { type: '' };

/** A reducer that looks its handler up by action type, so that other actions cost nothing. */
export function reducerOf<State>(initialState: State, handlers: Handlers<State>) {
  return (state: State = initialState, action: PlainAction = NO_ACTION): State => {
    const handle = Object.hasOwn(handlers, action.type) ? handlers[action.type] : undefined;
    return handle ? handle(state, action) : state;
  };
}

/** The message to show for a failure action. */
export const failureText = ({ error }: PlainAction) => failureReason(error);

/** The rows of a response that is either an array or has `results`. */
export const rowsOf = (response: unknown) =>
  readRecords(Array.isArray(response) ? response : readRecord(response).results);

/** The same for a response that was asked for its rows: the request fails without them. Null says that there are none. */
export const requireRows = (response: unknown) =>
  requireRecords(Array.isArray(response) || response === null ? response : readRecord(response).results);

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
