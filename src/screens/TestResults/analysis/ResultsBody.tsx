/*
 * Lays out the whole results page for a quiz and, once there is one, its report. Two conditions
 * shape it: a locked result sends its analysis through covered, which dims each part under an
 * upgrade prompt, and a scholarship test swaps in its own content around the header. The scroll
 * value lives here and is shared by the covered blocks, so their prompts follow the same scroll.
 * The header and series card don't wait for the report, which is requested inside RequestedBlock
 * by session.
 */
import { EVENT_TEST_VIEW_LEADERBOARD, testAnalytics } from '@kovani/app/analytics/catalogues/testAnalytics';
import {
  ComparisonChart,
  StatsBlock,
  TestSeriesResultsComparision,
  TestSeriesResultsComparisionTable,
} from '@kovani/app/components/testReports/comparison';
import { PendingNotice } from '@kovani/app/components/testReports/PendingNotice';
import { TestSeriesResultsHeader } from '@kovani/app/components/testReports/TestSeriesResultsHeader';
import { TestSeriesResultsMarksOverview } from '@kovani/app/components/testReports/TestSeriesResultsMarksOverview';
import {
  ALL_FILTERS,
  TopicAnalysis,
  TopicAnalysisHeading,
} from '@kovani/app/components/testReports/TopicAnalysis';
import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import { planGoalOf } from '@kovani/app/models/quiz/testAccess';
import { FIXED_BELL, type TestReport } from '@kovani/app/models/quiz/testReport';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { openPlans, purchaseDetails } from '@kovani/app/screen-frame/openPlans';
import {
  type EventRedirection,
  KvAnimated,
  KvPlatform,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { type ReactNode, useState } from 'react';
import { startOf } from '../AttemptsSheet';
import { RequestedBlock } from '../RequestedBlock';
import { CoveredBlock } from './CoveredBlock';
import { LeaderboardPreview } from './LeaderboardPreview';
import { isFirstAttempt, type ResultsProps, useRanking } from './resultsData';
import { SectionalComparison, SectionalComparisonHeading } from './SectionalComparison';
import { TestSeriesResultsTestSeriesCard } from './TestSeriesResultsTestSeriesCard';

interface Props {
  readonly screen: ResultsProps;
  readonly quiz: Quiz;
  readonly isLocked: boolean;
  readonly isGtpGoal?: boolean;
  /** For a scholarship test: the content above and below the header while the result is open. */
  readonly scholarship?: { readonly above: ReactNode; readonly below: ReactNode };
  readonly handleEvent: EventRedirection;
}

/** An invite-only test has too few learners for a curve of its own; a locked result hides the learner's place. */
function chartReport(report: TestReport, quiz: Quiz, isLocked: boolean): TestReport {
  // Only the heights are replaced, in a copy, so the other curve values and the stored report stay
  // as they were. A report without a curve keeps none.
  const curve = report.curve && quiz.isWhiteListed ? { ...report.curve, heights: FIXED_BELL } : report.curve;
  // Spreading false adds nothing, so an open result keeps its own rank and percentile. When
  // locked, percentile 50 puts the learner in the middle of the chart whatever the real standing.
  return { ...report, curve, ...(isLocked && { rank: undefined, percentile: 50 }) };
}

/** Everything but the marks and their analysis also shows without a report. */
export function ResultsBody({ screen, quiz, isLocked, isGtpGoal = false, scholarship, handleEvent }: Props) {
  const { navigation, user, auth, sessionUid, session, report } = screen;
  const isLive = session?.isLive === true;
  // The last argument is false only for an open scholarship test, which is also the one case that
  // draws no analysis and so no leaderboard. As a hook it must run on every render, so the
  // condition is passed in and not wrapped around the call.
  useRanking(screen, quiz, isLocked || !scholarship);
  // The state initialiser makes one animated value for the life of the component. A new value on a
  // later render would cut the covered blocks off from the scroll event, which is bound to the
  // first one.
  const [scrollY] = useState(() => new KvAnimated.Value(0));
  // Also made once, so the handler and scrollY stay paired. The native driver moves the prompts
  // without a trip through JavaScript for each scroll event; on the web it is turned off.
  const [onScroll] = useState(() =>
    KvAnimated.event([{ nativeEvent: { contentOffset: { y: scrollY } } }], {
      useNativeDriver: KvPlatform.OS !== 'web',
    }),
  );
  // The test is whether the object was passed, not whether its content is filled in.
  const isScholarshipTest = scholarship !== undefined;
  // A plain result leaves out the series card, the marks overview and the sectional comparison.
  // Locking takes precedence: a locked result for such a goal still shows all three where they
  // otherwise apply.
  const isPlain = isGtpGoal && !isLocked;
  const dates = {
    isScholarshipTest,
    currentSessionStartDate: startOf(quiz, sessionUid),
    sessionEndDate: report?.submittedAt,
  };
  const goal = { uid: planGoalOf(quiz), name: quiz.goalName };
  // One prompt serves all covered blocks, so the stats, sections and topics share their wording,
  // analytics data and target. The label changes when a payment is due, but pressing still opens
  // the plans.
  const prompt = {
    testTitle: quiz.title,
    label: screen.isPaymentDue ? 'Complete payment' : 'View plans',
    uiKey: 'get_subscription_button',
    eventData: '-',
    eventExtraData: purchaseDetails(user, goal.uid),
    eventRedirection: handleEvent,
    onPress: () => openPlans(navigation, user, { goal, source: 'Test Results Screen' }),
  };
  // An open result gets its content back unwrapped. For a locked one the leader count is part of
  // the key: going from 0 to 10 leaders turns stats_0 into stats_10, so React mounts a new block,
  // which measures its position again.
  const covered = (name: string, content: ReactNode) =>
    isLocked ? (
      // The leaderboard arrives late and moves the blocks, which a browser doesn't report as a layout.
      <CoveredBlock key={`${name}_${screen.leaders.length}`} scrollY={scrollY} prompt={prompt}>
        {content}
      </CoveredBlock>
    ) : (
      content
    );

  // Both rank types are requested before navigating, and nothing waits for them, so the
  // leaderboard screen may open before the ranks arrive. The const assertion keeps 0 and 1 as
  // literal types.
  function showFullLeaderboard() {
    testAnalytics.sendQuizEvent(EVENT_TEST_VIEW_LEADERBOARD, quiz);
    for (const rankType of [0, 1] as const) screen.getUserTestRank({ quizId: quiz.uid, rankType });
    navigationHelper.gotoTestLeaderboardScreen(navigation, quiz.uid, isLive, isGtpGoal);
  }

  // Takes the report as a parameter so that it is known to exist here, while the outer one may
  // still be missing. Headings are drawn outside covered and so stay readable above a dimmed
  // block.
  function renderAnalysis(report: TestReport) {
    // Topics need at least one group and a programme that isn't of the quiz type. The kind only
    // selects the wording: a report with sections calls its groups sections, any other calls them
    // topics.
    const hasTopics = report.topicGroups.length > 0 && quiz.collection.programme.programme_type !== T.QUIZ;
    const topicKind = report.sections.length > 0 ? 'section' : 'topic';
    return (
      <>
        <StatsBlock isLive={isLive} />
        {covered(
          'stats',
          <>
            <ComparisonChart report={chartReport(report, quiz, isLocked)} />
            <TestSeriesResultsComparision
              report={report}
              isLocked={isLocked}
              isLive={isLive}
              avatarUrl={user?.avatar}
            />
            <TestSeriesResultsComparisionTable report={report} isLocked={isLocked} />
            {isFirstAttempt(quiz, sessionUid) && (
              <LeaderboardPreview
                leaders={screen.leaders}
                quiz={quiz}
                report={report}
                user={user}
                isLocked={isLocked}
                onSeeAll={showFullLeaderboard}
              />
            )}
          </>,
        )}
        {!isPlain && report.sections.length > 0 && (
          <>
            <SectionalComparisonHeading />
            {covered('sections', <SectionalComparison sections={report.sections} isLocked={isLocked} />)}
          </>
        )}
        {hasTopics && isLocked && <TopicAnalysisHeading kind={topicKind} />}
        {hasTopics &&
          covered(
            'topics',
            <TopicAnalysis
              groups={report.topicGroups}
              kind={topicKind}
              filters={ALL_FILTERS}
              isLocked={isLocked}
            />,
          )}
      </>
    );
  }

  // Scroll events are handled only while locked, because nothing but the covered blocks reads
  // scrollY. RequestedBlock is keyed by session, so switching to another attempt mounts it anew
  // instead of reusing the state of the last one. An open scholarship test stops after the marks
  // overview, which then takes its total from the quiz; a locked one goes on to the covered
  // analysis.
  return (
    <KvAnimated.ScrollView
      scrollEventThrottle={1}
      onScroll={isLocked ? onScroll : undefined}
      contentContainerStyle={PAGE}
    >
      {!isLocked && scholarship?.above}
      <TestSeriesResultsHeader
        {...dates}
        title={quiz.title}
        noOfQuestions={quiz.numberOfQuestions ?? 0}
        durationMinutes={Math.round(quiz.durationSeconds / 60)}
        totalMarks={quiz.totalScore}
        onViewSolutionPress={() =>
          navigationHelper.openTestSolutions(navigation, {
            quizId: quiz.uid,
            sessionId: sessionUid,
            isScholarshipTest,
            isAiMentorEnabled: Boolean(auth.isAiMentorEnabled),
          })
        }
        onReAttemptPress={
          isScholarshipTest
            ? undefined
            : () => navigationHelper.goToTestSeriesInstructionsScreen(navigation, quiz.uid)
        }
      />
      {!isLocked && scholarship?.below}
      {!isPlain && !isScholarshipTest && (
        <TestSeriesResultsTestSeriesCard
          quizDetails={quiz}
          onPress={(uid) => navigationHelper.gotoTestSeriesPage(navigation, uid)}
        />
      )}
      <RequestedBlock
        key={sessionUid}
        request={() => screen.fetchNewTestReport(sessionUid)}
        whenMissing={<PendingNotice />}
      >
        {report && (
          <>
            {!isPlain && (
              <TestSeriesResultsMarksOverview
                {...dates}
                learner={report.learner}
                totalMarks={isScholarshipTest ? quiz.totalScore : report.totalMarks}
                showRankPredictor={report.hasRankPredictor}
                goalName={goal.name}
                onRankPredictorPress={() => navigationHelper.gotoRankPredictor(goal.uid)}
              />
            )}
            {(isLocked || !isScholarshipTest) && renderAnalysis(report)}
          </>
        )}
      </RequestedBlock>
    </KvAnimated.ScrollView>
  );
}

/** Leaves room for the floating button. */
const PAGE = { paddingBottom: T.SPACING_XXXXLARGE };
