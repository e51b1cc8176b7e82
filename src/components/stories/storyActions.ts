/*
 * Builds the callbacks of a story card for a given screen. Dispatching the creator returns an
 * object whose functions close over the screen's navigation, the store's `dispatch` and
 * `getState`, and the sign-in check. Most callbacks navigate; liking, saving and answering a poll
 * first call `checkSignedIn` and dispatch only if it returns true. Links all go through one URL
 * opener, and sharing waits for a callback from the host.
 */
import { courseAnalytics } from '@kovani/app/analytics/catalogues/courseAnalytics';
import { ANALYTICS_PROPERTY_KEYS as KEYS } from '@kovani/app/analytics/propertyKeys';
import Programme from '@kovani/app/models/course/Programme';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { openInHost } from '@kovani/app/navigation/operations/opens';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import type { Navigation } from '@kovani/app/navigation/types';
import type { Thunk } from '@kovani/app/store/requestAction';
import { deleteStory, toggleThumbUpStory } from '@kovani/app/store/slices/educatorFeed';
import { selectUser } from '@kovani/app/store/slices/user';
import { submitPollResponse, toggleBookmarkItemWithoutGoal } from '@kovani/app/store/slices/userFeed';
import type { RootState } from '@kovani/app/store/store';
import { ShareHelper } from '@kovani/platform/device/share';
import { showAlert } from '@kovani/platform/ui/alert';
import type { StoryActions } from './FeedStoryCard/FeedStoryCard';

/** The report type code for posts. */
const POST = '11';

/**
 * What differs between screens. Without `indexOf`, index 0 is reported for every story.
 */
interface StoryPlace {
  readonly navigation: Navigation;
  /** Names the screen in analytics. */
  readonly source: string;
  /** Shows the login modal to a guest. */
  readonly checkSignedIn: () => boolean;
  /** A story's index in the screen's list. */
  readonly indexOf?: (storyUid: string) => number;
}

/** What the buttons of a story card do. Dispatching this only binds them to the store. */
export const createStoryActions =
  ({ navigation, source, checkSignedIn, indexOf = () => 0 }: StoryPlace): Thunk<StoryActions, RootState> =>
  (dispatch, getState) => {
    function openUrl(url: string) {
      // The first call both tries the URL and tells whether a screen was opened for it; the web
      // view is the fallback for the rest.
      if (!navigationHelper.openScreenBasedOnUrl(navigation, url)) navigationHelper.openWebView(url);
    }

    // Also serves as `playLesson` below; the story, key and uid passed there are ignored.
    const gotoLesson: StoryActions['gotoLesson'] = (lesson) =>
      navigationHelper.gotoLesson(navigation, lesson);

    const gotoCourse: StoryActions['gotoCourse'] = (course, { uid }) => {
      // `instanceof` needs the class at run time, so `Programme` can't become a type-only import.
      // Plain courses leave early: they carry the story's id and index into navigation and skip
      // the course-viewed event sent below.
      if (!(course instanceof Programme)) {
        navigationHelper.gotoCourse(navigation, course, {
          [KEYS.STORY_ID]: uid,
          [KEYS.STORY_INDEX]: indexOf(uid),
        });
        return;
      }
      // Either flag is enough for the first screen, which also receives `source`; a programme with
      // neither goes to the other one.
      if (course.isEnrolled || course.forSubscription) {
        navigationHelper.gotoZelraSalesCourseV1(navigation, course, source);
      } else {
        navigationHelper.gotoZelraSalesCourse(navigation, course);
      }
      // There may be no goal for the page, in which case the event is sent with an undefined goal
      // id and name.
      const goal = selectPageGoal(getState(), navigation);
      courseAnalytics.sendCourseViewed(goal?.uid, goal?.name, course, source);
    };

    return {
      // A tap on an author without a username does nothing.
      gotoProfile: ({ username }) => username && navigationHelper.gotoProfile(navigation, username),
      goToReportScreen: ({ uid }) => navigationHelper.gotoReportScreen(navigation, POST, uid),
      // The user is read from the store at the time of the press, so the channel is current even
      // if the actions were created earlier.
      editStory: (story) =>
        navigationHelper.gotoCreatePostScreen(
          navigation,
          selectUser(getState())?.channelUid ?? '',
          story,
          true,
        ),
      // The dispatch sits in the Delete button's handler, so nothing is removed until the learner
      // confirms.
      deleteStory: (uid) =>
        showAlert('Delete this post?', "You can't bring it back.", [
          { text: 'Cancel', style: 'cancel' },
          { text: 'Delete', style: 'destructive', onPress: () => dispatch(deleteStory(uid)) },
        ]),

      toggleThumbUp(uid, wasLiked, reactionsCount) {
        // A guest's tap is not repeated after login: the function ends here, and the learner has
        // to tap again.
        if (checkSignedIn()) dispatch(toggleThumbUpStory(uid, wasLiked, reactionsCount));
      },
      onPress: (story, focusInput) =>
        navigationHelper.gotoStory(navigation, story, {
          storyIndex: indexOf(story.uid),
          parentScreen: source,
          focusInput,
        }),
      onSharePress: shareOnWhatsApp,
      onSavePress(object, objectType) {
        if (checkSignedIn()) dispatch(toggleBookmarkItemWithoutGoal(object, objectType));
      },
      onPollAnswer(question, rank) {
        if (checkSignedIn()) dispatch(submitPollResponse(question, rank));
      },

      gotoCourse,
      gotoLesson,
      // Only the home feed plays videos inline.
      playCourse: gotoCourse,
      playLesson: gotoLesson,
      gotoList: ({ uid }) => navigationHelper.gotoList(navigation, uid),
      gotoQuiz: ({ permalink }) => openUrl(permalink),
      gotoPlayerActivity: openUrl,
      gotoUrl: openUrl,
      openDocument: (url, name) => openInHost('openPDFViewActivityWithoutEvent', url, name),
    };
  };

/** Shares a story's content once the host has generated a link. */
const shareOnWhatsApp: StoryActions['onSharePress'] = (shareType, object, story) => {
  // These fields exist on courses, programmes and lessons alike, so one function serves both share
  // types.
  const { title, description, permalink, relativeLink } = object;
  const share = (url: string) =>
    ShareHelper.shareSingle({ social: 'whatsapp', title, message: description, url });
  // `share` goes in as the last argument and runs when the host calls it with the link. The title
  // and description are already fixed by then; only the URL is still to come.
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
