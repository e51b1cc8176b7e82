import type { RouteParams } from '@kovani/app/router/types';
import type { RouteName } from '../routeNames';
import type { Navigation } from '../types';
import { siteAddress } from './addresses';
import { openInHost, openRoute, opens } from './opens';

interface Person {
  readonly username: string;
}

const usernameOf = (person: Person | string) => (typeof person === 'string' ? person : person.username);

/** Profiles, followers, milestones and leaderboards. */
export const profileOperations = {
  gotoProfile: opens('Profile', (username: string, myProfile = false, fromScreen?: string) => ({
    username,
    myProfile,
    fromScreen,
  })),
  replaceProfileScreen: (navigation: Navigation, routeName: RouteName, params: RouteParams) =>
    openRoute(navigation, routeName, { ...params, replace: true }),
  gotoZelraEducatorProfileScreen: opens(
    'ZelraEducatorProfile',
    (educator: Person | string, extra: RouteParams = {}, goalId?: string) => ({
      username: usernameOf(educator),
      ...extra,
      goalId,
    }),
  ),
  gotoZelraEducatorProfileScreenNative: (educator: Person | string) =>
    openInHost('gotoScreen', siteAddress`/profile/${usernameOf(educator)}`),
  navigateToGoalCommunity: (goalUid: string) => openInHost('gotoScreen', siteAddress`/community/${goalUid}`),
  gotoProfileCoursesListScreen: opens('ProfileCourses', (username: string, filters: unknown) => ({
    username,
    filters,
  })),
  gotoLearnerCourses: opens('LearnerCourses', (coursesType: string, username: string) => ({
    key: `LearnerCourses_${coursesType}_${username}`,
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
      key: 'DailyStreak',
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
