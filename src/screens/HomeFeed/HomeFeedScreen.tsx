import { eventReporter } from '@kovani/app/analytics/handleEvent';
import type { StoryActions } from '@kovani/app/components/stories/FeedStoryCard/FeedStoryCard';
import type User from '@kovani/app/models/User';
import { getTabRouteNameForFree } from '@kovani/app/navigation/homeTabs';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import {
  EVENT_BUS_FOLLOW_USER,
  EVENT_BUS_ONBOARDING_COMPLETED,
  EVENT_BUS_TAB_CHANGE_FREE,
  EVENT_BUS_UNFOLLOW_USER,
  eventBus,
} from '@kovani/app/services/eventBus';
import { storage } from '@kovani/app/services/storage';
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
import { readNumber, readRecord } from '@kovani/platform/read';
import { createRef } from 'react';
import { FeedHeader } from './FeedHeader';
import { FeedHints } from './FeedHints';
import { FeedItem, type FeedItemActions } from './FeedItem';
import { FeedSkeleton } from './FeedSkeleton';
import type { FeedProps } from './feedState';
import { MilestoneCelebration } from './MilestoneCelebration';
import { PhonePrompt } from './PhonePrompt';

const CHANGE_GOAL_TIP_SHOWN = 'changeGoalTipShown';

/** How long the library tooltip shows after a save, in milliseconds. */
const LIBRARY_HINT_TIME = 5000;

interface State extends BaseScreenState {
  readonly showMobileLoginPrompt: boolean;
  readonly showChangeGoalToolTip: boolean;
  /** The type of the item just saved. */
  readonly toolTipSaveType?: string;
}

/** The home for learners without a plan: a feed of posts by the goal's educators. */
export abstract class HomeFeedScreen extends BaseScreen<FeedProps, State> {
  override state: State = { showMobileLoginPrompt: false, showChangeGoalToolTip: false };

  /** Whether a library row is shown above the feed. */
  protected abstract readonly hasLibraryRow: boolean;
  protected abstract readonly hasSpaceBelowEducators: boolean;

  readonly #reportEvent = eventReporter(this, 'UserHomeFeedScreen');
  readonly #list = createRef<PaginatedList>();
  /** The story whose video is playing inline. */
  #playingStoryId?: string;
  #hideLibraryHint = () => {};

  protected override onScreenMount() {
    activity.sendCrashlyticsLog?.('Home Feed Opened');
    this.offerDrawer();
    this.updateInternetConnectionStatus();
    this.#initializeDeviceEmitters();
    this.#initializeEventBus();
    this.#makeInitialCalls();
    if (this.props.auth.on_boarding_completed !== false) this.#showFirstPrompts();
  }

  override componentDidUpdate(previous: Readonly<FeedProps>) {
    const { currentGoal, user } = this.props;
    this.checkRouteAndLoadStreak(previous);
    if (user?.uid !== previous.user?.uid || currentGoal?.uid !== previous.currentGoal?.uid)
      this.#makeInitialCalls();
  }

  override updateStateToOffline(isOffline: boolean) {
    super.updateStateToOffline(isOffline);
    if (!isOffline) this.#makeInitialCalls();
  }

