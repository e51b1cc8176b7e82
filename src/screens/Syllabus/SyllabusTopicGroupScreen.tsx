/*
 * Shows a goal's subjects as cards, with a banner for recorded lessons and offers to subscribe
 * that depend on the learner's access. `mapState` picks the groups, the banner entries and a
 * waiting deep link from the store; mounting sends the requests, and their results come back as
 * props. Rendering chooses between skeleton, failure view and page by whether `topicGroup` is
 * there and by the load status. The component's own state only covers the update snack bar and the
 * chooser sheet.
 */
import { SyllabusEvents } from '@kovani/app/analytics/catalogues/syllabusAnalytics';
import { CLICK_EVENT_NAMES } from '@kovani/app/analytics/clickNames';
import { eventReporter } from '@kovani/app/analytics/handleEvent';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { EVENT_BUS_CHECK_FOR_VERIFICATION, eventBus } from '@kovani/app/services/eventBus';
import { streakActions } from '@kovani/app/store/slices/creditStreak';
import {
  type BannerEntry,
  fetchSyllabusTopicGroups,
  getVideoLibraryBanner,
  resetSyllabusDeeplinkRedirectionUrl,
  selectSyllabusRedirection,
  selectTopicGroups,
  selectVideoLibraryBanner,
  type TopicGroup,
} from '@kovani/app/store/slices/syllabus';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { Picture } from '@kovani/app/ui-components/pictures/Picture';
import {
  KvScrollView,
  KvText,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P } from '@kovani/app/ui-components/primitives/texts';
import { activity, onHostEvent } from '@kovani/platform/host';
import { RefreshControl } from '@kovani/platform/ui/refreshControl';
import { SyllabusBottom } from './ServerPicture';
import { SubscriptionTouchPoint } from './SubscriptionTouchPoint';
import { SyllabusPage } from './SyllabusPage';
import { SyllabusScreen, selectSyllabusLearner, syllabusActions } from './SyllabusScreen';
import { SyllabusSkeleton } from './SyllabusSkeleton';
import { TopicGroupCard } from './TopicGroupCard';
import { TopicGroupChooser, VideoLibraryBanner } from './VideoLibraryBanner';

const SCREEN = 'SyllabusTopicGroupScreen';

/** Lets the tab render before a deep link opens one of its pages. */
const LINK_PAUSE = 150;

const actions = {
  ...streakActions,
  ...syllabusActions,
  fetchSyllabusTopicGroups,
  // Used when groups may already be on screen: by `keepCurrent`, and by `#load` once `topicGroup`
  // is set. A pull to refresh uses the plain action above.
  updateTopicGroups: (goalUid: string) => quietly(fetchSyllabusTopicGroups(goalUid)),
  getVideoLibraryBanner,
  resetSyllabusDeeplinkRedirectionUrl,
};

/**
 * Derived from `mapState` and `actions`, so a value or an action added there is typed as a prop
 * without a change here.
 */
type Props = ConnectedProps<typeof mapState, typeof actions>;

interface State extends BaseScreenState {
  /** The host app has an update ready. */
  readonly showSnackBar: boolean;
  /**
   * True while the chooser sheet is open. `#openLibrary` clears it and navigates only from the
   * `setState` callback: once the route has changed, `shouldComponentUpdate` would hold back the
   * render that hides the sheet.
   */
  readonly showVideoLibraryBS: boolean;
}

/** A goal's syllabus tab: subjects, recorded lessons and, without a plan, an upsell. */
class SyllabusTopicGroupScreen extends SyllabusScreen<Props, State> {
  override state: State = {
    showSnackBar: false,
    showVideoLibraryBS: false,
  };

  protected override readonly names = { screen: SCREEN, source: 'Syllabus Topic Group Screen' };
  readonly handleEvent = eventReporter(this, SCREEN);

