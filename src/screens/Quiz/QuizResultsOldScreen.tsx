import {
  EVENT_TEST_REPORT_VIEWED,
  EVENT_TEST_VIEW_LEADERBOARD,
  TestResultsLPSS,
  testAnalytics,
} from '@kovani/app/analytics/catalogues/testAnalytics';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { PendingNotice } from '@kovani/app/components/testReports/PendingNotice';
import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import type { QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';
import { partitionAnswers, type QuizSession } from '@kovani/app/models/quiz/QuizSession';
import { marksText } from '@kovani/app/models/quiz/testReport';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { popScreens } from '@kovani/app/screen-frame/popScreens';
import { selectQuestionLanguage } from '@kovani/app/store/slices/questionLanguages';
import {
  fetchLeaderBoardAll,
  getQuestions,
  getSubmissions,
  loadQuiz,
  selectLeaderboard,
  selectQuiz,
  selectUserSession,
} from '@kovani/app/store/slices/quiz';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import {
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, H3, Span } from '@kovani/app/ui-components/primitives/texts';
import { ProgressRing } from '@kovani/app/ui-components/status/ProgressRing';
import { readFlag, readText } from '@kovani/platform/read';
import { QuizQuestionCard } from './QuizQuestionCard';
import { LeaderboardHeading, LeaderRow, QuestionGrid } from './quizParts';

const readParams = paramsReader('QuizResultOld', {
  quizId: required(readText),
  comingAfterQuiz: readFlag,
  sessionId: readText,
  lastPrimarySourceSection: readText,
  slug: readText,
});
const actions = {
  loadQuiz,
  reloadQuiz: (quizId: string) => quietly(loadQuiz(quizId)),
  getQuestions,
  getSubmissions,
  fetchLeaderBoardAll,
};

/** An attempt whose time ran out is marked a while later. */
const MARKS_CHECK_MS = 15_000;

function mapState(state: RootState, { navigation }: ScreenProps) {
  const { quizId, sessionId } = readParams(navigation);
  const quiz = selectQuiz(state, quizId);
  const session = selectUserSession(state, quizId);
  return {
    quizId,
    quiz,
    sessionId,
    chosenLanguage: selectQuestionLanguage(state, 'test', session?.uid),
    session: session?.uid === (sessionId || quiz?.latestSession?.uid) ? session : undefined,
    leaders: selectLeaderboard(state, quizId),
    user: selectUser(state),
  };
}

interface State extends BaseScreenState {
  readonly scrollIndex?: string;
  /** The attempt's questions load after the quiz. */
  readonly results?: 'loading' | 'loaded' | 'failed';
}

/** The score of a quiz, with every question and its solution. */
class QuizResultsOldScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  override state: State = {};

  protected override onScreenMount() {
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.OLD_QUIZ_RESULTS_SCREEN_LOAD);
    this.#load();
  }

  override componentDidUpdate({ sessionId }: Readonly<typeof this.props>) {
    if (sessionId !== this.props.sessionId) this.#load();
  }

  readonly #load = () =>
    this.load(
      () => this.props.loadQuiz(this.props.quizId),
      (quiz) => {
        const { navigation } = this.props;
        const { slug, lastPrimarySourceSection: given } = readParams(navigation);
        const lastPrimarySourceSection = slug ? TestResultsLPSS.DeepLink : given;
        navigation.setParams({ title: quiz.title });
        if (lastPrimarySourceSection)
          testAnalytics.sendQuizEvent(EVENT_TEST_REPORT_VIEWED, quiz, { lastPrimarySourceSection });
        this.#loadResults(quiz);
      },
    );

  #loadResults(quiz: Quiz) {
    this.setState({ results: 'loading' });
    this.#requestResults(quiz);
  }

  #requestResults(quiz: Quiz) {
    const { sessionId } = this.props;
    this.props.fetchLeaderBoardAll(quiz.uid);
    this.whenResolved(this.#fetchResults(quiz), (hasArrived) => {
      // The learner may have chosen another attempt meanwhile.
      if (sessionId !== this.props.sessionId) return;
      this.setState(
        { results: hasArrived ? 'loaded' : 'failed' },
        () => this.#isPending && this.#awaitMarks(),
      );
    });
  }

  get #isPending() {
    const { session } = this.props;
    return this.state.results === 'loaded' && session !== undefined && session.score === undefined;
  }

  /** For the server, the attempt runs until it has closed it. */
  #awaitMarks() {
    this.after(MARKS_CHECK_MS, () => this.whenFocused(this.#checkMarks));
  }

  readonly #checkMarks = () =>
    this.whenResolved(this.props.reloadQuiz(this.props.quizId), (quiz) => {
      if (!this.#isPending) return;
      if (!quiz || quiz.activeSession === this.props.session?.uid) this.#awaitMarks();
      else this.#requestResults(quiz);
    });

  async #fetchResults({ uid: quizId, latestSession }: Quiz): Promise<boolean> {
    const attempt = { quizId, sessionUid: this.props.sessionId || (latestSession?.uid ?? '') };
    if (!attempt.sessionUid) return true;
    const questions = await this.loadPart(() => this.props.getQuestions(attempt));
    if (!questions) return false;
    return (await this.loadPart(() => this.props.getSubmissions(attempt))) !== undefined;
  }

  protected override goBack() {
    const { navigation } = this.props;
    if (!readParams(navigation).comingAfterQuiz || !popScreens(navigation, 2)) super.goBack();
  }

  #renderLeaders(quiz: Quiz) {
    const { navigation, leaders = [], user, theme } = this.props;
    const isRanked =
      quiz.collection.programme.programme_type !== T.TEST &&
      !quiz.activeSession &&
      quiz.isEnrolled &&
      quiz.latestSession;
    if (!isRanked || leaders.length === 0) return null;
    const own = leaders.findIndex(({ uid }) => uid === user?.uid);
    const seeAll = () => {
      testAnalytics.sendQuizEvent(EVENT_TEST_VIEW_LEADERBOARD, quiz);
      navigationHelper.gotoQuizLeaderboardScreen(navigation, quiz.uid);
    };
    return (
      <KvView style={sheets(theme).card}>
        <LeaderboardHeading />
        {[...(own > 2 ? [own] : []), 0, 1, 2].map(
          (index) =>
            leaders[index] && (
              <LeaderRow
                key={index}
                leader={leaders[index]}
                position={index + 1}
                isOwn={index === own}
                questionCount={quiz.numberOfQuestions}
                word="scored"
              />
            ),
        )}
        {leaders.length > 3 && (
          <Button
            kvIcon
            noBorder
            type="hollow"
            label="See all"
            rightIcon="arrow-forward"
            iconColor="success"
            onPress={seeAll}
          />
        )}
      </KvView>
    );
  }

  #renderScore(quiz: Quiz, session: QuizSession) {
    const { colors } = this.props.theme;
    const styles = sheets(this.props.theme);
    const groups = partitionAnswers(session.with({ questionWithUserChoicesCorrectAns: session.questions }));
    // The index is cleared first, so that the same square scrolls again.
    const scrollTo = (question: QuizQuestion) =>
      this.setState({ scrollIndex: undefined }, () =>
        this.setState({ scrollIndex: String(session.questions.indexOf(question)) }),
      );
    const grid = (name: string, questions: readonly QuizQuestion[], color?: string) => (
      <QuestionGrid
        heading={`${name} (${questions.length})`}
        color={color}
        questions={questions}
        onPress={scrollTo}
      />
    );
    return (
      <KvView style={styles.card}>
        <KvView style={styles.score}>
          {session.percentage !== undefined && (
            <ProgressRing
              hasRoundEnds
              size={100}
              strokeWidth={6}
              fillPercentage={session.percentage}
              fillColor="#FACA43"
              backgroundColor={colors.halfGreyVariant}
            >
              <H2 text={`${session.percentage}%`} />
              <Span text="Scored" />
            </ProgressRing>
          )}
          {session.score !== undefined && (
            <H3
              text={`You scored ${marksText(session.score)}${quiz.totalScore > 0 ? ` out of ${marksText(quiz.totalScore)}` : ''}`}
            />
          )}
        </KvView>
        {grid('CORRECT', groups.correctAnswers, colors.success)}
        {grid('INCORRECT', groups.wrongAnswers, colors.error)}
        {groups.unAttemptedAnswers.length > 0 && grid('UNATTEMPTED', groups.unAttemptedAnswers)}
      </KvView>
    );
  }

  readonly #renderQuestion = (question: QuizQuestion) => (
    <QuizQuestionCard
      question={question}
      language={this.props.chosenLanguage ?? this.props.session?.language}
    />
  );

  protected override renderScreen() {
    const { quiz } = this.props;
    const { results = 'loading', scrollIndex } = this.state;
    if (this.status === 'failed') return this.getFailureView(this.#load);
    if (!quiz || this.status === 'loading') return this.getLoader();
    if (this.#isPending) {
      return (
        <ScreenWrapper>
          <PendingNotice />
        </ScreenWrapper>
      );
    }
    const session = results === 'loaded' ? this.props.session : undefined;
    return (
      <ScreenWrapper>
        <PaginatedList
          header
          renderEmpty
          emptyMsg="No attempts yet"
          paginate={{
            results: session?.questions ?? [],
            isFetching: results === 'loading',
            failed: results === 'failed' ? 'first' : undefined,
          }}
          loadMore={() => this.#loadResults(quiz)}
          initialNumToRender={1}
          scrollIndex={scrollIndex}
          renderItem={this.#renderQuestion}
          renderHeader={() => (
            <>
              {this.#renderLeaders(quiz)}
              {session && this.#renderScore(quiz, session)}
            </>
          )}
        />
      </ScreenWrapper>
    );
  }
}

const sheets = themedSheets((colors) => ({
  card: { borderBottomWidth: T.SPACING_TINY, borderColor: colors.bgV3 },
  score: { alignItems: 'center', gap: T.SPACING_XSMALL, padding: T.SPACING_MEDIUM },
}));

export default connectScreen('QuizResultsOld', mapState, actions, QuizResultsOldScreen);
