import { applyMiddleware, legacy_createStore as createStore, type Middleware, type Store } from 'redux';

interface PlayerAction {
  readonly type: string;
}

/** The state holds at least the slices that the thunk reads. */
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

/** A store that runs thunks and hands every other action down the given middlewares. */
export function createPlayerStore<State>(
  reducer: (state: State | undefined, action: never) => State,
  ...middlewares: readonly Middleware[]
): PlayerStore<State> {
  // Each slice names the actions that it knows, and leaves all others alone.
  const reduceAll = reducer as (state: State | undefined, action: PlayerAction) => State;
  const store: PlayerStore<State> = createStore(reduceAll, applyMiddleware(runThunks, ...middlewares));
  return store;
}
