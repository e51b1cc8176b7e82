import { EXPERIMENT_KEYS } from '@kovani/app/analytics/experimentKeys';
import { eventReporter } from '@kovani/app/analytics/handleEvent';
import type CourseList from '@kovani/app/models/course/CourseList';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { openRoute } from '@kovani/app/navigation/operations/opens';
import type { BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { streakActions } from '@kovani/app/store/slices/creditStreak';
import { notificationList } from '@kovani/app/store/slices/notifications';
import { type LibraryType, library, selectLibraryLists } from '@kovani/app/store/slices/profile';
import { selectCurrentGoal, selectUser, selectVariation } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { SectionHeading } from '@kovani/app/ui-components/composite/SectionHeading';
import { Poster } from '@kovani/app/ui-components/images/Poster';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvScrollView,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { EmptyStateCard } from '@kovani/app/ui-components/status/EmptyStateCard';
import { deviceUtils } from '@kovani/platform/device/deviceUtils';
import { onConnectivityChange } from '@kovani/platform/network/connectivity';
import { CardRow } from './CardRow';
import { ContinueWatchingFeed, feedActions, mapFeedState } from './ContinueWatchingFeed';
import { DownloadsFilter } from './DownloadsFilter';
import { LibraryItems } from './LibraryItems';
import { MenuItem } from './MenuItem';
import { MyLibraryListItemCard } from './MyLibraryListItemCard';
import { OfflineBar } from './OfflineBar';
import { RecentsCourseCard } from './RecentsCourseCard';

const SCREEN_NAME = 'MyLibraryTamblinVariation';

const MAX_COURSES = 10;
const MAX_LISTS = 9;

/** Keeps the refresh visible long enough to be noticed. */
const REFRESH_TIME = 300;

const actions = {
  ...feedActions,
  ...streakActions,
  loadLibrary: library.load,
  refreshLibrary: library.refresh,
  loadNotifications: notificationList.load,
  refreshNotifications: notificationList.refresh,
};

type Props = ConnectedProps<typeof mapState, typeof actions>;

interface State extends BaseScreenState {
  /** The downloads filter used while offline. */
  readonly activeFilter: LibraryType;
}

/**
 * The library's main screen: links to saved content, and courses to continue. Offline, it shows downloads.
 */
class MyLibraryScreen extends ContinueWatchingFeed<Props, State> {
  protected override readonly offlineView = false;

  override state: State = { activeFilter: T.STORY_TYPE_COURSE };

  protected override readonly handleEvent = eventReporter(this, SCREEN_NAME);

  /** Content that has already loaded stays visible offline. */
  #isInternetConnected = true;

  protected override onScreenMount() {
    this.offerDrawer();
    this.checkRouteAndLoadStreak();
    this.updateInternetConnectionStatus();
    this.addSubscriptions(
      this.props.navigation.addListener('focus', this.#loadLists),
      onConnectivityChange((isConnected) => {
        this.#isInternetConnected = isConnected;
      }),
    );
    this.loadAndKeepCurrent(() => {
      this.#load();
      return null;
    });
  }

  override componentDidUpdate(previous: Readonly<Props>) {
    if (this.props.user?.uid !== previous.user?.uid) this.#load();
  }

  #load() {
    if (!this.#hasLibrary()) return;
    this.props.loadNotifications();
    this.#loadLists();
    this.props.loadCourses();
  }

  override updateStateToOffline(isOffline: boolean) {
    super.updateStateToOffline(isOffline);
    this.props.navigation.setParams({ headerDisabled: isOffline });
    if (!isOffline) this.#load();
  }

  #hasLibrary() {
    const { user } = this.props;
    return user && !user.isAnonymous;
  }

  /** Does nothing unless the lists are missing, old or changed by a save elsewhere. */
  readonly #loadLists = () => {
    if (this.#hasLibrary()) this.props.loadLibrary(T.STORY_TYPE_LIST);
  };

  readonly #reloadLists = () => void this.props.refreshLibrary(T.STORY_TYPE_LIST);

  /** The list's retry button also reloads the saved lists above it. */
  readonly #loadMore = () => {
    if (this.props.lists.pageCount === 0) this.#reloadLists();
    this.props.loadMore();
  };

  readonly #refresh = () => {
    this.props.refreshNotifications();
    this.#reloadLists();
    this.props.resetCourses();
    const pause = new Promise((resolve) => this.after(REFRESH_TIME, () => resolve(true)));
    this.refresh(
      () => pause,
      () => {
        this.props.loadCourses();
      },
    );
  };

  // Navigation

  readonly #openLists = () => navigationHelper.gotoMyLists(this.props.navigation);
  readonly #openContinueWatching = () => navigationHelper.gotoContinueWatching(this.props.navigation);
  readonly #openList = ({ uid }: CourseList) =>
    navigationHelper.gotoList(this.props.navigation, uid, { isFromMyLibrary: true });

  #openEntry(entry: string) {
    const { navigation } = this.props;
    if (entry === T.LISTS) this.#openLists();
    else if (entry === T.ACTIVITY) navigationHelper.gotoActivityScreen(navigation);
    else if (entry === SAVED) openRoute(navigation, 'SavedContent', { goalId: this.props.goalId });
    else {
      const showOnlyDownloads = entry === T.DOWNLOADS || !this.#isInternetConnected;
      navigationHelper.gotoMyLibraryContentScreen(navigation, entry, showOnlyDownloads);
    }
  }

  _renderContentItems() {
    const entries = this.props.goalId ? ENTRIES : ENTRIES.filter(([title]) => title !== SAVED);
    return (
      <KvView style={this.props.hasSearchHeader && STYLES.belowSearch}>
        {entries.map(([title, iconName]) => (
          <MenuItem
            key={title}
            showDivider
            title={title}
            iconName={iconName}
            onPress={() => this.#openEntry(title)}
          />
        ))}
      </KvView>
    );
  }

  readonly #renderHeader = () => (
    <>
      {this._renderContentItems()}
      <CardRow icon="list" text="My Lists" onSeeAll={this.#openLists}>
        {this.props.lists.results.slice(0, MAX_LISTS).map((list) => (
          <MyLibraryListItemCard key={list.uid} list={list} onPress={this.#openList} />
        ))}
      </CardRow>
      {this.props.continueWatching.results.length > 0 && (
        <SectionHeading {...CONTINUE_LEARNING} onSeeAll={this.#openContinueWatching} />
      )}
    </>
  );

  #renderOfflineHeader() {
    return (
      <>
        {this._renderContentItems()}
        <CardRow {...CONTINUE_LEARNING} onSeeAll={this.#openContinueWatching}>
          {this.props.continueWatching.results.slice(0, MAX_COURSES).map((course) => (
            <RecentsCourseCard key={course.uid} showProgressBar course={course} onPress={this.openCourse} />
          ))}
        </CardRow>
        <DownloadsFilter
          activeFilter={this.state.activeFilter}
          onChoose={(activeFilter) => this.setState({ activeFilter })}
        />
      </>
    );
  }

  protected override renderScreen() {
    const { user, continueWatching } = this.props;
    const { isOffline, activeFilter } = this.state;
    if (user?.isAnonymous) return this.#renderInvitation();
    if (isOffline) {
      return (
        <ScreenWrapper statusBarColor={T.COLOR_OFFLINE_STATUS_BAR}>
          <OfflineBar />
          <LibraryItems
            showOnlyDownloads
            navigation={this.props.navigation}
            type={activeFilter}
            renderHeader={() => this.#renderOfflineHeader()}
          />
        </ScreenWrapper>
      );
    }
    return (
      <ScreenWrapper>
        {this.renderCourses({
          header: true,
          renderHeader: this.#renderHeader,
          renderEmpty: continueWatching.loaded,
          renderCustomEmptyView: renderNothingStarted,
          refreshing: this.status === 'refreshing',
          onRefresh: this.#refresh,
          loadMore: this.#loadMore,
        })}
      </ScreenWrapper>
    );
  }

  #renderInvitation() {
    return (
      <ScreenWrapper>
        <KvScrollView contentContainerStyle={STYLES.invitation}>
          <Poster
            picture="emptyLibrary"
            imageWidth={(deviceUtils.getScreenHeight() - 110) / 3.7}
            title="Sign up or Login to save and download"
            description="To save courses you’ve watched and to keep credits earned, log in or create a new account."
            buttonTitle="Login / Signup"
            onButtonPress={this.onSignupPress}
          />
        </KvScrollView>
      </ScreenWrapper>
    );
  }
}

/** What was saved of the goal's plan. */
const SAVED = 'Sessions, tests and questions';

const ENTRIES = [
  [T.LISTS, 'list'],
  [T.COURSES, 'courses'],
  [T.LESSONS, 'play-circle'],
  [SAVED, 'save'],
  [T.DOWNLOADS, 'download'],
  [T.ACTIVITY, 'history'],
] as const;

const CONTINUE_LEARNING = { icon: 'continue-learning', text: 'Continue Learning' } as const;

const renderNothingStarted = () => (
  <EmptyStateCard
    iconName="continue-learning"
    title="Nothing to continue yet"
    subTitle="Courses that you begin to watch will appear here"
  />
);

const STYLES = {
  belowSearch: { paddingTop: T.SPACING_MEDIUM },
  invitation: { flexGrow: 1, justifyContent: 'center', padding: T.SPACING_SMALL },
} as const;

const mapState = (state: RootState) => ({
  ...mapFeedState(state),
  user: selectUser(state),
  goalId: selectCurrentGoal(state)?.uid ?? '',
  lists: selectLibraryLists(state),
  hasSearchHeader:
    selectVariation(state, EXPERIMENT_KEYS.SEARCH_HEADER_UI) !== EXPERIMENT_KEYS.CONTROL_VARIATION,
});

export default connectScreen(SCREEN_NAME, mapState, actions, MyLibraryScreen);
