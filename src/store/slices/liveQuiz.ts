import { joinQuizPath, quizScreenPath } from '@kovani/app/services/endpoints/liveQuizzes';
import { API_NODE_SERVER } from '@kovani/app/services/servers';
import type { RequestAction } from '../requestAction';
import { requestFamilies } from '../sliceTools';

const requests = requestFamilies('liveQuiz', ['JOIN_QUIZ', 'START_SCREEN_POLL']);

export const joinQuiz = (code: string, language?: number): RequestAction => ({
  types: requests.JOIN_QUIZ,
  promise: (client) => client.post(joinQuizPath(), { data: { code, language } }, API_NODE_SERVER),
});

/** Fetches the quiz's current screen. */
export const startScreenPoll = (quizUid: string): RequestAction => ({
  quizUid,
  types: requests.START_SCREEN_POLL,
  promise: (client) => client.get(quizScreenPath(quizUid), {}, API_NODE_SERVER),
});
