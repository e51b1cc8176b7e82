import { EVENT_TEST_FINISH, testAnalytics } from '@kovani/app/analytics/catalogues/testAnalytics';
import { InstructionsSheet } from '@kovani/app/components/questions/InstructionsSheet';
import { QuestionReportSheet, questionReport } from '@kovani/app/components/questions/QuestionReportSheet';
import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import type { QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';
import type { PaperAttempt } from '@kovani/app/models/quiz/subjective';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { HeaderIcon } from '@kovani/app/screen-frame/headers/HeaderIcon';
import { awaitAnswers } from '@kovani/app/store/awaitedAnswers';
import { raiseError } from '@kovani/app/store/slices/error';
import { chooseQuestionLanguage, selectQuestionLanguage } from '@kovani/app/store/slices/questionLanguages';
import * as paper from '@kovani/app/store/slices/subjectiveTest';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { CountdownTimerText } from '@kovani/app/ui-components/composite/CountdownTimerText';
import { LanguageChooserBottomSheet } from '@kovani/app/ui-components/composite/sheets/LanguageChooserBottomSheet';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { languagesOf } from '@kovani/app/utils/pickLanguage';
import { onAppStateChange } from '@kovani/platform/device/appState';
import { onSleep } from '@kovani/platform/device/onSleep';
import { steadyNow } from '@kovani/platform/device/steadyNow';
import { onReconnect } from '@kovani/platform/network/onReconnect';
import { readText } from '@kovani/platform/read';
import { showToast } from '@kovani/platform/ui/toast';
import { FinishAlertModal, TwoActionBottomSheet } from './dialogs';
import { leaveTestFlow } from './leaveTestFlow';
import { attemptRefusal, isAttempted, limitedGroup, sectionGroups, shownLanguage } from './questionRows';
import { SubjectiveQuestionCard } from './SubjectiveQuestionCard';
import { SubjectiveQuestionList } from './SubjectiveQuestionList';

const TIME_UP_TIME = 5000;
/** Everybody's test ends at the same moment, and the service may be struggling with that. */
const MAX_FINISH_DELAY = 30_000;
const LONG = { duration: 'long' } as const;

const readParams = paramsReader('SubjectiveTestQuestionScreen', { quizId: required(readText) });

const actions = {
  raiseError,
  leaveTestFlow,
  awaitAnswers,
  bookmarkQuestion: paper.bookmarkQuestion,
  markQuestionAttempted: paper.markQuestionAttempted,
  fetchFeedBackDetail: paper.fetchFeedBackDetail,
  reportQuestion: paper.reportQuestion,
  actionLanguageChange: paper.actionLanguageChange,
  chooseQuestionLanguage,
  finishQuiz: paper.finishQuiz,
  /** Its sheet has said that the first try failed. */
  finishAgain: (attempt: { quizId: string; sessionUid: string }) =>
    quietly({ ...paper.finishQuiz(attempt), isRepeat: true }),
  syncDeadline: paper.syncDeadline,
};

function mapState(state: RootState, { navigation }: ScreenProps) {
  const { quizId } = readParams(navigation);
  return {
    quizId,
    quiz: paper.selectPaperTest(state, quizId),
    attempt: paper.selectPaperAttempt(state, quizId),
    chosenLanguage: selectQuestionLanguage(state, 'test', paper.selectPaperAttempt(state, quizId)?.uid),
    feedBack: paper.selectPaperFeedbackForm(state),
  };
}

interface State extends BaseScreenState {
  readonly sheet?: 'info' | 'finish' | 'language' | 'report' | 'timeUp' | 'notFinished';
  /** The question that the language or report sheet is about. */
  readonly currentSelectedItem?: QuizQuestion;
  readonly isFinishing?: boolean;
  /** Set while the server can't be reached after the phone slept. */
  readonly estimatedDeadline?: number;
}

type Props = ConnectedProps<typeof mapState, typeof actions>;

/** A running test whose answers are written on paper. The redirect screen has loaded it. */
class SubjectiveTestQuestionScreen extends BaseScreen<Props, State> {
  protected override readonly offlineView = false;
  override state: State = {};
  /** Chosen before a restart. Now, each choice concerns one question. */
  readonly #openingLanguage = this.props.chosenLanguage;
  /** Milliseconds that the phone slept since the server last gave the time left. */
  #slept = 0;
  /** Marks and bookmarks that the server hasn't confirmed yet. */
  readonly #underWay = new Set<Promise<unknown>>();

  protected override onScreenMount() {
    const { quiz, attempt } = this.props;
    if (!quiz || !attempt) return super.goBack();
    this.props.navigation.setBusy(true);
    if (!quiz.expired) this.props.awaitAnswers(attempt.uid, quiz.uid, attempt.deadline - steadyNow());
    // The countdown's clock stops while the phone sleeps, as it does while the learner writes.
    this.addSubscriptions(
      onSleep((slept) => {
        this.#slept += slept;
      }),
      onAppStateChange((state) => state === 'active' && this.#syncDeadline()),
    );
  }

  /** The server has given the time left, which can also come late. */
  override componentDidUpdate({ attempt: before }: Props) {
    if (before?.deadline === this.props.attempt?.deadline) return;
    this.#slept = 0;
    this.setState({ estimatedDeadline: undefined });
  }

  /** Until the server responds, the phone's own clock stands in. */
  readonly #syncDeadline = () => {
    const { quizId, attempt: { uid: sessionUid } = {} } = this.props;
    if (!sessionUid) return;
    this.whenResolved(this.props.syncDeadline({ quizId, sessionUid }), (response) => {
      const { attempt } = this.props;
      if (!response && attempt) this.setState({ estimatedDeadline: attempt.deadline - this.#slept });
    });
  };

  protected override goBack() {
    if (!this.state.isFinishing && this.state.sheet !== 'timeUp') this.setState({ sheet: 'finish' });
  }

  #deadlineOf({ deadline }: PaperAttempt) {
    return this.state.estimatedDeadline ?? deadline;
  }

  get #groups() {
    const { quiz, attempt } = this.props;
    return quiz && attempt ? sectionGroups(quiz, attempt.questions) : [];
  }

  #languageOf(question: QuizQuestion) {
    const { quiz, attempt } = this.props;
    return (
      attempt?.chosenLanguages?.[question.uid] ??
      shownLanguage(question, quiz?.available_language ?? [], this.#openingLanguage ?? attempt?.language ?? 1)
    );
  }

  #flip(send: (flip: paper.Flip) => Promise<unknown>, question: QuizQuestion, isOn: boolean) {
    const { quizId, attempt } = this.props;
    const flip = {
      quizId,
      sessionUid: attempt?.uid ?? '',
      questionUid: question.uid,
      isOn,
      limitedSection: limitedGroup(this.#groups, question)?.title,
    };
    const request = send(flip).finally(() => this.#underWay.delete(request));
    this.#underWay.add(request);
  }

  readonly #markAttempted = (question: QuizQuestion) => {
    const refusal = attemptRefusal(this.#groups, question);
    if (refusal) this.props.raiseError(refusal);
    else this.#flip(this.props.markQuestionAttempted, question, !isAttempted(question));
  };

  readonly #bookmark = (question: QuizQuestion) =>
    this.#flip(this.props.bookmarkQuestion, question, !question.isMarked);
  readonly #askLanguage = (currentSelectedItem: QuizQuestion) =>
    this.setState({ sheet: 'language', currentSelectedItem });
  readonly #askReport = (currentSelectedItem: QuizQuestion) => {
    this.setState({ sheet: 'report', currentSelectedItem });
    if (!this.props.feedBack) this.props.fetchFeedBackDetail();
  };
  readonly #closeSheet = () => this.setState({ sheet: undefined });

  readonly #timeUp = () => {
    if (this.state.isFinishing || this.state.sheet === 'timeUp') return;
    const { navigation } = this.props;
    navigation.closeAbove();
    // The learner is busy with something else, such as a class, while the time for the upload runs.
    if (!navigation.isFocused()) showToast('Your test’s time is up. Upload your answers now.', LONG);
    this.setState({ sheet: 'timeUp' });
    this.after(TIME_UP_TIME, this.#finish);
  };

  readonly #finish = () => {
    const { quiz, attempt } = this.props;
    if (!quiz || !attempt || this.state.isFinishing) return;
    testAnalytics.sendSegmentEvent(
      testAnalytics.getBaseTestDataForSubjective(quiz.record),
      EVENT_TEST_FINISH,
    );
    this.setState({ sheet: undefined, isFinishing: true });
    this.#sendFinish(quiz, this.props.finishQuiz);
  };

  #sendFinish(quiz: Quiz, send: Props['finishQuiz'], delay = TIME_UP_TIME) {
    const { attempt, navigation } = this.props;
    if (!attempt) return;
    this.whenResolved(this.#finishAfterMarks(attempt, send), (response) => {
      if (!response) {
        // Then the time for the upload runs already.
        const isOver = this.#deadlineOf(attempt) <= steadyNow();
        this.setState({ isFinishing: isOver, sheet: isOver ? 'notFinished' : undefined });
        if (isOver) this.#finishAgain(quiz, delay);
        return;
      }
      this.whenFocused(() => {
        navigation.setBusy(false);
        if (quiz.expired) this.props.leaveTestFlow(navigation, quiz.uid);
        else navigationHelper.gotToTestUploadScreen(navigation, attempt.uid, quiz.uid);
      });
    });
  }

  /** After about `delay`, or as soon as the connection returns. */
  #finishAgain(quiz: Quiz, delay: number) {
    const send = (nextDelay?: number) => {
      cancel();
      reconnection.remove();
      this.#sendFinish(quiz, this.props.finishAgain, nextDelay);
    };
    const cancel = this.after(delay * (0.75 + Math.random() / 2), () =>
      send(Math.min(2 * delay, MAX_FINISH_DELAY)),
    );
    const reconnection = onReconnect(() => send());
    this.addSubscriptions(reconnection);
  }

  /** After the finish, marks are refused. If one is lost, the learner can set it again while there is time. */
  async #finishAfterMarks(attempt: PaperAttempt, send: Props['finishQuiz']) {
    const marks = await Promise.all(this.#underWay);
    if (!marks.every(Boolean) && this.#deadlineOf(attempt) > steadyNow()) return undefined;
    return send({ quizId: attempt.quizUid, sessionUid: attempt.uid });
  }

  #renderSheet(quiz: Quiz) {
    const { quizId, attempt, feedBack, theme } = this.props;
    const { sheet, currentSelectedItem } = this.state;
    switch (sheet) {
      case 'info':
        return (
          <InstructionsSheet
            html={quiz.instructions}
            questionPaper={quiz.questionPaper}
            onClose={this.#closeSheet}
          />
        );
      case 'timeUp':
        return (
          <FinishAlertModal
            picture="test"
            title="Time's Up!"
            subTitle="Get ready to submit your answers now"
            barColor={theme.colors.orange}
            animationTime={TIME_UP_TIME}
          />
        );
      case 'notFinished':
        return (
          <FinishAlertModal
            picture="test"
            title="Time's Up!"
            subTitle="Your test couldn’t be finished yet. Please check your connection. We’ll keep trying."
          />
        );
      case 'finish':
        return (
          <TwoActionBottomSheet
            isDestructive
            header="Are you sure you want to finish?"
            subheader="You will not be allowed to view the questions after finishing the test."
            onPositivePress={this.#finish}
            onClose={this.#closeSheet}
          />
        );
      case 'language':
        return (
          currentSelectedItem && (
            <LanguageChooserBottomSheet
              data={languagesOf(currentSelectedItem.content, quiz.available_language)}
              initialLanguage={this.#languageOf(currentSelectedItem)}
              onLanguageClick={({ code }) => {
                this.props.actionLanguageChange({
                  quizId,
                  questionUid: currentSelectedItem.uid,
                  languageCode: code,
                });
                this.props.chooseQuestionLanguage('test', attempt?.uid, code);
                this.#closeSheet();
              }}
              onClose={this.#closeSheet}
            />
          )
        );
      case 'report':
        return currentSelectedItem && feedBack?.choices.length ? (
          <QuestionReportSheet
            allowsEmpty
            questionUid={currentSelectedItem.uid}
            buttonTestId="test_question_submit_report_button"
            data={feedBack}
            onSubmit={(feedback) =>
              this.props.reportQuestion(questionReport(feedBack, currentSelectedItem.uid, feedback))
            }
            onClose={this.#closeSheet}
          />
        ) : null;
      default:
        return null;
    }
  }

  protected override renderScreen() {
    const { quiz, attempt, theme } = this.props;
    if (!quiz || !attempt) return this.getLoader(true);
    const renderQuestion = (question: QuizQuestion, number: number) => (
      <SubjectiveQuestionCard
        question={question}
        questionNumber={number}
        language={this.#languageOf(question)}
        onAttemptedClicked={this.#markAttempted}
        onBookMarkClicked={this.#bookmark}
        onLanguageChanged={quiz.available_language.length > 1 ? this.#askLanguage : undefined}
        onReported={this.#askReport}
      />
    );
    return (
      <ScreenWrapper hideToolbar>
        <KvView style={styles.header}>
          <KvView style={styles.clock}>
            <CountdownTimerText
              deadline={this.#deadlineOf(attempt)}
              separator=":"
              icon="time-filled"
              IconColor="secondary"
              containerStyle={styles.plain}
              onTimerEnds={this.#timeUp}
            />
          </KvView>
          <HeaderIcon
            iconName="info"
            label="Instructions"
            testId="sub_test_question_screen_info_button"
            onPress={() => this.setState({ sheet: 'info' })}
          />
          <Button
            size="small"
            type="hollow"
            label="Finish"
            themeColor={theme.colors.error}
            testId="sub_test_question_screen_finish_button"
            onPress={this._goBack}
          />
        </KvView>
        <SubjectiveQuestionList groups={this.#groups} renderQuestion={renderQuestion} />
        {this.#renderSheet(quiz)}
        {this.state.isFinishing && this.renderOverlayLoader()}
      </ScreenWrapper>
    );
  }
}

const styles = {
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: T.SPACING_TINY,
    paddingRight: T.SPACING_SMALL,
  },
  clock: { flex: 1, alignItems: 'flex-start' },
  plain: { backgroundColor: 'transparent' },
} as const;

export default connectScreen('SubjectiveTestQuestionScreen', mapState, actions, SubjectiveTestQuestionScreen);
