// Imports nothing, because every test's setup loads it.

const KEPT = 20;

let refusals: readonly string[] = [];

/** Keeps the reason why a request failed; the app under test shows the learner less. */
export function noteRefusal(method: string, url: URL, reason: unknown): void {
  refusals = [...refusals, `${method} ${url.href}: ${reason}`].slice(-KEPT);
}

/** Adds what was refused during a test to its error, if it failed. */
export function explainFailure(errors: readonly { message: string }[] = []): void {
  const [error] = errors;
  if (error && refusals.length > 0) error.message += `\n\nThe sample refused:\n${refusals.join('\n')}`;
  refusals = [];
}
