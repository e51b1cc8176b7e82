/*
 * Shows one section of an attempt under two tabs, its analysis and its solutions, and switches
 * sections in place. The section and the filter live in the route: `#show` starts the requests for
 * a section and writes its uid there, and `mapState` then reads the report and the list that
 * belong to it. The quiz supplies names and languages and is requested apart from the report. The
 * counts above the solutions are added up from the report's topics, so those tabs appear once the
 * report has loaded.
 */
import { paramsReader, required, screenParamsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import {
  fetchTestSectionAnalyticsReport,
  loadQuiz,
  selectSectionReport,
} from '@kovani/app/store/slices/quiz';
import { testResults } from '@kovani/app/store/slices/quiz/lists';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { ChoiceSheet } from '@kovani/app/ui-components/composite/sheets/ChoiceSheet';
import { Tabs } from '@kovani/app/ui-components/controls/Tabs';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { KvScrollView } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { FailureView } from '@kovani/app/ui-components/status/FailureView';
import { ScreenLoader } from '@kovani/app/ui-components/status/ScreenLoader';
import { readNumber, readText } from '@kovani/platform/read';
import { shorten } from '@kovani/platform/text/characters';
import { selectAttempt } from '../attemptData';
import { AnsweredQuestions, INCORRECT } from './AnsweredQuestions';
import { AnalysisCards, TestReportsTopicTable } from './reportBlocks';

/**
 * The order is fixed by the code below, which takes index 0 for the analysis and shows the
 * solutions otherwise.
 */
const TABS = ['Overview', 'Solutions'];

const readParams = paramsReader('TestSectionResults', { sectionId: required(readText) });
const readFilter = screenParamsReader({ attemptType: (value: unknown) => readNumber(value, INCORRECT) });
const actions = {
  // Only the names of the sections and the choice of a language need the details.
  completeQuiz: (quizId: string) => quietly(loadQuiz(quizId)),
  fetchTestSectionAnalyticsReport,
  fetchPaginatedResults: testResults.refresh,
  loadMore: testResults.loadMore,
};

function mapState(state: RootState, { navigation }: ScreenProps) {
  const attempt = selectAttempt(state, navigation);
  const { sectionId: sectionUid } = readParams(navigation);
  const { attemptType } = readFilter(navigation);
  return {
    ...attempt,
    sectionUid,
    attemptType,
    report: selectSectionReport(state, { sessionUid: attempt.sessionUid, sectionUid }),
    list: testResults.select(state, attempt.sessionUid, sectionUid, attemptType),
  };
}

interface State extends BaseScreenState {
  readonly activeTab: number;
  readonly isSectionModalOpen?: boolean;
}

/**
 * One unknown count makes the sum unknown instead of too low: 3, undefined and 2 give undefined,
 * while 3 and 2 give 5.
 */
const addKnown = (total: number | undefined, count: number | undefined) =>
  total === undefined || count === undefined ? undefined : total + count;

/** One section of an attempt: its analysis and its solutions. */
class TestSectionResultsScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  override state: State = { activeTab: 0 };

  protected override onScreenMount() {
    const { navigation, quiz, quizId, sectionUid } = this.props;
    navigation.setParams({ onSectionPress: () => this.setState({ isSectionModalOpen: true }) });
    this.#show(sectionUid);
    // With the quiz in the store, `#show` has already named the section; otherwise the header gets
    // its title when the details arrive.
    if (!quiz)
      this.whenAnswered(
        () => this.props.completeQuiz(quizId),
        (loaded) => this.#name(loaded),
      );
  }

  /**
   * Takes the uid as an argument, because the props still hold the previous section when another
   * is chosen.
   */
  #show(sectionUid: string) {
    const { navigation, sessionUid, attemptType } = this.props;
    this.props.fetchPaginatedResults(sessionUid, sectionUid, attemptType);
    this.load(() => this.props.fetchTestSectionAnalyticsReport({ sessionUid, sectionUid }));
    // Has to come before `#name`, which reads the uid back from the route and would otherwise look
    // up the previous section.
    navigation.setParams({ sectionId: sectionUid });
    this.#name();
  }

  /**
   * Falls back to the quiz in the props, also when undefined is passed.
   */
  #name(quiz = this.props.quiz) {
    const { navigation } = this.props;
    // A missing quiz or an unmatched uid gives an empty title, for which the header draws no
    // picker.
    const title = quiz?.sections.find(({ uid }) => uid === readParams(navigation).sectionId)?.title ?? '';
    navigation.setParams({ selectionTitle: shorten(title, 25, 23) });
  }

  protected override renderScreen() {
    const { navigation, quiz, sessionUid, sectionUid, attemptType } = this.props;
    const { activeTab, isSectionModalOpen } = this.state;
    // A report already in the store is held back until the load has succeeded, so the analysis and
    // the counts appear together.
    const report = this.status === 'loaded' ? this.props.report : undefined;
    // Adds up one kind of count over the topics: 4, 1 and 0 correct answers give 5, and an empty
    // list of topics gives 0. Without a report the result is undefined.
    const sum = (kind: 'correct' | 'incorrect' | 'skipped') =>
      report?.topics.reduce<number | undefined>((total, { [kind]: count }) => addKnown(total, count), 0);
    // The list of questions is rendered under both tabs and hidden on the first, unlike the
    // analysis, which is mounted anew. The loader and the failure view belong to the first tab, so
    // the solutions can show even if the report fails, though without their counts.
    return (
      <ScreenWrapper>
        <Tabs
          tabs={TABS}
          active={activeTab}
          showTabsContent={false}
          onPress={(tab) => this.setState({ activeTab: tab })}
        />
        {activeTab === 0 &&
          (report ? (
            <KvScrollView>
              <AnalysisCards report={report} />
              <TestReportsTopicTable data={report.topics} />
            </KvScrollView>
          ) : this.status === 'failed' ? (
            <FailureView onRetry={() => this.#show(sectionUid)} />
          ) : (
            <ScreenLoader />
          ))}
        <AnsweredQuestions
          {...this.props}
          isHidden={activeTab === 0}
          listKey={`${sessionUid}_${sectionUid}_${attemptType}`}
          counts={report && { correct: sum('correct'), incorrect: sum('incorrect'), skipped: sum('skipped') }}
          emptyMsg="No solutions found... Try later"
          onEndReached={() => this.props.loadMore(sessionUid, sectionUid, attemptType)}
          onAttemptType={(chosen) => {
            // The request names the new filter itself, since this render's `attemptType` is the
            // old one; the route change then makes `mapState` select the new list.
            this.props.fetchPaginatedResults(sessionUid, sectionUid, chosen);
            navigation.setParams({ attemptType: chosen });
          }}
        />
        {quiz && isSectionModalOpen && (
          <ChoiceSheet
            title="Sections"
            choices={quiz.sections.map(({ uid, title }) => ({ uid, title, isChosen: uid === sectionUid }))}
            onChoose={({ uid }) => this.#show(uid)}
            onClose={() => this.setState({ isSectionModalOpen: false })}
          />
        )}
      </ScreenWrapper>
    );
  }
}

export default connectScreen('TestSectionResults', mapState, actions, TestSectionResultsScreen);
