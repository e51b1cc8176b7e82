import { Accumulator } from '@kovani/class-player/utils/Accumulator';
import { readRecord } from '@kovani/platform/read';
import { applyMiddleware, legacy_createStore as createStore, type Middleware, type Store } from 'redux';

interface PlayerAction {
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

const GATHERED = 'APPLY_GATHERED';
const WINDOW = 500;

interface GatheredAction extends PlayerAction {
  readonly actions: readonly PlayerAction[];
}

const isGathered = (action: unknown): action is GatheredAction => readRecord(action).type === GATHERED;

/**
 * For what a whole class does: however many of these plain actions come, subscribers hear of them twice a second.
 * Whatever else is dispatched, a thunk included, finds them applied.
 */
export const applySoon = (...actions: readonly PlayerAction[]): GatheredAction => ({
  type: GATHERED,
  actions,
});

const gatherActions: Middleware = () => (next) => {
  const waiting = new Accumulator<PlayerAction>(WINDOW, (actions) => next(applySoon(...actions)));
  return (action) => {
    if (isGathered(action)) {
      waiting.accumulate(action);
      return action;
    }
    waiting.flush();
    return next(action);
  };
};

/** Creates a store with thunk support and the given middlewares. */
export function createPlayerStore<State>(
  reducer: (state: State | undefined, action: never) => State,
  ...middlewares: readonly Middleware[]
): PlayerStore<State> {
  // Each slice's reducer is typed for its own actions and ignores the rest.
  const reduceOne = reducer as (state: State | undefined, action: PlayerAction) => State;
  const reduceAll = (state: State | undefined, action: PlayerAction): State =>
    state && isGathered(action) ? action.actions.reduce(reduceAll, state) : reduceOne(state, action);
  const store: PlayerStore<State> = createStore(
    reduceAll,
    applyMiddleware(gatherActions, runThunks, ...middlewares),
  );
  return store;
}
