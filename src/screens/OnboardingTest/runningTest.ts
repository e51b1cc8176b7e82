import { type AnswerRecord, readAnswerRecord } from '@kovani/app/models/quiz/QuizQuestion';
import { learnerKey, storage } from '@kovani/app/services/storage';
import { serverNow } from '@kovani/app/utils/serverTime';
import { steadyNow } from '@kovani/platform/device/steadyNow';
import { parseJson, readNumber, readRecord, readRecords } from '@kovani/platform/read';

/** JSON: the first-week test that the learner is taking. No server keeps it. */
const RUNNING_FIRST_WEEK_TEST = learnerKey('running_first_week_test');

interface RunningTest {
  readonly answers: readonly AnswerRecord[];
  readonly slideIndex: number;
  /** On the clock of `steadyNow`. */
  readonly deadline: number;
}

export const keepTest = (goalUid: string, { deadline, ...test }: RunningTest) =>
  storage.set(
    RUNNING_FIRST_WEEK_TEST,
    JSON.stringify({ ...test, goalUid, endsAt: serverNow() + deadline - steadyNow() }),
  );

/** Resolves to the test that an earlier run of the app left behind, while its time lasts. */
export async function restoreTest(goalUid: string): Promise<RunningTest | undefined> {
  const stored = readRecord(parseJson(await storage.get(RUNNING_FIRST_WEEK_TEST)));
  const left = readNumber(stored.endsAt) - serverNow();
  if (stored.goalUid !== goalUid || left <= 0) return undefined;
  return {
    answers: readRecords(stored.answers).map(readAnswerRecord),
    slideIndex: readNumber(stored.slideIndex),
    deadline: steadyNow() + left,
  };
}

export const forgetTest = () => storage.remove(RUNNING_FIRST_WEEK_TEST);
