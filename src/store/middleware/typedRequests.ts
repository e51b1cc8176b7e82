import { isRecord, readOptionalNumber, readText } from '@kovani/platform/read';
import { checkFields } from '@kovani/platform/requiredFields';
import type { Middleware } from 'redux';
import { isPlainAction, type PlainAction, type TypedRequestAction } from '../requestAction';

const isTypedStep = (action: unknown): action is PlainAction & Pick<TypedRequestAction<unknown>, 'typed'> =>
  isPlainAction(action) && isRecord(action.typed);

/**
 * Parses the responses of `defineRequest` requests and keeps superseded outcomes from the reducers; the caller
 * still gets its own response. Must come after `eventStoreMiddleware`, whose data keys the models read.
 */
export const typedRequestMiddleware: Middleware = () => {
  const newestIds = new Map<string, unknown>();
  return (next) => (action) => {
    if (!isTypedStep(action)) return next(action);
    const { types, latestKey, read } = action.typed;
    const [requestType, successType, failureType] = types;
    const readResult = (result: unknown) => read(result, readOptionalNumber(action.servedAt));
    const step = action.type === successType ? { ...action, data: readResult(action.result) } : action;
    // The query can hold what the learner typed. What the host has fetched comes without a URL.
    const [url] = readText(action.url).split('?');
    if (step !== action && url) checkFields(requestType, action.result, readResult, url);
    if (latestKey === undefined) return next(step);
    const key = `${requestType} ${latestKey}`;
    if (action.type === requestType) newestIds.set(key, action.requestId);
    if (newestIds.get(key) !== action.requestId) return step;
    const passed = next(step);
    // A subscriber may have sent a newer request meanwhile.
    const isSettled = action.type === successType || action.type === failureType;
    if (isSettled && newestIds.get(key) === action.requestId) newestIds.delete(key);
    return passed;
  };
};
