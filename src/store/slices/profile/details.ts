/*
 * Defines requests for extra profile data and the handlers that put their results into the profile
 * state. Records about a person go into maps keyed by username, while the leaderboard goals and
 * DLP lessons are single lists replaced on each load. The handlers are exported as a plain object
 * to be merged into a reducer over `ProfileState`.
 */
import { withChanges } from '@kovani/app/models/withChanges';
import * as at from '@kovani/app/services/endpoints/profiles';
import { readRecord, type UnknownRecord } from '@kovani/platform/read';
import { defineAction, defineRequest } from '../../defineRequest';
import { entryOf, type Handlers, rowsOf, withEntry } from '../../sliceTools';
import type { ProfileState } from './state';

// Profile data that no screen shows at present.

const detailByUsername = (type: string, url: (username: string) => string) =>
  defineRequest(type, { url, read: readRecord });

/**
 * The username is the request's whole parameter, which lets `storeIn` use it directly as the map
 * key.
 */
export const fetchMessagingStats = detailByUsername('profile/LOAD_MESSAGING_STATS', at.messagingStatsPath);
export const fetchEducatorRanks = detailByUsername('profile/LOAD_EDUCATOR_RANKS', at.educatorRanksPath);
export const fetchEducatorMilestoneStatistics = detailByUsername(
  'profile/LOAD_EDUCATOR_MILESTONE_STATISTICS',
  at.educatorMilestonesPath,
);

export const fetchLeaderboardGoals = defineRequest('profile/LOAD_LEADERBOARD_GOALS', {
  url: () => at.leaderboardGoalsPath(),
  read: rowsOf,
});

export const fetchDlpLessons = defineRequest('profile/LOAD_DLP_LESSONS', {
  url: () => at.dlpLessonsPath(),
  read: rowsOf,
});

interface TopicCourses {
  /** The endpoint, without a query. */
  readonly path: string;
  readonly username: string;
  readonly uid: string;
  /** `uid` names a goal rather than a topic. */
  readonly isGoal?: boolean;
}

export const fetchEducatorTopicCourses = defineRequest('profile/LOAD_EDUCATOR_TOPIC_COURSES', {
  // `path` comes from the caller and the query is appended to it. With `isGoal` omitted, the uid
  // is sent as `topic_uid`.
  url: ({ path, username, uid, isGoal }: TopicCourses) =>
    path + at.educatorTopicCoursesQuery(username, isGoal ? 'goal_uid' : 'topic_uid', uid),
  latest: ({ username }) => username,
  read: readRecord,
});

export const submitPlagiarism = defineRequest('profile/SUBMIT_PLAGIARISM', {
  url: () => at.plagiarismPath(),
  body: (report: UnknownRecord) => report,
});

export const updateAvatar = defineAction<{ username: string; avatar?: string }>('profile/UPDATE_AVATAR');

type DetailField = 'messagingStats' | 'educatorRanks' | 'educatorMilestoneStatistics' | 'courses';

/**
 * Builds a success handler for one field, replacing that username's record and keeping those of
 * other users.
 */
const storeIn = (field: DetailField) => (state: ProfileState, username: string, record: UnknownRecord) => ({
  ...state,
  [field]: withEntry(state[field], username, record),
});

export const detailHandlers: Handlers<ProfileState> = {
  ...fetchMessagingStats.on({ success: storeIn('messagingStats') }),
  ...fetchEducatorRanks.on({ success: storeIn('educatorRanks') }),
  ...fetchEducatorMilestoneStatistics.on({ success: storeIn('educatorMilestoneStatistics') }),
  ...fetchEducatorTopicCourses.on({
    // This request's parameter is an object, so the username is taken out before `storeIn` can use
    // it. Courses are keyed by username alone, so loading another topic for the same educator
    // replaces the earlier result.
    success: (state, { username }, courses) => storeIn('courses')(state, username, courses),
  }),
  ...fetchLeaderboardGoals.on({ success: (state, _, leaderboardGoals) => ({ ...state, leaderboardGoals }) }),
  ...fetchDlpLessons.on({ success: (state, _, dlpLessons) => ({ ...state, dlpLessons }) }),
  ...updateAvatar.on((state, { username, avatar }) => {
    const user = entryOf(state.users, username);
    // An unknown user or a missing or empty avatar leaves the state object itself unchanged, so no
    // partial user is created and an existing picture isn't blanked.
    if (!user || !avatar) return state;
    return { ...state, users: withEntry(state.users, username, withChanges(user, { avatar })) };
  }),
};
