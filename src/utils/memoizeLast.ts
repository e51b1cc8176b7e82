/**
 * Remembers the last result for each first argument, until another argument changes. For selectors, so that a
 * component gets the same object while nothing has changed.
 */
export function memoizeLast<First extends object, Rest extends readonly unknown[], Result>(
  compute: (first: First, ...rest: Rest) => Result,
): (first: First, ...rest: Rest) => Result {
  const results = new WeakMap<First, { readonly rest: Rest; readonly result: Result }>();
  return (first, ...rest) => {
    const last = results.get(first);
    if (last?.rest.every((value, index) => value === rest[index])) return last.result;
    const result = compute(first, ...rest);
    results.set(first, { rest, result });
    return result;
  };
}