  get #goalUid(): string {
    return this.props.currentGoal?.uid ?? '';
  }

  // Loading

  /** Loads missing data, or everything if forced. */
  async #makeInitialCalls(isForced = false) {
    const goalUid = this.#goalUid;
    if (!goalUid) return;
    // Another goal's count would make this feed look outdated.
    if (this.props.countedGoalUid !== goalUid) this.props.resetTotalCount();
    this.props.getGoalChannels(goalUid);
    if (this.props.user && !this.props.user.isAnonymous) {
      if (isForced) this.props.refreshNotifications();
      else this.props.getNotifications();
    }
    return this.props.getUserFeed(goalUid, '', isForced, isForced);
  }

  readonly #loadMore = () => this.props.getUserFeed(this.#goalUid, '', true);

  readonly #onPullRefresh = () => {
    this.refresh(this.#makeInitialCalls(true));
  };

  readonly #updateFeed = () => {
    this.#list.current?.scrollToTop();
    this.#onPullRefresh();
  };

  // External events

  #initializeDeviceEmitters() {
    this.addSubscriptions(
      onHostEvent('feedUpdated', () => this.props.updateTapToRefreshForFeed()),
      // Another learner's login closes this screen first.
      onHostEvent('onLoginOrSignUp', () => void this.after(0, () => void this.#makeInitialCalls(true))),
      onHostEvent('onFullScreenToggle', () => this.#stopPlaying()),
      this.props.navigation.addListener('blur', () => this.#stopPlaying()),
    );
    if (!this.props.auth.is_new_feed) return;
    this.addSubscriptions(
      onAppStateChange((state) => {
        if (state === 'active' && this.#goalUid) this.props.checkToUpdate(this.#goalUid);
      }),
    );
  }

  #initializeEventBus() {
    this.addSubscriptions(
      eventBus.subscribe(EVENT_BUS_FOLLOW_USER, () => void this.#makeInitialCalls(true)),
      eventBus.subscribe(EVENT_BUS_UNFOLLOW_USER, () => void this.#makeInitialCalls(true)),
      eventBus.subscribe(EVENT_BUS_TAB_CHANGE_FREE, (tab) => {
        const routeName = getTabRouteNameForFree(readNumber(tab));
        if (routeName) this.props.navigation.navigate(routeName);
      }),
      eventBus.subscribe(EVENT_BUS_ONBOARDING_COMPLETED, () => this.#showFirstPrompts()),
    );
  }

  // One-time prompts

  /** Shows a new learner the goal switcher tooltip, and prompts for an unverified phone number. */
  #showFirstPrompts() {
    this.setState({ showMobileLoginPrompt: true });
    this.whenResolved(storage.get(CHANGE_GOAL_TIP_SHOWN), (stored) =>
      this.setState({ showChangeGoalToolTip: stored !== 'yes' }),
    );
  }

  readonly #closeGoalHint = () => {
    this.setState({ showChangeGoalToolTip: false });
    storage.set(CHANGE_GOAL_TIP_SHOWN, 'yes');
  };

  readonly #closePhonePrompt = () => this.setState({ showMobileLoginPrompt: false });

  readonly #onPhoneInputPress = () => {
    this.#closePhonePrompt();
    this.launchVerificationActivity(true);
  };

  #setAddedToLibraryToolTip(noun: string) {
    this.#hideLibraryHint();
    this.setState({ toolTipSaveType: noun });
    this.#hideLibraryHint = this.after(LIBRARY_HINT_TIME, this.#closeLibraryHint);
  }

  readonly #closeLibraryHint = () => this.setState({ toolTipSaveType: undefined });

  // Stories

  readonly #storyActions: StoryActions = {
    ...this.props.createStoryActions({
      navigation: this.props.navigation,
      source: 'User Feed',
      checkSignedIn: () => this.checkSignedIn(),
      indexOf: (uid) =>
        this.props.feed.results.findIndex((row) => readRecord(readRecord(row).data).uid === uid),
    }),
    onPress: (story, focusInput) =>
      navigationHelper.gotoStory(this.props.navigation, story, { parentScreen: 'Home', focusInput }),
    onSavePress: (object, objectType) => this.#onSavePress(object.uid ?? '', object.isSaved, objectType),
    playCourse: (_course, { uid }, distributionKey, lessonUid) =>
      this.#updateLessonDistKey(uid, distributionKey, lessonUid),
    playLesson: (_lesson, { uid }, distributionKey, lessonUid) =>
      this.#updateLessonDistKey(uid, distributionKey, lessonUid),
  };

  #updateLessonDistKey(storyUid: string, distributionKey: string, lessonUid: string) {
    this.#playingStoryId = storyUid;
    this.props.updateDistKeyForFeedItem(storyUid, this.#goalUid, distributionKey, true, lessonUid);
  }

  #stopPlaying() {
    if (!this.#playingStoryId) return;
    this.props.updateDistKeyForFeedItem(this.#playingStoryId, this.#goalUid);
    this.#playingStoryId = undefined;
  }

  #onSavePress(uid: string, isSaved: boolean, objectType: number) {
    this.props.setSaveTipAsShown();
    if (!this.checkSignedIn()) return;
    this.whenResolved(this.props.toggleBookmarkItem({ uid, isSaved }, objectType), (answer) => {
      if (!answer) return;
      this.props.getLibrary(objectType, true, true);
      if (isSaved) this.#closeLibraryHint();
      else this.#setAddedToLibraryToolTip(NOUNS.get(objectType) ?? 'lesson');
    });
  }

  // Other feed items

  readonly #openProfile = (username: string | null) => {
    if (username) navigationHelper.gotoProfile(this.props.navigation, username);
  };

  readonly #handleEducatorFollowPress = ({ username, isFollowing }: User) => {
    if (!username || !this.checkSignedIn()) return;
    this.props.setFollowTipAsShown();
    const request = this.props.toggleFollowUser(username, isFollowing ? 'unfollow' : 'follow', true);
    this.whenResolved(request, (response) => {
      if (response) this.props.getGoalChannels(this.#goalUid);
    });
  };

  readonly #itemActions: FeedItemActions = {
    story: this.#storyActions,
    onSaveTipPress: () => this.props.setSaveTipAsShown(),
    onSeeAllTopics: () => {
      const { navigation, currentGoal } = this.props;
      navigationHelper.gotoRevampedGoal(navigation, this.#goalUid, currentGoal?.relativeLink);
    },
    onTopicPress: ({ uid, relativeLink }) =>
      navigationHelper.gotoNewTopic(this.props.navigation, uid, relativeLink),
    onProfilePress: this.#openProfile,
    onFollowPress: this.#handleEducatorFollowPress,
    onFollowTipPress: () => this.props.setFollowTipAsShown(),
    onLearnMorePress: () => navigationHelper.gotoZelra(this.props.navigation),
    eventRedirection: this.#reportEvent,
  };

  // Rendering

  readonly #renderHeader = () => {
    const { navigation } = this.props;
    return (
      <FeedHeader
        goalUid={this.#goalUid}
        eventRedirection={this.#reportEvent}
        onCreateFeedItemPress={(channelUid) => navigationHelper.gotoCreatePostScreen(navigation, channelUid)}
        onChannelPress={this.#openProfile}
        onSignupPress={this.onSignupPress}
        onLibraryPress={
          this.hasLibraryRow ? () => navigationHelper.gotoMyLibraryFreeCoursesScreen(navigation) : undefined
        }
      />
    );
  };

  readonly #renderItem = (item: unknown) => (
    <FeedItem
      item={item}
      actions={this.#itemActions}
      tippedStoryUid={this.#findSaveTip()}
      isFollowTipDue={!this.state.showChangeGoalToolTip}
      hasSpaceBelowEducators={this.hasSpaceBelowEducators}
      renderHeader={this.#renderHeader}
    />
  );

  /** The goal switcher tooltip takes priority. */
  #findSaveTip(): string | undefined {
    return this.state.showChangeGoalToolTip ? undefined : this.props.tippedStoryUid;
  }

  readonly #renderEmpty = () => (
    <EmptyStateCard
      iconName="list"
      title="No posts yet"
      subTitle={`What educators of ${this.props.currentGoal?.name} post will appear here`}
      action={{
        label: 'Find courses',
        onPress: () => navigationHelper.goToNewSearchScreen(this.#goalUid),
      }}
    />
  );

  protected override renderScreen() {
    const { theme, currentGoal, feed, shouldUpdateFeed } = this.props;
    if (!currentGoal?.uid) return <ScreenWrapper />;
    const styles = sheets(theme);
    return (
      <ScreenWrapper>
        <PaginatedList
          ref={this.#list}
          id={`user_feed_${currentGoal.uid}`}
          paginate={feed}
          keyProperty="data.uid"
          extraData={`${this.#findSaveTip()} ${this.state.showChangeGoalToolTip}`}
          header
          renderHeader={this.#renderHeader}
          renderItem={this.#renderItem}
          loadMore={this.#loadMore}
          initialNumToRender={2}
          isInitialDataLoading={!feed.loaded}
          renderLoader={renderLoader}
          renderEmpty
          renderCustomEmptyView={this.#renderEmpty}
          useForceHandleEndListener
          refreshing={this.status === 'refreshing'}
          onRefresh={this.#onPullRefresh}
          refreshColor={T.COLOR_PULL_REFERSH_TINT_COLOR}
          contentContainerStyle={styles.feed}
        />
        {shouldUpdateFeed && (
          <KvTouchable onPress={this.#updateFeed} style={styles.pill}>
            <H3 text="Tap to refresh" style={styles.pillText} />
          </KvTouchable>
        )}
        <FeedHints
          toolTipSaveType={this.state.toolTipSaveType}
          onLibraryHintClose={this.#closeLibraryHint}
          showChangeGoalToolTip={this.state.showChangeGoalToolTip}
          onGoalHintClose={this.#closeGoalHint}
        />
        {this.#renderModals()}
      </ScreenWrapper>
    );
  }

  #renderModals() {
    const { user, currentRoute } = this.props;
    const { showMobileLoginPrompt } = this.state;
    const isMember = user !== null && !user.isAnonymous;
    return (
      <>
        {isMember && <MilestoneCelebration isFeedInFront={currentRoute === 'Explore'} />}
        {showMobileLoginPrompt &&
          isMember &&
          user.firstName !== '' &&
          !user.isPhoneVerified &&
          currentRoute === 'Explore' && (
            <PhonePrompt
              firstName={user.firstName}
              onPhoneInputPress={this.#onPhoneInputPress}
              onClose={this.#closePhonePrompt}
            />
          )}
      </>
    );
  }
}

/** The noun for a saved item, by story type. */
const NOUNS = new Map<number, string>([
  [T.STORY_TYPE_COURSE, 'course'],
  [T.STORY_TYPE_LIST, 'list'],
]);

const renderLoader = () => <FeedSkeleton />;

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
