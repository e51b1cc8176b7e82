import { readFlag, readRecord, readText, type UnknownRecord } from '@kovani/platform/read';

/** The small helpers of `Utils` that know nothing of the learner. */

export const isKeyEmpty = (record: object, key: string) => !Object.hasOwn(record, key);

export const isEmpty = (record: object) => Object.keys(record).length === 0;

export const pick = (record: UnknownRecord, keys: readonly string[]): UnknownRecord =>
  Object.fromEntries(keys.filter((key) => Object.hasOwn(record, key)).map((key) => [key, record[key]]));

/** A whole number from 0 to one below the limit. */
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

/** Whether exactly the correct answers were chosen; without any of either kind that holds too. */
export const getIsCorrect = (correct: Answers = [], attempted: Answers = []) =>
  correct.length === attempted.length && correct.every((answer) => attempted.includes(answer));

export interface AttemptedQuestion {
  readonly correctAnswersList?: Answers;
  readonly userAttemptList?: Answers;
}

export const getTotalCorrect = (questions: readonly AttemptedQuestion[]) =>
  questions.filter((question) => getIsCorrect(question.correctAnswersList, question.userAttemptList)).length;

/** Runs the function once its calls have paused; with `atStart` on the first call of a burst instead. */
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

/** Addresses that always leave for the web site or the host app. */
const REDIRECTED = [/^(goal|combo)\/([\w.@-]+)\/([\w.@-]+)\/subscribe/, /^(offline|education)/];

/** Whether the address fits one of the patterns; a pattern that is none fits nothing. */
export const isRedirectionAllowedForUrl = (address: string, patterns: readonly string[]) =>
  REDIRECTED.some((pattern) => pattern.test(address)) || patterns.some((pattern) => fits(address, pattern));

function fits(address: string, pattern: string): boolean {
  try {
    return new RegExp(pattern).test(address);
  } catch {
    return false;
  }
}
