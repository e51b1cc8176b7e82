import { practiceTopicPath, practiceTopicsPath } from '@kovani/app/services/endpoints/practice';
import {
  readNumber,
  readOptionalText,
  readRecord,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import {
  type ByKey,
  entryOf,
  getRequest,
  reducerOf,
  requestFamilies,
  rowsOf,
  successOf,
  withEntry,
} from '../sliceTools';

const requests = requestFamilies('practice', [
  'FETCH_TOPOLOGIES',
  'FETCH_TOPOLOGY_DATA',
  'FETCH_LEVEL_DETAILS',
  'CREATE_PRACTICE_SESSION',
  'FETCH_ACTIVE_SESSION_IN_GOAL',
]);
// Analytics events read session details from these actions.
export const FETCH_LEVEL_DETAILS_SUCCESS = successOf(requests.FETCH_LEVEL_DETAILS);
export const CREATE_PRACTICE_SESSION_SUCCESS = successOf(requests.CREATE_PRACTICE_SESSION);
export const FETCH_ACTIVE_SESSION_IN_GOAL_SUCCESS = successOf(requests.FETCH_ACTIVE_SESSION_IN_GOAL);

const SET_SESSION_GOAL = 'practice/SET_SESSION_GOAL';
const UPDATE_TOPOLOGY_SOURCE = 'practice/UPDATE_TOPOLOGY_SOURCE';

/** Loads the practice topics under a goal, topic group or topic. */
export const fetchPracticeTopologies = (uid: string) =>
  getRequest(requests.FETCH_TOPOLOGIES, practiceTopicsPath(uid), { uid });
/** Loads one topic's practice data, with the learner's latest session. */
export const fetchPracticeTopologyData = (uid: string) =>
  getRequest(requests.FETCH_TOPOLOGY_DATA, practiceTopicPath(uid), { uid });
/** The goal of the session that is being started. */
export const setcurrentPracticeSessionGoalId = (goalUid: string) => ({ type: SET_SESSION_GOAL, goalUid });
/** The syllabus topic from which a practice is started, and to which it returns. */
export const updateTopologySource = (source: { readonly uid: string } | null) => ({
  type: UPDATE_TOPOLOGY_SOURCE,
  source,
});

const readTopic = (json: UnknownRecord) => ({
  uid: readText(json.uid),
  name: readText(json.name),
  total_question_count: readNumber(json.total_question_count),
  xp: readNumber(json.xp),
});

const readTopicData = (json: UnknownRecord) => ({
  ...readTopic(json),
  practice_session_color: readText(json.practice_session_color),
  /** Set only if there is a session to resume. */
  latest_session_uid: readOptionalText(json.latest_session_uid),
  latest_session_no_of_questions: readNumber(json.latest_session_no_of_questions),
  latest_session_available_language: json.latest_session_available_language,
});

export type PracticeTopic = ReturnType<typeof readTopic>;
export type PracticeTopicData = ReturnType<typeof readTopicData>;

interface PracticeSetState {
  readonly topologies: ByKey<{ readonly results: readonly PracticeTopic[] }>;
  readonly topologyData: ByKey<PracticeTopicData>;
  readonly currentPracticeSessionGoalId: string;
  readonly topologySource: { readonly uid: string } | null;
}

export const practiceSetReducer = reducerOf<PracticeSetState>(
  { topologies: {}, topologyData: {}, currentPracticeSessionGoalId: '', topologySource: null },
  {
    [successOf(requests.FETCH_TOPOLOGIES)]: (state, { uid, result }) => ({
      ...state,
      topologies: withEntry(state.topologies, uid, { results: rowsOf(result).map(readTopic) }),
    }),
    [successOf(requests.FETCH_TOPOLOGY_DATA)]: (state, { uid, result }) => ({
      ...state,
      topologyData: withEntry(state.topologyData, uid, readTopicData(readRecord(result))),
    }),
    [SET_SESSION_GOAL]: (state, { goalUid }) => ({
      ...state,
      currentPracticeSessionGoalId: readText(goalUid),
    }),
    [UPDATE_TOPOLOGY_SOURCE]: (state, { source }) => {
      const uid = readOptionalText(readRecord(source).uid);
      return { ...state, topologySource: uid ? { uid } : null };
    },
  },
);

interface PracticeSetRootState {
  readonly practiceSet: PracticeSetState;
}

export const selectPracticeTopics = ({ practiceSet }: PracticeSetRootState, uid: string) =>
  entryOf(practiceSet.topologies, uid)?.results;
export const selectPracticeTopicData = ({ practiceSet }: PracticeSetRootState, uid: string) =>
  entryOf(practiceSet.topologyData, uid);
