import { CLICK_EVENT_NAMES } from '@kovani/app/analytics/clickNames';
import { eventReporter, handleEvent } from '@kovani/app/analytics/handleEvent';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { UpcomingLiveQuizPageShimmer } from '@kovani/app/components/liveQuiz/NextQuizCard';
import type { CurrentGoal } from '@kovani/app/models/CurrentGoal';
import type Programme from '@kovani/app/models/course/Programme';
import { goalAccess } from '@kovani/app/models/goalAccess';
import { isGTPGoal } from '@kovani/app/models/learnerGoals';
import { leaveForHost } from '@kovani/app/navigation/leaveRedirect';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { openRoute } from '@kovani/app/navigation/operations/opens';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import {
  EVENT_BUS_CHECK_FOR_VERIFICATION,
  EVENT_BUS_REFRESH_PRACTICE_SCREEN,
  eventBus,
} from '@kovani/app/services/eventBus';
import { PRACTICE_ONBOARDING_MODAL_SHOWN, storage } from '@kovani/app/services/storage';
import { resolveFirstRequests } from '@kovani/app/store/firstRequests';
import { streakActions } from '@kovani/app/store/slices/creditStreak';
import { getCurrentEpoch, selectNextQuiz } from '@kovani/app/store/slices/liveQuiz';
import { selectSavedTestLanguages } from '@kovani/app/store/slices/quiz';
import {
  checkAccessControl,
  selectAccessControl,
  selectCurrentGoal,
  selectUser,
} from '@kovani/app/store/slices/user';
import * as zelra from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { SectionHeading } from '@kovani/app/ui-components/composite/SectionHeading';
import { TouchpointTooltipModalCard } from '@kovani/app/ui-components/composite/sheets/TouchpointTooltipModalCard';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import {
  KvScrollView,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { EmptyNote } from '@kovani/app/ui-components/status/EmptyNote';
import { FailureView } from '@kovani/app/ui-components/status/FailureView';
import { courseFilters } from '@kovani/app/utils/constants';
import { activity, onHostEvent } from '@kovani/platform/host';
import { getImageUrl } from '@kovani/platform/network/imageUrl';
import { readFlag } from '@kovani/platform/read';
import { prepareContests, TouchpointsGroup, UpcomingContestSection } from './contestSections';
import { openHostTests } from './openHostTests';
import { PlansOffer } from './PlansOffer';
import { PracticeNextSection } from './PracticeNextSection';
import { SeriesCard } from './SeriesCard';
import { sectionRequests } from './sectionRequests';
import { FilterRow, filterValue, TestsPlaceholder, TopBanner } from './tabParts';
import { type TabSection, tabSections } from './tabSections';
import { UpcomingLiveQuizSection } from './UpcomingLiveQuizSection';

const SCREEN = 'TestsTabScreen';

const actions = {
  ...streakActions,
  handleEvent,
  resolveFirstRequests,
  checkAccessControl,
  getCurrentEpoch,
  prepareContests,
  fetchTestRevampUserSavedLanguage: zelra.fetchTestRevampUserSavedLanguage,
  loadTestSeries: zelra.testSeriesList.load,
  loadMoreTestSeries: zelra.testSeriesList.loadMore,
  updateTestSeries: zelra.testSeriesList.update,
  selectFilter: zelra.updateTestsTabSelectedFilterIndex,
  fetchPendingPaymentStatus: zelra.fetchPendingPaymentStatus,
};

function mapState(state: RootState) {
  const currentGoal = selectCurrentGoal(state);
  const goalUid = currentGoal?.uid ?? '';
  const selectedFilterIndex = state.zelra.testsTabSelectedFilterIndex;
  const user = selectUser(state);
  return {
    currentGoal,
    goalUid,
    selectedFilterIndex,
    user,
    hasPlan: goalAccess(user, goalUid).hasPlan,
    testSeriesList: zelra.testSeriesList.select(state, goalUid, filterValue(selectedFilterIndex)),
    /** The learner hasn't set up the goal's revamped tests yet. */
    showFeatureUpdateDot: selectSavedTestLanguages(state, goalUid)?.length === 0,
    accessControl: selectAccessControl(state, goalUid),
    nextQuiz: selectNextQuiz(state, goalUid),
    suggestions: zelra.selectPracticeSuggestions(state, goalUid)?.results,
  };
}

type Props = ConnectedProps<typeof mapState, typeof actions>;

interface State extends BaseScreenState {
  /** The host app has an update ready. */
  readonly showSnackBar?: boolean;
  /** A learner in the first week is shown where the tests are. */
  readonly showFeatureGuideIntroModal?: boolean;
  /** Shows the hint about practice to a learner who is new to the tab. */
  readonly showIntroModal?: boolean;
}

/** The Tests tab of a goal's home. */
class TestsTabScreen extends BaseScreen<Props, State> {
  override state: State = {
    showFeatureGuideIntroModal: readFlag(this.props.navigation.state.params.isD7Flow),
  };
  readonly handleEvent = eventReporter(this, SCREEN);

  /** The host app has this goal's tests. */
  get #isHandedOver() {
    const { goalUid, currentGoal, hasPlan } = this.props;
    return isGTPGoal(goalUid) || (currentGoal?.isTestV2Enabled === true && hasPlan);
  }

  protected override onScreenMount() {
    const { navigation, currentGoal, goalUid, hasPlan } = this.props;
    navigation.setParams({ getCurrentGoal: () => this.props.currentGoal });
    this.offerDrawer();
    this.checkRouteAndLoadStreak();
    if (isGTPGoal(goalUid)) return openHostTests(goalUid, hasPlan);
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.TESTS_SCREEN_LOAD);
    this.handleEvent('tests_tab_icon', '-', 'onclick');
    if (this.#isHandedOver) {
      leaveForHost(navigation);
      return openHostTests(goalUid, hasPlan);
    }
    if (currentGoal?.isTestV2Enabled) this.props.fetchTestRevampUserSavedLanguage(goalUid);
    this.#fetchTestData();
    this.keepCurrent(this.#update, { whileOpen: true });
    this.#checkIntroModalStatus();
    activity.isUpdateReadyTobeInstalled?.((showSnackBar) => this.setState({ showSnackBar }));
    this.addSubscriptions(
      onHostEvent('onUpdateDownloaded', () => this.setState({ showSnackBar: true })),
      eventBus.subscribe(EVENT_BUS_CHECK_FOR_VERIFICATION, () => this.checkForVerification()),
      eventBus.subscribe(EVENT_BUS_REFRESH_PRACTICE_SCREEN, () => this.updatePage()),
      onHostEvent('onRefreshTriggered', () => this.updatePage()),
      onHostEvent('refresh_practice_screen', () => this.updatePage()),
    );
  }

  override componentDidUpdate(previous: Readonly<Props>, before: State) {
    const { goalUid, selectedFilterIndex } = this.props;
    if (previous.selectedFilterIndex !== selectedFilterIndex) {
      interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.FILTER_CONTENT_LOAD, {
        meta: { selectedFilter: courseFilters[selectedFilterIndex]?.label },
      });
    }
    if (previous.goalUid !== goalUid && !this.#isHandedOver) this.#fetchTestData();
    else if (before.isOffline && !this.state.isOffline) this.updatePage();
  }

  /** Once for each learner, and never on a visit that shows the first-week hint. */
  #checkIntroModalStatus() {
    if (!this.props.currentGoal?.isPracticeAvailable || this.state.showFeatureGuideIntroModal) return;
    this.whenResolved(storage.get(PRACTICE_ONBOARDING_MODAL_SHOWN), (shown) => {
      if (shown || !this.props.navigation.isFocused()) return;
      storage.set(PRACTICE_ONBOARDING_MODAL_SHOWN, true);
      this.setState({ showIntroModal: true });
    });
  }

  #loadSections(goal: CurrentGoal, ...others: Parameters<typeof resolveFirstRequests>[0]) {
    this.props.fetchPendingPaymentStatus(goal.uid);
    this.props.getCurrentEpoch();
    return Promise.all([
      this.props.accessControl?.onboarding_pref_list ?? this.props.checkAccessControl(goal.uid),
      goal.isContestFeatureEnabled && this.props.prepareContests(goal.uid),
      this.props.resolveFirstRequests([...others, ...sectionRequests(goal)]),
    ]);
  }

  #fetchContent(filterIndex: number) {
    const { goalUid, currentGoal } = this.props;
    if (!currentGoal) return null;
    const series = zelra.testSeriesList.refresh(goalUid, filterValue(filterIndex));
    // Each section tracks its own requests.
    return this.#loadSections(currentGoal, series).then(() => true);
  }

  readonly #fetchTestData = () => {
    this.props.selectFilter(0);
    this.load(() => this.#fetchContent(0));
  };

  readonly #update = () => {
    const { goalUid, currentGoal, selectedFilterIndex } = this.props;
    if (!currentGoal || this.#isHandedOver) return null;
    this.#loadSections(currentGoal);
    return this.props.updateTestSeries(goalUid, filterValue(selectedFilterIndex));
  };

  /** The other sections fail silently, so they are requested again, too. */
  readonly #retry = () => this.load(() => this.#fetchContent(this.props.selectedFilterIndex));

  readonly #onPullRefresh = () => this.refresh(() => this.#fetchContent(this.props.selectedFilterIndex));

  readonly #loadMore = () => {
    const { goalUid, selectedFilterIndex } = this.props;
    this.props.loadMoreTestSeries(goalUid, filterValue(selectedFilterIndex));
  };

  readonly #onPressFilterItem = (index: number) => {
    this.props.selectFilter(index);
    this.props.loadTestSeries(this.props.goalUid, filterValue(index));
  };

  readonly #gotoTestSeriesList = () => {
    const { navigation, goalUid, hasPlan } = this.props;
    interactionTimer.trackActionEvent(CLICK_EVENT_NAMES.ON_TEST_SERIES_SEE_ALL_CLICK, {
      screenName: SCREEN,
      interactionType: SCREEN_LOAD_NAMES.TEST_SERIES_SEE_ALL_SCREEN_LOAD,
    });
    navigationHelper.gotoZelraTestSeriesList(navigation, goalUid, !hasPlan);
  };

  readonly #seeAllPractice = () => openRoute(this.props.navigation, 'PracticeTab', {});

  readonly #handleFeatureGuideIntroModalClose = () => this.setState({ showFeatureGuideIntroModal: false });

  readonly #handleIntroModalClose = () => this.setState({ showIntroModal: false });

  readonly #handleIntroActionPress = () => {
    this.#handleIntroModalClose();
    this.#seeAllPractice();
  };

  #renderIntroModal() {
    return (
      <TouchpointTooltipModalCard
        showModal={this.state.showIntroModal === true}
        handleModalClose={this.#handleIntroModalClose}
        title="Unlimited Practice"
        subTitle="Take tests, solve questions across your exam syllabus. Channel your learning into practice."
        imageUrl={getImageUrl('practice_illustration.png')}
        // The home without a plan has a tab less.
        tabsCount={this.props.hasPlan ? 5 : 4}
        trianglePosition={2}
        onPress={this.#handleIntroActionPress}
        onActionPress={this.#handleIntroActionPress}
      />
    );
  }

  #renderTouchpointsGroup() {
    const { navigation, goalUid, currentGoal, hasPlan, showFeatureUpdateDot } = this.props;
    return (
      <TouchpointsGroup
        goalUid={goalUid}
        navigation={navigation}
        hasContests={currentGoal?.isContestFeatureEnabled === true}
        hasPlan={hasPlan}
        isLoading={this.status === 'loading'}
        eventRedirection={this.handleEvent}
        onPracticePress={this.#seeAllPractice}
        onTestsPress={this.#gotoTestSeriesList}
        showFeatureUpdateDot={showFeatureUpdateDot}
        onBubbleClose={
          this.state.showFeatureGuideIntroModal ? this.#handleFeatureGuideIntroModalClose : undefined
        }
      />
    );
  }

  #renderCard(series: Programme, index: number, isInRow = false) {
    const { navigation, goalUid: uid, currentGoal, hasPlan } = this.props;
    return (
      <SeriesCard
        key={series.uid}
        navigation={navigation}
        series={series}
        index={index}
        goal={{ uid, name: currentGoal?.name ?? '' }}
        screenName={SCREEN}
        isLinkMode={!hasPlan}
        keepsSaveIcon={!isInRow}
        isInRow={isInRow}
      />
    );
  }

  readonly #renderItem = (section: TabSection, index: number) => {
    const { navigation, goalUid, currentGoal, hasPlan } = this.props;
    const hasPractice = currentGoal?.isPracticeAvailable === true;
    switch (section.type) {
      case 'TOP_BANNER':
        return <TopBanner hasPractice={hasPractice} />;
      case 'TOUCH_POINTS_GROUP':
        return this.#renderTouchpointsGroup();
      case 'UPCOMING_CONTEST_SECTION':
        return <UpcomingContestSection goalUid={goalUid} navigation={navigation} />;
      case 'UPCOMING_LIVE_QUIZ_SECTION':
        return <UpcomingLiveQuizSection navigation={navigation} />;
      case 'TEST_SERIES_PLACEHOLDER':
        return <TestsPlaceholder isInRow={hasPractice} />;
      case 'TEST_SERIES_FAILURE':
        return <FailureView text={this.props.testSeriesList.reason} onRetry={this.#retry} />;
      case 'TEST_SERIES_CARD':
        return this.#renderCard(section.data, index);
      case 'TEST_SERIES_HORIZONTAL_LIST':
        return (
          <KvView>
            <SectionHeading text="Test Series" onSeeAll={this.#gotoTestSeriesList} />
            <KvScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={ROW}>
              {section.data.map((series, place) => this.#renderCard(series, place, true))}
            </KvScrollView>
          </KvView>
        );
      case 'PRACTICE_TOPICS_SUGGESTION_SECTION':
        return (
          <PracticeNextSection
            navigation={navigation}
            suggestions={section.data}
            hasPlan={hasPlan}
            onSeeAll={this.#seeAllPractice}
          />
        );
      case 'GET_SUBSCRIPTION_CARD':
        return (
          <PlansOffer
            navigation={navigation}
            goal={{ uid: goalUid, name: currentGoal?.name ?? '' }}
            screenName={SCREEN}
            source="Tests Screen"
            eventRedirection={this.handleEvent}
          />
        );
      case 'EMPTY_TEST_SERIES_VIEW':
        return (
          <EmptyNote
            picture="emptyList"
            text="No test series available at this moment. Try changing the filters."
          />
        );
    }
  };

  #renderContent(goal: NonNullable<Props['currentGoal']>) {
    const { testSeriesList: list, selectedFilterIndex, hasPlan, nextQuiz, suggestions = [] } = this.props;
    const { isPracticeAvailable: hasPractice, isContestFeatureEnabled: hasContests } = goal;
    if (this.#hasNoTests && !hasPractice) {
      return goal.isRecordedGoal ? (
        <EmptyNote picture="test" title="Tests will be available soon" text="We are working on it" />
      ) : (
        <EmptyNote
          picture="test"
          title={`Tests are not available in ${goal.name} yet`}
          text="We’ll notify you when it is available."
        />
      );
    }
    const hasPage = list.pageCount > 0;
    const hasFailed = !hasPage && list.failed !== undefined;
    if (hasFailed && !hasPractice && !hasContests)
      return <FailureView text={list.reason} onRetry={this.#retry} />;
    const missing = hasFailed ? 'failed' : 'loading';
    const sections = tabSections({
      hasPractice,
      hasContests,
      hasPlan,
      hasNextQuiz: nextQuiz ? true : nextQuiz === undefined && this.status === 'loading',
      series: hasPage ? list.results : missing,
      suggestions,
    });
    return (
      <PaginatedList
        id={String(selectedFilterIndex)}
        paginate={{
          ...list,
          results: sections,
          isFetching: hasPage && list.isFetching,
          next: hasPractice ? null : list.next,
        }}
        keyProperty="uid"
        renderItem={this.#renderItem}
        loadMore={this.#loadMore}
        refreshing={this.status === 'refreshing'}
        onRefresh={this.#onPullRefresh}
      />
    );
  }

  get #hasNoTests() {
    const { testSeriesList: list, selectedFilterIndex } = this.props;
    return selectedFilterIndex === 0 && list.pageCount > 0 && list.results.length === 0;
  }

  protected override renderScreen() {
    const { currentGoal: goal, user, goalUid, hasPlan, selectedFilterIndex } = this.props;
    const { showSnackBar, verifyMobile } = this.state;
    if (!goal || !user) return <UpcomingLiveQuizPageShimmer />;
    if (this.#isHandedOver) {
      return (
        <ScreenWrapper>
          <EmptyNote picture="test" text={`The tests of ${goal.name} have a home of their own.`} />
          <ButtonRow style={ROW}>
            <Button size="fullWidth" label="Open tests" onPress={() => openHostTests(goalUid, hasPlan)} />
          </ButtonRow>
        </ScreenWrapper>
      );
    }
    const hasFilters = !goal.isPracticeAvailable && hasPlan && !this.#hasNoTests;
    return (
      <ScreenWrapper>
        {hasFilters && <FilterRow selectedIndex={selectedFilterIndex} onSelect={this.#onPressFilterItem} />}
        {this.#renderContent(goal)}
        {this.#renderIntroModal()}
        {verifyMobile !== undefined && this.renderVerifyNudge(verifyMobile)}
        {showSnackBar && this.renderUpdateSnackBar()}
      </ScreenWrapper>
    );
  }
}

const ROW = { gap: T.SPACING_XSMALL, paddingHorizontal: T.SPACING_SMALL };

export default connectScreen(SCREEN, mapState, actions, TestsTabScreen);
