import { readFlag, readRecord, readText, type UnknownRecord } from '@kovani/platform/read';

/** The helpers of `Utils` that don't depend on the learner's state. */

export const isKeyEmpty = (record: object, key: string) => !Object.hasOwn(record, key);

export const isEmpty = (record: object) => Object.keys(record).length === 0;

export const pick = (record: UnknownRecord, keys: readonly string[]): UnknownRecord =>
  Object.fromEntries(keys.filter((key) => Object.hasOwn(record, key)).map((key) => [key, record[key]]));

/** A random integer from 0 to `limit - 1`. */
export const getRandomValue = (limit: number) => Math.floor(Math.random() * limit);

export const getRandomValueFromArray = <Item>(list: readonly Item[], limit: number) =>
  list[getRandomValue(limit)];

export const paisaToRupee = (amount: unknown) => (typeof amount === 'number' ? amount / 100 || 0 : 0);

export const getLiveNowCount = (list: readonly unknown[]) =>
  list.filter((item) => readFlag(readRecord(item).is_live)).length;

export const getFirstItemFromSentence = (text?: string | null) => text?.split(' ', 1)[0] ?? '';

export const getName = (user: UnknownRecord) => `${readText(user.first_name)} ${readText(user.last_name)}`;

export const getDisplayName = (record: UnknownRecord) => readText(record.short_name) || readText(record.name);

type Answers = readonly (string | number)[];

/** Whether exactly the correct answers were chosen; also true when both lists are empty. */
export const getIsCorrect = (correct: Answers = [], attempted: Answers = []) =>
  correct.length === attempted.length && correct.every((answer) => attempted.includes(answer));

interface AttemptedQuestion {
  readonly correctAnswersList?: Answers;
  readonly userAttemptList?: Answers;
}

export const getTotalCorrect = (questions: readonly AttemptedQuestion[]) =>
  questions.filter((question) => getIsCorrect(question.correctAnswersList, question.userAttemptList)).length;

/** Trailing-edge debounce; `atStart` makes it leading-edge. */
export function debounce<Args extends unknown[]>(
  run: (...args: Args) => void,
  wait: number,
  atStart = false,
): (...args: Args) => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  return (...args) => {
    if (atStart && timer === undefined) run(...args);
    clearTimeout(timer);
    timer = setTimeout(() => {
      timer = undefined;
      if (!atStart) run(...args);
    }, wait);
  };
}

/** URLs that always redirect to the website or the host app. */
const REDIRECTED = [/^(goal|combo)\/([\w.@-]+)\/([\w.@-]+)\/subscribe/, /^(offline|education)/];

/** Whether the URL matches one of the patterns; an invalid pattern matches nothing. */
export const isRedirectionAllowedForUrl = (url: string, patterns: readonly string[]) =>
  REDIRECTED.some((pattern) => pattern.test(url)) || patterns.some((pattern) => fits(url, pattern));

function fits(url: string, pattern: string): boolean {
  try {
    return new RegExp(pattern).test(url);
  } catch {
    return false;
  }
}
