/*
 * Loads and shows the results of one attempt, with score, strengths, comparison, overview and
 * leaderboard as far as they apply. The fetch runs in stages: first the test, which can supply a
 * missing session id, then the session and report together, then the rankings. Results reach the
 * component through the store, where mapState picks them by quiz, session and live flag. What
 * attemptFacts says of the attempt decides both which rankings are requested and which blocks are
 * drawn.
 */
import * as events from '@kovani/app/analytics/catalogues/testAnalytics';
import { ComparisonChart, TestSeriesResultsComparision } from '@kovani/app/components/testReports/comparison';
import { ReportBlock } from '@kovani/app/components/testReports/ReportBlock';
import { TestLeaderboardCard } from '@kovani/app/components/testReports/TestLeaderboardCard';
import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import type { TestLeaderboardEntry } from '@kovani/app/models/quiz/TestLeaderboardEntry';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { openInHost, openRoute } from '@kovani/app/navigation/operations/opens';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { getUserTestRank, selectUserTestRank } from '@kovani/app/store/slices/quiz';
import { quizNewLeaderboard } from '@kovani/app/store/slices/quiz/lists';
import * as paper from '@kovani/app/store/slices/subjectiveTest';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvScrollView,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Notice } from '@kovani/app/ui-components/status/Notice';
import { readOptionalText, readText } from '@kovani/platform/read';
import { inserted } from '@kovani/platform/text/direction';
import { EvaluationNotice } from '../dialogs';
import { AttemptHeading } from './AttemptHeading';
import { attemptFacts, OverviewTable, ScoreBlock, SolutionsBlock, StrengthsBlock } from './resultBlocks';

const readParams = paramsReader('SubjectiveResultScreen', {
  quizId: required(readText),
  sessionId: readOptionalText,
  lastPrimarySourceSection: readOptionalText,
  slug: readOptionalText,
});

const actions = {
  getUserTestRank,
  // The closing true must match the one in mapState's select call, so that the refreshed list is
  // the one that is read.
  loadLeaderboard: (quizId: string, rankType: number) =>
    quietly(quizNewLeaderboard.refresh(quizId, rankType, true)),
  actionFetchTestDetails: paper.actionFetchTestDetails,
  fetchSessionDetails: paper.fetchSessionDetails,
  getTestResultsData: paper.getTestResultsData,
};

function mapState(state: RootState, { navigation }: ScreenProps) {
  const { quizId, sessionId } = readParams(navigation);
  const quiz = paper.selectPaperTest(state, quizId);
  // The route's session wins, then the latest one of the loaded quiz. Until either is known the id
  // is an empty string, which keeps the selectors below callable.
  const sessionUid = sessionId ?? quiz?.latestSession?.uid ?? '';
  // A session that is not yet in the store counts as not live, so the rankings are read under 0 at
  // first and under 1 once a live session arrives.
  const isLive = paper.selectPaperSession(state, sessionUid)?.isLive === true;
  // Number(isLive) gives the same 1 or 0 that #fetch uses as rankType. The two must agree, or the
  // screen would read a ranking other than the one requested.
  return {
    quizId,
    quiz,
    sessionUid,
    isLive,
    report: paper.selectPaperReport(state, sessionUid),
    leaders: quizNewLeaderboard.select(state, quizId, Number(isLive), true).results,
    own: selectUserTestRank(state, quizId, Number(isLive)),
    avatar: selectUser(state)?.avatar,
  };
}

const TEST_IDS = { control: 'sub_test_result_attempt_button', item: 'sub_test_result_attempt_bs_item_' };

/** The report card of one evaluated attempt. */
class SubjectiveTestResultsScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>> {
  /**
   * Keeps a retry from reporting the same view twice. It stays false when the test itself could
   * not be fetched, so a later successful retry can still report.
   */
  #isViewReported = false;

