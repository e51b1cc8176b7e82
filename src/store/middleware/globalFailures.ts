import type { HttpMethod } from '@kovani/app/services/apiTypes';
import { readOptionalText, readRecord } from '@kovani/platform/read';
import type { PlainAction } from '../requestAction';
import { NOT_FOUND, RAISE_ERROR, SERVER_ERROR } from '../slices/error';
import { CONNECTION_FAILURE, DEFAULT_FAILURE } from '../sliceTools';

export const UNAUTHORIZED_TEXT = 'Unauthorized access';

const NOT_FOUND_TEXT = "Looks like you're looking for something that doesn't exist.";

/** Raises the message for a failed request; undefined if the learner is told in another way. */
export function globalFailure(error: unknown, method?: HttpMethod): PlainAction | undefined {
  const { status, message } = readRecord(error);
  const reason = readOptionalText(message);
  // A view that shows why nothing was loaded takes this message over.
  const isRead = method === 'get';
  switch (status) {
    case 403:
      return { type: NOT_FOUND, next: '/404', message: (method && reason) ?? NOT_FOUND_TEXT, isRead };
    case 404:
      return { type: NOT_FOUND, next: '/404', message: NOT_FOUND_TEXT, isRead };
    case 500:
    case 502:
    case 503:
    case 504:
      return { type: SERVER_ERROR, next: '/error', message: DEFAULT_FAILURE, isRead };
    case undefined:
      // Offline, the screens say so themselves.
      return method && !isRead ? { type: RAISE_ERROR, error: CONNECTION_FAILURE } : undefined;
    default:
      return method && { type: RAISE_ERROR, error: reason ?? DEFAULT_FAILURE, isRead };
  }
}
