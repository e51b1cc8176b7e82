/*
 * Reads the test for a goal's first week and defines the actions that record a learner's run
 * through it. The loading request passes its response through one reader, whose result also
 * defines the exported type. The answers and the start date travel as plain actions with the
 * goal's uid, not as requests.
 */
import { type Answers, readQuestions } from '@kovani/app/models/quiz/QuizQuestion';
import { firstWeekOnboardingPath, firstWeekTestPath } from '@kovani/app/services/endpoints/tests';
import { readLanguages } from '@kovani/app/utils/pickLanguage';
import { readNumber, readRecord, readText, requireRecords } from '@kovani/platform/read';
import { defineAction, defineRequest } from '../../defineRequest';

/**
 * `FirstWeekTest` is inferred from this result, so renaming or dropping a field here changes the
 * type for its users.
 */
function readFirstWeekTest(response: unknown) {
  const { test_detail, question_detail } = readRecord(response);
  const test = readRecord(test_detail);
  return {
    durationMinutes: readNumber(test.duration),
    languages: readLanguages(test.available_language),
    instructions: readText(test.instructions),
    totalScore: readNumber(test.total_score),
    numberOfQuestions: readNumber(test.num_questions),
    questions: readQuestions(requireRecords(question_detail)),
  };
}

/** The test of a learner's first week with a goal. It is marked on the phone. */
export type FirstWeekTest = ReturnType<typeof readFirstWeekTest>;

export const fetchD7TestSeriesQuestions = defineRequest('quiz/FETCH_D7_TEST_SERIES_QUESTIONS', {
  url: (goalUid: string) => firstWeekTestPath(goalUid),
  read: readFirstWeekTest,
});

export const onboardingUserForD7Feature = defineRequest('quiz/ONBOARD_D7_USER', {
  // The parameter goes unused in the path, but its annotation tells `body` which fields it gets.
  url: (_params: { userUid: string; goalUid: string }) => firstWeekOnboardingPath(),
  body: ({ userUid, goalUid }) => ({ user_uid: userUid, goal_uid: goalUid }),
  confirm: 'unnecessary',
  quiet: true,
});

export const submitAttemptedAnswersForD7Feature = defineAction<{ goalUid: string; answers: Answers }>(
  'quiz/SUBMIT_D7_ANSWERS',
);
/**
 * Carries no goal uid, unlike the two actions around it, so a handler can't tell from it which
 * goal is meant.
 */
export const clearAttemptedAnswersForD7Feature = defineAction('quiz/CLEAR_D7_ANSWERS');
export const saveStartTestDateForD7Feature = defineAction<{ goalUid: string; date: Date }>(
  'quiz/SAVE_D7_START_DATE',
);
