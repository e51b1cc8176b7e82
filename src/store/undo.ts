import type { RequestClient } from '@kovani/app/services/apiTypes';
import { isRecord } from '@kovani/platform/read';
import type { Middleware } from 'redux';
import { type LearnerRootState, selectLearnerUid } from './learner';
import type { Flag } from './marks';
import { isPlainAction, type PlainAction, type RequestAction } from './requestAction';

/**
 * An optimistic update. `value` on the request's actions is the value to show: the new one at first, the last
 * confirmed one after a failure.
 */
interface OptimisticUpdate {
  readonly types: RequestAction['types'];
  /** Identifies what is changed. Requests for the same flag, or of the same type, are tracked together. */
  readonly subject: string;
  readonly previous: unknown;
  /** The subject's flag that changes, wherever the subject is shown. */
  readonly flag?: Flag;
}

const isOptimisticUpdate = (value: unknown): value is OptimisticUpdate =>
  isRecord(value) && typeof value.subject === 'string' && Array.isArray(value.types);

const keyOf = ({ types: [request], subject, flag }: OptimisticUpdate) => `${flag ?? request} ${subject}`;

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

/** Works out the value to show while requests for one subject overlap or fail. */
export const undoMiddleware: Middleware<object, LearnerRootState> = ({ getState }) => {
  const open = new Map<string, PendingChange>();
  let learner = '';

  function track(change: OptimisticUpdate, action: PlainAction): { shown: unknown; time: number } {
    const [request, success] = change.types;
    const key = keyOf(change);
    const pending = open.get(key) ?? {
      confirmed: change.previous,
      wanted: undefined,
      latest: undefined,
      sentAt: 0,
      running: 0,
    };
    const now = Date.now();
    const { requestId, value } = action;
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
      // Records that are requested meanwhile may not have the change yet. After a failure, later ones are right.
      time: next.running > 0 ? Number.POSITIVE_INFINITY : action.type === success ? now : next.sentAt,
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
    const { shown: value, time } = track(change, action);
    return next({ ...action, value, ...(flag && { mark: { flag, id, value, time } }) });
  };
};
