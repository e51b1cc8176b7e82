import TopologyNode from '../../models/TopologyNode';
import { reportPath, reportReasonsPath } from '../../services/endpoints/reports';
import { topologyNodePath } from '../../services/endpoints/topology';
import {
  readFlag,
  readOptionalText,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '../../utils/read';
import {
  type ByKey,
  entryOf,
  getRequest,
  postRequest,
  reducerOf,
  requestFamilies,
  successOf,
  withEntry,
} from '../sliceTools';

/**
 * Slices whose features are still to come: here they hold only what other parts of the app read of them.
 * A feature that arrives takes its keys from here into modules of their own.
 */

// Followed goals

const SET_FOLLOWED_OBJECTIVES = 'explore/SET_FOLLOWED_OBJECTIVES';

/** The goals that the learner follows, as the server or the host app sends them. */
export const setFollowedObjectives = (goals: unknown) => ({ type: SET_FOLLOWED_OBJECTIVES, goals });

interface ExploreState {
  /** Null until they are known. */
  readonly followedObjectives: readonly TopologyNode[] | null;
}

const exploreReducer = reducerOf<ExploreState>(
  { followedObjectives: null },
  {
    [SET_FOLLOWED_OBJECTIVES]: (state, { goals }) => ({
      ...state,
      followedObjectives: TopologyNode.listFrom(goals),
    }),
  },
);

// Goals, topics and concepts

const topologyRequests = requestFamilies('topology', ['LOAD_NODE']);

/** Loads a goal, topic or concept; the success action has its whole record as `result`. */
export const getTopologyNodeSelf = (uid: string) =>
  getRequest(topologyRequests.LOAD_NODE, topologyNodePath(uid), { uid });

interface TopologyNodeDetails {
  readonly uid: string;
  readonly title: string;
  readonly isBookClassAvailable: boolean;
}

interface TopologyState {
  readonly topologyNodeSelf: ByKey<TopologyNodeDetails>;
}

const topologyReducer = reducerOf<TopologyState>(
  { topologyNodeSelf: {} },
  {
    [successOf(topologyRequests.LOAD_NODE)]: (state, action) => {
      const node = readRecord(action.result);
      const details = {
        uid: readText(node.uid),
        title: readText(node.title),
        isBookClassAvailable: readFlag(node.is_book_class_feature_available),
      };
      return { ...state, topologyNodeSelf: withEntry(state.topologyNodeSelf, action.uid, details) };
    },
  },
);

export const selectTopologyNode = ({ topology }: { readonly topology: TopologyState }, uid: string) =>
  entryOf(topology.topologyNodeSelf, uid);

// Reports of lessons, comments, people and posts

const profileRequests = requestFamilies('profile', ['GET_REPORT_OPTIONS', 'REPORT_ISSUE']);

export const getReportOptions = (reportType: string) =>
  getRequest(profileRequests.GET_REPORT_OPTIONS, reportReasonsPath(reportType), { reportType });

export const reportIssue = (reportType: string, uid: string, description: string, reasonUid: string) =>
  postRequest(profileRequests.REPORT_ISSUE, reportPath(), {
    type: reportType,
    uid,
    description,
    reason_uid: reasonUid,
  });

export interface ReportReason {
  readonly uid: string;
  readonly text: string;
  readonly subtext: string;
  readonly children: readonly ReportReason[];
  /** The page that takes reports for this reason. */
  readonly link?: string;
}

const readReportReason = (reason: UnknownRecord): ReportReason => ({
  uid: readText(reason.uid),
  text: readText(reason.text),
  subtext: readText(reason.subtext),
  children: readRecords(reason.children).map(readReportReason),
  link: readOptionalText(reason.link),
});

interface ProfileState {
  /** The reasons for the kind of thing that was asked for last. */
  readonly reportOptions: ByKey<readonly ReportReason[]>;
}

const profileReducer = reducerOf<ProfileState>(
  { reportOptions: {} },
  {
    [successOf(profileRequests.GET_REPORT_OPTIONS)]: (state, { reportType, result }) => ({
      ...state,
      reportOptions: withEntry({}, reportType, readRecords(result).map(readReportReason)),
    }),
  },
);

export const selectReportOptions = ({ profile }: { readonly profile: ProfileState }, reportType: string) =>
  entryOf(profile.reportOptions, reportType);

// The ring around the learner's picture

const UPDATE_GAMIFICATION_ANIMATION_STATUS = 'creditStreak/UPDATE_GAMIFICATION_ANIMATION_STATUS';

export const updateGamificationAnimationStatus = (isAnimationPending: boolean) => ({
  type: UPDATE_GAMIFICATION_ANIMATION_STATUS,
  isAnimationPending,
});

interface CreditStreakState {
  readonly gamification: {
    /** How much of today's goal is done, in percent. */
    readonly currentProgress: number;
    readonly previousProgress: number;
    readonly isAnimationPending: boolean;
  };
}

const creditStreakReducer = reducerOf<CreditStreakState>(
  { gamification: { currentProgress: 0, previousProgress: 0, isAnimationPending: false } },
  {
    [UPDATE_GAMIFICATION_ANIMATION_STATUS]: (state, action) => ({
      ...state,
      gamification: { ...state.gamification, isAnimationPending: readFlag(action.isAnimationPending) },
    }),
  },
);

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

// Practice: what analytics events tell of a session comes from these requests.

const practiceRequests = requestFamilies('practice', [
  'FETCH_LEVEL_DETAILS',
  'CREATE_PRACTICE_SESSION',
  'FETCH_ACTIVE_SESSION_IN_GOAL',
]);
export const FETCH_LEVEL_DETAILS_SUCCESS = successOf(practiceRequests.FETCH_LEVEL_DETAILS);
export const CREATE_PRACTICE_SESSION_SUCCESS = successOf(practiceRequests.CREATE_PRACTICE_SESSION);
export const FETCH_ACTIVE_SESSION_IN_GOAL_SUCCESS = successOf(practiceRequests.FETCH_ACTIVE_SESSION_IN_GOAL);

const emptyReducer = reducerOf<UnknownRecord>({}, {});

export const laterFeatures = {
  bookClass: emptyReducer,
  cardValidity: emptyReducer,
  contest: emptyReducer,
  creditStreak: creditStreakReducer,
  educatorFeed: emptyReducer,
  educatorsList: emptyReducer,
  eventHandling: emptyReducer,
  explore: exploreReducer,
  externalApp: emptyReducer,
  feedback: emptyReducer,
  freshdesk: emptyReducer,
  homeFeed: emptyReducer,
  leaderboardActions: emptyReducer,
  lesson: emptyReducer,
  levels: levelsReducer,
  lists: emptyReducer,
  liveQuiz: emptyReducer,
  notificationPreference: emptyReducer,
  notifications: emptyReducer,
  practiceSet: emptyReducer,
  priceHike: emptyReducer,
  profile: profileReducer,
  quiz: emptyReducer,
  save: emptyReducer,
  search: emptyReducer,
  sorvex: emptyReducer,
  subjectiveTestReducers: emptyReducer,
  syllabus: emptyReducer,
  tazo: emptyReducer,
  topology: topologyReducer,
  updates: emptyReducer,
  userFeed: emptyReducer,
  zelraSearch: emptyReducer,
};
