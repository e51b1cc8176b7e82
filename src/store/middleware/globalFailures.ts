import { failureReason, UNAUTHORIZED_TEXT } from '@kovani/app/utils/failureTexts';
import { readRecord } from '@kovani/platform/read';
import { isTypedRequest, type PlainAction, type RequestAction } from '../requestAction';
import { NOT_FOUND, RAISE_ERROR, SERVER_ERROR } from '../slices/error';

/** Raises the message that tells the learner why a request failed. */
function globalMessage(action: RequestAction, error: unknown): PlainAction | undefined {
  const { status: status_code } = readRecord(error);
  const isTyped = isTypedRequest(action);
  const message = failureReason(error, isTyped ? action.typed.failureText : undefined);
  switch (status_code) {
    case 403:
    case 404:
      return { type: NOT_FOUND, error, status_code, next: '/404', message };
    case 500:
    case 502:
    case 503:
    case 504:
      return { type: SERVER_ERROR, error, status_code, next: '/error', message };
    default:
      return isTyped || status_code === 429 ? { type: RAISE_ERROR, error: message } : undefined;
  }
}

/** The actions for a failed request: the global message, unless the request is quiet, then its own failure. */
export function failureActions(action: RequestAction, error: unknown): readonly PlainAction[] {
  const [, , failureType, unauthorisedType = failureType] = action.types;
  if (action.hideGloabalErrorToast) return [{ type: failureType, error }];
  const message = globalMessage(action, error);
  const failure = { type: failureType, error, isErrorShown: message !== undefined };
  const isUnauthorised = readRecord(error).status === 401;
  return [
    ...(message ? [message] : []),
    isUnauthorised
      ? { ...failure, type: unauthorisedType, nextAction: action, message: UNAUTHORIZED_TEXT }
      : failure,
  ];
}
