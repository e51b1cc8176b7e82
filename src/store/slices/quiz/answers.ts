import type { AnswerRecord } from '@kovani/app/models/quiz/QuizQuestion';
import { readSession } from '@kovani/app/models/quiz/QuizSession';
import * as api from '@kovani/app/services/endpoints/tests';
import { readOptionalNumber, readRecord } from '@kovani/platform/read';
import { defineRequest } from '../../defineRequest';
import type { SavedAnswers } from './AnswerQueue';

/** The requests of the `AnswerQueue`. `Attempt` reports their failures. */
const IN_QUEUE = {
  confirm: 'unnecessary',
  quiet: true,
  /** Appended to the message that the answer was not accepted. */
  failureText: 'Please answer again.',
  /** On a dead connection, later answers wait for this long. */
  options: { timeLimit: 8000 },
} as const;

interface InSession {
  readonly sessionUid: string;
}

/** Saves an option by its rank, for the older quiz screen. */
export const submitAnswer = defineRequest('quiz/SUBMIT_ANSWER', {
  url: ({ sessionUid }: InSession & { quizId: string; questionUid: string; rank: number }) =>
    api.choicePath(sessionUid),
  body: ({ questionUid, rank }) => ({ question_uid: questionUid, answer_rank: rank }),
  latest: ({ questionUid }) => questionUid,
  ...IN_QUEUE,
  read: (response, _params, servedAt) => ({
    question: readRecord(readRecord(response).question_with_user_choices),
    timeRemaining: readOptionalNumber(readRecord(response).time_remaining),
    servedAt,
  }),
});

export const submitAnswerTestSeries = defineRequest('quiz/SUBMIT_TEST_ANSWER', {
  url: ({ sessionUid }: InSession & { answer: AnswerRecord }) => api.answerPath(sessionUid),
  body: ({ answer: { question_uid, section_uid, attempt_list } }) => ({
    question_uid,
    section_uid,
    attempt_list,
  }),
  ...IN_QUEUE,
});

export const submitBulk = defineRequest('quiz/SUBMIT_BULK', {
  url: ({ sessionUid }: InSession & { answers: readonly AnswerRecord[] }) => api.bulkAnswersPath(sessionUid),
  body: ({ answers }) => ({
    responses: answers.map(({ question_uid, attempt_list }) => ({ question_uid, attempt_list })),
  }),
  ...IN_QUEUE,
});

export const readSavedAnswers = defineRequest('quiz/READ_SAVED_ANSWERS', {
  url: (sessionUid: string) => api.submissionsPath(sessionUid),
  quiet: true,
  // A finish waits for it, too.
  options: { timeLimit: 4000 },
  read(response, sessionUid): SavedAnswers {
    const { uid, questions, record } = readSession(response);
    if (uid !== sessionUid) throw new Error('The response is about another session');
    // Without the list, every answer would seem to have been cleared.
    if (!Array.isArray(record.question_with_user_choices ?? record.question_with_user_choices_correct_ans))
      throw new Error('The response names no answers');
    // An older quiz may name the option's rank without the options.
    return new Map(
      questions.map((each) => [each.uid, each.savedAnswer ?? (each.userChoice > 0 ? 'unknown' : undefined)]),
    );
  },
});

/** Shows whether the service responds to another request about the same attempt. */
export const probeSession = defineRequest('quiz/PROBE_SESSION', {
  url: (sessionUid: string) => api.sessionDetailsPath(sessionUid),
  quiet: true,
  // As long as an answer may take, or none would go out on a slow connection.
  options: IN_QUEUE.options,
});
