import type { RequestClient } from '@kovani/app/services/apiTypes';
import { isRecord } from '@kovani/platform/read';
import type { Flag } from './marks';
import type { RequestAction } from './requestAction';

/**
 * An optimistic update. `value` on the request's actions is the value to show: the new one at first, the last
 * confirmed one after a failure.
 */
export interface OptimisticUpdate {
  readonly types: RequestAction['types'];
  /** Identifies what is changed. Requests for the same flag, or of the same type, are tracked together. */
  readonly subject: string;
  readonly previous: unknown;
  /** The subject's flag that changes, wherever the subject is shown. */
  readonly flag?: Flag;
  /** Requests with the same queue are sent one at a time, for subjects that limit each other. */
  readonly queue?: string;
}

export const isOptimisticUpdate = (value: unknown): value is OptimisticUpdate =>
  isRecord(value) && typeof value.subject === 'string' && Array.isArray(value.types);

export const subjectKeyOf = ({ types: [request], subject, flag }: OptimisticUpdate) =>
  `${flag ?? request} ${subject}`;

export const withOptimisticUpdate = <Request extends RequestAction>(
  request: Request,
  change: Omit<OptimisticUpdate, 'types'>,
): Request & { readonly optimisticUpdate: OptimisticUpdate } => {
  const optimisticUpdate = { ...change, types: request.types };
  return {
    ...request,
    promise: (client: RequestClient) =>
      enqueue(change.queue ?? subjectKeyOf(optimisticUpdate), () => request.promise(client)),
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
