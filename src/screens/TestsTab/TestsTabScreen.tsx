import { TOPOLOGY_LEVEL_SUB_TOPIC } from '@kovani/app/analytics/catalogues/quizAnalytics';
import { CLICK_EVENT_NAMES } from '@kovani/app/analytics/clickNames';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { UpcomingLiveQuizPageShimmer } from '@kovani/app/components/liveQuiz/NextQuizCard';
import { openHostPractice, resumePractice } from '@kovani/app/components/practice/launchPractice';
import { PracticeSuggestionSection } from '@kovani/app/components/practice/PracticeSuggestionSection';
import { isGTPGoal } from '@kovani/app/models/learnerGoals';
import { isHostLaunch, practiceLaunch } from '@kovani/app/models/practice/practiceLaunch';
import type { PracticeSuggestion } from '@kovani/app/models/practice/suggestions';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { openRoute } from '@kovani/app/navigation/operations/opens';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import {
  EVENT_BUS_CHECK_FOR_VERIFICATION,
  EVENT_BUS_REFRESH_PRACTICE_SCREEN,
  eventBus,
} from '@kovani/app/services/eventBus';
import { resolveFirstRequests } from '@kovani/app/store/firstRequests';
import { fetchNextQuizDetails, getCurrentEpoch, selectNextQuiz } from '@kovani/app/store/slices/liveQuiz';
import {
  checkAccessControl,
  fetchGeneralOnboardingPreferences,
  selectAccessControl,
  selectCurrentGoal,
} from '@kovani/app/store/slices/user';
import * as zelra from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { SectionHeading } from '@kovani/app/ui-components/composite/SectionHeading';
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
import { leaveApp } from '@kovani/platform/device/backKey';
import { activity, onHostEvent } from '@kovani/platform/host';
import { readFlag } from '@kovani/platform/read';
import {
  contestRequests,
  prepareContests,
  TouchpointsGroup,
  UpcomingContestSection,
} from './contestSections';
import { filterValue, SeriesCards, type SeriesState, selectSeriesProps, seriesActions } from './SeriesCards';
import { FilterRow, TestsPlaceholder, TopBanner } from './tabParts';
import { type TabSection, tabSections } from './tabSections';
import { UpcomingLiveQuizSection } from './UpcomingLiveQuizSection';

const SCREEN = 'TestsTabScreen';

const actions = {
  ...seriesActions,
  resolveFirstRequests,
  checkAccessControl,
  getCurrentEpoch,
  prepareContests,
  resumePractice,
  fetchTestRevampUserSavedLanguage: zelra.fetchTestRevampUserSavedLanguage,
  selectFilter: zelra.updateTestsTabSelectedFilterIndex,
  fetchPendingPaymentStatus: zelra.fetchPendingPaymentStatus,
  getPracticeSessionSugesstedTopics: zelra.getPracticeSessionSugesstedTopics,
};

function mapState(state: RootState) {
  const goalUid = selectCurrentGoal(state)?.uid ?? '';
  return {
    ...selectSeriesProps(state, goalUid, state.zelra.testsTabSelectedFilterIndex),
    accessControl: selectAccessControl(state, goalUid),
    hasNextQuiz: Boolean(selectNextQuiz(state, goalUid)),
    suggestions: zelra.selectPracticeSuggestions(state, goalUid)?.results,
  };
}

type Props = ConnectedProps<typeof mapState, typeof actions>;

interface State extends BaseScreenState, SeriesState {
  /** The host app has an update ready. */
  readonly showSnackBar?: boolean;
  /** The learner hasn't set up the goal's revamped tests yet. */
  readonly showFeatureUpdateDot?: boolean;
  /** A learner in the first week is shown where the tests are. */
  readonly showFeatureGuideIntroModal?: boolean;
}

