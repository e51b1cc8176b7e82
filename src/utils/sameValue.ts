/** Whoever differs only beyond so many compared records is taken as the same. */
const MOST_RECORDS = 1000;

/**
 * Whether two values tell the same thing. Functions always do: a caller makes new ones each time. Models and other live objects count by their fields, and may point back at themselves.
 */
export function sameValue(one: unknown, other: unknown, seen = new Map<object, object>()): boolean {
  if (Object.is(one, other)) return true;
  if (typeof one === 'function' && typeof other === 'function') return true;
  if (typeof one !== 'object' || typeof other !== 'object' || one === null || other === null) return false;
  if (seen.get(one) === other || seen.size > MOST_RECORDS) return true;
  if (Object.getPrototypeOf(one) !== Object.getPrototypeOf(other)) return false;
  if (one instanceof Date && other instanceof Date) return one.getTime() === other.getTime();
  seen.set(one, other);
  const fields = new Map(Object.entries(other));
  const entries = Object.entries(one);
  return (
    entries.length === fields.size &&
    entries.every(([name, value]) => fields.has(name) && sameValue(value, fields.get(name), seen))
  );
}
