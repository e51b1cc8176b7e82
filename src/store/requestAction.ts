import type { ApiAnswer, RequestClient } from '@kovani/app/services/apiTypes';
import { isRecord } from '@kovani/platform/read';

export interface PlainAction {
  readonly type: string;
  readonly [field: string]: unknown;
}

export const isPlainAction = (value: unknown): value is PlainAction =>
  isRecord(value) && typeof value.type === 'string';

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

/** Asks the host app, not a server, for the learner's variation of an experiment. */
export interface ExperimentAction {
  readonly types: RequestTypes;
  readonly promise: (variation: Promise<unknown>) => Promise<unknown>;
  readonly optimizely_ab: true;
  readonly experiment_key: string;
  readonly [field: string]: unknown;
}

/** Whether a dispatched value asks a server or the host, as against telling what happened. */
export const isRequestAction = (value: unknown): value is RequestAction | ExperimentAction =>
  isRecord(value) && typeof value.promise === 'function' && Array.isArray(value.types);

export const isExperimentAction = (action: RequestAction | ExperimentAction): action is ExperimentAction =>
  Boolean(action.optimizely_ab);

export interface SuccessAction extends PlainAction {
  readonly result: unknown;
}

export type Thunk<Result = unknown, State = unknown> = (
  dispatch: Dispatch,
  getState: () => State,
  screenKey?: string,
) => Result;

export type Dispatchable = PlainAction | RequestAction | ExperimentAction | Thunk<unknown, never>;

/** A dispatched request gives its success action, or nothing after any failure; it never rejects. */
export interface Dispatch {
  (action: RequestAction | ExperimentAction): Promise<SuccessAction | undefined>;
  <Result, State>(thunk: Thunk<Result, State>): Result;
  (action: PlainAction): PlainAction;
  (made: Dispatchable): unknown;
}