  protected override onScreenMount() {
    const { navigation } = this.props;
    this.updateInternetConnectionStatus();
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.SYLLAUS_TOPIC_GROUP_SCREEN_LOAD);
    this.handleEvent('syllabus_tab_icon', '-', 'onclick');
    this.#openWaitingUrl();
    // A function rather than a value, so the caller gets the goal current at the time of the call.
    // Without a goal it gets an object with just the default goal's id.
    navigation.setParams({
      getCurrentGoal: () => this.props.currentGoal ?? { uid: this.props.auth.user_default_goal_id },
    });
    this.offerDrawer();
    this.checkRouteAndLoadStreak();
    this.#load();
    // `goalUid` is read when the callback runs, so after a change of goal the new one is updated.
    this.keepCurrent(() => this.props.updateTopicGroups(this.goalUid));
    // Asks about an update that was ready before the mount; the `onUpdateDownloaded` subscription
    // below covers one that arrives later. A host without this method is skipped by the optional
    // call.
    activity.isUpdateReadyTobeInstalled?.((showSnackBar) => this.setState({ showSnackBar }));
    // The page that a link opens next checks it, too.
    if (!this.props.redirectionUrl) this.checkPendingPaymentStatus();
    this.addSubscriptions(
      onHostEvent('onUpdateDownloaded', () => this.setState({ showSnackBar: true })),
      eventBus.subscribe(EVENT_BUS_CHECK_FOR_VERIFICATION, () => this.checkForVerification()),
    );
  }

  /** Not in `componentDidUpdate`, which doesn't run while another screen covers this one. */
  override updateStateToOffline(isOffline: boolean) {
    // The old state must be read before `super` gets the new value. Only a change from offline to
    // online loads again; a first report of being online, with `isOffline` still unset, does not.
    if (!isOffline && this.state.isOffline) this.#load();
    super.updateStateToOffline(isOffline);
  }

  #openWaitingUrl() {
    const { navigation, redirectionUrl } = this.props;
    if (!redirectionUrl) return;
    this.after(LINK_PAUSE, () => {
      // The stored link is cleared only if a screen was opened for it; otherwise it stays in the
      // store.
      const isOpen = navigationHelper.openScreenBasedOnUrl(navigation, redirectionUrl);
      if (isOpen) this.props.resetSyllabusDeeplinkRedirectionUrl();
    });
  }

  /**
   * Only the topic group request is returned, so the outcome of the banner request does not affect
   * the load or refresh status. The default applies when the argument is undefined.
   */
  #fetchSyllabus(fetchTopicGroups = this.props.fetchSyllabusTopicGroups) {
    this.props.getVideoLibraryBanner(this.goalUid);
    return fetchTopicGroups(this.goalUid);
  }

  /**
   * With no groups yet, `topicGroup && ...` is undefined and the default,
   * `fetchSyllabusTopicGroups`, runs. With groups, even an empty array, `updateTopicGroups` runs
   * instead.
   */
  readonly #load = () =>
    this.load(() => this.#fetchSyllabus(this.props.topicGroup && this.props.updateTopicGroups));
  readonly #refresh = () => this.refresh(() => this.#fetchSyllabus());

  readonly onTopicGroupPress = ({ uid, title }: TopicGroup) => {
    const { currentGoal, navigation } = this.props;
    interactionTimer.trackActionEvent(CLICK_EVENT_NAMES.ON_TOPIC_GROUP_CLICK, {
      screenName: SCREEN,
      interactionType: SCREEN_LOAD_NAMES.SYLLABUS_TOPIC_SCREEN_LOAD,
    });
    SyllabusEvents.sendSyllabusCardClicked(currentGoal, uid, 'Topic Group', title);
    navigationHelper.goToSyllabusTopicScreen(navigation, uid);
  };

  // Recorded lessons

  readonly #openLibrary = ({ name, uid }: BannerEntry) =>
    this.setState({ showVideoLibraryBS: false }, () =>
      navigationHelper.gotoRecordedContentTopicScreen(this.props.navigation, name, uid),
    );

  readonly #closeChooser = () => this.setState({ showVideoLibraryBS: false });

  /**
   * With one entry, `others` is empty and a press opens that entry's lessons at once. With three,
   * `others` holds two and a press opens the chooser, which lists all three.
   */
  #renderVideoLibraryBanner() {
    const { currentGoal, videoLibraryBanner: entries = [] } = this.props;
    const [first, ...others] = entries;
    // An empty list leaves `first` undefined, so this check also guarantees the banner at least
    // one entry.
    if (!first || !currentGoal?.isSorvexAvailable) return null;
    return (
      <>
        <VideoLibraryBanner
          entries={entries}
          onPress={() =>
            others.length > 0 ? this.setState({ showVideoLibraryBS: true }) : this.#openLibrary(first)
          }
        />
        <TopicGroupChooser
          entries={entries}
          isShown={this.state.showVideoLibraryBS}
          onChoose={this.#openLibrary}
          onClose={this.#closeChooser}
        />
      </>
    );
  }

  // Rendering

  protected override renderScreen() {
    const { topicGroup } = this.props;
    const { showSnackBar } = this.state;
    // An empty array passes this check and leads to the page with `NoSubjects`; only missing
    // groups give the skeleton or the failure view.
    if (!topicGroup) return this.status === 'failed' ? this.getFailureView(this.#load) : <SyllabusSkeleton />;

    // The two flags rule different parts: `hasFullPlan` the top banner and the counts on the
    // cards, `hasPlan` the end of the page. A learner with a plan that isn't full sees the top
    // banner but no touch point.
    const { hasPlan, hasFullPlan } = this.access;
    // Drops only groups known to have no courses. Of the counts 4, undefined and 0, the first two
    // stay.
    const shown = topicGroup.filter(({ total_count }) => total_count !== 0);
    return (
      <SyllabusPage>
        <KvScrollView
          contentContainerStyle={styles.page}
          showsVerticalScrollIndicator={false}
          refreshControl={
            <RefreshControl refreshing={this.status === 'refreshing'} onRefresh={this.#refresh} />
          }
        >
          <KvView style={styles.cards}>
            {!hasFullPlan && this.#renderTopBanner()}
            {this.#renderVideoLibraryBanner()}
            {shown.map((group) => (
              <TopicGroupCard
                key={group.uid}
                group={group}
                isSubscribed={hasFullPlan}
                onPress={this.onTopicGroupPress}
                eventRedirection={this.handleEvent}
              />
            ))}
          </KvView>
          {shown.length === 0 && <NoSubjects />}
          {hasPlan ? <SyllabusBottom /> : this.#renderSubscriptionTouchPoint(topicGroup)}
        </KvScrollView>
        {showSnackBar && this.renderUpdateSnackBar()}
        {this.renderFAB()}
      </SyllabusPage>
    );
  }

  /**
   * The coloured words are nested in the outer text, so both wrap as one sentence; their leading
   * space separates them.
   */
  #renderTopBanner() {
    const { colors } = this.props.theme;
    return (
      <KvView>
        <P text="Subscribe and access" />
        <KvText style={[styles.slogan, { color: colors.heading }]}>
          {`Complete ${this.props.currentGoal?.name ?? ''} Syllabus with`}
          <KvText style={{ color: colors.success }}> Structured Courses</KvText>
        </KvText>
      </KvView>
    );
  }

  /**
   * Gets the unfiltered groups, which gives the same sum, since the hidden ones count 0. Unknown
   * counts add 0 too: 4, undefined and 6 give 10.
   */
  #renderSubscriptionTouchPoint(groups: readonly TopicGroup[]) {
    const { currentGoal } = this.props;
    return (
      <SubscriptionTouchPoint
        before="Access more than"
        courseCount={groups.reduce((sum, { total_count = 0 }) => sum + total_count, 0)}
        after={currentGoal ? [`for ${currentGoal.name}`] : []}
      >
        {this.renderPlansButton()}
      </SubscriptionTouchPoint>
    );
  }
}

const NoSubjects = () => (
  <KvView style={styles.empty}>
    <Picture name="syllabus" />
    <H2 text="No courses yet" />
    <P text="The subjects of this goal show here as soon as they have courses." style={styles.centred} />
  </KvView>
);

/**
 * `page` grows to the height of the scroll view and spreads its children, which keeps the last one
 * at the bottom when there are few cards.
 */
const styles = {
  page: { flexGrow: 1, justifyContent: 'space-between' },
  cards: { padding: T.SPACING_SMALL, gap: T.SPACING_XSMALL },
  slogan: {
    marginTop: T.SPACING_DWARF,
    fontFamily: T.AVERTA_FONT_BOLD,
    fontSize: T.HEADING_APPBAR_SIZE,
    lineHeight: T.HEADING_APPBAR_LINE_HEIGHT,
  },
  empty: { alignItems: 'center', gap: T.SPACING_TINY, padding: T.SPACING_MEDIUM },
  centred: { textAlign: 'center' },
} as const;

const mapState = (state: RootState) => {
  const learner = selectSyllabusLearner(state);
  // With no goal both lookups below use the key ''.
  const goalUid = learner.currentGoal?.uid ?? '';
  return {
    ...learner,
    topicGroup: selectTopicGroups(state, goalUid),
    videoLibraryBanner: selectVideoLibraryBanner(state, goalUid),
    redirectionUrl: selectSyllabusRedirection(state),
  };
};

export default connectScreen(SCREEN, mapState, actions, SyllabusTopicGroupScreen);
