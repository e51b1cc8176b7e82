import { readOptionalText, readRecord, type UnknownRecord } from '@kovani/platform/read';

/** No response arrived. */
export const CONNECTION_FAILURE = 'Check your internet and try again';

/** Something is broken, here or on the server. */
export const DEFAULT_FAILURE = 'Something went wrong. Please try again later.';

export const NOT_FOUND_TEXT = "Looks like you're looking for something that doesn't exist.";
export const UNAUTHORIZED_TEXT = 'Unauthorized access';
/** The message of a write that `ApiClient` refuses in a read-only launch, and what the learner reads instead. */
export const READ_ONLY_MESSAGE = 'Client has readonly access only';
const READ_ONLY_TEXT = "This can't be changed here";
const RATE_LIMIT_TEXT = 'Rate limit exceeded, please try after some time!';

/** The server's reason for a refusal, unless our own text says more. */
function refusalOf(error: UnknownRecord): string | undefined {
  const { status = 0, message, detail } = error;
  if (message === READ_ONLY_MESSAGE) return READ_ONLY_TEXT;
  const isExplained = Number(status) < 500 && status !== 401 && status !== 404;
  return isExplained ? (readOptionalText(message) ?? readOptionalText(detail)) : undefined;
}

function generalText({ status }: UnknownRecord): string {
  switch (status) {
    case undefined:
      return CONNECTION_FAILURE;
    case 401:
      return UNAUTHORIZED_TEXT;
    case 403:
    case 404:
      return NOT_FOUND_TEXT;
    case 429:
      return RATE_LIMIT_TEXT;
    default:
      return DEFAULT_FAILURE;
  }
}

/**
 * Tells the learner why a request failed, from the `ApiFailure` or whatever else was thrown. `text` replaces our
 * general words where the server gave no reason.
 */
export function failureReason(error: unknown, text?: string): string {
  if (error instanceof Error) return text ?? DEFAULT_FAILURE;
  const failure = readRecord(error);
  return refusalOf(failure) ?? text ?? generalText(failure);
}
