/*
 * Builds the callbacks behind the feed's buttons as a thunk: dispatching it returns an object of
 * functions that hold on to dispatch, getState and the navigation. They read the current goal from
 * the store when they run, so one object stays valid after the learner changes goals. Saving and
 * following first pass checkSignedIn, then wait for the server's answer before they report or
 * reload anything.
 */
import type { StoryActions } from '@kovani/app/components/stories/FeedStoryCard/FeedStoryCard';
import { createStoryActions } from '@kovani/app/components/stories/storyActions';
import FeedStory from '@kovani/app/models/feed/FeedStory';
import type TopologyNode from '@kovani/app/models/topology/TopologyNode';
import type User from '@kovani/app/models/User';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { Navigation } from '@kovani/app/navigation/types';
import type { Thunk } from '@kovani/app/store/requestAction';
import { toggleFollowUser } from '@kovani/app/store/slices/profile';
import { selectCurrentGoal, setFollowTipAsShown, setSaveTipAsShown } from '@kovani/app/store/slices/user';
import {
  getGoalChannels,
  selectUserFeed,
  toggleBookmarkItem,
  updateDistKeyForFeedItem,
} from '@kovani/app/store/slices/userFeed';
import type { RootState } from '@kovani/app/store/store';
import { THEME_CONSTANTS as T } from '@kovani/app/theme/tokens';

export interface FeedItemActions {
  readonly story: StoryActions;
  readonly onSaveTipPress: () => void;
  readonly onSeeAllTopics: () => void;
  readonly onTopicPress: (topic: TopologyNode) => void;
  readonly onProfilePress: (username: string) => void;
  readonly onFollowPress: (educator: User) => void;
  readonly onFollowTipPress: () => void;
  readonly onLearnMorePress: () => void;
}

/**
 * What the screen has to provide. A false result from checkSignedIn means that the guest has
 * already been prompted, so the callers here simply stop.
 */
interface Feed {
  readonly navigation: Navigation;
  /** Shows the login modal to a guest. */
  readonly checkSignedIn: () => boolean;
  /** Called after the server's response, with a noun for the item that is now in the library. */
  readonly onLibraryChange: (savedNoun: string | undefined) => void;
}

/** What the buttons of the feed's items do. Dispatching this only binds them to the store. */
export const createFeedItemActions =
  ({ navigation, checkSignedIn, onLibraryChange }: Feed): Thunk<FeedItemActions, RootState> =>
  (dispatch, getState) => {
    const goalUidOf = (state: RootState) => selectCurrentGoal(state)?.uid ?? '';

    // Plays inside the feed by updating the story's entry in the store, without navigating. The
    // entry is found by story and goal, which is why both callers below pass the story's uid and
    // ignore the course or lesson.
    const playInline = (storyUid: string, distributionKey: string, lessonUid: string) =>
      dispatch(updateDistKeyForFeedItem(storyUid, goalUidOf(getState()), distributionKey, true, lessonUid));

    // The shared actions are spread first, so the handlers written out below replace those of the
    // same name.
    const story: StoryActions = {
      ...dispatch(
        createStoryActions({
          navigation,
          source: 'User Feed',
          checkSignedIn,
          // Counts all rows of the feed, not just stories: with an educators row before story S1,
          // the index of S1 is 1. A story that isn't in the feed gives -1.
          indexOf: (uid) =>
            selectUserFeed(getState(), goalUidOf(getState())).results.findIndex(
              (item) => item instanceof FeedStory && item.uid === uid,
            ),
        }),
      ),
      onPress: (opened, focusInput) =>
        navigationHelper.gotoStory(navigation, opened, { parentScreen: 'Home', focusInput }),
      // The tip is marked as shown before the sign-in check, so a guest's press dismisses it too.
      async onSavePress(object, objectType) {
        dispatch(setSaveTipAsShown());
        if (!checkSignedIn()) return;
        if (!(await dispatch(toggleBookmarkItem(object, objectType)))) return;
        // Relies on the object still holding its state from before the press: a saved one has just
        // been removed and reports undefined. Otherwise a list gives 'list', and a type that NOUNS
        // lacks gives 'lesson'.
        onLibraryChange(object.isSaved ? undefined : (NOUNS.get(objectType) ?? 'lesson'));
      },
      playCourse: (_course, { uid }, distributionKey, lessonUid) =>
        playInline(uid, distributionKey, lessonUid),
      playLesson: (_lesson, { uid }, distributionKey, lessonUid) =>
        playInline(uid, distributionKey, lessonUid),
    };

    return {
      story,
      onSaveTipPress: () => dispatch(setSaveTipAsShown()),
      onSeeAllTopics: () =>
        navigationHelper.gotoRevampedGoal(
          navigation,
          goalUidOf(getState()),
          selectCurrentGoal(getState())?.relativeLink,
        ),
      onTopicPress: ({ uid, relativeLink }) => navigationHelper.gotoNewTopic(navigation, uid, relativeLink),
      onProfilePress: (username) => navigationHelper.gotoProfile(navigation, username),
      // Without a username nothing happens, not even the login prompt. The channels are reloaded
      // just after a successful request, for the goal that is current by then.
      async onFollowPress({ username, isFollowing }) {
        if (!username || !checkSignedIn()) return;
        dispatch(setFollowTipAsShown());
        const request = toggleFollowUser(username, isFollowing ? 'unfollow' : 'follow', true);
        if (await dispatch(request)) dispatch(getGoalChannels(goalUidOf(getState())));
      },
      onFollowTipPress: () => dispatch(setFollowTipAsShown()),
      onLearnMorePress: () => navigationHelper.gotoZelra(navigation),
    };
  };

/** The noun for a saved item, by story type. */
const NOUNS = new Map<number, string>([
  [T.STORY_TYPE_COURSE, 'course'],
  [T.STORY_TYPE_LIST, 'list'],
]);
