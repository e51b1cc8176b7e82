import * as api from '@kovani/app/services/endpoints/quizHosting';
import { isRecord, readList, readNumber, readRecord, readRecords, readText } from '@kovani/platform/read';
import { defineRequest } from '../../defineRequest';

/** A choice is a bare number or a record with `value`. */
const readChoices = (list: unknown) =>
  readList(list).map((choice) => readNumber(isRecord(choice) ? choice.value : choice));

export interface QuizConfig {
  readonly questionCounts: readonly number[];
  /** Seconds. */
  readonly questionTimes: readonly number[];
}

export const fetchQuizConfig = defineRequest('liveQuiz/FETCH_QUIZ_CONFIG', {
  url: () => api.quizConfigPath(),
  read(response): QuizConfig {
    const { no_of_questions, question_time } = readRecord(response);
    return { questionCounts: readChoices(no_of_questions), questionTimes: readChoices(question_time) };
  },
});

function readPendingQuestion(value: unknown) {
  const { uid, content, requested_topology_id, base_topology_id } = readRecord(value);
  // The two ids are only sent back, in whatever form they came.
  return { uid: readText(uid), content: readText(content), requested_topology_id, base_topology_id } as const;
}

export type PendingQuestion = ReturnType<typeof readPendingQuestion>;

/** A quiz that has been created but not yet published. */
export interface PendingQuiz {
  readonly uid: string;
  readonly questions: readonly PendingQuestion[];
}

export interface NewQuiz {
  readonly title: string;
  readonly goal_uid: string;
  readonly concept_uids: readonly string[];
  readonly sub_topic_uids: readonly string[];
  readonly no_of_questions: number;
  readonly question_duration: number;
  readonly topic_uid: string;
}

export const createLiveQuiz = defineRequest('liveQuiz/CREATE_LIVE_QUIZ', {
  url: () => api.createQuizPath(),
  body: (quiz: NewQuiz | { readonly quiz_uid: string; readonly title: string }) => quiz,
  // Nobody sees a quiz before it is published.
  confirm: 'unnecessary',
  read(response): PendingQuiz {
    const { quiz_uid, questions } = readRecord(response);
    if (!quiz_uid) throw new Error('The created quiz has no uid');
    return { uid: readText(quiz_uid), questions: readRecords(questions).map(readPendingQuestion) };
  },
});

export const confirmCreateQuiz = defineRequest('liveQuiz/CONFIRM_CREATE_QUIZ', {
  url: () => api.confirmQuizPath(),
  body: (quizUid: string) => ({ quiz_uid: quizUid }),
  confirm: 'unnecessary',
  read(response) {
    const { quiz_uid, code } = readRecord(response);
    if (!quiz_uid) throw new Error('The published quiz has no uid');
    return { quizUid: readText(quiz_uid), code: readText(code) };
  },
});

interface QuestionChange {
  readonly quizUid: string;
  readonly conceptUids: readonly string[];
  readonly question: PendingQuestion;
}

export const changeLiveQuizQuestion = defineRequest('liveQuiz/CHANGE_LIVE_QUIZ_QUESTION', {
  url: () => api.changeQuestionPath(),
  body: ({ quizUid, conceptUids, question }: QuestionChange) => ({
    question_uid: question.uid,
    quiz_uid: quizUid,
    concept_uids: conceptUids,
    requested_topology_id: question.requested_topology_id,
    response_topology_id: question.base_topology_id,
  }),
  // The server no longer knows the replaced question. The preview then loads the quiz again.
  confirm: 'impossible',
  read(response) {
    const question = readPendingQuestion(response);
    if (!question.uid) throw new Error('The replacement question has no uid');
    return question;
  },
});

export const startLiveQuiz = defineRequest('liveQuiz/START_LIVE_QUIZ', {
  url: () => api.startQuizPath(),
  body: (quizUid: string) => ({ quiz_uid: quizUid }),
  confirm: 'unnecessary',
});
