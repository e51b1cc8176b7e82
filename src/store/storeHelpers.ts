import { failureReason } from '@kovani/app/utils/failureTexts';
import { readOptionalNumber, readOptionalText, readRecord } from '@kovani/platform/read';
import type { Subscription } from '@kovani/platform/types';
import { connect, type InferableComponentEnhancerWithProps } from 'react-redux';
import {
  type Dispatch,
  type Dispatchable,
  type ExperimentAction,
  isRequestAction,
  type RequestAction,
  type SuccessAction,
  type Thunk,
  type TypedRequestAction,
  type TypedSuccessAction,
} from './requestAction';

import { isRefusal } from './withOutcome';

export { getInfiniteListDispatchAction } from './lists/pagedList';

/** What `dispatch` returns for something that an action creator made. */
type Outcome<Made> = Made extends (...args: never[]) => infer Result
  ? Result
  : Made extends TypedRequestAction<infer Data>
    ? Promise<TypedSuccessAction<Data> | undefined>
    : Made extends { readonly promise: unknown }
      ? Promise<SuccessAction | undefined>
      : Made;

export type BoundActionCreators<Creators> = {
  readonly [Name in keyof Creators]: Creators[Name] extends (...args: infer Args) => infer Made
    ? (...args: Args) => Outcome<Made>
    : never;
};

let lastBinding = 0;

/** A key that is unique to one opened instance of a screen. */
export function createScreenKey(screenName: string): string {
  lastBinding = Math.max(Date.now(), lastBinding + 1);
  return `${screenName.split('__')[0]}__${lastBinding}`;
}

/** Adds the screen key to an action, or to all that a thunk requests. The thunk also gets it as its third argument. */
export function withScreenKey(made: Dispatchable, screenKey: string | undefined): Dispatchable {
  const watch = watches.get(screenKey);
  const sent = (watch ? [watch, ...changesNow] : changesNow).reduce(changeRequests, made);
  if (typeof sent !== 'function') return { ...sent, screenKey, finiteListCall: true };
  const keyed = changeRequests(sent, (request) => ({
    ...request,
    screenKey: request.screenKey ?? screenKey,
  }));
  const thunk: Thunk<unknown, never> = (dispatch, getState) => keyed(dispatch, getState, screenKey);
  return thunk;
}

type Change = (request: RequestAction | ExperimentAction) => RequestAction | ExperimentAction;

const watches = new Map<string | undefined, Change>();

/** Lets `watch` change all that the screen with this key requests, and all that its components do. */
export function watchScreen(screenKey: string, watch: Change): Subscription {
  watches.set(screenKey, watch);
  return { remove: () => watches.delete(screenKey) };
}

let changesNow: readonly Change[] = [];

/** Changes all that screens request in `run`, up to its first `await`. */
function changeWhile<Result>(change: Change, run: () => Result): Result {
  const before = changesNow;
  changesNow = [...before, change];
  try {
    return run();
  } finally {
    changesNow = before;
  }
}

/** Changes a request, or all that a thunk sends. */
function changeRequests<Made extends Dispatchable>(made: Made, change: Change): Made {
  const changed = (): Dispatchable => {
    if (typeof made !== 'function') return isRequestAction(made) ? change(made) : made;
    const thunk: Thunk<unknown, never> = (dispatch, getState, screenKey) => {
      const send = (inner: Dispatchable) => dispatch(changeRequests(inner, change));
      return made(send as Dispatch, getState, screenKey);
    };
    return thunk;
  };
  // An action stays an action and a thunk a thunk.
  return changed() as Made;
}

type ActionCreators = Readonly<Record<string, (...args: never[]) => Dispatchable>>;

/** Binds a feature's action creators for one screen, whose key travels with every action. */
export const custombindActionCreators = <Creators extends ActionCreators>(
  creators: Creators,
  dispatch: Dispatch,
  screenName: string,
) => bindForScreen(creators, dispatch, createScreenKey(screenName));

export function bindForScreen<Creators extends ActionCreators>(
  creators: Creators,
  dispatch: Dispatch,
  screenKey: string,
): BoundActionCreators<Creators> {
  const bound = Object.entries(creators).map(([name, create]) => [
    name,
    (...args: never[]) => {
      return dispatch(withScreenKey(create(...args), screenKey));
    },
  ]);
  // Each entry keeps its creator's arguments and returns what `dispatch` makes of its action.
  return Object.fromEntries(bound) as BoundActionCreators<Creators>;
}

/** The action or thunk with a screen key of its own, for the caller to dispatch. */
export function customDispatchAction<Made extends Dispatchable>(made: Made, screenName: string): Made {
  // An action stays an action and a thunk a thunk.
  return withScreenKey(made, createScreenKey(screenName)) as Made;
}

const makeQuiet: Change = (request) => ({ ...request, hideGloabalErrorToast: true });

/** For a request that the learner didn't make and can do without here: no global error message. */
export const quietly = <Made extends Dispatchable>(made: Made): Made => changeRequests(made, makeQuiet);

/** Makes `quietly` apply to all that screens request in `run`, up to its first `await`. */
export const sendQuietly = <Result>(run: () => Result): Result => changeWhile(makeQuiet, run);

/**
 * Calls `run`, and tells why requests have failed that screens send in it, up to its first `await`. What a feature can do
 * without is quiet, so a quiet request's reason only counts if there is no other. The last function tells whether trying
 * again can help, because not all of the failed ones were refused.
 */
export function withReason<Result>(
  run: () => Result,
): readonly [result: Result, getReason: () => string | undefined, mayTryAgain: () => boolean] {
  let reason: string | undefined;
  let quietReason: string | undefined;
  let mayTryAgain = false;
  const watch: Change = (request) => ({
    ...request,
    onFailure(error) {
      request.onFailure?.(error);
      const isRefused = isRefusal(readOptionalNumber(readRecord(error).status));
      mayTryAgain ||= !isRefused;
      if (request.canBeRefused && isRefused) return;
      const text = failureReason(error, readOptionalText(request.failureText));
      if (request.hideGloabalErrorToast) quietReason ??= text;
      else reason ??= text;
    },
  });
  return [changeWhile(watch, run), () => reason ?? quietReason, () => mayTryAgain];
}

/** react-redux's `connect`, typed for this store. Screens use `connectScreen` instead. */
export function customConnect<StateProps, DispatchProps, OwnProps = object, State = never>(
  mapStateToProps: ((state: State, ownProps: OwnProps) => StateProps) | null,
  mapDispatchToProps?: ((dispatch: Dispatch, ownProps: OwnProps) => DispatchProps) | null,
  _screenName?: string,
) {
  // The library's types know neither thunks nor request actions, which this store's dispatch takes.
  const enhance: unknown = connect(mapStateToProps as never, mapDispatchToProps as never);
  return enhance as InferableComponentEnhancerWithProps<StateProps & DispatchProps, OwnProps>;
}

/** Calls back once, with all results in the given order; not at all when one of the promises fails. */
export function getSequentialDispatchActions<Result>(
  promises: readonly Promise<Result>[],
  callback: (results: Result[]) => void,
): Promise<void> {
  return Promise.all(promises).then(callback, () => undefined);
}
