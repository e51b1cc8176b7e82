import type { Middleware } from 'redux';
import { getMarkTime } from '../marks';
import { isOptimisticUpdate, type OptimisticUpdate, subjectKeyOf } from '../optimisticUpdate';
import { isPlainAction, type PlainAction } from '../requestAction';
import { type LearnerRootState, selectLearnerUid } from '../slices/user/learner';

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
    const key = subjectKeyOf(change);
    const pending = open.get(key) ?? {
      confirmed: change.previous,
      wanted: undefined,
      latest: undefined,
      sentAt: 0,
      running: 0,
    };
    const now = getMarkTime();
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
