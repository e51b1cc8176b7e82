import type { PlainAction } from '../requestAction';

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
  /** The request that failed, and the screen that sent it. */
  readonly requestId?: unknown;
  readonly screenKey?: unknown;
}

export interface ErrorState {
  readonly api_error: GlobalMessage | null;
  readonly notice?: Notice;
}

const initialState: ErrorState = { api_error: null };

/** Holds the global message shown above every screen. */
export function errorReducer(state: ErrorState = initialState, action: PlainAction): ErrorState {
  if (isSetNotice(action)) return { ...state, notice: action.notice };
  const { requestId, screenKey } = action;
  switch (action.type) {
    case NOT_FOUND:
    case SERVER_ERROR: {
      const { status_code, next, message } = action;
      return { ...state, api_error: { status_code, next, message, requestId, screenKey } };
    }
    case RAISE_ERROR:
      return { ...state, api_error: { message: action.error, requestId, screenKey } };
    case RAISE_SUCCESS:
      return { ...state, api_error: { message: action.message, type: 'success' } };
    case CLEAR_ERROR:
    case SUCCESS_404:
      return { ...state, api_error: null };
    default:
      return state;
  }
}
