/*
 * Opens profiles, follower lists, dedications and leaderboards as routes, and hands two pages, the
 * native educator profile and the goal community, to the host by URL. Educators may be given as a
 * record or a username. In `gotoZelraEducatorProfileScreen`, `goalId` follows the spread of
 * `extra`, so the argument wins over `extra.goalId` even when it is undefined.
 */
import type { ParamsOf } from '../routeParams';
import type { Navigation } from '../types';
import { openInHost, openRoute, opens } from './opens';
import { siteUrl } from './urls';

interface Person {
  readonly username: string;
}

/**
 * Gives { username: 'u1' } and 'u1' the same result, so the in-app and native educator profiles
 * accept the same inputs.
 */
const usernameOf = (person: Person | string) => (typeof person === 'string' ? person : person.username);

/** Profiles, followers, milestones and leaderboards. */
export const profileOperations = {
  gotoProfile: opens('Profile', (username: string, myProfile = false, fromScreen?: string) => ({
    username,
    myProfile,
    fromScreen,
  })),
  // Calls `openRoute` directly because the route is chosen per call, while `opens` fixes it in
  // advance. `replace` comes after `params`, so nothing in them can turn it off.
  replaceProfileScreen: (
    navigation: Navigation,
    routeName: 'Profile' | 'ZelraEducatorProfile',
    params: ParamsOf<'Profile'>,
  ) => openRoute(navigation, routeName, { ...params, replace: true }),
  gotoZelraEducatorProfileScreen: opens(
    'ZelraEducatorProfile',
    (educator: Person | string, extra: Partial<ParamsOf<'ZelraEducatorProfile'>> = {}, goalId?: string) => ({
      username: usernameOf(educator),
      ...extra,
      goalId,
    }),
  ),
  // Has no `navigation` argument, so it isn't interchangeable with
  // `gotoZelraEducatorProfileScreen`: the educator comes first here.
  gotoZelraEducatorProfileScreenNative: (educator: Person | string) =>
    openInHost('gotoScreen', siteUrl`/profile/${usernameOf(educator)}`),
  navigateToGoalCommunity: (goalUid: string) => openInHost('gotoScreen', siteUrl`/community/${goalUid}`),
  gotoProfileCoursesListScreen: opens('ProfileCourses', (username: string, filters: unknown) => ({
    username,
    filters,
  })),
  gotoLearnerCourses: opens('LearnerCourses', (coursesType: string, username: string) => ({
    coursesType,
    username,
  })),
  gotoFollows: opens('Followers', ({ username, type }: Person & { readonly type?: string }) => ({
    username,
    type,
  })),
  gotoMilestoneDedications: opens('LearnerMilestoneScreen', (username: string) => ({ username })),
  gotoPickEducator: opens(
    'PickEducator',
    (_user: unknown, id: string | number, image: string, hatName: string) => ({
      id,
      image,
      hatdata: JSON.stringify({ hatName }),
    }),
  ),
  gotoWriteDedication: opens(
    'WriteDedication',
    (uid: string, username: string, id: string | number, image: string, hatName: string) => ({
      uid,
      username,
      id,
      image,
      hatName,
    }),
  ),
  gotoStreakHistoryScreen: opens(
    'DailyStreak',
    (showWeeklyStreakCard = false, streakBlockType?: unknown) => ({
      showWeeklyStreakCard,
      streakBlockType,
    }),
  ),
  gotoGoalWiseEducatorLeaderboard: opens(
    'EducatorLeaderboard',
    (goalId: string, goalName: string, username?: string, topicId?: string | null) => ({
      goalId,
      goalName,
      username,
      topicId,
    }),
  ),
  gotoLeaderBoard: opens('LeaderBoard', (goalUid?: string) => ({ goalUid })),
  gotoInfoScreen: opens('GamificationInfoScreen', () => ({})),
};
