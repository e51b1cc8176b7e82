import type { RequestClient } from '@kovani/app/services/apiTypes';
import { isRecord, readNumber, readRecord, type UnknownRecord } from '@kovani/platform/read';
import type { Middleware } from 'redux';
import { type LearnerRootState, selectLearnerUid } from './learner';
import type { PaginatedListState } from './lists/paginatedLists';
import type { Flag } from './marks';
import { isPlainAction, type PlainAction, type RequestAction } from './requestAction';
import { raiseError } from './slices/error';
import { DEFAULT_FAILURE, type Handler, type Handlers, type RequestFamily } from './sliceTools';

/** Extra actions for lists that don't handle the request; each is dispatched with the changed field. */
export type Mark = PlainAction | readonly PlainAction[];

/**
 * An optimistic update. `field` on the request's actions carries the value to show: the new one at first, the
 * last confirmed one after a failure. Reducers just copy it, with `onEveryPhase`.
 */
interface OptimisticUpdate {
  readonly types: RequestAction['types'];
  /** Identifies what is changed. Requests of the same type and subject are tracked together. */
  readonly subject: string;
  readonly field: string;
  readonly before: unknown;
  /** The subject's flag that changes, wherever the subject is shown. */
  readonly flag?: Flag;
  readonly mark?: Mark;
  /** The feature itself says why the server refused. */
  readonly explainsRefusal?: boolean;
}

const isOptimisticUpdate = (value: unknown): value is OptimisticUpdate =>
  isRecord(value) && typeof value.subject === 'string' && Array.isArray(value.types);

const keyOf = ({ types: [request], subject }: Pick<OptimisticUpdate, 'types' | 'subject'>) =>
  `${request} ${subject}`;

export const withOptimisticUpdate = <Request extends RequestAction>(
  request: Request,
  change: Omit<OptimisticUpdate, 'types'>,
): Request & { readonly optimisticUpdate: OptimisticUpdate } => {
  const optimisticUpdate = { ...change, types: request.types };
  return {
    ...request,
    promise: (client: RequestClient) => enqueue(keyOf(optimisticUpdate), () => request.promise(client)),
    optimisticUpdate,
  };
};

const queueTails = new Map<string, Promise<unknown>>();

/** A request that one learner left stalled must not block the next learner's. */
export const resetRequestQueues = () => queueTails.clear();

/** Sends requests one at a time: on a weak network a later one could arrive first and be overwritten. */
function enqueue<Result>(key: string, send: () => Promise<Result>): Promise<Result> {
  const before = queueTails.get(key);
  const response = before ? before.then(send) : send();
  const settled = response.then(
    () => undefined,
    () => undefined,
  );
  queueTails.set(key, settled);
  settled.then(() => {
    if (queueTails.get(key) === settled) queueTails.delete(key);
  });
  return response;
}

/** One handler for the request, its success and its failure. */
export const onEveryPhase = <State>(
  [request, success, failure]: RequestFamily,
  handler: Handler<State>,
): Handlers<State> => ({ [request]: handler, [success]: handler, [failure]: handler });

/** The row that a request removes optimistically, and its index; spread into the request's fields. */
export function placeOf({ results }: PaginatedListState, isAbout: (row: UnknownRecord) => boolean) {
  const index = results.findIndex((row) => isRecord(row) && isAbout(row));
  return { removedRow: results[index], removedIndex: index };
}

/** Restores the removed row after the request failed. */
export function withRowBack(
  list: PaginatedListState,
  { removedRow, removedIndex }: PlainAction,
): PaginatedListState {
  if (!isRecord(removedRow)) return list;
  const index = readNumber(removedIndex);
  return { ...list, results: [...list.results.slice(0, index), removedRow, ...list.results.slice(index)] };
}

interface PendingChange {
  /** The last value that the server confirmed. */
  readonly confirmed: unknown;
  readonly wanted: unknown;
  /** Id of the request that sent `wanted`; undefined once it has failed. */
  readonly latest: unknown;
  /** When `latest` was sent. */
  readonly sentAt: number;
  readonly running: number;
}

const TOO_MANY_REQUESTS = 429;

/** Whether no other layer explains the rollback: the response was lost, or its status has no global message. */
function isUnexplained({ types: [, , failure], explainsRefusal }: OptimisticUpdate, action: PlainAction) {
  if (action.type !== failure || action.hideGloabalErrorToast || action.isErrorShown) return false;
  const { status } = readRecord(action.error);
  return status === undefined || (status !== TOO_MANY_REQUESTS && !explainsRefusal);
}

/** Works out the value to show while requests for one subject overlap or fail. */
export const undoMiddleware: Middleware<object, LearnerRootState> = ({ getState }) => {
  const open = new Map<string, PendingChange>();
  let learner = '';

  function track(change: OptimisticUpdate, action: PlainAction): { shown: unknown; time: number } {
    const [request, success] = change.types;
    const key = keyOf(change);
    const pending = open.get(key) ?? {
      confirmed: change.before,
      wanted: undefined,
      latest: undefined,
      sentAt: 0,
      running: 0,
    };
    const now = Date.now();
    const { requestId } = action;
    const value = action[change.field];
    const next =
      action.type === request
        ? { ...pending, wanted: value, latest: requestId, sentAt: now, running: pending.running + 1 }
        : {
            ...pending,
            confirmed: action.type === success ? value : pending.confirmed,
            latest: action.type !== success && pending.latest === requestId ? undefined : pending.latest,
            running: pending.running - 1,
          };
    if (next.running > 0) open.set(key, next);
    else open.delete(key);
    return {
      shown: next.latest === undefined ? next.confirmed : next.wanted,
      // A record that was requested after a failed change shows what the server holds.
      time: action.type === success ? now : next.sentAt,
    };
  }

  return (next) => (action) => {
    const change = isPlainAction(action) ? action.optimisticUpdate : undefined;
    if (!isPlainAction(action) || !isOptimisticUpdate(change) || !change.types.includes(action.type)) {
      return next(action);
    }
    const present = selectLearnerUid(getState());
    if (present !== learner) open.clear();
    learner = present;
    const { flag, subject: id } = change;
    const { shown, time } = track(change, action);
    const value = { [change.field]: shown, ...(flag && { mark: { flag, id, value: shown, time } }) };
    const needsMessage = isUnexplained(change, action);
    if (needsMessage) next(raiseError(DEFAULT_FAILURE));
    const passed = next({ ...action, ...value, ...(needsMessage && { isErrorShown: true }) });
    for (const mark of [change.mark ?? []].flat()) next({ ...mark, ...value });
    return passed;
  };
};
