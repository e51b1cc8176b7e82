/** Merges the changes, and returns the same state when they change nothing, so that no view renders again. */
export function withFields<State extends object>(state: State, changes: NoInfer<Partial<State>>): State {
  for (const name in changes) {
    if (!Object.is(state[name], changes[name])) return { ...state, ...changes };
  }
  return state;
}
