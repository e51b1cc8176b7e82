import { withFollow } from '@kovani/app/models/marks';
import User from '@kovani/app/models/User';
import { withChanges } from '@kovani/app/models/withChanges';
import {
  isRecord,
  readFlag,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import type { PlainAction } from '../../requestAction';
import {
  changeInside,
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
import { onEveryPhase } from '../../undo';
import * as types from './actionTypes';
import { detailHandlers } from './details';
import { downloadHandlers } from './downloads';
import { readReportReason } from './reports';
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

function changeFollowMark(state: ProfileState, { username, isFollowing }: PlainAction): ProfileState {
  const name = readText(username);
  const record = entryOf(state.overview, name);
  if (record) {
    return { ...state, overview: withEntry(state.overview, name, withFollow(record, isFollowing)) };
  }
  const user = entryOf(state.users, name);
  if (!user) return state;
  const follows = readFlag(isFollowing);
  const changed = withChanges(user, { isFollowing: follows, is_following: follows });
  return { ...state, users: withEntry(state.users, name, changed) };
}

function refuseFollow(state: ProfileState, action: PlainAction): ProfileState {
  const toggled = changeFollowMark(state, action);
  const { error, isErrorShown, actionName } = action;
  if (actionName !== 'follow' || !isRecord(error) || isErrorShown) return toggled;
  return { ...toggled, followActionError: { ...error, isEducator: readFlag(action.isEducator) } };
}

// Educators' courses and batches, each as the `value` of its entry

const changeEach = (
  record: UnknownRecord,
  name: string,
  change: (entry: UnknownRecord) => UnknownRecord,
): UnknownRecord => ({ ...record, [name]: readRecords(record[name]).map(change) });

const changeProfileCourses = (
  state: ProfileState,
  username: string,
  change: (courses: UnknownRecord) => UnknownRecord,
): ProfileState => {
  const courses = entryOf(state.zelraCourses, username);
  return courses
    ? { ...state, zelraCourses: withEntry(state.zelraCourses, username, change(courses)) }
    : state;
};

function changeCourseEnrolment(state: ProfileState, { username, courseUid, status }: PlainAction) {
  // The flag can be on the course as well as on the programme inside it.
  const mark = (record: UnknownRecord) => ({ ...record, is_enrolled: status });
  const changeEntry = (entry: UnknownRecord) =>
    changeInside(entry, 'value', (course) =>
      course.uid === courseUid ? mark(changeInside(course, 'programme', mark)) : course,
    );
  return changeProfileCourses(state, readText(username), (courses) =>
    // The same course can be in several blocks.
    ['banner', 'specialclasses'].reduce(
      (changed, name) => changeEach(changed, name, changeEntry),
      changeEach(courses, 'goals', (block) => changeEach(block, 'courses', changeEntry)),
    ),
  );
}

const changeBatchEnrolment: Handler<ProfileState> = (state, { username, batchId, enroll }) =>
  changeProfileCourses(state, readText(username), (courses) =>
    changeInside(courses, 'batches', (group) =>
      changeEach(group, 'batches', (entry) =>
        changeInside(entry, 'value', (batch) =>
          batch.uid === batchId ? { ...batch, is_enrolled: enroll } : batch,
        ),
      ),
    ),
  );

const peopleHandlers: Handlers<ProfileState> = {
  ...onEveryPhase(types.FOLLOW_USER, changeFollowMark),
  [requestOf(types.FOLLOW_USER)]: (state, action) => ({
    ...changeFollowMark(state, action),
    followActionError: null,
  }),
  [failureOf(types.FOLLOW_USER)]: refuseFollow,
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
  [successOf(requests.GET_REPORT_OPTIONS)]: (state, { reportType, result }) => ({
    ...state,
    reportOptions: withEntry({}, reportType, readRecords(result).map(readReportReason)),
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
  [types.FOLLOW_SIMILAR_EDUCATOR]: (state, { key, username }) => {
    const educators = entryOf(state.similarEducators, readText(key));
    if (!educators) return state;
    const changed = educators.map((educator) =>
      educator.username === username ? withFollow(educator) : educator,
    );
    return { ...state, similarEducators: withEntry(state.similarEducators, key, changed) };
  },
  [successOf(requests.LOAD_RELATED_COMMUNITIES)]: (state, { educatorUid, result }) => ({
    ...state,
    relatedCommunitiesInfo: withEntry(state.relatedCommunitiesInfo, educatorUid, readRecord(result)),
  }),
  [types.UPDATE_COURSE_ENROLMENT]: changeCourseEnrolment,
  [types.UPDATE_BATCH_ENROLMENT]: changeBatchEnrolment,
  ...onEveryPhase(requests.ENROLL_BATCH, (state, action) =>
    Object.keys(state.zelraCourses).reduce(
      (at, username) => changeBatchEnrolment(at, { ...action, username }),
      state,
    ),
  ),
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
