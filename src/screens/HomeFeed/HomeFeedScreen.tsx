/*
 * Runs the home feed for the current goal: it loads posts, channels and notifications, keeps them
 * up to date and draws them as a paged list with hints and prompts around it. Data arrives from
 * the store through `mapState`, and changes go back through the connected actions; local state
 * covers onboarding, the hint and the latest save. `#load` serves the mount and changes of user,
 * goal or connection, while `#reload` serves events and the learner's own refresh. `connectFeed`
 * binds the same class to the store for each variant of the screen.
 */
import { eventReporter, handleEvent } from '@kovani/app/analytics/handleEvent';
import type { FeedItem as Item } from '@kovani/app/models/feed/feedItems';
import { getTabRouteNameForFree } from '@kovani/app/navigation/homeTabs';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import {
  EVENT_BUS_FOLLOW_USER,
  EVENT_BUS_ONBOARDING_COMPLETED,
  EVENT_BUS_TAB_CHANGE_FREE,
  EVENT_BUS_UNFOLLOW_USER,
  eventBus,
} from '@kovani/app/services/eventBus';
import { storage } from '@kovani/app/services/storage';
import { showNewerRows } from '@kovani/app/store/lists/pagedList';
import { streakActions } from '@kovani/app/store/slices/creditStreak';
import { notificationList } from '@kovani/app/store/slices/notifications';
import { selectCurrentGoal, selectLaunchProperties, selectUser } from '@kovani/app/store/slices/user';
import {
  checkToUpdate,
  getGoalChannels,
  resetTotalCount,
  updateDistKeyForFeedItem,
  updateTapToRefreshForFeed,
  userFeed,
} from '@kovani/app/store/slices/userFeed';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import {
  KvTouchable,
  THEME_CONSTANTS as T,
  themedSheets,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3 } from '@kovani/app/ui-components/primitives/texts';
import { EmptyStateCard } from '@kovani/app/ui-components/status/EmptyStateCard';
import { onAppStateChange } from '@kovani/platform/device/appState';
import { activity, onHostEvent } from '@kovani/platform/host';
import { readNumber } from '@kovani/platform/read';
import { createRef } from 'react';
import { FeedHeader } from './FeedHeader';
import { GoalHint, LibraryHint } from './FeedHints';
import { FeedItem } from './FeedItem';
import { FeedPrompts } from './FeedPrompts';
import { FeedSkeleton } from './FeedSkeleton';
import { createFeedItemActions } from './feedItemActions';
import { selectTippedStory } from './saveTip';

/**
 * Storage key whose value 'yes' means that the goal hint was closed. Renaming it would bring the
 * hint back for learners who have already dismissed it.
 */
const CHANGE_GOAL_TIP_SHOWN = 'changeGoalTipShown';

/**
 * The class reaches these through its props. `streakActions` is spread first, so an entry below
 * would replace one of the same name.
 */
const actions = {
  ...streakActions,
  checkToUpdate,
  createFeedItemActions,
  getGoalChannels,
  loadNotifications: notificationList.load,
  refreshNotifications: notificationList.refresh,
  loadFeed: userFeed.load,
  loadMoreFeed: userFeed.loadMore,
  refreshFeed: userFeed.refresh,
  /** For a reload that the learner didn't ask for. */
  refreshFeedQuietly: (goalUid: string) => quietly(userFeed.refresh(goalUid)),
  updateFeed: userFeed.update,
  showNewerRows,
  handleEvent,
  resetTotalCount,
  updateDistKeyForFeedItem,
  updateTapToRefreshForFeed,
};

type Props = ConnectedProps<typeof mapState, typeof actions> & {
  /** For homes that have no other link to the library. */
  readonly hasLibraryRow: boolean;
};

interface State extends BaseScreenState {
  /** New learners see no prompts before they have finished the onboarding. */
  readonly isOnboarded: boolean;
  /** A visit has one hint: what the learner hasn't understood yet. */
  readonly hint?: 'goal' | 'save' | 'follow';
  /** What was just saved to the library. */
  readonly saved?: { readonly noun: string };
}

/** The home for learners without a plan: a feed of posts by the goal's educators. */
class HomeFeedScreen extends BaseScreen<Props, State> {
  /**
   * Just an explicit `false` counts as unfinished; a launch without this property is treated as
   * onboarded.
   */
  override state: State = {
    isOnboarded: this.props.auth.on_boarding_completed !== false,
  };