  protected override onScreenMount() {
    // Handed over before the load begins; #share therefore reads the quiz from the props when it
    // is called, not here.
    this.props.navigation.setParams({ onShareClick: this.#share });
    this.#load();
  }

  readonly #load = () => this.load(() => this.#fetch());

  /**
   * Resolves to the quiz when the load has what it needs, and to undefined when the test, the
   * session or the report is missing.
   */
  async #fetch() {
    const { quizId, sessionId, slug, lastPrimarySourceSection } = readParams(this.props.navigation);
    const quiz = (await this.props.actionFetchTestDetails(quizId))?.data;
    if (!quiz) return undefined;
    // A slug marks the visit as a deep link and overrides the section passed in the route. With
    // neither of them no event is sent, yet the flag below is still set.
    const source = slug ? 'DeepLink' : lastPrimarySourceSection;
    if (source && !this.#isViewReported)
      this.#send(quiz, events.EVENT_TEST_REPORT_VIEWED, { lastPrimarySourceSection: source });
    this.#isViewReported = true;
    const sessionUid = sessionId ?? quiz.latestSession?.uid;
    // A test without any session is no failure: returning the quiz lets renderScreen show the
    // notice that there are no results yet.
    if (!sessionUid) return quiz;
    // The two requests do not depend on each other, so they run side by side; both results are
    // needed to go on.
    const [session, report] = await this.loadPart(() =>
      Promise.all([this.props.fetchSessionDetails(sessionUid), this.props.getTestResultsData(sessionUid)]),
    );
    if (!session || !report) return undefined;
    const { isFirst, isRanked } = attemptFacts(quiz, sessionUid);
    // Taken from the session just fetched, not from the props, which may still hold the values
    // from before the request.
    const rankType = session.data.isLive ? 1 : 0;
    // Neither ranking request is awaited, so the report does not wait for them and the leaderboard
    // fills in when its data arrives.
    if (isFirst) this.props.loadLeaderboard(quizId, rankType);
    if (isRanked) this.props.getUserTestRank({ quizId, rankType, isSubjective: true });
    return quiz;
  }

  #send(quiz: Quiz, name: string, details?: { readonly lastPrimarySourceSection: string }) {
    events.testAnalytics.sendSegmentEvent(
      { ...events.testAnalytics.getBaseTestDataForSubjective(quiz.record), ...details },
      name,
    );
  }

  readonly #share = () => {
    const { quiz } = this.props;
    if (quiz) openInHost('share', 'Batch Course', quiz.uid, '', quiz.permaLink, quiz.title, '');
  };

  /**
   * Another attempt is opened by navigation and not by local state, because the shown session is
   * derived from the route params.
   */
  readonly #openAttempt = (sessionUid: string) =>
    navigationHelper.goToSubjectiveTestResultsScreen(
      this.props.navigation,
      this.props.quizId,
      sessionUid,
      true,
    );

  readonly #openSheetOf = ({ fullName, pdfUrl }: TestLeaderboardEntry) =>
    navigationHelper.gotToSubjectiveViewPdfScreen(
      this.props.navigation,
      `${inserted(fullName)}'s Solution `,
      pdfUrl,
    );

  #renderLeaderboard(quiz: Quiz, isExpired: boolean) {
    const { leaders, own, isLive, navigation } = this.props;
    // Shows three leaders at most, and the whole block is left out when there are none. The
    // learner's own entry follows as an extra row only if it is not among them: a learner in
    // seventh place sees four rows, one in second place sees three with their own marked.
    const top = leaders.slice(0, 3);
    if (top.length === 0) return null;
    const openAll = () => {
      this.#send(quiz, events.EVENT_TEST_VIEW_LEADERBOARD);
      navigationHelper.gotToTestLeaderboardV2(navigation, quiz.uid, isLive, isExpired);
    };
    return (
      <ReportBlock title="Leaderboard" testId="sub_test_result_leaderboard_title">
        <KvView>
          {top.map((leader) => (
            <TestLeaderboardCard
              key={leader.uid}
              newDesign
              leader={leader}
              isMyRank={leader.uid === own?.uid}
              onCardClick={this.#openSheetOf}
            />
          ))}
          {own?.uid && !top.some(({ uid }) => uid === own.uid) ? (
            <TestLeaderboardCard newDesign isMyRank leader={own} showRankNA={isExpired} />
          ) : null}
        </KvView>
        <ButtonRow style={BUTTON}>
          <Button type="hollow" size="fullWidth" label="See leaderboard" onPress={openAll} />
        </ButtonRow>
      </ReportBlock>
    );
  }

