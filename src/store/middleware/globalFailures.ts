import { failureReason, UNAUTHORIZED_TEXT } from '@kovani/app/utils/failureTexts';
import { readRecord } from '@kovani/platform/read';
import type { PlainAction, RequestAction } from '../requestAction';
import { NOT_FOUND, RAISE_ERROR, SERVER_ERROR } from '../slices/error';

/** Raises the message that tells the learner why a request failed. */
function globalMessage({ failureText }: RequestAction, error: unknown): PlainAction {
  const { status: status_code } = readRecord(error);
  const message = failureReason(error, failureText);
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
      return { type: RAISE_ERROR, error: message };
  }
}

/** The actions for a failed request: the global message, unless the request is quiet, then its own failure. */
export function failureActions(action: RequestAction, error: unknown): readonly PlainAction[] {
  const [, , failureType, unauthorisedType = failureType] = action.types;
  if (action.hideGloabalErrorToast) return [{ type: failureType, error }];
  const isUnauthorised = readRecord(error).status === 401;
  return [
    globalMessage(action, error),
    isUnauthorised
      ? { type: unauthorisedType, error, nextAction: action, message: UNAUTHORIZED_TEXT }
      : { type: failureType, error },
  ];
}
