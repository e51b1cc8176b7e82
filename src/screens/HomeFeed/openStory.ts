import { courseAnalytics } from '@kovani/app/analytics/catalogues/courseAnalytics';
import { ANALYTICS_PROPERTY_KEYS as KEYS } from '@kovani/app/analytics/propertyKeys';
import type Course from '@kovani/app/models/Course';
import type { CurrentGoal } from '@kovani/app/models/CurrentGoal';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { Navigation } from '@kovani/app/navigation/types';
import type { StoryActions } from '@kovani/app/ui-components/composite/FeedStoryCard/FeedStoryCard';
import { ShareHelper } from '@kovani/platform/device/share';
import { activity } from '@kovani/platform/host';

interface Place {
  readonly goal: CurrentGoal | null;
  readonly storyUid: string;
  /** Of the story in the feed. */
  readonly index: number;
}

/** Opens the page of a course that a story showed. */
export function openCourse(navigation: Navigation, course: Course, { goal, storyUid, index }: Place): void {
  if (!course.forZelra) {
    navigationHelper.gotoCourse(navigation, course, { [KEYS.STORY_ID]: storyUid, [KEYS.STORY_INDEX]: index });
    return;
  }
  if (course.isEnrolled || course.forSubscription) {
    navigationHelper.gotoZelraSalesCourseV1(navigation, course, 'User Feed');
  } else {
    navigationHelper.gotoZelraSalesCourse(navigation, course);
  }
  courseAnalytics.sendCourseViewed(goal?.uid, goal?.name, course, 'User Feed');
}

/** Opens an address in the app if it has a page for it, otherwise in the host's browser. */
export function openAddress(navigation: Navigation, address: string): void {
  if (!navigationHelper.openScreenBasedOnUrl(navigation, address)) navigationHelper.openWebView(address);
}

/** Shares what a story shows, as soon as the host has made a link to it. */
export const shareOnWhatsApp: StoryActions['onSharePress'] = (shareType, object, story) => {
  const { title, description, permaLink, relativeLink } = object;
  const share = (url: string) =>
    ShareHelper.shareSingle({ social: 'whatsapp', title, message: description, url });
  activity.getWhatsAppShareLinkForStory?.(
    story.uid,
    KEYS.SOURCE_FEED,
    shareType,
    title,
    permaLink,
    relativeLink,
    share,
  );
};
