import { PASSING_STATUSES } from '@kovani/app/services/handleRequest';
import { failureReason } from '@kovani/app/utils/failureTexts';
import { readOptionalNumber, readRecord } from '@kovani/platform/read';
import type { RequestFailure } from './defineRequest';
import type { Thunk, TypedRequestAction } from './requestAction';

export type Outcome<Data = unknown> =
  | {
      readonly data: Data;
      /** As it came from the server. */
      readonly result?: unknown;
      readonly failure?: undefined;
    }
  | { readonly data?: undefined; readonly failure: Pick<RequestFailure, 'message' | 'status'> };

/** Whether the server turned a request down for good. */
export const isRefusal = (status = 0) => status >= 400 && status < 500 && !PASSING_STATUSES.includes(status);

/** Whether the request failed without the server turning it down. */
export const isUnknown = (failure: Outcome['failure']) => failure !== undefined && !isRefusal(failure.status);

/**
 * Wraps an action creator so that its dispatched request resolves to the data or to the failure. For callers that
 * distinguish refusals from lost connections and show their own messages.
 */
export const withOutcome =
  <Args extends readonly unknown[], Data>(create: (...args: Args) => TypedRequestAction<Data>) =>
  (...args: Args): Thunk<Promise<Outcome<Data>>> =>
  async (dispatch, _getState, screenKey) => {
    const request = create(...args);
    let error: unknown = {};
    const onFailure = (reason: unknown) => {
      error = reason;
    };
    const response = await dispatch({ ...request, onFailure, screenKey, hideGloabalErrorToast: true });
    if (response) return { data: response.data, result: response.result };
    const status = readOptionalNumber(readRecord(error).status);
    return { failure: { message: failureReason(error, request.failureText), status } };
  };
