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

/**
 * What a host method hands to the callback that is its last argument; nothing when the host lacks the method.
 * `const [goal = ''] = (await withTimeLimit(answersOf(activity.getSharedPreferenceString, 'goal'), 1000)) ?? []`
 */
export function answersOf<Args extends readonly unknown[], Answers extends readonly unknown[]>(
  method: ((...args: [...Args, (...answers: Answers) => void]) => void) | undefined,
  ...args: Args
): Promise<Answers> | undefined {
  return method && new Promise((resolve) => method(...args, (...answers) => resolve(answers)));
}
