/**
 * Resolves with the promise's value, or with undefined if the promise is missing, rejects or times out.
 * Needed because the host may never respond.
 */
export function withTimeLimit<Result>(
  promise: Promise<Result> | undefined,
  milliseconds: number,
): Promise<Result | undefined> {
  return new Promise((resolve) => {
    const timer = setTimeout(() => resolve(undefined), milliseconds);
    const settle = (result?: Result) => {
      clearTimeout(timer);
      resolve(result);
    };
    Promise.resolve(promise).then(settle, () => settle());
  });
}

/**
 * Promisifies a host method whose last argument is a callback. Resolves with the callback's arguments;
 * returns undefined if the host lacks the method.
 */
export function promisifyHostCall<Args extends readonly unknown[], Results extends readonly unknown[]>(
  method: ((...args: [...Args, (...results: Results) => void]) => void) | undefined,
  ...args: Args
): Promise<Results> | undefined {
  return method && new Promise((resolve) => method(...args, (...results) => resolve(results)));
}
