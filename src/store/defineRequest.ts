import type { HttpMethod, RequestClient, RequestOptions } from '@kovani/app/services/apiTypes';
import { failureReason } from '@kovani/app/utils/failureTexts';
import { steadyNow } from '@kovani/platform/device/steadyNow';
import { readOptionalNumber, readRecord, type UnknownRecord } from '@kovani/platform/read';
import { type ReadForCheck, sendConfirmed } from './confirmedWrite';
import type { Flag } from './marks';
import { withOptimisticUpdate } from './optimisticUpdate';
import type { PlainAction, TypedRequestAction } from './requestAction';
import type { Handler, Handlers } from './sliceTools';

interface RequestFields<Params, Data, Value> {
  /** Annotate this function's parameter: it types the action creator and every handler. */
  readonly url: (params: Params) => string;
  /** Defaults to "post" with a `body` and to "get" without. */
  readonly method?: HttpMethod;
  readonly body?: (params: Params) => unknown;
  readonly options?: Pick<RequestOptions, 'headers' | 'timeLimit'>;
  /** The base URL of a server other than the main one. */
  readonly server?: string;
  /**
   * Parses the response, once. If it throws, the request fails. Seconds left count from `servedAt`, which is when the
   * server responded, on the clock of `steadyNow`. With `isRepeat`, nobody waits for it any more: the page has asked again
   * by itself.
   */
  readonly read?: (response: unknown, params: Params, servedAt: number, isRepeat: boolean) => Data;
  /**
   * Reducers see only the newest request's outcome: of all requests of this type (`true`), or of those with
   * the same key. By default a GET supersedes earlier GETs of the same URL, and writes supersede nothing. With `false`
   * they see every outcome; with "answered", every one but a response that arrives after a later request's.
   */
  readonly latest?: boolean | 'answered' | ((params: Params) => string);
  /** Defaults to the request's type, which is also the stem of the other two. */
  readonly requestType?: string;
  /** Defaults to the request's type followed by "_FAIL". */
  readonly failureType?: string;
  /** For a request that the learner didn't make, or whose failure its screen reports: no global message. */
  readonly quiet?: boolean;
  /** A refusal is an answer that the feature expects, not a failure. */
  readonly canBeRefused?: boolean;
  /** The server limits how often it is tried, so an open page doesn't ask again by itself. */
  readonly isLimited?: boolean;
  /** For a "post" that only asks for something, and outdates nothing that a page reads meanwhile. */
  readonly changesNothing?: boolean;
  /** The message for a failure without a reason from the server, instead of the general texts. */
  readonly failureText?: string;
  /** Every try begins with `confirm`, because the server or another phone may have settled the matter meanwhile. */
  readonly confirmsFirst?: boolean;
  /** It can only happen once per URL: after a lost response, a try with other parameters begins with `confirm`, too. */
  readonly isOneTime?: boolean;
  /** Shows `value` at once and rolls back on failure. Requests with the same `subject` are sent in order. */
  readonly optimistic?: (params: Params) => {
    readonly subject: string;
    readonly value: Value;
    readonly previous: Value;
    /** `value` is this flag of the record `subject`, wherever it is shown. */
    readonly flag?: Flag;
    /** Sends the requests for several subjects in order, too. */
    readonly queue?: string;
  };
}

/** Any request with a `body`, or with another method than "get", is a `Write`. */
interface Read {
  readonly method?: 'get';
  readonly body?: undefined;
}

interface Write<Params> {
  /**
   * A write can happen although no response arrives, and the learner then tries again.
   * - "unnecessary": A repeat does no harm.
   * - A function: This read tells whether the write has happened. It resolves to what the server would have responded,
   *   or to undefined. Unless it has, the next try begins with the read. `since` is when the write was first sent, for
   *   `isNewSince`.
   * - "impossible": A repeat adds or costs something or is refused, but no read tells. Add a comment that says which.
   */
  readonly confirm:
    | 'unnecessary'
    | 'impossible'
    | ((get: ReadForCheck, params: Params, since: number) => Promise<unknown>);
}

type RequestDefinition<Params, Data, Value> = RequestFields<Params, Data, Value> & (Read | Write<Params>);

export interface RequestFailure {
  /** Can be shown to the learner. */
  readonly message: string;
  /** Undefined if no response arrived. */
  readonly status: number | undefined;
  readonly body: UnknownRecord;
}

