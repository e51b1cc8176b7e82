import type { PlainAction } from '../requestAction';

export const NOT_FOUND = 'error/NOTFOUND';
export const SERVER_ERROR = 'error/SERVERERROR';
export const RAISE_ERROR = 'error/RAISE_ERROR';
export const RAISE_SUCCESS = 'error/RAISE_SUCCESS';
export const CLEAR_ERROR = 'error/CLEAR_ERROR';
export const SUCCESS_404 = 'error/SUCCESS404';

export const raiseError = (error: unknown) => ({ type: RAISE_ERROR, error });
export const raiseSuccess = (message: string) => ({ type: RAISE_SUCCESS, message });
export const clearError = () => ({ type: CLEAR_ERROR });

interface GlobalMessage {
  readonly message: unknown;
  readonly type?: 'success';
  readonly status_code?: unknown;
  readonly next?: unknown;
  /** Something couldn't be loaded. */
  readonly isRead?: unknown;
}

export interface ErrorState {
  readonly api_error: GlobalMessage | null;
}

const initialState: ErrorState = { api_error: null };

/** Holds the global message shown above every screen. */
export function errorReducer(state: ErrorState = initialState, action: PlainAction): ErrorState {
  switch (action.type) {
    case NOT_FOUND:
    case SERVER_ERROR:
      return {
        api_error: {
          status_code: action.status_code,
          next: action.next,
          message: action.message,
          isRead: action.isRead,
        },
      };
    case RAISE_ERROR:
      return { api_error: { message: action.error, isRead: action.isRead } };
    case RAISE_SUCCESS:
      return { api_error: { message: action.message, type: 'success' } };
    case CLEAR_ERROR:
    case SUCCESS_404:
      return initialState;
    default:
      return state;
  }
}
