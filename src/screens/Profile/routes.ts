/*
 * Maps route names to their screens, link paths and headers. Each screen sits behind a dynamic
 * `import()`, so its code is fetched only when `load` is called, while the header options are
 * available at once.
 */
import { showTitle } from '@kovani/app/navigation/showTitle';
import type { FeatureRoutes } from '@kovani/app/navigation/types';
import { readText } from '@kovani/platform/read';
import { ProfileHeader } from './headers';

/**
 * Shared by two routes: `Profile` spreads it and adds a link path, `ZelraEducatorProfile` takes it
 * as it stands and so has no path.
 */
const profile = {
  load: () => import('./ProfileScreen'),
  page: ['username'],
  navigationOptions: ProfileHeader.navigationOptions,
} as const;

export const profileRoutes: FeatureRoutes = {
  Profile: { ...profile, path: 'user/:username', linkParams: ['lpss', 'fromScreen'] },
  ZelraEducatorProfile: profile,
  UserProfile: {
    load: () => import('./UserProfileScreen'),
    path: 'user/:username/content',
    page: ['username'],
    navigationOptions: { headerType: 'light', isHeaderElevated: true },
  },
  ProfileCourses: {
    load: () => import('./ProfileCoursesScreen'),
    path: 'user/:username/courses',
    linkParams: ['type', 'courses', 'goal', 'language', 'topic', 'filters'],
    navigationOptions: ({ navigation }) => showTitle(readText(navigation.state.params.educatorName)),
  },
  LearnerCourses: {
    load: () => import('./LearnerCoursesScreen'),
    navigationOptions: showTitle('Learner Courses'),
  },
  Followers: {
    load: () => import('./FollowersScreen'),
    // Any other `type`, a missing one included, gives the title "Following".
    navigationOptions: ({ navigation }) =>
      showTitle(navigation.state.params.type === 'followers' ? 'Followers' : 'Following'),
  },
};
