/**
 * Headers of the routes in `ROUTES_WITHOUT_SCREEN`. A route that has a screen keeps its header in its feature's
 * `navigationOptions` (see screens/Goals/headers.tsx).
 */

import { callParam } from '@kovani/app/navigation/callParam';
import type { RouteName } from '@kovani/app/navigation/routeNames';
import type {
  Navigation,
  NavigationOptions,
  OptionsContext,
  OptionsSource,
} from '@kovani/app/navigation/types';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { readText } from '@kovani/platform/read';
import { paramIcon, searchIcon } from './headerButtons';

type HeaderOptions = (navigation: Navigation) => NavigationOptions;

/**
 * Reads straight from `state.params`, which therefore has to be an object even for a route opened
 * without parameters. An empty text gives way to the fallback too.
 */
const text = (navigation: Navigation, name: string, fallback = '') =>
  readText(navigation.state.params[name]) || fallback;

/**
 * Tests for truth, so a parameter that is present but `false` counts as unset.
 */
const isSet = (navigation: Navigation, name: string) => Boolean(navigation.state.params[name]);

/**
 * `callback` names the parameter to call at the press.
 */
const button = (
  navigation: Navigation,
  label: string,
  callback: string,
  type: 'hollow' | 'fill' | 'disabled',
) => <Button size="small" type={type} label={label} onPress={() => callParam(navigation, callback)} />;

const topicCourses: Readonly<Partial<Record<string, string>>> = {
  upcoming: 'Upcoming Courses',
  completed: 'Completed Courses',
};

/**
 * Entries take just the navigation; the export below wraps them so that they accept the whole
 * options context.
 */
const courseHeaders: Readonly<Partial<Record<RouteName, HeaderOptions>>> = {
  ZelraTopicTopology: (navigation) => ({
    title: text(navigation, 'title', 'Courses'),
    headerRight: searchIcon(navigation, 'Zelra Topic Topology', 'topic'),
  }),
  ZelraTopicCourses: (navigation) => ({
    title: text(navigation, 'title', 'Topic'),
    headerRight: searchIcon(navigation, 'Zelra Topic', 'topic'),
  }),
  ZelraTopicCourseList: (navigation) => {
    // A type missing from `topicCourses` is shown as ongoing.
    const kind = topicCourses[text(navigation, 'type')] ?? 'Ongoing Courses';
    const topic = text(navigation, 'title');
    // The title 'Optics' with the type 'upcoming' gives 'Optics - Upcoming Courses'; without a
    // title the kind stands alone.
    return { title: topic ? `${topic} - ${kind}` : kind };
  },
  // When the flag is unset, `headerRight` is `false`, which React renders as nothing.
  ZelraSubscriptionOnboarding: (navigation) => ({
    title: '',
    headerRight: isSet(navigation, 'showDoneButton') && button(navigation, 'Done', 'onPressDone', 'hollow'),
  }),
  // 'dark' survives because the entry is spread after the light default.
  ZelraOnboardingRecommendation: (navigation) => ({
    headerType: 'dark',
    headerLeft:
      isSet(navigation, 'showBackButton') && paramIcon(navigation, 'arrow-back', 'goBack', { theme: 'dark' }),
    headerRight: isSet(navigation, 'showDoneButton') && button(navigation, 'Done', 'onPressNext', 'fill'),
  }),
};

/** Each of them also gets `headerType: 'light'` unless it names another. */
export const screenlessRouteHeaders: Readonly<Partial<Record<RouteName, OptionsSource>>> = Object.fromEntries(
  Object.entries(courseHeaders).map(([name, options]) => [
    name,
    ({ navigation }: OptionsContext): NavigationOptions => ({
      headerType: 'light',
      ...options(navigation),
    }),
  ]),
);
