import type { ApiAnswer, ApiFailure, RequestClient } from '../services/apiTypes';

export interface PlainAction {
  readonly type: string;
  readonly [field: string]: unknown;
}

/** Request, success, failure and, where a feature treats it apart, unauthorised. */
export type RequestTypes = readonly [string, string, string, string?];

/** An action that asks a server; every other field is copied onto the actions that result. */
export interface RequestAction {
  readonly types: RequestTypes;
  readonly promise: (client: RequestClient) => Promise<ApiAnswer>;
  readonly screenKey?: string;
  /** The request's failure is the feature's own affair: no global message. */
  readonly hideGloabalErrorToast?: boolean;
  readonly [field: string]: unknown;
}

export interface SuccessAction extends PlainAction {
  readonly result: unknown;
}

export interface FailureAction extends PlainAction {
  readonly error: ApiFailure;
}

export type Thunk<Result = unknown, State = unknown> = (
  dispatch: Dispatch,
  getState: () => State,
  screenKey?: string,
) => Result;

/** A dispatched request gives its success action, or nothing after any failure; it never rejects. */
export interface Dispatch {
  (action: RequestAction): Promise<SuccessAction | undefined>;
  <Result, State>(thunk: Thunk<Result, State>): Result;
  (action: PlainAction): PlainAction;
}
