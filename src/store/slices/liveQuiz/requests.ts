import * as records from '@kovani/app/models/liveQuiz';
import {
  epochPath,
  joinQuizPath,
  liveQuizPath,
  quizScreenPath,
} from '@kovani/app/services/endpoints/liveQuizzes';
import { endedQuizPath, nextQuizPath, quizStatsPath } from '@kovani/app/services/endpoints/quizHosting';
import { API_NODE_SERVER } from '@kovani/app/services/servers';
import { clockOffset } from '@kovani/app/utils/serverTime';
import { readOptionalNumber, readRecord } from '@kovani/platform/read';
import { defineAction, defineRequest } from '../../defineRequest';
import { requireRows } from '../../sliceTools';

/** A section lasts seconds, so a stalled request is given up early. Live screens retry without a message. */
const LIVE = { server: API_NODE_SERVER, quiet: true, options: { timeLimit: 8000 } } as const;

export const clockRequest = defineRequest('liveQuiz/GET_CURRENT_EPOCH', {
  ...LIVE,
  url: () => epochPath(),
  read: (offset) => readOptionalNumber(offset),
});

/** Measures `timeDiffServer`. An open page may send the request again, even hours later, so each try takes its own time. */
export function getCurrentEpoch(): ReturnType<typeof clockRequest> {
  const request = clockRequest();
  return {
    ...request,
    async promise(client) {
      const sentAt = Date.now();
      const answer = await request.promise(client);
      const serverTime = readOptionalNumber(answer.response);
      const offset = serverTime === undefined ? undefined : clockOffset(serverTime, sentAt, Date.now());
      return { ...answer, response: offset };
    },
  };
}

export const joinRequest = defineRequest('liveQuiz/JOIN_QUIZ', {
  ...LIVE,
  url: () => joinQuizPath(),
  body: (join: { readonly code: string; readonly language?: number }) => join,
  confirm: 'unnecessary',
  read: records.readJoin,
});

export const joinQuiz = (code: string, language?: number) => joinRequest({ code, language });

export const pollRequest = defineRequest('liveQuiz/START_SCREEN_POLL', {
  ...LIVE,
  url: ({ quizUid, resync }: { readonly quizUid: string; readonly resync: boolean }) =>
    quizScreenPath(quizUid, resync),
  read: records.readScreenPoll,
  // Every response is stored: a join's poll must not be dropped in favour of a later one that fails.
  latest: false,
});

/** Polls the quiz's current section. `resync` tells the server that the screen has lost track. */
export const startScreenPoll = (quizUid: string, resync = false) => pollRequest({ quizUid, resync });

const defineQuizGet = <Data>(
  type: string,
  resource: Parameters<typeof liveQuizPath>[1],
  read: (response: unknown, quizUid: string, servedAt: number) => Data,
) =>
  defineRequest(type, {
    ...LIVE,
    url: (quizUid: string) => liveQuizPath(quizUid, resource),
    read,
    // What a screen shows must not be dropped in favour of a later request that is stuck.
    latest: 'answered',
  });

export const getCurrentQuestion = defineQuizGet(
  'liveQuiz/GET_CURRENT_QUESTION',
  'currentQuestion',
  records.readCurrentQuestion,
);
export const getQuestionSubmissionState = defineRequest('contest/FETCH_QUESTION_ATTEMPT_STATE', {
  ...LIVE,
  failureType: 'contest/FETCH_QUESTION_ATTEMPT_STATE_FAILURE',
  url: (quizUid: string) => liveQuizPath(quizUid, 'userCurrentQuestionStatus'),
  read: records.readSubmissionState,
});
export const getUserCurrentAnswerStats = defineQuizGet(
  'liveQuiz/GET_USER_CURRENT_ANSWER_STATS',
  'userCurrentAnswerStats',
  records.readUserAnswerStats,
);
export const getQuizCurrentAnswerStats = defineQuizGet(
  'liveQuiz/GET_QUIZ_CURRENT_ANSWER_STATS',
  'currentAnswerStats',
  records.readQuizAnswerStats,
);
export const getTopLeaderboard = defineQuizGet(
  'liveQuiz/GET_TOP_LEADERBOARD',
  'leaderboard',
  records.readLeaderboard,
);
export const getMyRank = defineQuizGet('liveQuiz/GET_MY_RANK', 'myRank', records.readRank);
export const getUserQuizSummary = defineQuizGet(
  'liveQuiz/GET_USER_QUIZ_SUMMARY',
  'userSummary',
  records.readUserSummary,
);
export const getQuizSolutions = defineQuizGet('liveQuiz/GET_QUIZ_SOLUTIONS', 'solutions', (response) =>
  requireRows(response).map(records.readSolution),
);
export const getUserAnswers = defineQuizGet(
  'liveQuiz/GET_USER_ANSWERS',
  'userAnswers',
  records.readUserAnswers,
);

interface Submitted {
  readonly quizUid: string;
  readonly questionUid: string;
  /** The chosen options' uids, or the typed number. */
  readonly answer: readonly string[] | string;
}

export const submitAnswer = defineRequest('liveQuiz/SUBMIT_ANSWER', {
  ...LIVE,
  url: ({ quizUid }: Submitted) => liveQuizPath(quizUid, 'answer'),
  body: ({ questionUid, answer }) => ({ questionUid, answer }),
  // The server takes one answer to each question. To ask whether it has one would cost a second try its time.
  confirm: 'unnecessary',
});

export const fetchQuizStats = defineRequest('liveQuiz/FETCH_QUIZ_STATS', {
  url: () => quizStatsPath(),
  read(response) {
    const { credits_earned, quizzes_attempted } = readRecord(response);
    return {
      creditsEarned: readOptionalNumber(credits_earned),
      quizzesAttempted: readOptionalNumber(quizzes_attempted),
    };
  },
});

export const fetchNextQuizDetails = defineRequest('liveQuiz/FETCH_NEXT_QUIZ_DETAILS', {
  url: (goalUid: string) => nextQuizPath(goalUid),
  read: records.readNextQuiz,
  quiet: true,
});

export const fetchEndedQuizDetails = defineRequest('liveQuiz/FETCH_ENDED_QUIZ_DETAILS', {
  url: (quizUid: string) => endedQuizPath(quizUid),
  read: records.readEndedQuiz,
});

export const setLanguageData = defineAction<records.QuizLanguageData & { readonly quizUid: string }>(
  'liveQuiz/SET_LANGUAGE_DATA',
);