/** The Tests tab of a goal's home. */
class TestsTabScreen extends BaseScreen<Props, State> {
  override state: State = {
    showFeatureGuideIntroModal: readFlag(this.props.navigation.state.params.isD7Flow),
  };
  readonly #cards: SeriesCards = new SeriesCards(this, {
    screenName: SCREEN,
    source: 'Tests Screen',
    goalName: () => this.props.currentGoal?.name ?? '',
    isLinkMode: () => !this.#cards.access.hasPlan,
    keepsSaveIcon: true,
  });

  /** The host app has this goal's tests. */
  get #isHandedOver() {
    const { goalUid, currentGoal } = this.props;
    return isGTPGoal(goalUid) || (currentGoal?.isTestV2Enabled === true && this.#cards.access.hasPlan);
  }

  protected override onScreenMount() {
    const { navigation, currentGoal } = this.props;
    navigation.setParams({ title: currentGoal?.name, getCurrentGoal: () => this.props.currentGoal });
    this.offerDrawer();
    if (this.#isHandedOver) {
      if (!isGTPGoal(this.props.goalUid)) leaveApp();
      return this.#cards.handOver();
    }
    if (currentGoal?.isTestV2Enabled) {
      this.whenResolved(this.props.fetchTestRevampUserSavedLanguage(currentGoal.uid), (response) => {
        this.setState({ showFeatureUpdateDot: response?.data?.length === 0 });
      });
    }
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.TESTS_SCREEN_LOAD);
    this.#cards.handleEvent('tests_tab_icon', '-', 'onclick');
    this.#fetchTestData();
    activity.isUpdateReadyTobeInstalled?.((showSnackBar) => this.setState({ showSnackBar }));
    this.addSubscriptions(
      onHostEvent('onUpdateDownloaded', () => this.setState({ showSnackBar: true })),
      eventBus.subscribe(EVENT_BUS_CHECK_FOR_VERIFICATION, () => this.checkForVerification()),
      eventBus.subscribe(EVENT_BUS_REFRESH_PRACTICE_SCREEN, this.#reloadPractice),
      onHostEvent('onRefreshTriggered', () => void this.#onPullRefresh()),
      onHostEvent('refresh_practice_screen', this.#reloadPractice),
    );
  }

  override componentDidUpdate(previous: Readonly<Props>, before: State) {
    const { goalUid, currentGoal, selectedFilterIndex, navigation } = this.props;
    if (previous.currentGoal?.name !== currentGoal?.name) navigation.setParams({ title: currentGoal?.name });
    if (previous.selectedFilterIndex !== selectedFilterIndex) {
      interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.FILTER_CONTENT_LOAD, {
        meta: { selectedFilter: courseFilters[selectedFilterIndex]?.label },
      });
    }
    const isBackOnline = before.isOffline && !this.state.isOffline;
    if ((isBackOnline || previous.goalUid !== goalUid) && !this.#isHandedOver) this.#fetchTestData();
  }

  #fetchContent(filterIndex: number) {
    const { goalUid, currentGoal, accessControl } = this.props;
    if (!goalUid) return null;
    if (!accessControl) this.props.checkAccessControl(goalUid);
    this.props.fetchPendingPaymentStatus(goalUid);
    this.props.getCurrentEpoch();
    if (currentGoal?.isContestFeatureEnabled) this.props.prepareContests(goalUid);
    const requests = this.props.resolveFirstRequests([
      quietly(fetchGeneralOnboardingPreferences(goalUid)),
      zelra.getTestSeriesList(goalUid, filterValue(filterIndex), true, true),
      zelra.fetchGoalInfo(goalUid),
      fetchNextQuizDetails(goalUid),
      ...(currentGoal?.isContestFeatureEnabled ? contestRequests(goalUid) : []),
      ...(currentGoal?.isPracticeAvailable ? [zelra.getPracticeSessionSugesstedTopics(goalUid)] : []),
    ]);
    // The list tracks its own loading state.
    return requests.then(() => true);
  }

  readonly #fetchTestData = () => {
    this.props.selectFilter(0);
    this.load(this.#fetchContent(0));
  };

  readonly #onPullRefresh = () => this.refresh(this.#fetchContent(this.props.selectedFilterIndex));

  readonly #onPressFilterItem = (index: number) => {
    this.props.selectFilter(index);
    this.load(this.props.getTestSeriesList(this.props.goalUid, filterValue(index), true, true));
  };

  readonly #loadMore = () =>
    this.props.getTestSeriesList(this.props.goalUid, filterValue(this.props.selectedFilterIndex), true);

  readonly #gotoTestSeriesList = () => {
    this.#cards.track(
      CLICK_EVENT_NAMES.ON_TEST_SERIES_SEE_ALL_CLICK,
      SCREEN_LOAD_NAMES.TEST_SERIES_SEE_ALL_SCREEN_LOAD,
    );
    navigationHelper.gotoZelraTestSeriesList(
      this.props.navigation,
      this.props.goalUid,
      !this.#cards.access.hasPlan,
    );
  };

  readonly #seeAllPractice = () => openRoute(this.props.navigation, 'PracticeTab', {});

  readonly #onPracticeSuggestionCardStartPress = ({
    uid,
    name,
    topologyUids,
    questionsCount,
  }: PracticeSuggestion) => {
    const { currentGoal, navigation } = this.props;
    if (!currentGoal) return;
    const { hasPlan } = this.#cards.access;
    const attempt = {
      topologyUid: uid,
      topologyName: name,
      UIDs: topologyUids.join() || uid,
      noOfQuestions: questionsCount,
    };
    const launch = practiceLaunch(currentGoal, hasPlan, { kind: 'topics', attempt });
    const session = { topology_id: attempt.UIDs, question_count: questionsCount };
    if (isHostLaunch(launch)) openHostPractice(launch);
    else navigationHelper.goToPracticeDeeplinkRedirectionScreen(navigation, session, hasPlan);
  };

  readonly #onPracticeSuggestionCardResumePress = (suggestion: PracticeSuggestion) => {
    const { currentGoal, navigation } = this.props;
    this.#cards.track(
      CLICK_EVENT_NAMES.ON_PRACTICE_RESUME_CLICK,
      SCREEN_LOAD_NAMES.PRACTICE_QUESTION_ATTEMPT_SCREEN_LOAD,
      true,
    );
    if (currentGoal) this.props.resumePractice(navigation, currentGoal, suggestion, TOPOLOGY_LEVEL_SUB_TOPIC);
  };

  readonly #reloadPractice = () => {
    if (this.props.currentGoal?.isPracticeAvailable)
      this.props.getPracticeSessionSugesstedTopics(this.props.goalUid);
  };

  readonly #handleFeatureGuideIntroModalClose = () => this.setState({ showFeatureGuideIntroModal: false });

  #renderTouchpointsGroup() {
    const { navigation, goalUid, currentGoal } = this.props;
    return (
      <TouchpointsGroup
        goalUid={goalUid}
        navigation={navigation}
        hasContests={currentGoal?.isContestFeatureEnabled === true}
        hasPlan={this.#cards.access.hasPlan}
        eventRedirection={this.#cards.handleEvent}
        onPracticePress={this.#seeAllPractice}
        onTestsPress={this.#gotoTestSeriesList}
        showFeatureUpdateDot={this.state.showFeatureUpdateDot}
        onBubbleClose={
          this.state.showFeatureGuideIntroModal ? this.#handleFeatureGuideIntroModalClose : undefined
        }
      />
    );
  }

  readonly #renderItem = (section: TabSection, index: number) => {
    switch (section.type) {
      case 'TOP_BANNER':
        return <TopBanner hasPractice={this.props.currentGoal?.isPracticeAvailable === true} />;
      case 'TOUCH_POINTS_GROUP':
        return this.#renderTouchpointsGroup();
      case 'UPCOMING_CONTEST_SECTION':
        return <UpcomingContestSection goalUid={this.props.goalUid} navigation={this.props.navigation} />;
      case 'UPCOMING_LIVE_QUIZ_SECTION':
        return <UpcomingLiveQuizSection navigation={this.props.navigation} />;
      case 'TEST_SERIES_CARD':
        return this.#cards.renderCard(section.data, index);
      case 'TEST_SERIES_HORIZONTAL_LIST':
        return (
          <KvView>
            <SectionHeading text="Test Series" onSeeAll={this.#gotoTestSeriesList} />
            <KvScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={ROW}>
              {section.data.map((series, place) => this.#cards.renderCard(series, place, true))}
            </KvScrollView>
          </KvView>
        );
      case 'PRACTICE_TOPICS_SUGGESTION_SECTION':
        return (
          <PracticeSuggestionSection
            hideExplore
            hideSeeAll={false}
            sectionTitle="Practice next"
            data={section.data}
            style={LAST_SECTION}
            onSeeAllPress={this.#seeAllPractice}
            onStartPress={this.#onPracticeSuggestionCardStartPress}
            onResumePress={this.#onPracticeSuggestionCardResumePress}
          />
        );
      case 'GET_SUBSCRIPTION_CARD':
        return this.#cards.renderOffer();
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
    const { testSeriesList: list, selectedFilterIndex, suggestions = [] } = this.props;
    const { isPracticeAvailable: hasPractice } = goal;
    const { hasPlan, needsPlan } = this.#cards.access;
    if (list.pageCount === 0) {
      const Placeholder = hasPractice ? UpcomingLiveQuizPageShimmer : TestsPlaceholder;
      return this.status === 'loading' || list.isFetching ? (
        <Placeholder />
      ) : (
        <FailureView onRetry={this.#fetchTestData} />
      );
    }
    const series = list.results;
    const isEmpty = series.length === 0;
    if (isEmpty && selectedFilterIndex === 0 && !hasPractice) {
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
    const sections = tabSections({
      hasPractice,
      hasContests: goal.isContestFeatureEnabled,
      isSubscribed: hasPlan,
      hasNextQuiz: this.props.hasNextQuiz,
      needsPlan,
      series,
      isEmpty,
      suggestions,
    });
    return (
      <PaginatedList
        id={String(selectedFilterIndex)}
        paginate={{ ...list, results: sections, next: hasPractice ? null : list.next }}
        keyProperty="uid"
        renderItem={this.#renderItem}
        loadMore={this.#loadMore}
        refreshing={this.status === 'refreshing'}
        onRefresh={this.#onPullRefresh}
      />
    );
  }

  protected override renderScreen() {
    const { currentGoal: goal, user, selectedFilterIndex } = this.props;
    const { showSnackBar, verifyMobile } = this.state;
    if (!goal || !user) return this.getLoader();
    if (this.#isHandedOver) {
      return (
        <ScreenWrapper>
          <EmptyNote picture="test" text={`The tests of ${goal.name} have a home of their own.`} />
          <ButtonRow style={ROW}>
            <Button size="fullWidth" label="Open tests" onPress={() => this.#cards.handOver()} />
          </ButtonRow>
        </ScreenWrapper>
      );
    }
    const { pageCount, results } = this.props.testSeriesList;
    const hasNoTests = selectedFilterIndex === 0 && pageCount > 0 && results.length === 0;
    const hasFilters = !goal.isPracticeAvailable && !this.#cards.access.needsPlan && !hasNoTests;
    return (
      <ScreenWrapper>
        {hasFilters && <FilterRow selectedIndex={selectedFilterIndex} onSelect={this.#onPressFilterItem} />}
        {this.#renderContent(goal)}
        {this.#cards.renderDialogs()}
        {verifyMobile !== undefined && this.renderVerifyNudge(verifyMobile)}
        {showSnackBar && this.renderUpdateSnackBar()}
      </ScreenWrapper>
    );
  }
}

const LAST_SECTION = { marginVertical: T.SPACING_SMALL };
const ROW = { gap: T.SPACING_XSMALL, paddingHorizontal: T.SPACING_SMALL };

export default connectScreen(SCREEN, mapState, actions, TestsTabScreen);
