import type { ApiResponse, RequestClient } from '@kovani/app/services/apiTypes';
import { isRecord } from '@kovani/platform/read';

export interface PlainAction {
  readonly type: string;
  readonly [field: string]: unknown;
}

export const isPlainAction = (value: unknown): value is PlainAction =>
  isRecord(value) && typeof value.type === 'string';

/** Request, success, failure and, optionally, a separate type for a 401. */
type RequestTypes = readonly [string, string, string, string?];

type OnFailure = (error: unknown) => void;

/** A server request. Its other fields are copied onto the resulting actions. */
export interface RequestAction {
  readonly types: RequestTypes;
  readonly promise: (client: RequestClient) => Promise<ApiResponse>;
  readonly screenKey?: string;
  /** The feature handles the failure itself: no global error message. */
  readonly hideGloabalErrorToast?: boolean;
  /** A refusal is an answer that the feature expects, not a failure. */
  readonly canBeRefused?: boolean;
  /** Replaces the general message where the server gives no reason. */
  readonly failureText?: string;
  /** Called before the dispatched promise resolves to undefined. */
  readonly onFailure?: OnFailure;
  /** Its page tries again by itself: a failure isn't retried at once, and reducers see nothing of it before the answer. */
  readonly isRepeat?: boolean;
  readonly [field: string]: unknown;
}

/** A request made by `defineRequest`; its success action carries the parsed response as `data`. */
export interface TypedRequestAction<Data> extends RequestAction {
  readonly typed: {
    readonly types: RequestTypes;
    readonly read: (response: unknown, servedAt?: number, isRepeat?: boolean) => Data;
    /** A newer request of the same type and key supersedes this one. */
    readonly latestKey: string | undefined;
    /** Once a newer request with the same key has been answered, this one's response comes too late. */
    readonly answerKey?: string;
    readonly isRead: boolean;
    readonly isChange: boolean;
    /** If it gets no answer, an open page doesn't ask again by itself. */
    readonly isLimited?: boolean;
  };
}

/** Asks the host app, not a server, for the learner's variation of an experiment. */
export interface ExperimentAction {
  readonly types: RequestTypes;
  readonly promise: (variation: Promise<unknown>) => Promise<unknown>;
  readonly optimizely_ab: true;
  readonly onFailure?: OnFailure;
  readonly screenKey?: string;
  readonly experiment_key: string;
  readonly [field: string]: unknown;
}

/** Whether a dispatched value is a request to a server or the host. */
export const isRequestAction = (value: unknown): value is RequestAction | ExperimentAction =>
  isRecord(value) && typeof value.promise === 'function' && Array.isArray(value.types);

export const isExperimentAction = (action: RequestAction | ExperimentAction): action is ExperimentAction =>
  Boolean(action.optimizely_ab);

export interface SuccessAction extends PlainAction {
  readonly result: unknown;
}

export interface TypedSuccessAction<Data> extends SuccessAction {
  readonly data: Data;
}

export type Thunk<Result = unknown, State = unknown> = (
  dispatch: Dispatch,
  getState: () => State,
  screenKey?: string,
) => Result;

export type Dispatchable = PlainAction | RequestAction | ExperimentAction | Thunk<unknown, never>;

/** A dispatched request resolves to its success action, or undefined on failure; it never rejects. */
export interface Dispatch {
  <Data>(action: TypedRequestAction<Data>): Promise<TypedSuccessAction<Data> | undefined>;
  (action: RequestAction | ExperimentAction): Promise<SuccessAction | undefined>;
  <Result, State>(thunk: Thunk<Result, State>): Result;
  (action: PlainAction): PlainAction;
  (action: Dispatchable): unknown;
}
