/**
 * The promise's value, or nothing when it fails, when no answer comes in time or when there was nobody
 * to ask. The host may never answer a call.
 */
export function withTimeLimit<Answer>(
  promise: Promise<Answer> | undefined,
  milliseconds: number,
): Promise<Answer | undefined> {
  return new Promise((resolve) => {
    const timer = setTimeout(() => resolve(undefined), milliseconds);
    const settle = (answer?: Answer) => {
      clearTimeout(timer);
      resolve(answer);
    };
    Promise.resolve(promise).then(settle, () => settle());
  });
}
