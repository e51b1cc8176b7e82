/*
 * Reduces a question to three plain strings, looking up options by uid for choice questions and
 * taking the typed number for integer ones.
 */
import { INTEGER_ANSWER, type QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';
import { type LocalText, textIn } from '@kovani/app/utils/pickLanguage';

const plain = (text: LocalText = {}) =>
  textIn(text)
    .replace(/<[^>]*>/g, '')
    .trim();

/** The question, the learner's answer and the correct one, in English, for the host's assistant. */
export function answerAnalysisTexts(question: QuizQuestion): [string, string, string] {
  const { type, content, answers, userAttemptList, correctAnswersList } = question;
  // The order of `answers` decides, not that of `uids`: with options a, b, c and uids c, a, the
  // text of a is returned.
  const firstOf = (uids: readonly string[]) => plain(answers.find(({ uid }) => uids.includes(uid))?.content);
  return type === INTEGER_ANSWER
    ? [
        plain(content),
        userAttemptList[0] ?? '',
        plain(question.singleSolution) || (correctAnswersList[0] ?? ''),
      ]
    : [plain(content), firstOf(userAttemptList), firstOf(correctAnswersList)];
}