export interface RequestHandlers<State, Params, Data, Value> {
  readonly request?: (state: State, params: Params) => State;
  readonly success?: (state: State, params: Params, data: Data) => State;
  readonly failure?: (state: State, params: Params, failure: RequestFailure) => State;
  /** Runs before each of the other three, with the value to show now. */
  readonly optimistic?: [Value] extends [never]
    ? never
    : (state: State, params: Params, value: Value) => State;
}

export interface TypedRequest<Params, Data, Value = never> {
  (params: Params): TypedRequestAction<Data>;
  readonly types: readonly [request: string, success: string, failure: string, unauthorised: string];
  /** Handlers to spread into `reducerOf` or a paged list's `updateOn`, once per reducer. */
  on<State>(handlers: RequestHandlers<NoInfer<State>, Params, Data, Value>): Handlers<State>;
}

/** Defines a request's action creator together with typed reducer handlers for its three actions. */
export function defineRequest<Params = void, Data = unknown, Value = never>(
  type: string,
  definition: RequestDefinition<Params, Data, Value>,
): TypedRequest<Params, Data, Value> {
  const {
    body,
    method = body ? 'post' : 'get',
    options,
    server,
    read,
    latest,
    quiet,
    canBeRefused,
    isLimited,
    changesNothing,
    failureText,
    optimistic,
  } = definition;
  const confirm = 'confirm' in definition ? definition.confirm : undefined;
  const { requestType = type, failureType = `${type}_FAIL` } = definition;
  const successType = `${type}_SUCCESS`;
  // The last is for a 401.
  const types = [requestType, successType, failureType, failureType] as const;

  function latestKey(params: Params, url: string): string | undefined {
    if (typeof latest === 'function') return latest(params);
    if (latest === undefined) return method === 'get' ? url : undefined;
    return latest === true ? '' : undefined;
  }

  function create(params: Params): TypedRequestAction<Data> {
    const url = definition.url(params);
    const send = (client: RequestClient) =>
      client[method](url, { ...options, ...(body && { data: body(params) }) }, server);
    const action: TypedRequestAction<Data> = {
      types,
      params,
      promise:
        typeof confirm === 'function'
          ? (client) =>
              sendConfirmed(
                {
                  id: JSON.stringify([type, url, definition.isOneTime ? undefined : params]),
                  send,
                  check: (get, since) => confirm(get, params, since),
                  checksFirst: definition.confirmsFirst,
                },
                client,
              )
          : send,
      hideGloabalErrorToast: quiet,
      canBeRefused,
      failureText,
      typed: {
        types,
        latestKey: latestKey(params, url),
        answerKey: latest === 'answered' ? `${type} ${url}` : undefined,
        isRead: method === 'get',
        isChange: method !== 'get' && !changesNothing,
        isLimited,
        // Without `read`, `Data` is `unknown`.
        read: (response, servedAt = steadyNow(), isRepeat = false) =>
          read ? read(response, params, servedAt, isRepeat) : (response as Data),
      },
    };
    if (!optimistic) return action;
    const { value, ...change } = optimistic(params);
    return withOptimisticUpdate({ ...action, value }, change);
  }

  function readFailure({ error }: PlainAction): RequestFailure {
    const body = readRecord(error);
    return { message: failureReason(error, failureText), status: readOptionalNumber(body.status), body };
  }

  // The casts are safe: only `create` makes actions of these types.
  function on<State>(handlers: RequestHandlers<State, Params, Data, Value>): Handlers<State> {
    const { request, success, failure } = handlers;
    const phase =
      (handle: (state: State, params: Params, action: PlainAction) => State | undefined): Handler<State> =>
      (state, action) => {
        const params = action.params as Params;
        const shown = handlers.optimistic ? handlers.optimistic(state, params, action.value as Value) : state;
        const next = handle(shown, params, action);
        return next === undefined ? shown : next;
      };
    return {
      [requestType]: phase((state, params) => request?.(state, params)),
      [successType]: phase((state, params, { data }) => success?.(state, params, data as Data)),
      [failureType]: phase((state, params, action) => failure?.(state, params, readFailure(action))),
    };
  }

  return Object.assign(create, { types, on });
}

interface TypedAction<Params> {
  (params: Params): PlainAction;
  readonly type: string;
  on<State>(handler: (state: NoInfer<State>, params: Params) => NoInfer<State>): Handlers<State>;
}

/** Defines a plain action's creator together with a typed reducer handler. */
export function defineAction<Params = void>(type: string): TypedAction<Params> {
  const on = <State>(handler: (state: State, params: Params) => State): Handlers<State> => ({
    // Only the creator below makes actions of this type.
    [type]: (state, { params }) => handler(state, params as Params),
  });
  return Object.assign((params: Params) => ({ type, params }), { type, on });
}
