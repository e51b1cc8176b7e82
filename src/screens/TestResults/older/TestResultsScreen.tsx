/*
 * Shows the report of one attempt and offers a sheet to switch to another. The screen's own load
 * fetches the quiz, which names the attempt; the report is requested by a `RequestedBlock` inside
 * the page and reaches it through the store. Header and screen meet in the route parameters: the
 * screen sets `onAttempPress` and `selectionTitle`, and a changed `sessionUid` runs the load again
 * to rename the header. Leaving can lead to the feedback screen, so the feedback options are
 * requested on mount.
 */
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { PendingNotice } from '@kovani/app/components/testReports/PendingNotice';
import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { fetchTestAnalyticsReport, loadOrKeepQuiz, selectReport } from '@kovani/app/store/slices/quiz';
import { selectUser } from '@kovani/app/store/slices/user';
import { getZelraTestFeedbackOptions, selectTestFeedback } from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvScrollView,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, Span } from '@kovani/app/ui-components/primitives/texts';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { AttemptsSheet, attemptTitle, startOf } from '../AttemptsSheet';
import { hasCachedAttempt, selectAttempt, sessionOf } from '../attemptData';
import { NoAttempts } from '../notices';
import { RequestedBlock } from '../RequestedBlock';
import {
  AnalysisCards,
  TestReportsHeaderCard,
  TestReportsSectionList,
  TestReportsTopicTable,
  TestReportsTopperComparison,
} from './reportBlocks';

const actions = { loadOrKeepQuiz, fetchTestAnalyticsReport, getZelraTestFeedbackOptions };

function mapState(state: RootState, { navigation }: ScreenProps) {
  const attempt = selectAttempt(state, navigation);
  return {
    ...attempt,
    report: selectReport(state, attempt.sessionUid),
    feedback: selectTestFeedback(state, attempt.quizId),
    user: selectUser(state),
  };
}

interface State extends BaseScreenState {
  readonly showAttemptBottomSheet?: boolean;
}

/** The report of an attempt without `is_es_analytics`. */
class TestResultsScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  override state: State = {};

  protected override onScreenMount() {
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.TEST_RESULTS_SCREEN_LOAD);
    this.props.navigation.setParams({ onAttempPress: () => this.setState({ showAttemptBottomSheet: true }) });
    this.#load();
    // Kept out of `#load`, so the page doesn't wait for the answer; `goBack` needs it later.
    this.props.getZelraTestFeedbackOptions(this.props.quizId);
  }

  override componentDidUpdate({ sessionUid }: Readonly<typeof this.props>) {
    // The previous uid must not be empty: going from no attempt to the latest one is the result of
    // the load itself, and would otherwise start it a second time.
    if (sessionUid && sessionUid !== this.props.sessionUid) this.#load();
  }

  /**
   * An arrow function, so it keeps `this` when it is handed to `getFailureView` as the retry.
   */
  readonly #load = () => {
    const { navigation, quizId } = this.props;
    this.load(
      () => this.props.loadOrKeepQuiz(quizId),
      (quiz) => {
        // Worked out from the quiz just loaded, since the uid in the props may come from before
        // it.
        const sessionUid = sessionOf(navigation, quiz);
        if (sessionUid) navigation.setParams({ selectionTitle: attemptTitle(quiz, sessionUid) });
      },
    );
  };

  protected override goBack() {
    const { navigation, quizId, sessionUid, feedback } = this.props;
    // Asks for feedback while there is an attempt and none has been submitted. If the options
    // haven't arrived, the learner goes straight back.
    if (sessionUid && feedback && !feedback.last_submitted_at)
      navigationHelper.switchToTestFeedbackScreen(navigation, quizId);
    else super.goBack();
  }

  #renderReport(quiz: Quiz) {
    const { navigation, sessionUid, user } = this.props;
    if (!sessionUid) return <NoAttempts />;
    // A withheld report counts as a missing one: the header card gets undefined, and the sections,
    // topics and comparison aren't drawn.
    const report = this.props.report?.isWithheld ? undefined : this.props.report;
    // If `startOf` finds no start for this attempt, the heading shows the quiz's title instead of
    // the attempt's, and the date falls back to the latest session. With no date at all the line
    // is left out.
    const listedStart = startOf(quiz, sessionUid);
    const started = listedStart ?? quiz.latestSession?.start_time;
    // The key on `RequestedBlock` mounts it anew for another attempt, so that attempt's report
    // gets its own request. The header card stands outside the block, which keeps the way to the
    // solutions open while the report is still on its way.
    return (
      <ScreenWrapper>
        <KvScrollView>
          <KvView style={HEADING}>
            <H1 isPageTitle text={listedStart ? attemptTitle(quiz, sessionUid) : quiz.title} />
            {started ? (
              <Span
                text={`${DateTimeUtils.formatMonthDateString(started)}, ${new Date(started).getFullYear()}`}
              />
            ) : null}
          </KvView>
          <TestReportsHeaderCard
            data={report}
            totalScore={quiz.totalScore}
            viewAllSolutions={() =>
              navigationHelper.gotoQuizResultScreen(navigation, quiz.uid, false, sessionUid)
            }
          />
          <RequestedBlock
            key={sessionUid}
            request={() => this.props.fetchTestAnalyticsReport(sessionUid)}
            whenMissing={<PendingNotice />}
          >
            {report && (
              <>
                <TestReportsSectionList
                  data={report.sections}
                  goToTestSectionResults={(uid) =>
                    navigationHelper.goToTestResultsSectionScreen(navigation, sessionUid, uid, quiz.uid)
                  }
                />
                <TestReportsTopicTable data={report.topics} />
                <AnalysisCards report={report} areThereSections={quiz.sections.length > 0} />
                <TestReportsTopperComparison report={report} avatar={user?.avatar} />
              </>
            )}
          </RequestedBlock>
        </KvScrollView>
      </ScreenWrapper>
    );
  }

  protected override renderScreen() {
    const { navigation, quiz, sessionUid } = this.props;
    // A failure comes before a cached quiz, and a cached attempt comes before the loader. The
    // sheet stands beside these views rather than inside one, so a change of status doesn't close
    // it.
    return (
      <>
        {this.status === 'failed'
          ? this.getFailureView(this.#load)
          : quiz && (this.status === 'loaded' || hasCachedAttempt(navigation, quiz))
            ? this.#renderReport(quiz)
            : this.getLoader()}
        {quiz && this.state.showAttemptBottomSheet && (
          <AttemptsSheet
            isOlderReport
            navigation={navigation}
            quiz={quiz}
            sessionUid={sessionUid}
            onClose={() => this.setState({ showAttemptBottomSheet: false })}
          />
        )}
      </>
    );
  }
}

const HEADING = { padding: T.SPACING_SMALL, paddingBottom: 0 };

export default connectScreen('TestResults', mapState, actions, TestResultsScreen);