  protected override renderScreen() {
    const { quiz, sessionUid, report, isLive, avatar, navigation, theme } = this.props;
    if (this.status === 'loading') return this.getLoader();
    // After a failed load, a report already in the store is still shown; the failure view appears
    // only when there is no quiz or nothing to show for the attempt.
    if (!quiz || (!report && this.status === 'failed')) return this.getFailureView(this.#load);
    const heading = (
      <AttemptHeading quiz={quiz} sessionUid={sessionUid} onChoose={this.#openAttempt} testIds={TEST_IDS} />
    );
    // Reached when the load did not fail but no report exists, as for a test without a session.
    // The heading stays, so another attempt can be chosen.
    if (!report) {
      return (
        <ScreenWrapper>
          {heading}
          <Notice picture="test" title="No results yet" subTitle="You have not finished this test." />
        </ScreenWrapper>
      );
    }
    const { scores } = report;
    const facts = attemptFacts(quiz, sessionUid);
    // The argument tells which tab to open first. An unranked attempt asks for the solutions
    // alone, without tabs, and an expired one asks for hidden marks; the solution screen applies
    // the latter only together with the former.
    const openSolutions = (onAnswers: boolean) => {
      this.#send(quiz, events.EVENT_TEST_VIEW_SOLUTIONS);
      openRoute(navigation, 'SubjectiveTestSolutionScreen', {
        sessionId: sessionUid,
        quizId: quiz.uid,
        openSolution: onAnswers,
        showOnlySolution: !facts.isRanked,
        hideMarks: facts.isExpired,
      });
    };
    const comparison = `Comparison of your standing with the other learners and the topper of the ${isLive ? 'live ' : ''}test`;
    // Without scores the evaluation notice takes the place of the score block and the performance
    // block is dropped, but the solutions stay reachable. The curve length goes through Boolean
    // because a bare 0 would be rendered as a child, and React Native does not accept text outside
    // a text component.
    return (
      <ScreenWrapper>
        <KvScrollView>
          {heading}
          {scores ? (
            <ScoreBlock
              {...facts}
              scores={scores}
              attempted={report.own.attempted}
              questionCount={quiz.numberOfQuestions}
            />
          ) : (
            <EvaluationNotice />
          )}
          <SolutionsBlock hasSheet={facts.hasSheet} onOpen={openSolutions} />
          {facts.isRanked && <StrengthsBlock report={report} />}
          {scores && (
            <ReportBlock
              title="Performance"
              text={facts.isFirst ? undefined : comparison}
              testId="sub_test_result_performance_title"
            >
              {facts.isRanked && Boolean(scores.curve?.heights.length) && (
                <ComparisonChart report={scores} color={theme.colors.blue} />
              )}
              {scores.topper && scores.median && (
                <TestSeriesResultsComparision
                  report={scores}
                  avatarUrl={avatar}
                  isLive={isLive}
                  showCurrentUser={!facts.isExpired}
                />
              )}
              <OverviewTable overview={report.overview} isExpired={facts.isExpired} />
            </ReportBlock>
          )}
          {facts.isFirst && this.#renderLeaderboard(quiz, facts.isExpired)}
        </KvScrollView>
      </ScreenWrapper>
    );
  }
}

/**
 * Declared below the class that uses it, which works because it is read only at render time, after
 * the module has been evaluated.
 */
const BUTTON = { margin: T.SPACING_SMALL };

export default connectScreen('SubjectiveTestResultsScreen', mapState, actions, SubjectiveTestResultsScreen);
