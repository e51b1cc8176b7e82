/*
 * Opens and shares what a story contains. Courses are routed by their class and by the learner's
 * access to them, addresses go to a matching screen or to the host's web view, and sharing asks
 * the host for a link first. The functions keep no state: navigation and the story's place in the
 * feed are passed in.
 */
import { courseAnalytics } from '@kovani/app/analytics/catalogues/courseAnalytics';
import { ANALYTICS_PROPERTY_KEYS as KEYS } from '@kovani/app/analytics/propertyKeys';
import type Course from '@kovani/app/models/Course';
import type { CurrentGoal } from '@kovani/app/models/CurrentGoal';
import Programme from '@kovani/app/models/Programme';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { openInHost } from '@kovani/app/navigation/operations/opens';
import type { Navigation } from '@kovani/app/navigation/types';
import type { StoryActions } from '@kovani/app/ui-components/composite/FeedStoryCard/FeedStoryCard';
import { ShareHelper } from '@kovani/platform/device/share';

interface Place {
  readonly goal: CurrentGoal | null;
  readonly storyUid: string;
  /** The story's index in the feed. */
  readonly index: number;
}

/** Opens a course from a story. */
export function openCourse(
  navigation: Navigation,
  course: Course | Programme,
  { goal, storyUid, index }: Place,
): void {
  // A plain course opens with the story's uid and index, and returns before the viewed event below
  // is sent.
  if (!(course instanceof Programme)) {
    navigationHelper.gotoCourse(navigation, course, { [KEYS.STORY_ID]: storyUid, [KEYS.STORY_INDEX]: index });
    return;
  }
  // Either flag is enough: an enrolled learner takes this way even if the programme isn't part of
  // the subscription.
  if (course.isEnrolled || course.forSubscription) {
    navigationHelper.gotoZelraSalesCourseV1(navigation, course, 'User Feed');
  } else {
    navigationHelper.gotoZelraSalesCourse(navigation, course);
  }
  // Reached from both branches above, so each opened programme is reported, with undefined goal
  // fields if there is no goal.
  courseAnalytics.sendCourseViewed(goal?.uid, goal?.name, course, 'User Feed');
}

/** Opens a URL in the app if a route matches, otherwise in the host's browser. */
export function openAddress(navigation: Navigation, address: string): void {
  if (!navigationHelper.openScreenBasedOnUrl(navigation, address)) navigationHelper.openWebView(address);
}

/** Shares a story's content once the host has generated a link. */
export const shareOnWhatsApp: StoryActions['onSharePress'] = (shareType, object, story) => {
  const { title, description, permalink, relativeLink } = object;
  // Handed to the host as the last argument, and run once the host passes back the generated URL.
  const share = (url: string) =>
    ShareHelper.shareSingle({ social: 'whatsapp', title, message: description, url });
  openInHost(
    'getWhatsAppShareLinkForStory',
    story.uid,
    KEYS.SOURCE_FEED,
    shareType,
    title,
    permalink,
    relativeLink,
    share,
  );
};
