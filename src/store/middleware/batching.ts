import { analyticsSender } from '@kovani/app/analytics/analyticsSender';
import { withParameters } from '@kovani/app/services/ApiClient';
import type { ApiResponse, RequestClient, RequestOptions } from '@kovani/app/services/apiTypes';
import { parseBody } from '@kovani/app/services/handleRequest';
import { API_SERVER, SKYRAIL_URL } from '@kovani/app/services/servers';
import { isRecord, readRecord } from '@kovani/platform/read';
import type { Middleware } from 'redux';
import { defineRequest } from '../defineRequest';
import {
  type Dispatchable,
  isExperimentAction,
  isRequestAction,
  type PlainAction,
  type RequestAction,
  type Thunk,
} from '../requestAction';
import { failureActions } from './globalFailures';

interface BatchEntry {
  readonly key: string;
  readonly method: string;
  readonly url: string;
}

const sendBatch = defineRequest('zelra/FETCH_EVENT_BATCH', {
  url: () => SKYRAIL_URL,
  body: (requests: readonly BatchEntry[]) => ({ requests }),
  // Its requests are then sent separately.
  confirm: 'unnecessary',
  changesNothing: true,
  quiet: true,
});
const [BATCH_REQUEST, BATCH_SUCCESS, BATCH_FAIL] = sendBatch.types;

/** A request inside a batch. */
interface BatchedRequest {
  readonly action: RequestAction;
  readonly method: 'GET';
  readonly url: string;
}

type BatchActionData = Readonly<Record<string, BatchedRequest>>;

/** Finds a request action's URL without sending it. */
function recordUrl(action: RequestAction): string {
  let url = '';
  const refuse = (): never => {
    throw new Error('Only GET requests can be batched');
  };
  const recorder: RequestClient = {
    get: (path: string, { params = {} }: RequestOptions = {}) => {
      url = withParameters(path, params);
      return new Promise<ApiResponse>(() => undefined);
    },
    post: refuse,
    put: refuse,
    patch: refuse,
    del: refuse,
  };
  action.promise(recorder);
  return url;
}

/** The request that a list's thunk would send for its first page. */
const firstRequestOf = (thunk: Thunk<unknown, never>) =>
  // Run the thunk against empty lists, with a dispatch that just returns the action.
  thunk(((action: unknown) => action) as never, (() => ({ paginator: {} })) as never);

/** Combines several GET requests into one; the middleware below splits the response. */
export function fetchActionForSkyrail(actions: readonly Dispatchable[]): RequestAction {
  const batched: Record<string, BatchedRequest> = {};
  let repeats = 0;
  for (const item of actions) {
    const action = typeof item === 'function' ? firstRequestOf(item) : item;
    if (!isRequestAction(action) || isExperimentAction(action)) continue;
    const [type] = action.types;
    if (type in batched) repeats += 1;
    const key = type in batched ? `${type}_${repeats}` : type;
    batched[key] = { action, method: 'GET', url: recordUrl(action) };
  }
  const batch = Object.entries(batched).map(([key, { method, url }]) => ({
    key,
    method,
    url: url.startsWith('http') ? url : `/${url}`,
  }));
  return { ...sendBatch(batch), batchActionData: batched };
}

/** Expands a batch's request, success and failure actions into those of its requests. */
export const batchesSkyrailMiddleware: Middleware = () => (next) => (action) => {
  if (!isBatchStep(action)) return next(action);
  const passed = action.type === BATCH_SUCCESS ? action : next(action);
  const { requestId, screenKey } = action;
  for (const [key, request] of Object.entries(action.batchActionData)) {
    const { promise: _promise, types: _types, onFailure, ...fields } = request.action;
    for (const step of stepsOf(request, key, action)) {
      next({ ...fields, screenKey, requestId, ...step });
      // After a failed batch, its requests are sent separately.
      if (action.type === BATCH_SUCCESS && step.type === request.action.types[2]) onFailure?.(step.error);
    }
  }
  return passed;
};

const isBatchStep = (
  action: unknown,
): action is PlainAction & { readonly batchActionData: BatchActionData } =>
  isRecord(action) &&
  isRecord(action.batchActionData) &&
  (action.type === BATCH_REQUEST || action.type === BATCH_SUCCESS || action.type === BATCH_FAIL);

/** The actions that this request would have produced outside a batch. */
function stepsOf({ action, url }: BatchedRequest, key: string, batch: PlainAction): readonly PlainAction[] {
  const [requestType, successType, failureType] = action.types;
  if (batch.type === BATCH_REQUEST) return [{ type: requestType }];
  const response = readRecord(batch.result)[key];
  if (batch.type === BATCH_FAIL || !isRecord(response)) {
    return [{ type: failureType, error: batch.error ?? {} }];
  }
  const { StatusCode: status } = response;
  const body = parseBody(response.ResponseBody);
  if (status === 200) {
    const fullUrl = url.startsWith('http') ? url : `${API_SERVER}/${url}`;
    const { sentAt, servedAt } = batch;
    return [{ type: successType, result: body, url: fullUrl, method: 'get', sentAt, servedAt }];
  }
  const error = { statusCode: status, ...readRecord(body), status };
  if (Number(status) >= 500) {
    analyticsSender.sendKv({ name: 'Android Debug', 'Event Name': 'Skyrail API Error 500', Payload: url });
  }
  return failureActions(action, error).map((step) => ({
    message: readRecord(body).message,
    status_code: status,
    ...step,
  }));
}
