import { isRecord, readNumber, readOptionalNumber, readText } from '@kovani/platform/read';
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
  const answeredIds = new Map<string, number>();
  return (next) => (action) => {
    if (!isTypedStep(action)) return next(action);
    const { types, latestKey, answerKey, read } = action.typed;
    const [requestType, successType, failureType] = types;
    const { isRepeat, requestId } = action;
    const readResult = (result: unknown) =>
      read(result, readOptionalNumber(action.servedAt), isRepeat === true);
    const step = action.type === successType ? { ...action, data: readResult(action.result) } : action;
    // The query can hold what the learner typed. What the host has fetched comes without a URL.
    const [url] = readText(action.url).split('?');
    if (step !== action && url) checkFields(requestType, action.result, readResult, url);
    const isSuccess = action.type === successType;
    const key = `${requestType} ${latestKey}`;
    if (latestKey !== undefined) {
      // What is under way is newer than a repetition.
      if (action.type === requestType && !(isRepeat && newestIds.has(key))) newestIds.set(key, requestId);
      if (newestIds.get(key) !== requestId) return step;
    }
    if (answerKey !== undefined && isSuccess) {
      const id = readNumber(requestId);
      if (id < readNumber(answeredIds.get(answerKey))) return step;
      answeredIds.set(answerKey, id);
    }
    if (isRepeat && isSuccess) next({ ...action, type: requestType });
    const passed = isRepeat && !isSuccess ? step : next(step);
    // A subscriber may have sent a newer request meanwhile.
    const isSettled = isSuccess || action.type === failureType;
    if (isSettled && newestIds.get(key) === requestId) newestIds.delete(key);
    return passed;
  };
};
