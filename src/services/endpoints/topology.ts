import { optional, path } from './path';

// Goals that the learner may follow

/** GET the followed goals, optionally including subscribed ones. */
export const followedGoalsPath = (withSubscribedGoals = false) =>
  `v1/user/me/pinned_topology/${withSubscribedGoals ? '?subscribed_goals=true' : ''}`;
export const goalCategoriesPath = () => 'v1/topology/users/?level=5&country=IN&limit=15';

// One goal, topic or concept of the syllabus

/** The server's sort orders for courses, lists and educators: by popularity, and newest first. */
export const SORT_POPULAR = 'global-popular';
export const SORT_LATEST = 'latest';

export const topologyNodePath = (uid: string) => path`v1/topology/users/${uid}/`;
export const nodeChildrenPath = (uid: string) => path`v1/topology/users/${uid}/children/`;
/** GET the topics under a node, each with its courses. */
export const nodeChildrenCoursesPath = (uid: string) => path`v1/topology/users/${uid}/children_courses/`;
export interface CourseQuery {
  readonly version?: 2 | 3;
  readonly limit?: number;
  readonly filters?: readonly string[];
}

export const nodeCoursesPath = (
  uid: string,
  sort = SORT_POPULAR,
  { version = 3, limit = 10, filters = [] }: CourseQuery = {},
) =>
  path`v1/topology/users/${uid}/courses/?sort=${sort}&version=${version}&limit=${limit}` +
  filters.map((filter) => path`&filters=${filter}`).join('');
export const nodeListsPath = (uid: string, limit = 7) =>
  path`v1/topology/users/${uid}/lists/?sort=popularity_score&limit=${limit}`;
export const getListsUrlForGoal = (uid: string, sort = SORT_LATEST) =>
  path`v1/topology/users/${uid}/lists/?sort=${sort}`;
export const getEducatorUrlForGoal = (uid: string, sort = SORT_POPULAR) =>
  path`v1/topology/users/${uid}/educators/?sort=${sort}`;
export const educatorLeaderboardPath = (goalUid: string, topicGroupUid = '', limit = 25) =>
  path`v1/gamification/educator/leaderboard/?goal_uid=${goalUid}&limit=${limit}` +
  optional('topic_group_uid', topicGroupUid);
