import type { PlainAction } from '../../requestAction';
import { type ByKey, type Handler, withEntry } from '../../sliceTools';
import type { ZelraState } from './state';

/** Creates a handler that updates one field from the action and the field's current value. */
export const updateField =
  <Name extends keyof ZelraState>(
    field: Name,
    next: (action: PlainAction, current: ZelraState[Name]) => ZelraState[Name],
  ): Handler<ZelraState> =>
  (state, action) => {
    const value = next(action, state[field]);
    return value === state[field] ? state : { ...state, [field]: value };
  };

/** Stores the response under the request's uid. */
export const byUid =
  <Value>(read: (body: unknown) => Value) =>
  ({ uid, result }: PlainAction, current: ByKey<Value>) =>
    withEntry(current, uid, read(result));
