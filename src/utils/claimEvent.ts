const claims = new WeakMap<object, Set<string>>();

/**
 * Every open screen receives a host event, but state that they share must change once. True for the first
 * caller that names this `state`.
 */
export function claimEvent(event: object, state: string): boolean {
  const claimed = claims.get(event) ?? new Set();
  if (claimed.has(state)) return false;
  claims.set(event, claimed.add(state));
  return true;
}
