/*
 * Builds the URLs behind profile pages, for users in general, educators and learners, and for the
 * signed-in learner's own streaks, milestones and rank. Some functions take a username and others
 * a uid; both are plain strings, so the compiler can't catch a mix-up and the parameter name is
 * the guide. Interpolated values go through `path`, which chooses the encoding by position: a
 * value right after a slash is treated as a path segment, others as query text. Nothing here keeps
 * state or makes a request.
 */
import { path } from './path';

// Any user

export const userPath = (username: string) => path`v1/user/${username}/`;
/**
 * Without a goal the parameter is still sent, as `goal_uid=` with nothing after it, because the
 * value goes through `path` and not `optional`.
 */
export const userOverviewPath = (username: string, goalUid = '') =>
  path`v1/user/${username}/overview/?goal_uid=${goalUid}`;
export const userStatisticsPath = (username: string) => path`v1/user/${username}/statistics/`;
export const messagingStatsPath = (username: string) => path`v1/user/${username}/messaging_stats/`;
/** POST without a body. */
export const followPath = (username: string) => path`v1/user/${username}/follow/`;
export const unfollowPath = (username: string) => path`v1/user/${username}/unfollow/`;
/** `type` is "followers" or "followings". */
export const followListPath = (username: string, type: string) => path`v1/user/${username}/${type}/`;
export const favouriteEducatorsPath = () => '/v1/user/me/fav_educators/';

// Educators

export const educatorTabsPath = (username: string, goalUid: string, educatorUid: string) =>
  path`v1/educators/${username}/profile_tabs/?goal_uid=${goalUid}&educator_uid=${educatorUid}`;
export const educatorSubscriptionCoursesPath = (username: string, goalUid: string) =>
  path`v1/educators/${username}/zelra_courses/?goal_uid=${goalUid}`;
/**
 * Filters and sorts travel as JSON text inside one parameter each. `path` encodes that text, so an
 * ampersand within a filter can't end the parameter early. The three templates are encoded
 * separately and then joined with `+`, so the second and third must begin with `&`. The limit is
 * fixed at 6; callers can't ask for more per request.
 */
export const educatorCoursesPath = (
  username: string,
  filters: object,
  sorts: object,
  isFilteredByTopic: boolean,
) =>
  path`v1/search_v3/educators/${username}/courses/?filters_applied=${JSON.stringify(filters)}` +
  path`&sorts_applied=${JSON.stringify(sorts)}&limit=6&is_ab_educator_profile_tab_exp=false` +
  path`&is_ab_educator_profile_topic_exp=${isFilteredByTopic}`;
export const educatorRecentCoursesPath = (username: string) => path`v1/educators/${username}/recent_courses/`;
export const educatorLiveClassPath = (username: string) => path`v1/educators/${username}/live_class/`;
/**
 * The goal comes first in the arguments although the educator comes first in the URL. Both are
 * strings, so swapped arguments compile and ask for the wrong syllabus.
 */
export const educatorSyllabusPath = (goalUid: string, educatorUid: string) =>
  path`v1/educators/${educatorUid}/syllabus/?goal_uid=${goalUid}`;
export const educatorPracticePath = (username: string) => path`v1/educators/${username}/practice_sets/`;
/**
 * Needs the educator's uid, while the practice sets and similar educators next to it are looked up
 * by username.
 */
export const educatorListsPath = (educatorUid: string) => path`v1/educators/${educatorUid}/lists/`;
export const similarEducatorsPath = (username: string) => path`v1/educators/${username}/similar/`;
export const relatedCommunitiesPath = (educatorUid: string) =>
  path`v1/educators/${educatorUid}/related_communities/`;
/** Educators' levels, keyed by id. */
export const levelsPath = () => 'v1/gamification/educator/levels/';
export const educatorRanksPath = (username: string) => path`v1/educators/${username}/ranks/`;
export const educatorMilestonesPath = (username: string) => path`v1/educators/${username}/milestones/`;
/**
 * Gives a query string alone, to be appended to a path that has no query yet. `scope` becomes the
 * name of the parameter: ('u1', 'topic_uid', 't1') gives `?username=u1&topic_uid=t1`.
 */
export const educatorTopicCoursesQuery = (username: string, scope: 'topic_uid' | 'goal_uid', uid: string) =>
  path`?username=${username}&${scope}=${uid}`;
/** POST: reports copied content. */
export const plagiarismPath = () => 'v1/educators/plagiarism/';
export const dedicationsPath = (userUid: string) => path`v1/educators/${userUid}/dedications/`;
/**
 * `hatId` is sent under the name `milestone_registry_id`; a number and its string form give the
 * same URL.
 */
export const testimonialsPath = (username: string, hatId: string | number) =>
  path`v1/educators/${username}/testimonials/?milestone_registry_id=${hatId}`;
/** POST `enroll`: enrols in a batch or leaves it. */
export const batchEnrolmentPath = (batchUid: string) => path`v1/kzelra/batches/${batchUid}/enroll/`;

// Learners

export const learnerCoursesPath = (username: string) => path`v1/user/${username}/learner_courses/`;
export const learnerSubscriptionCoursesPath = (username: string) =>
  path`v1/user/${username}/learner_zelra_courses/`;
export const learnerAchievementsPath = (username: string) =>
  path`v1/gamification/learners/${username}/achievements/`;
export const learnerMilestonesPath = (username: string) =>
  path`v1/gamification/learners/${username}/milestones/`;

// The signed-in learner

export const ownMilestonesPath = () => 'v1/gamification/milestones/';
/** POST: the learner has seen a milestone. */
export const milestoneReadPath = (milestoneId: string | number) =>
  path`v1/gamification/milestones/${milestoneId}/read/`;
/** POST `text` and `educator`: dedicates a milestone. */
export const milestoneDedicationPath = (milestoneId: string | number) =>
  path`v1/gamification/milestones/${milestoneId}/dedicate/`;
export const dailyTaskStatusPath = () => 'v1/gamification/daily_task/status/';
export const latestStreakPath = () => 'v1/gamification/latest_streak/detail/';
export const streakHistoryPath = () => 'v1/gamification/streak/history/';
export const dailyTaskHistoryPath = () => 'v1/gamification/daily_task/history/';
export const activityStatsPath = () => 'v1/gamification/user_stats/';
/**
 * The section is a path segment, so the union type is what limits callers to existing endpoints:
 * 'polls' gives `v1/gamification/progress/polls/`.
 */
export const progressPath = (section: 'watchtime' | 'polls' | 'questions') =>
  path`v1/gamification/progress/${section}/`;
/**
 * `days` and `limit` are both numbers, so the compiler won't notice if they are swapped.
 */
export const leaderboardPath = (goalUid: string, days: number, limit: number) =>
  path`v1/gamification/leaderboard/?goal_uid=${goalUid}&days=${days}&limit=${limit}`;
export const leaderboardGoalsPath = () => 'v1/gamification/leaderboard/goals/';
export const dlpLessonsPath = () => 'v1/user/me/dlp_lessons/';
/**
 * Takes no period, unlike `leaderboardPath`, so a caller can't match the rank to a chosen number
 * of days here.
 */
export const ownRankPath = (goalUid: string) => path`v1/gamification/leaderboard/me/?goal_uid=${goalUid}`;
/** POST: the prompt to rate the app was shown. */
export const appRatingPath = () => 'v1/user/me/app_rating_shown/';
