import { failureReason } from '@kovani/app/utils/failureTexts';
import { readNumber, readOptionalText, readRecord } from '@kovani/platform/read';
import type { PlainAction } from '../requestAction';
import { isRefusal } from '../withOutcome';

export const NOT_FOUND = 'error/NOTFOUND';
export const SERVER_ERROR = 'error/SERVERERROR';
export const RAISE_ERROR = 'error/RAISE_ERROR';
export const RAISE_SUCCESS = 'error/RAISE_SUCCESS';
export const CLEAR_ERROR = 'error/CLEAR_ERROR';
export const SET_NOTICE = 'error/SET_NOTICE';
export const SUCCESS_404 = 'error/SUCCESS404';

export const raiseError = (error: unknown) => ({ type: RAISE_ERROR, error });
export const raiseSuccess = (message: string) => ({ type: RAISE_SUCCESS, message });
export const clearError = () => ({ type: CLEAR_ERROR });
/** Without a notice, the present one goes. */
export const setNotice = (notice?: Notice) => ({ type: SET_NOTICE, notice });

const isSetNotice = (action: PlainAction): action is ReturnType<typeof setNotice> =>
  action.type === SET_NOTICE;

/** Shows until it is withdrawn, except during other messages. */
interface Notice {
  readonly message: string;
  readonly button: { readonly label: string; readonly action: PlainAction };
}

interface GlobalMessage {
  readonly message: unknown;
  readonly type?: 'success';
  readonly status_code?: unknown;
  readonly next?: unknown;
  /** The request that failed. */
  readonly requestId?: unknown;
}

interface Failure {
  readonly message: string;
  /** Of the screen that sent the request. */
  readonly screenKey: unknown;
  /** On the clock of `steadyNow`. */
  readonly failedAt: number;
  /** It had no global message. */
  readonly isQuiet: boolean;
}

export interface ErrorState {
  readonly api_error: GlobalMessage | null;
  readonly notice?: Notice;
  /** The latest failed requests, the newest first. */
  readonly failures: readonly Failure[];
}

const MAX_FAILURES = 20;

const initialState: ErrorState = { api_error: null, failures: [] };

/** Why a screen's requests have failed since then. Its quiet ones may have failed after the one that matters. */
export function failureSince(
  { failures }: ErrorState,
  screenKey: string | undefined,
  since = Number.NEGATIVE_INFINITY,
): string | undefined {
  const own = failures.filter((failure) => failure.screenKey === screenKey && failure.failedAt >= since);
  return (own.find(({ isQuiet }) => !isQuiet) ?? own[0])?.message;
}

function readFailure(action: PlainAction): Failure | undefined {
  const { error, screenKey, failedAt, hideGloabalErrorToast, failureText, canBeRefused } = action;
  if (failedAt === undefined) return undefined;
  if (canBeRefused && isRefusal(readNumber(readRecord(error).status))) return undefined;
  return {
    message: failureReason(error, readOptionalText(failureText)),
    screenKey,
    failedAt: readNumber(failedAt),
    isQuiet: Boolean(hideGloabalErrorToast),
  };
}

/** Holds the global message shown above every screen. */
export function errorReducer(state: ErrorState = initialState, action: PlainAction): ErrorState {
  if (isSetNotice(action)) return { ...state, notice: action.notice };
  const { requestId } = action;
  switch (action.type) {
    case NOT_FOUND:
    case SERVER_ERROR: {
      const { status_code, next, message } = action;
      return { ...state, api_error: { status_code, next, message, requestId } };
    }
    case RAISE_ERROR:
      return { ...state, api_error: { message: action.error, requestId } };
    case RAISE_SUCCESS:
      return { ...state, api_error: { message: action.message, type: 'success' } };
    case CLEAR_ERROR:
    case SUCCESS_404:
      return { ...state, api_error: null };
    default: {
      const failure = readFailure(action);
      return failure ? { ...state, failures: [failure, ...state.failures].slice(0, MAX_FAILURES) } : state;
    }
  }
}
