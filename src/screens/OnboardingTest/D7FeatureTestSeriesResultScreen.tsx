/*
 * Shows the result of the first-week test: marks, comparison charts and topics.
 * `scoreFirstWeekTest` works the figures out once, from the test and answers in the store, and
 * `renderScreen` spreads them over the report components. A hint to scroll lies over the page
 * until the learner scrolls or a timer ends. Going back also notifies the host app.
 */
import { EVENT_TEST_REPORT_VIEWED, TestResultsLPSS } from '@kovani/app/analytics/catalogues/testAnalytics';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import {
  ComparisonChart,
  StatsBlock,
  TestSeriesResultsComparision,
  TestSeriesResultsComparisionTable,
} from '@kovani/app/components/testReports/comparison';
import { TestSeriesResultsHeader } from '@kovani/app/components/testReports/TestSeriesResultsHeader';
import { TestSeriesResultsMarksOverview } from '@kovani/app/components/testReports/TestSeriesResultsMarksOverview';
import { TopicAnalysis } from '@kovani/app/components/testReports/TopicAnalysis';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { TooltipBubble } from '@kovani/app/ui-components/overlays/TooltipBubble';
import { KvScrollView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { activity } from '@kovani/platform/host';
import { readText } from '@kovani/platform/read';
import { mapState, sendFirstWeekEvent } from './firstWeek';
import { NoTest } from './NoTest';
import { scoreFirstWeekTest } from './scoring';

const readParams = paramsReader('D7FeatureTestSeriesResultScreen', {
  lastPrimarySourceSection: readText,
  slug: readText,
});

interface State extends BaseScreenState {
  /**
   * True while the scroll hint is visible. Nothing sets it back to true, so the hint appears once
   * for each time the screen is opened.
   */
  readonly showFeatureGuideIntroModal: boolean;
}

/** The first-week test's result, worked out on the phone. */
class D7FeatureTestSeriesResultScreen extends BaseScreen<ConnectedProps<typeof mapState>, State> {
  override state: State = { showFeatureGuideIntroModal: true };
  protected override readonly offlineView = false;
  /**
   * Missing answers are scored as an empty set, so every question counts as unanswered. Without a
   * test this stays undefined and `renderScreen` falls back to `NoTest`. It is a field because
   * scoring again at each render, such as when the hint goes away, would repeat the work for the
   * same result.
   */
  readonly #result = this.props.test && scoreFirstWeekTest(this.props.test, this.props.answers ?? {});

  protected override onScreenMount() {
    const { navigation, goal } = this.props;
    const { slug, lastPrimarySourceSection: given } = readParams(navigation);
    // A slug marks a visit through a deep link and overrides the source given in the parameters.
    const lastPrimarySourceSection = slug ? TestResultsLPSS.DeepLink : given;
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.NEW_TEST_RESULTS_SCREEN_LOAD);
    // The load above is tracked in any case, but the report event needs a source and is left out
    // without one.
    if (lastPrimarySourceSection)
      sendFirstWeekEvent(EVENT_TEST_REPORT_VIEWED, goal, { lastPrimarySourceSection });
    // The constant is in seconds and the timer takes milliseconds, hence the factor of 1000.
    this.after(1000 * T.FEATURE_D7_TOOLTIP_TIMER_IN_SEC, this.#hideHint);
  }

  protected override goBack() {
    // The optional call lets a host without this hook pass: the learner then simply goes back.
    activity.triggerD7Flow?.('test');
    super.goBack();
  }

  /**
   * Both the timer and the scrolling end up here. The check on the state spares a needless update
   * for each further scroll event after the hint is gone.
   */
  readonly #hideHint = () =>
    this.state.showFeatureGuideIntroModal && this.setState({ showFeatureGuideIntroModal: false });

  protected override renderScreen() {
    const { navigation, goal, test, startDate, user } = this.props;
    if (!this.#result || !test) return <NoTest onBack={this._goBack} />;
    // `report` feeds the components, while the rest, the flags for showing the learner and the
    // other users, goes to the comparison alone.
    const { report, ...bars } = this.#result;
    // The start may be unknown, and both components below then get undefined for it.
    const started = startDate?.toISOString();
    return (
      <ScreenWrapper>
        <KvScrollView onScroll={this.#hideHint} scrollEventThrottle={500}>
          <TestSeriesResultsHeader
            title={`${goal?.name} Test`}
            noOfQuestions={test.questions.length}
            durationMinutes={test.durationMinutes}
            totalMarks={test.totalScore}
            currentSessionStartDate={started}
            onViewSolutionPress={() => navigationHelper.gotoD7FeatureTestSolutionScreen(navigation)}
          />
          <TestSeriesResultsMarksOverview
            learner={report.learner}
            totalMarks={report.totalMarks}
            currentSessionStartDate={started}
          />
          <StatsBlock>
            <ComparisonChart report={report} />
            <TestSeriesResultsComparision {...bars} isLive report={report} avatarUrl={user?.avatar} />
            <TestSeriesResultsComparisionTable report={report} />
          </StatsBlock>
          <TopicAnalysis kind="topic" groups={report.topicGroups} />
        </KvScrollView>
        {this.state.showFeatureGuideIntroModal && (
          <TooltipBubble
            title="Scroll to view more insights"
            tabsCount={5}
            trianglePosition={2}
            containerStyle={HINT}
          />
        )}
      </ScreenWrapper>
    );
  }
}

/**
 * The hint floats over the scrolling page. With `pointerEvents` set to none, touches pass through
 * it, so a drag that starts on the bubble still scrolls. `as const` keeps values such as
 * 'absolute' as literal types, which style properties require.
 */
const HINT = {
  position: 'absolute',
  bottom: 10 * T.SPACING_TINY,
  alignSelf: 'center',
  pointerEvents: 'none',
} as const;

export default connectScreen(
  'D7FeatureTestSeriesResultScreen',
  mapState,
  null,
  D7FeatureTestSeriesResultScreen,
);
