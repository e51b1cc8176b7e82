import type { PlainAction } from '../../requestAction';
import { type ByKey, type Handler, withEntry } from '../../sliceTools';
import type { ZelraState } from './state';

/** Puts into one field what the action makes of its earlier value. */
export const keep =
  <Name extends keyof ZelraState>(
    field: Name,
    next: (action: PlainAction, held: ZelraState[Name]) => ZelraState[Name],
  ): Handler<ZelraState> =>
  (state, action) => {
    const value = next(action, state[field]);
    return value === state[field] ? state : { ...state, [field]: value };
  };

/** Keeps the answer under the uid that was asked for. */
export const byUid =
  <Value>(read: (answer: unknown) => Value) =>
  ({ uid, result }: PlainAction, held: ByKey<Value>) =>
    withEntry(held, uid, read(result));
