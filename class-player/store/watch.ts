import type { Subscription } from '@kovani/platform/types';
import type { PlayerStore } from './playerStore';

/** Calls the handler inside the dispatch that changes the selected value. The handler may dispatch. */
export function watch<State, Value>(
  store: Pick<PlayerStore<State>, 'getState' | 'subscribe'>,
  select: (state: State) => Value,
  handler: (value: Value, previous: Value) => void,
): Subscription {
  let last = select(store.getState());
  const remove = store.subscribe(() => {
    const value = select(store.getState());
    if (Object.is(value, last)) return;
    const previous = last;
    last = value;
    handler(value, previous);
  });
  return { remove };
}
