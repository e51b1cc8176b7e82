import { applyMiddleware, legacy_createStore as createStore, type Middleware, type Store } from 'redux';

export interface PlayerAction {
  readonly type: string;
}

/** `State` needs to include only the slices that the thunk reads. */
export type Thunk<State = unknown, Result = void> = (
  dispatch: PlayerDispatch<State>,
  getState: () => State,
) => Result;

export interface PlayerDispatch<State = unknown> {
  <Result>(thunk: Thunk<State, Result>): Result;
  <Action extends PlayerAction>(action: Action): Action;
}

export interface PlayerStore<State> extends Omit<Store<State, PlayerAction>, 'dispatch'> {
  readonly dispatch: PlayerDispatch<State>;
}

const runThunks: Middleware =
  ({ dispatch, getState }) =>
  (next) =>
  (action) =>
    typeof action === 'function' ? action(dispatch, getState) : next(action);

const TOGETHER = 'APPLY_TOGETHER';

interface TogetherAction extends PlayerAction {
  readonly actions: readonly PlayerAction[];
}

const isTogether = (action: PlayerAction): action is TogetherAction => action.type === TOGETHER;

/** Applies plain actions in order, as one change of the store. */
export const applyTogether = (actions: readonly PlayerAction[]): TogetherAction => ({
  type: TOGETHER,
  actions,
});

/** Creates a store with thunk support and the given middlewares. */
export function createPlayerStore<State>(
  reducer: (state: State | undefined, action: never) => State,
  ...middlewares: readonly Middleware[]
): PlayerStore<State> {
  // Each slice's reducer is typed for its own actions and ignores the rest.
  const reduceOne = reducer as (state: State | undefined, action: PlayerAction) => State;
  const reduceAll = (state: State | undefined, action: PlayerAction): State =>
    state && isTogether(action) ? action.actions.reduce(reduceAll, state) : reduceOne(state, action);
  const store: PlayerStore<State> = createStore(reduceAll, applyMiddleware(runThunks, ...middlewares));
  return store;
}
