import { fetchActionForSkyrail } from './middleware/batching';
import type { RequestAction, Thunk } from './requestAction';
import { selectUser, type UserRootState } from './slices/user';
import { withScreenKey } from './storeHelpers';

/** A screen's initial requests, not yet dispatched. */
type FirstRequests = readonly (RequestAction | Thunk<unknown, never>)[];

/** Sends each request separately and resolves when all have settled. */
export const resolveNormalApi =
  (requests: FirstRequests): Thunk<Promise<void>> =>
  async (dispatch, _getState, screenKey) => {
    await Promise.all(requests.map((request) => dispatch(withScreenKey(request, screenKey))));
  };

/** Sends batches of at most `threshold` requests. If a batch fails, its requests are retried separately. */
export const resolveSkyrail =
  (requests: FirstRequests, threshold: number): Thunk<Promise<void>> =>
  async (dispatch, getState, screenKey) => {
    const size = Math.max(1, threshold);
    const count = Math.ceil(requests.length / size);
    const batches = Array.from({ length: count }, (_, index) =>
      requests.slice(index * size, (index + 1) * size),
    );
    await Promise.all(
      batches.map(async (batch) => {
        const request = fetchActionForSkyrail(batch.map((each) => withScreenKey(each, screenKey)));
        const response = await dispatch({ ...request, screenKey });
        if (!response) await resolveNormalApi(batch)(dispatch, getState, screenKey);
      }),
    );
  };

/** Batches the requests if the learner's profile enables batching. */
export const resolveFirstRequests =
  (requests: FirstRequests): Thunk<Promise<void>, UserRootState> =>
  (dispatch, getState, screenKey) => {
    const threshold = selectUser(getState())?.skyrailThreshold ?? 0;
    const resolve = threshold > 1 ? resolveSkyrail(requests, threshold) : resolveNormalApi(requests);
    return resolve(dispatch, getState, screenKey);
  };