  readonly #reportEvent = eventReporter(this, 'UserHomeFeedScreen');
  readonly #list = createRef<PaginatedList<Item>>();
  /**
   * Created once for each screen instance, so the rows receive the same object on every render.
   */
  readonly #itemActions = this.props.createFeedItemActions({
    navigation: this.props.navigation,
    checkSignedIn: () => this.checkSignedIn(),
    // Each save makes a new object, so `LibraryHint` passes a changed value to its timeout even
    // when the noun is the same. A call without a noun removes the hint.
    onLibraryChange: (noun) => this.setState({ saved: noun ? { noun } : undefined }),
  });

  protected override onScreenMount() {
    // The optional call skips the log where the host doesn't provide this function.
    activity.sendCrashlyticsLog?.('Home Feed Opened');
    this.offerDrawer();
    this.checkRouteAndLoadStreak();
    this.updateInternetConnectionStatus();
    this.#subscribe();
    // `#load` returns nothing to wait for, so the callback answers null.
    this.loadAndKeepCurrent(() => {
      this.#load();
      return null;
    });
    // During onboarding the choice waits for `EVENT_BUS_ONBOARDING_COMPLETED`, whose handler makes
    // the same call.
    if (this.state.isOnboarded) this.#chooseHint();
  }

  /**
   * Compares uids, not objects: a refreshed user or goal with the same uid starts no load. This is
   * also what loads the feed when the goal becomes known after the mount.
   */
  override componentDidUpdate(previous: Readonly<Props>) {
    const { currentGoal, user } = this.props;
    if (user?.uid !== previous.user?.uid || currentGoal?.uid !== previous.currentGoal?.uid) this.#load();
  }

  /**
   * Loads again on the way back online. Going offline only passes the state to the base class and
   * leaves the rows as they are.
   */
  override updateStateToOffline(isOffline: boolean) {
    super.updateStateToOffline(isOffline);
    if (!isOffline) this.#load();
  }

  #subscribe() {
    const { navigation, auth, checkToUpdate, updateTapToRefreshForFeed } = this.props;
    // Looks up `updateFeed` when the event arrives, and `#reload` does the same with the goal, so
    // a follow after a change of goal updates the feed now on screen.
    const update = () => void this.#reload(this.props.updateFeed);
    this.addSubscriptions(
      onHostEvent('feedUpdated', () => updateTapToRefreshForFeed()),
      // Another learner's login closes this screen first.
      onHostEvent(
        'onLoginOrSignUp',
        () => void this.after(0, () => this.#reload(this.props.refreshFeedQuietly)),
      ),
      onHostEvent('onFullScreenToggle', this.#stopPlaying),
      navigation.addListener('blur', this.#stopPlaying),
      onAppStateChange((state) => {
        // Every state but 'active' takes the first branch. On return, the check for newer posts
        // needs both the launch property and a goal.
        if (state !== 'active') this.#stopPlaying();
        else if (auth.is_new_feed && this.#goalUid) checkToUpdate(this.#goalUid);
      }),
      eventBus.subscribe(EVENT_BUS_FOLLOW_USER, update),
      eventBus.subscribe(EVENT_BUS_UNFOLLOW_USER, update),
      eventBus.subscribe(EVENT_BUS_TAB_CHANGE_FREE, (tab) => {
        // The payload is read as a number, and a tab that yields no route name is ignored.
        const routeName = getTabRouteNameForFree(readNumber(tab));
        if (routeName) navigation.navigate(routeName);
      }),
      eventBus.subscribe(EVENT_BUS_ONBOARDING_COMPLETED, () => {
        // Also allows the phone prompt, since `FeedPrompts` receives this flag.
        this.setState({ isOnboarded: true });
        this.#chooseHint();
      }),
    );
  }

  // Loading

  get #goalUid(): string {
    // Falsy without a goal, which is what `#load` and `#reload` test before they request anything.
    return this.props.currentGoal?.uid ?? '';
  }

  /**
   * A null user and an anonymous one are both guests here. Notifications, the prompts and the save
   * and follow hints are for members.
   */
  get #isMember(): boolean {
    const { user } = this.props;
    return user !== null && !user.isAnonymous;
  }

  #load() {
    const { countedGoalUid, resetTotalCount, getGoalChannels, loadNotifications, loadFeed } = this.props;
    // The screen can mount before a goal is known. Nothing is requested then, and
    // `componentDidUpdate` calls again once the uid appears.
    if (!this.#goalUid) return;
    // Another goal's count would make this feed look outdated.
    if (countedGoalUid !== this.#goalUid) resetTotalCount();
    // Channels, notifications and posts are requested side by side; none waits for another's
    // answer.
    getGoalChannels(this.#goalUid);
    if (this.#isMember) loadNotifications();
    loadFeed(this.#goalUid);
  }

  /**
   * The caller picks the action that fetches the posts: `updateFeed` after a follow or unfollow,
   * the quiet refresh after a login or sign-up, and `refreshFeed` when the learner asks. The steps
   * around it are the same for all three. The action's result goes back to the caller, or null
   * without a goal.
   */
  #reload(refreshFeed: Props['refreshFeed' | 'updateFeed']) {
    if (!this.#goalUid) return null;
    this.props.getGoalChannels(this.#goalUid);
    if (this.#isMember) this.props.refreshNotifications();
    return refreshFeed(this.#goalUid);
  }

  /**
   * The handlers are arrow functions in fields, so they keep `this` when passed as props and stay
   * the same function from one render to the next.
   */
  readonly #loadMore = () => this.props.loadMoreFeed(this.#goalUid);
  /**
   * Goes through the inherited `refresh`, while `renderScreen` takes the list's spinner from
   * `status`.
   */
  readonly #refresh = () => this.refresh(() => this.#reload(this.props.refreshFeed));

  /**
   * Runs when the pill is pressed. It scrolls first, so the learner is at the top where the newer
   * rows come in.
   */
  readonly #showNewPosts = () => {
    this.#list.current?.scrollToTop();
    // Those that have already arrived needn't wait for the others.
    this.props.showNewerRows(this.props.feed.id);
    // The rows shown above are those already held; this asks the server for the current state.
    this.#refresh();
  };

  /**
   * Passed directly as a listener, hence the bound field; `void` drops the action's result, so
   * listeners return nothing.
   */
  readonly #stopPlaying = () => void this.props.updateDistKeyForFeedItem('', this.#goalUid);

  // Hints

  #chooseHint() {
    // The storage answers later, so props are read at that point. The goal hint comes first, if it
    // was never closed and the learner follows another goal. Otherwise a member gets 'save' until
    // `initial_save_tip_shown` is set, and 'follow' from then on. For example, a member with a
    // single goal and no save tip seen gets 'save', and a guest in the same position gets no hint.
    this.whenResolved(storage.get(CHANGE_GOAL_TIP_SHOWN), (stored) => {
      if (stored !== 'yes' && this.props.hasOtherGoals) this.setState({ hint: 'goal' });
      // Guests can neither save nor follow.
      else if (this.#isMember)
        this.setState({ hint: this.props.auth.initial_save_tip_shown ? 'follow' : 'save' });
    });
  }

  /**
   * Called by a press on the hint and by the first scroll of the list. Clearing the hint also
   * removes the scroll handler in `renderScreen`, so the storage isn't written on every scroll
   * event. No other hint is chosen in its place.
   */
  readonly #closeGoalHint = () => {
    this.setState({ hint: undefined });
    storage.set(CHANGE_GOAL_TIP_SHOWN, 'yes');
  };

  /**
   * Serves both a press on the hint and its timeout of 5000 ms.
   */
  readonly #closeLibraryHint = () => this.setState({ saved: undefined });

  // Rendering

  readonly #renderHeader = () => {
    // The result is used in two places: as the list's own header, and by `FeedItem` for a block of
    // type 'header'.
    const { navigation, hasLibraryRow } = this.props;
    return (
      <FeedHeader
        goalUid={this.#goalUid}
        eventRedirection={this.#reportEvent}
        onCreateFeedItemPress={(channelUid) => navigationHelper.gotoCreatePostScreen(navigation, channelUid)}
        onChannelPress={this.#itemActions.onProfilePress}
        onSignupPress={this.onSignupPress}
        onLibraryPress={
          hasLibraryRow ? () => navigationHelper.gotoMyLibraryFreeCoursesScreen(navigation) : undefined
        }
      />
    );
  };

  readonly #renderItem = (item: Item) => {
    // These come from props and state rather than from the item, so a change in them has to reach
    // the list through `extraData`, or rows already drawn could keep an old tooltip.
    const { tippedStoryUid, hasLibraryRow } = this.props;
    // One value feeds two props: 'save' marks a story and 'follow' marks the educators' row, so
    // the two tooltips are never requested together.
    const { hint } = this.state;
    return (
      <FeedItem
        item={item}
        actions={this.#itemActions}
        eventRedirection={this.#reportEvent}
        tippedStoryUid={hint === 'save' ? tippedStoryUid : undefined}
        isFollowTipDue={hint === 'follow'}
        hasSpaceBelowEducators={!hasLibraryRow}
        renderHeader={this.#renderHeader}
      />
    );
  };

  readonly #renderEmpty = () => (
    <EmptyStateCard
      iconName="list"
      title="No posts yet"
      subTitle={`What educators of ${this.props.currentGoal?.name} post will appear here`}
      action={{
        label: 'Find courses',
        // Reads the goal when pressed, so the search opens for the current one.
        onPress: () => navigationHelper.goToNewSearchScreen(this.#goalUid),
      }}
    />
  );

  protected override renderScreen() {
    // The "Tap to refresh" pill has two triggers: `shouldUpdateFeed` from the slice, or newer rows
    // already waiting in the feed. Either is enough.
    const { theme, currentGoal, feed, shouldUpdateFeed, tippedStoryUid } = this.props;
    const { isOnboarded, hint, saved } = this.state;
    // The list's id and its requests depend on a goal, so until there is one the screen stays
    // blank.
    if (!currentGoal?.uid) return <ScreenWrapper />;
    const styles = sheets(theme);
    return (
      <ScreenWrapper>
        {hint === 'goal' && <GoalHint onClose={this.#closeGoalHint} />}
        <PaginatedList
          ref={this.#list}
          id={`user_feed_${currentGoal.uid}`}
          paginate={feed}
          extraData={`${hint} ${tippedStoryUid}`}
          header
          renderHeader={this.#renderHeader}
          renderItem={this.#renderItem}
          onScroll={hint === 'goal' ? this.#closeGoalHint : undefined}
          loadMore={this.#loadMore}
          initialNumToRender={2}
          isInitialDataLoading={!feed.loaded}
          renderLoader={renderLoader}
          renderEmpty
          renderCustomEmptyView={this.#renderEmpty}
          useForceHandleEndListener
          offersNewer
          refreshing={this.status === 'refreshing'}
          onRefresh={this.#refresh}
          refreshColor={T.COLOR_PULL_REFERSH_TINT_COLOR}
          contentContainerStyle={styles.feed}
        />
        {(shouldUpdateFeed || feed.newer) && (
          <KvTouchable onPress={this.#showNewPosts} style={styles.pill}>
            <H3 text="Tap to refresh" style={styles.pillText} />
          </KvTouchable>
        )}
        <LibraryHint saved={saved} onClose={this.#closeLibraryHint} />
        {this.#isMember && (
          <FeedPrompts
            isOnboarded={isOnboarded}
            onVerifyPhone={() => this.launchVerificationActivity(true)}
          />
        )}
      </ScreenWrapper>
    );
  }
}

/**
 * Stands outside the class so that the list gets the same function on every render.
 */
const renderLoader = () => <FeedSkeleton />;

/**
 * The pill is positioned absolutely: it floats over the list and moves no rows when it appears.
 */
const sheets = themedSheets((colors) => ({
  feed: { paddingBottom: T.SPACING_SMALL },
  pill: {
    position: 'absolute',
    bottom: T.SPACING_SMALL,
    alignSelf: 'center',
    justifyContent: 'center',
    height: T.BUTTON_HEIGHT_DEFAULT,
    paddingHorizontal: T.SPACING_MEDIUM,
    borderRadius: T.BORDER_RADIUS_ROUND,
    backgroundColor: colors.success,
  },
  pillText: { color: colors.onAccent },
}));

/**
 * The feed is selected by the current goal's uid, so a change of goal switches the rows at once,
 * before `#load` has fetched anything. `hasOtherGoals` is true for followed goals A and B with A
 * current, false for A alone, and undefined without a list, which `#chooseHint` treats as false.
 */
function mapState(state: RootState) {
  const currentGoal = selectCurrentGoal(state);
  return {
    currentGoal,
    user: selectUser(state),
    auth: selectLaunchProperties(state),
    hasOtherGoals: state.explore.followedObjectives?.some(({ uid }) => uid !== currentGoal?.uid),
    feed: userFeed.select(state, currentGoal?.uid ?? ''),
    tippedStoryUid: selectTippedStory(state),
    shouldUpdateFeed: state.userFeed.shouldUpdateFeed,
    countedGoalUid: state.userFeed.countedGoalUid,
  };
}

/** Connects one of the two feed screens. */
export const connectFeed = (name: string, variant: Pick<Props, 'hasLibraryRow'>) =>
  connectScreen(name, (state: RootState) => ({ ...mapState(state), ...variant }), actions, HomeFeedScreen);
