import { contestInfoPath, joinQuizPath, quizScreenPath } from '../../services/endpoints/liveQuizzes';
import { API_NODE_SERVER } from '../../services/servers';
import { readRecord, type UnknownRecord } from '../../utils/read';
import type { RequestAction } from '../requestAction';
import { getRequest, reducerOf, requestFamilies } from '../sliceTools';
import { educatorFeedReducer } from './educatorFeed';
import { quizReducer } from './quiz';
import { subjectiveTestReducer } from './subjectiveTest';

/**
 * Slices whose features are still to come: here they hold only what other parts of the app read of them.
 * A feature that arrives takes its keys from here into modules of their own.
 */

// Levels of learners

const SET_LEVELS_CONFIG = 'levels/SET_LEVELS_CONFIG';

/** The levels by their ids, as the host app knows them. */
export const setLevelsConfig = (levels: unknown) => ({ type: SET_LEVELS_CONFIG, levels });

interface LevelsState {
  readonly levelsConfig: UnknownRecord;
}

const levelsReducer = reducerOf<LevelsState>(
  { levelsConfig: {} },
  { [SET_LEVELS_CONFIG]: (state, { levels }) => ({ ...state, levelsConfig: readRecord(levels) }) },
);

// Live quizzes and contests: joining one from a link

const contestRequests = requestFamilies('contest', ['FETCH_CONTEST_INFO']);
const liveQuizRequests = requestFamilies('liveQuiz', ['JOIN_QUIZ', 'START_SCREEN_POLL']);

export const fetchContestInfo = (goalUid: string, contestUid: string) =>
  getRequest(contestRequests.FETCH_CONTEST_INFO, contestInfoPath(goalUid, contestUid));

export const joinQuiz = (code: string, language?: number): RequestAction => ({
  types: liveQuizRequests.JOIN_QUIZ,
  promise: (client) => client.post(joinQuizPath(), { data: { code, language } }, API_NODE_SERVER),
});

/** Asks what the quiz is showing now. */
export const startScreenPoll = (quizUid: string): RequestAction => ({
  quizUid,
  types: liveQuizRequests.START_SCREEN_POLL,
  promise: (client) => client.get(quizScreenPath(quizUid), {}, API_NODE_SERVER),
});

const emptyReducer = reducerOf<UnknownRecord>({}, {});

export const laterFeatures = {
  bookClass: emptyReducer,
  cardValidity: emptyReducer,
  contest: emptyReducer,
  educatorFeed: educatorFeedReducer,
  educatorsList: emptyReducer,
  eventHandling: emptyReducer,
  externalApp: emptyReducer,
  feedback: emptyReducer,
  freshdesk: emptyReducer,
  leaderboardActions: emptyReducer,
  lesson: emptyReducer,
  levels: levelsReducer,
  liveQuiz: emptyReducer,
  priceHike: emptyReducer,
  quiz: quizReducer,
  sorvex: emptyReducer,
  subjectiveTestReducers: subjectiveTestReducer,
};
