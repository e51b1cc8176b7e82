import {
  attemptedQuizzesPath,
  hostedQuizzesPath,
  quizTopicsPath,
} from '@kovani/app/services/endpoints/quizHosting';
import {
  readNumber,
  readOptionalNumber,
  readOptionalText,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import { pagedList } from '../../lists/pagedList';

export function readNamed(value: unknown) {
  const { uid, name } = readRecord(value);
  return { uid: readText(uid), name: readText(name) } as const;
}

/** A topic of a goal, or a sub-topic of a topic. */
const readTopic = (row: UnknownRecord) =>
  ({
    ...readNamed(row),
    color: readOptionalText(row.color),
    subTopicCount: readNumber(row.topics_count),
    concepts: readRecords(row.concepts).map(readNamed),
  }) as const;

export type QuizTopic = ReturnType<typeof readTopic>;

export const liveQuizTopics = pagedList({
  name: 'liveQuizTopics',
  request: 'liveQuiz/FETCH_TOPICS_FOR_LIVE_QUIZ',
  url: quizTopicsPath,
  readRow: readTopic,
});

function readPastQuiz(row: UnknownRecord) {
  const startTime = readOptionalNumber(row.start_time) ?? readOptionalText(row.start_time);
  if (!startTime) return undefined;
  const { name, color } = readRecord(row.topology);
  return {
    uid: readText(row.uid),
    title: readText(row.title),
    startTime,
    topic: readText(name),
    topicColor: readOptionalText(color),
    attemptedUsers: readNumber(row.attempted_users),
    credits: readNumber(optional(row).credits),
  } as const;
}

export type PastQuiz = NonNullable<ReturnType<typeof readPastQuiz>>;

export const hostedQuizzes = pagedList({
  name: 'hostedQuizzes',
  request: 'liveQuiz/FETCH_ALL_HOSTED_QUIZZES',
  url: hostedQuizzesPath,
  readRow: readPastQuiz,
});

export const attemptedQuizzes = pagedList({
  name: 'attemptedQuizzes',
  request: 'liveQuiz/FETCH_ALL_ATTEMPTED_QUIZZES',
  url: attemptedQuizzesPath,
  readRow: readPastQuiz,
});
