/*
 * Scores the first-week test on the phone and builds the report for the results screen. Each
 * question's marks are added up to a score, and `estimateStanding` derives a percentile and two
 * comparison scores from that alone. `calculateScoreDetailsAndAccuracy` then breaks those scores
 * down into invented but fitting parts. `withAnswer` serves the solutions page and takes no part
 * in the scoring.
 */
import { type Answers, isAnswered, type QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';
import {
  FIXED_BELL,
  type MarksSplit,
  type Performance,
  type TestReport,
} from '@kovani/app/models/quiz/testReport';
import type { FirstWeekTest } from '@kovani/app/store/slices/quiz';

/** Every question is scored like the first. */
interface Scale {
  readonly gain: number;
  readonly loss: number;
  readonly count: number;
}

/**
 * In marks, and capped by the full score: a test of 20 marks uses 20.
 */
const TYPICAL_SCORE = 50;

/** The first-week test has no real ranking: the learner's standing comes from this table. */
function estimateStanding(score: number, { gain, loss, count }: Scale) {
  const full = gain * count;
  const typical = Math.min(TYPICAL_SCORE, full);
  const shown = { showCurrentUser: true, showOtherUsers: true };
  // The full score and one question less both count as the top. This check has to come first: in a
  // test of two questions, one right answer also equals `gain` and would otherwise get 90.
  if (score === full || score === full - gain) {
    return {
      ...shown,
      percentile: 100,
      topper: score,
      others: Math.min(typical, score),
      showCurrentUser: false,
    };
  }
  if (score === gain) return { ...shown, percentile: 90, topper: full - gain, others: 0 };
  // Every question wrong, such as -5 for five questions with a loss of 1. Where wrong answers cost
  // nothing, a score of 0 lands here too.
  if (score === -loss * count)
    return { ...shown, percentile: 50, topper: typical, others: 0, showOtherUsers: false };
  // Everybody else: with 7 of 20 marks and a gain of 4, the topper gets 20 and the others 3.
  return { ...shown, percentile: 75, topper: Math.max(typical, score), others: score - gain };
}

/** Plausible figures for somebody with this score. */
export function calculateScoreDetailsAndAccuracy(score: number, { gain, loss, count }: Scale): Performance {
  // Guards the divisions by `gain` and `count` below.
  if (gain === 0 || count === 0) return { score, positive: 0, negative: 0, unanswered: 0, accuracy: 0 };
  const correct = Math.max(0, Math.round(score / gain));
  // A score that is a multiple of `gain` is explained by correct answers alone, with the rest
  // unanswered. Any other score needs wrong answers, so all the remaining questions count as
  // wrong: -2 with a loss of 2 and five questions gives 0 correct and 5 wrong.
  const wrong = (score >= 0 && score % gain === 0) || loss === 0 ? 0 : count - correct;
  return {
    score,
    positive: correct * gain,
    negative: wrong * loss,
    unanswered: (count - correct - wrong) * gain,
    accuracy: correct / count,
  };
}

function marksFor(question: QuizQuestion, answers: Answers, { gain, loss }: Scale): Required<MarksSplit> {
  const answer = answers[question.uid];
  // A record in which nothing is chosen counts as unanswered. The figure is the marks missed, not
  // a number of questions.
  if (!answer || !isAnswered(answer)) return { positive: 0, negative: 0, unanswered: gain };
  const isCorrect = question.isCorrect(answer.attempt_list);
  return { positive: isCorrect ? gain : 0, negative: isCorrect ? 0 : loss, unanswered: 0 };
}

export function scoreFirstWeekTest(
  { questions, numberOfQuestions, totalScore }: FirstWeekTest,
  answers: Answers,
) {
  const scale = {
    gain: questions[0]?.positiveScore ?? 0,
    loss: questions[0]?.negativeScore ?? 0,
    count: numberOfQuestions || questions.length,
  };
  // A question without a topology still counts in the sums, but gets no entry in `topicGroups`.
  const rows = questions.map((question) => ({
    topic: question.topology,
    ...marksFor(question, answers, scale),
  }));
  const sum = (name: keyof MarksSplit) => rows.reduce((total, row) => total + row[name], 0);
  const [positive, negative, full] = [sum('positive'), sum('negative'), scale.gain * scale.count];
  const score = positive - negative;
  // The rank below is 100 minus the percentile, so 75 gives 25. A percentile of 100 would give 0,
  // which becomes rank 1.
  const { percentile, topper, others, ...bars } = estimateStanding(score, scale);
  const report: TestReport = {
    learner: {
      score,
      positive,
      negative,
      unanswered: sum('unanswered'),
      accuracy: full ? positive / full : 0,
    },
    topper: calculateScoreDetailsAndAccuracy(topper, scale),
    median: calculateScoreDetailsAndAccuracy(others, scale),
    rank: 100 - percentile || 1,
    percentile,
    totalMarks: totalScore,
    curve: { heights: FIXED_BELL, minScore: 0, maxScore: full },
    sections: [],
    topicGroups: rows.flatMap(({ topic, ...marks }) =>
      topic
        ? {
            key: topic.parent?.uid ?? '',
            title: topic.parent?.name ?? '',
            topics: [{ ...marks, key: topic.uid, title: topic.name, totalMarks: scale.gain }],
          }
        : [],
    ),
  };
  return { report, ...bars };
}

/** The question with the learner's answer and its verdict, unless the server has sent one. */
export function withAnswer(question: QuizQuestion, answers: Answers): QuizQuestion {
  const attempt = answers[question.uid]?.attempt_list ?? [];
  // A question that already carries an attempt keeps it, along with its verdict.
  if (question.userAttemptList.length > 0) return question;
  return question.with({ user_attempt_list: attempt, is_correct_attempt: question.isCorrect(attempt) });
}
