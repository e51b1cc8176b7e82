import {
  EDUCATOR_PROFILE_SHARED_EVENT,
  EDUCATOR_PROFILE_TAB_LPSS,
  educatorProfileAnalytics,
} from '@kovani/app/analytics/catalogues/educatorProfileAnalytics';
import { eventReporter, handleEvent } from '@kovani/app/analytics/handleEvent';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import {
  educatorProperties,
  goalProperties,
  learnerProperties,
  sourceProperty,
} from '@kovani/app/analytics/profileEvents';
import { PROFILE_UI_KEYS as UI } from '@kovani/app/analytics/profileUiKeys';
import type { UserProfile } from '@kovani/app/models/UserProfile';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { openInHost } from '@kovani/app/navigation/operations/opens';
import { BASE_URL } from '@kovani/app/navigation/operations/urls';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { path } from '@kovani/app/services/endpoints/path';
import {
  EVENT_BUS_FOLLOW_USER,
  EVENT_BUS_REFRESH_PRACTICE_SCREEN,
  EVENT_BUS_UNFOLLOW_USER,
  eventBus,
} from '@kovani/app/services/eventBus';
import { selectMarked } from '@kovani/app/store/marks';
import { loadUserBasicInfo, selectOverview, setFollowing } from '@kovani/app/store/slices/profile';
import { selectLaunchProperties, selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { Poster } from '@kovani/app/ui-components/images/Poster';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { deviceUtils } from '@kovani/platform/device/deviceUtils';
import { onHostEvent } from '@kovani/platform/host';
import { readFlag, readText } from '@kovani/platform/read';
import { CommunitySheet } from './educator/CommunityCard';
import { getLearnerEducatorCommunitiesGoalsIntersection } from './educator/communities';
import { catalogueFields } from './educator/courseFilters';
import { EducatorProfile } from './educator/EducatorProfile';
import { findDueTooltips } from './educator/tooltips';
import { LearnerProfile } from './learner/LearnerProfile';
import {
  loadEducatorClasses,
  loadEducatorExtras,
  loadEducatorTabs,
  loadLearner,
  loadOwnStats,
  prefetchDetails,
} from './loadProfile';
import { ProfileFollow } from './ProfileFollow';
import type { ProfilePage } from './profilePage';

const readParams = paramsReader(['Profile', 'ZelraEducatorProfile'], {
  username: readText,
  myProfile: readFlag,
  lpss: readText,
  fromScreen: readText,
});

const USER_REPORT_TYPE = '10';

const actions = {
  handleEvent,
  findDueTooltips,
  loadUserBasicInfo,
  reloadProfile: (username: string, goalUid?: string) => quietly(loadUserBasicInfo(username, goalUid)),
  loadEducatorClasses,
  loadEducatorTabs,
  loadEducatorExtras,
  loadLearner,
  loadOwnStats,
  prefetchDetails,
  setFollowing,
};

function mapState(state: RootState, { navigation }: ScreenProps) {
  const params = readParams(navigation);
  const user = selectUser(state);
  const auth = selectLaunchProperties(state);
  const username = (params.myProfile && user?.username) || params.username;
  const isMySelf = username === user?.username;
  const data = selectMarked(state, selectOverview(state, username));
  const currentGoal = selectPageGoal(state, navigation);
  return {
    user,
    username,
    isMySelf,
    isGuest: isMySelf && (readFlag(auth.is_anonymous) || user.isAnonymous),
    currentGoal,
    data,
    /** The educator has a community for one of the learner's goals. */
    sharesCommunity:
      getLearnerEducatorCommunitiesGoalsIntersection(state, data?.uid ?? '', currentGoal?.uid).length > 0,
    webSite: auth.base_url?.replace(/\/$/, '') || BASE_URL,
  };
}

type Props = ConnectedProps<typeof mapState, typeof actions>;

/** Groups of requests that load, and fail, independently. */
type Section = 'tabs' | 'extras' | 'stats';

interface State extends BaseScreenState {
  /** Whether each section's latest load succeeded; absent until the first has ended. */
  readonly outcomes: Readonly<Partial<Record<Section, boolean>>>;
  readonly isPulled: boolean;
  readonly showCommunitySheet: boolean;
}

/** Anybody's profile. The profile record, which loads first, decides the kind. */
class ProfileScreen extends BaseScreen<Props, State> {
  override state: State = { outcomes: {}, isPulled: false, showCommunitySheet: false };

  readonly #handleEvent = eventReporter(this, this.props.navigation.state.routeName);
  readonly #username = this.props.username;
  readonly #dueTooltips = this.props.findDueTooltips(this.props.isMySelf);
  #loadCount = 0;
  #hasReportedView = false;

  protected override onScreenMount() {
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.PROFILE_SCREEN_LOAD);
    this.addSubscriptions(
      // Another learner's login closes this screen first.
      onHostEvent('onLoginOrSignUp', () => this.after(0, this.#fetchInitialData)),
      onHostEvent('refresh_practice_screen', this.#fetchInitialData),
      eventBus.subscribe(EVENT_BUS_REFRESH_PRACTICE_SCREEN, this.#fetchInitialData),
      eventBus.subscribe(EVENT_BUS_FOLLOW_USER, this.#refreshFollowingCount),
      eventBus.subscribe(EVENT_BUS_UNFOLLOW_USER, this.#refreshFollowingCount),
    );
    this.#fetchInitialData();
    this.#updateHeader();
  }

  override componentDidUpdate(previous: Props) {
    const { navigation, username, data, isGuest } = this.props;
    if (username !== previous.username) {
      navigationHelper.replaceProfileScreen(navigation, 'Profile', { username, myProfile: true });
    } else if (data !== previous.data || isGuest !== previous.isGuest) {
      // A guest who signs up can keep the username, and nothing was loaded for the guest.
      if (previous.isGuest) this.#fetchInitialData();
      this.#updateHeader();
    }
  }

  /** From an earlier visit, or because only educators open on this route. */
  get #isKnownEducator() {
    const { data, navigation } = this.props;
    return data ? data.kind !== 'learner' : navigation.state.routeName === 'ZelraEducatorProfile';
  }

  readonly #fetchInitialData = () => {
    if (this.props.isGuest) return;
    if (this.props.data) this.refresh(() => this.#fetch());
    else this.load(() => this.#fetch());
  };

  #fetch() {
    const { isMySelf, currentGoal, loadUserBasicInfo, data } = this.props;
    const count = ++this.#loadCount;
    const track = (section: Section, send: () => Promise<boolean>) =>
      this.whenResolved(this.loadPart(send), (hasLoaded) => {
        if (count !== this.#loadCount) return;
        this.setState(({ outcomes }) => ({ outcomes: { ...outcomes, [section]: hasLoaded } }));
      });
    // Sections that had failed show their loaders again.
    this.setState(({ outcomes }) => ({
      outcomes: Object.fromEntries(Object.entries(outcomes).filter(([, hasLoaded]) => hasLoaded)),
    }));

    const goalUid = currentGoal?.uid;
    const record = loadUserBasicInfo(this.#username, goalUid);
    const loadClasses = () => this.loadPart(() => this.props.loadEducatorClasses(this.#username, goalUid));
    const loadTabs = (profile: UserProfile) =>
      this.loadPart(() => this.props.loadEducatorTabs(profile, goalUid));
    const classes = this.#isKnownEducator ? loadClasses() : undefined;
    const tabs = data && data.kind !== 'learner' ? loadTabs(data) : undefined;
    const content = record.then(async (response) => {
      if (!response || count !== this.#loadCount) return false;
      const profile = response.data;
      if (profile.kind === 'learner') return this.loadPart(() => this.props.loadLearner(this.#username));
      const loading = [classes ?? loadClasses(), tabs ?? loadTabs(profile)];
      track('extras', () => this.props.loadEducatorExtras(profile));
      return (await Promise.all(loading)).every(Boolean);
    });
    track('tabs', () => content);
    this.whenResolved(content, (hasLoaded) => {
      this.setState({ isPulled: false });
      if (hasLoaded && this.props.data) this.props.prefetchDetails(this.props.data);
    });
    if (isMySelf) track('stats', () => this.props.loadOwnStats(goalUid));
    return record;
  }

  protected override onScreenUnmount() {
    this.#loadCount++;
  }

  readonly #refreshFollowingCount = () => {
    const { isMySelf, currentGoal, reloadProfile } = this.props;
    if (isMySelf) reloadProfile(this.#username, currentGoal?.uid);
  };

  readonly #onPullRefresh = () => {
    this.setState({ isPulled: true });
    this.#fetchInitialData();
  };

  readonly #page: ProfilePage = {
    navigation: this.props.navigation,
    username: this.#username,
    handleEvent: this.#handleEvent,
    report: (uiKey, properties) =>
      this.#handleEvent(uiKey, '-', 'onclick', { ...properties, ...goalProperties(this.props.currentGoal) }),
    reload: this.#fetchInitialData,
  };

  #updateHeader() {
    const { navigation, data, isMySelf, isGuest } = this.props;
    navigation.setParams({ isMySelf: isMySelf && !isGuest, hideShareProfile: isGuest || !data });
    if (!data || isGuest) return;
    navigation.setParams({
      isFollowing: data.isFollowing,
      isEducator: data.isEducator,
      isExEducator: data.isExEducator,
      isPlatformEducator: data.kind === 'platformEducator',
      shareProfile: this.#shareProfile,
      gotoReportScreen: this.#gotoReportScreen,
      follow: this.#handleFollowPress,
      unFollow: this.#handleFollowPress,
      onEditProfile: this.#onEditProfilePress,
    });
    this.#reportView(data);
  }

  #reportView(data: UserProfile) {
    if (this.#hasReportedView) return;
    this.#hasReportedView = true;
    const { lpss, fromScreen } = readParams(this.props.navigation);
    const { report } = this.#page;
    if (data.kind === 'learner')
      report(UI.LEARNER_PROFILE_CLICKED, { ...learnerProperties(data), ...sourceProperty(fromScreen) });
    else report(UI.EDUCATOR_PROFILE_VIEWED, { ...educatorProperties(data), ...sourceProperty(lpss) });
  }

  readonly #shareProfile = () => {
    const { data, currentGoal, webSite } = this.props;
    if (!data) return;
    if (data.kind === 'learner') {
      this.#page.report(UI.LEARNER_PROFILE_SHARED, learnerProperties(data));
    } else if (data.kind === 'platformEducator') {
      educatorProfileAnalytics.sendEvent(EDUCATOR_PROFILE_SHARED_EVENT, {
        ...catalogueFields(data, currentGoal),
        lpss: EDUCATOR_PROFILE_TAB_LPSS,
      });
    } else {
      this.#page.report(UI.EDUCATOR_PROFILE_SHARED, { ...educatorProperties(data), ...sourceProperty() });
    }
    // The host has one share type for every kind of profile.
    openInHost(
      'share',
      'Educator',
      data.uid,
      'Profile',
      webSite + path`/user/${data.username}`,
      data.name,
      data.bio,
    );
  };

  readonly #gotoReportScreen = () => {
    const { navigation, data } = this.props;
    if (data && this.checkSignedIn())
      navigationHelper.gotoReportScreen(navigation, USER_REPORT_TYPE, data.uid);
  };

  readonly #onEditProfilePress = () => {
    this.#page.report(UI.LEARNER_EDIT_PROFILE, sourceProperty());
    navigationHelper.gotoSettings(this.props.navigation);
  };

  readonly #follow = new ProfileFollow({
    page: this.#page,
    setFollowing: this.props.setFollowing,
    onEducatorFollowed: () => this.setState({ showCommunitySheet: this.props.sharesCommunity }),
  });

  readonly #handleFollowPress = () => {
    const { data } = this.props;
    if (data && this.checkSignedIn()) this.#follow.press(data);
  };

  protected override renderScreen() {
    const { navigation, data, isGuest, isMySelf } = this.props;
    if (isGuest) {
      return (
        <ScreenWrapper style={CENTRED}>
          <Poster
            style={POSTER}
            title="Create your profile"
            description="To save courses you’ve watched and to keep credits earned, log in or create a new account."
            buttonTitle="Sign up or Login"
            onButtonPress={() => navigationHelper.gotoLogin(navigation)}
            image="create_profile.png"
            imageWidth={(deviceUtils.getScreenHeight() - 110) / 3.7}
          />
        </ScreenWrapper>
      );
    }
    if (!data)
      return this.status === 'failed' ? this.getFailureView(this.#fetchInitialData) : this.getLoader();

    const { outcomes, isPulled, showCommunitySheet } = this.state;
    const shared = {
      page: this.#page,
      data,
      isMySelf,
      hasFailed: Object.values(outcomes).includes(false),
      refreshing: isPulled,
      onRefresh: this.#onPullRefresh,
    };
    return (
      <ScreenWrapper>
        {data.kind === 'learner' ? (
          <LearnerProfile {...shared} />
        ) : (
          <EducatorProfile
            {...shared}
            areTabsFetched={outcomes.tabs !== undefined}
            dueTooltips={this.#dueTooltips}
            onFollowPress={this.#handleFollowPress}
            onEditPress={this.#onEditProfilePress}
          />
        )}
        {showCommunitySheet && (
          <CommunitySheet
            educatorUid={data.uid}
            onClose={() => this.setState({ showCommunitySheet: false })}
          />
        )}
      </ScreenWrapper>
    );
  }
}

const POSTER = { alignItems: 'center' } as const;
const CENTRED = { justifyContent: 'center' } as const;

export default connectScreen('Profile', mapState, actions, ProfileScreen);
