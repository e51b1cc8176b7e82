import User from '@kovani/app/models/User';
import { isRecord, readRecord, readRecords, readText, type UnknownRecord } from '@kovani/platform/read';
import {
  entryOf,
  failureOf,
  type Handler,
  type Handlers,
  reducerOf,
  requestOf,
  rowsOf,
  successOf,
  withEntry,
} from '../../sliceTools';
import * as types from './actionTypes';
import { detailHandlers } from './details';
import { downloadHandlers } from './downloads';
import { followUser } from './people';
import { getReportOptions } from './reports';
import { initialState, type ProfileState, type ResponsesByUsername } from './state';

const { requests } = types;

const keepByUsername =
  (field: keyof ResponsesByUsername): Handler<ProfileState> =>
  (state, { username, result }) => ({
    ...state,
    [field]: withEntry(state[field], username, readRecord(result)),
  });

/** Merges new server data into the person's overview. */
const withOverview = (state: ProfileState, username: unknown, changes: UnknownRecord): ProfileState => ({
  ...state,
  overview: withEntry(state.overview, username, {
    ...entryOf(state.overview, readText(username)),
    ...changes,
  }),
});

const mergeOverview: Handler<ProfileState> = (state, { username, result }) => {
  const record = readRecord(result);
  return withOverview(state, readText(record.username) || username, { username, ...record });
};

const peopleHandlers: Handlers<ProfileState> = {
  ...followUser.on({
    request: (state) => ({ ...state, followActionError: null }),
    failure: (state, { isFollowing, isEducator }, { status = 0, body }) =>
      isFollowing && status >= 400 && status < 500
        ? { ...state, followActionError: { ...body, isEducator } }
        : state,
  }),
  [types.CLEAR_FOLLOW_ACTION_ERROR]: (state) => ({ ...state, followActionError: null }),
  [successOf(requests.LOAD_BASIC_INFO)]: mergeOverview,
  [successOf(requests.LOAD_USER_INFO)]: mergeOverview,
  [successOf(requests.LOAD_DEDICATIONS)]: (state, { username, result }) =>
    withOverview(state, username, { dedications: rowsOf(result) }),
  [requestOf(requests.LOAD_PROFILE)]: (state) => ({ ...state, loading: true }),
  [successOf(requests.LOAD_PROFILE)]: (state, { username, result }) => ({
    ...state,
    loading: false,
    users: withEntry(state.users, username, new User(result)),
  }),
  [failureOf(requests.LOAD_PROFILE)]: (state) => ({ ...state, loading: false }),
  ...getReportOptions.on({
    success: (state, reportType, reasons) => ({
      ...state,
      reportOptions: withEntry({}, reportType, reasons),
    }),
  }),
};

const educatorHandlers: Handlers<ProfileState> = {
  [successOf(requests.LOAD_EDUCATOR_LIVE_CLASS)]: (state, { username, result }) => ({
    ...state,
    educatorLiveClass: withEntry(state.educatorLiveClass, username, rowsOf(result)),
  }),
  [successOf(requests.LOAD_SIMILAR_EDUCATORS)]: (state, { username, result }) => ({
    ...state,
    similarEducators: withEntry(state.similarEducators, username, rowsOf(result)),
  }),
  [successOf(requests.LOAD_RELATED_COMMUNITIES)]: (state, { educatorUid, result }) => ({
    ...state,
    relatedCommunitiesInfo: withEntry(state.relatedCommunitiesInfo, educatorUid, readRecord(result)),
  }),
};

const MILESTONE_ALREADY_DEDICATED = 'E4004';

const learnerHandlers: Handlers<ProfileState> = {
  [successOf(requests.LOAD_MILESTONES)]: (state, { result }) => {
    const { achieved, next } = readRecord(result);
    return { ...state, milestones: readRecords(achieved), nextMilestone: isRecord(next) ? next : null };
  },
  [types.SET_MILESTONE_MODAL]: (state, action) => ({ ...state, milestoneModalState: readText(action.state) }),
  [requestOf(requests.WRITE_DEDICATION)]: (state, { milestoneId }) => ({
    ...state,
    multipleDedicateErrorState: withEntry(state.multipleDedicateErrorState, milestoneId, undefined),
  }),
  [failureOf(requests.WRITE_DEDICATION)]: (state, { error, milestoneId }) => {
    const { error_code, message } = readRecord(error);
    if (error_code !== MILESTONE_ALREADY_DEDICATED) return state;
    const errors = withEntry(state.multipleDedicateErrorState, milestoneId, readText(message));
    return { ...state, multipleDedicateErrorState: errors };
  },
  [successOf(requests.LOAD_PROGRESS)]: (state, { section, result }) => ({
    ...state,
    progress: { ...state.progress, [readText(section)]: readRecord(result) },
  }),
  [successOf(requests.LOAD_DAILY_TASK_HISTORY)]: (state, { result }) => ({
    ...state,
    dailyTaskHistory: readRecord(result),
  }),
  [successOf(requests.LOAD_GAMIFICATION_STATS)]: (state, { result }) => ({
    ...state,
    gamificationUserStats: readRecord(result),
  }),
  [successOf(requests.LOAD_MY_RANK)]: (state, { goal_id, result }) => ({
    ...state,
    myRank: withEntry(state.myRank, goal_id, readRecord(result)),
  }),
  [types.SELECT_LEADERBOARD_GOAL]: (state, { goal }) => ({
    ...state,
    selectedLeaderboardGoal: readRecord(goal),
  }),
};

const responseHandlers: Handlers<ProfileState> = {
  [successOf(requests.LOAD_STATISTICS)]: keepByUsername('statistics'),
  [successOf(requests.LOAD_EDUCATOR_TABS)]: keepByUsername('educatorProfileTabs'),
  [successOf(requests.LOAD_EDUCATOR_ZELRA_COURSES)]: keepByUsername('zelraCourses'),
  [successOf(requests.LOAD_EDUCATOR_SYLLABUS)]: keepByUsername('educatorSyllabus'),
  [successOf(requests.LOAD_EDUCATOR_PRACTICE)]: keepByUsername('dpp'),
  [successOf(requests.LOAD_ACHIEVEMENTS)]: keepByUsername('learnerAchievements'),
  [successOf(requests.LOAD_MILESTONE_STATISTICS)]: keepByUsername('learnerMilestoneStatistics'),
};

export const profileReducer = reducerOf(initialState, {
  ...detailHandlers,
  ...downloadHandlers,
  ...peopleHandlers,
  ...educatorHandlers,
  ...learnerHandlers,
  ...responseHandlers,
});
