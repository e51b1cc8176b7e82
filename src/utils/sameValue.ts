/** Comparison stops after this many objects; differences beyond that are ignored. */
const MAX_OBJECTS = 1000;

/**
 * Deep equality. Functions always count as equal, since callers create new ones on each render. Class
 * instances are compared by their fields, without the `ignored` ones, and cycles are handled.
 */
export function sameValue(
  one: unknown,
  other: unknown,
  ignored: readonly string[] = [],
  seen = new Map<object, object>(),
): boolean {
  if (Object.is(one, other)) return true;
  if (typeof one === 'function' && typeof other === 'function') return true;
  if (typeof one !== 'object' || typeof other !== 'object' || one === null || other === null) return false;
  if (seen.get(one) === other || seen.size > MAX_OBJECTS) return true;
  if (Object.getPrototypeOf(one) !== Object.getPrototypeOf(other)) return false;
  if (one instanceof Date && other instanceof Date) return one.getTime() === other.getTime();
  seen.set(one, other);
  const fields = new Map(Object.entries(other));
  const entries = Object.entries(one);
  return (
    entries.length === fields.size &&
    entries.every(
      ([name, value]) =>
        fields.has(name) && (ignored.includes(name) || sameValue(value, fields.get(name), ignored, seen)),
    )
  );
}
