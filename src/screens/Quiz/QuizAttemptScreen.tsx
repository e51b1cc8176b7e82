import type { AnswerRecord, QuizAnswer, QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';
import type { QuizSession } from '@kovani/app/models/quiz/QuizSession';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { raiseError } from '@kovani/app/store/slices/error';
import {
  enrollForQuiz,
  fetchQuizQuestions,
  finishQuiz,
  getQuestions,
  loadQuiz,
  rereadSession,
  selectQuiz,
  selectUserSession,
  submitAnswer,
} from '@kovani/app/store/slices/quiz';
import { AnswerQueue } from '@kovani/app/store/slices/quiz/AnswerQueue';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { useSecondsUntil } from '@kovani/app/ui-components/composite/CountdownTimerText';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { ConfirmModal } from '@kovani/app/ui-components/overlays/ConfirmModal';
import {
  KvScrollView,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, H3, H4, P } from '@kovani/app/ui-components/primitives/texts';
import { getTimeFormat } from '@kovani/app/utils/durations';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { onAppStateChange } from '@kovani/platform/device/appState';
import { onConnectivityChange } from '@kovani/platform/network/connectivity';
import { readText } from '@kovani/platform/read';
import { QuestionGrid } from './parts';
import { QuizQuestionCard } from './QuizQuestionCard';

const readParams = paramsReader({ quizId: required(readText) });
const actions = {
  loadQuiz,
  fetchQuizQuestions,
  getQuestions,
  rereadSession,
  enrollForQuiz,
  submitAnswer,
  finishQuiz,
  handIn: (sessionUid: string) => quietly(finishQuiz(sessionUid)),
  raiseError,
};
const LAST_SAVES_MS = 5000;

function mapState(state: RootState, { navigation }: ScreenProps) {
  const { quizId } = readParams(navigation);
  return { quizId, quiz: selectQuiz(state, quizId), session: selectUserSession(state, quizId) };
}

const deadlineOf = ({ timeRemaining, receivedAt }: Pick<QuizSession, 'timeRemaining' | 'receivedAt'>) =>
  timeRemaining === undefined ? undefined : receivedAt + 1000 * timeRemaining;

function TimeLeft({ deadline, onEnd }: { readonly deadline: number; readonly onEnd: () => void }) {
  const seconds = useSecondsUntil(deadline, (left) => left === 0 && onEnd());
  return <H3 text={`${getTimeFormat(seconds) || '00:00'}  remaining`} />;
}

interface State extends BaseScreenState {
  readonly index: number;
  /** Tapped, but not yet confirmed with "Continue". */
  readonly tapped?: QuizAnswer;
  /** The confirmed options' ranks by question uid; they may not have reached the server. */
  readonly choices: Readonly<Record<string, number | undefined>>;
  readonly skippedQues: readonly string[];
  readonly deadline?: number;
  readonly isQuestionsGroupVisible?: boolean;
  readonly showFinishQuizConfirmationModal?: boolean;
  readonly isFinishing?: boolean;
  readonly finalSubmissionDone?: boolean;
}

/** A quiz, one question at a time. */
class QuizAttemptScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  override state: State = { index: 0, choices: {}, skippedQues: [] };
  protected override readonly offlineView = false;
  #queue?: AnswerQueue;
  #isTimeUp = false;

  protected override onScreenMount() {
    this.props.navigation.setParams({
      finishQuiz: () => this.setState({ showFinishQuizConfirmationModal: true }),
    });
    this.#load();
    this.addSubscriptions(
      onAppStateChange((appState) => appState === 'active' && this.#sync()),
      onConnectivityChange((isConnected) => isConnected && this.#sync()),
    );
  }

  protected override onScreenUnmount() {
    this.#queue?.dispose();
  }

  readonly #load = () =>
    this.load(this.#fetch(), ({ quiz, session }) => {
      this.props.navigation.setParams({ title: quiz.title, showFinishQuiz: Boolean(session) });
      if (session) this.#start(session);
      else this.setState({ finalSubmissionDone: true, deadline: quiz.receivedAt + 1000 * quiz.quizOverIn });
    });

  /** Gives no session if the learner has handed in a quiz that is still open. */
  async #fetch() {
    const { quizId } = this.props;
    const quiz = await this.props.loadQuiz(quizId);
    if (!quiz) return undefined;
    if (!quiz.activeSession && quiz.isEnrolled && quiz.quizOverIn > 0 && quiz.latestSession)
      return (
        (await this.props.getQuestions({ quizId, sessionUid: quiz.latestSession.uid })) && {
          quiz,
          session: undefined,
        }
      );
    const response = await (quiz.activeSession
      ? this.props.fetchQuizQuestions(quizId)
      : this.props.enrollForQuiz({ quizId }));
    return response?.data.questions.length ? { quiz, session: response.data } : undefined;
  }

  #start(session: QuizSession) {
    const rankOf = ({ question_uid, attempt_list }: AnswerRecord) =>
      session.questions
        .find(({ uid }) => uid === question_uid)
        ?.answers.find(({ uid }) => uid === attempt_list[0])?.rank ?? 0;
    const sendOne = async (answer: AnswerRecord) => {
      const response = await this.props.submitAnswer({
        quizId: this.props.quizId,
        sessionUid: session.uid,
        questionUid: answer.question_uid,
        rank: rankOf(answer),
      });
      const deadline = response && deadlineOf(response.data);
      if (deadline !== undefined) this.setStateIfMounted<Partial<State>>({ deadline });
      return response;
    };
    const queue = new AnswerQueue(session.uid, {
      sendOne,
      sendMany: async (answers) => (await Promise.all(answers.map(sendOne))).every(Boolean),
    });
    this.#queue = queue;
    this.setState({ deadline: deadlineOf(session) });
    this.whenResolved(queue.restore(), (unsent) => {
      this.setState({
        choices: Object.fromEntries(unsent.map((answer) => [answer.question_uid, rankOf(answer)])),
      });
      queue.send();
    });
  }

  /** Takes the server's time, because the countdown stops while the phone sleeps. */
  #sync() {
    const { quizId, session } = this.props;
    if (!this.#queue || !session || this.state.finalSubmissionDone) return;
    this.#queue.send();
    this.whenResolved(this.props.rereadSession({ quizId, sessionUid: session.uid }), (read) => {
      if (!read || this.state.isFinishing || this.state.finalSubmissionDone) return;
      if (read === 'closed') this.#onTimeUp();
      else this.setState({ deadline: deadlineOf(read) ?? this.state.deadline });
    });
  }

  #choiceOf(question: QuizQuestion) {
    return this.state.choices[question.uid] ?? question.userChoice;
  }

  readonly #statusOf = (question: QuizQuestion) => {
    if (this.#choiceOf(question) > 0) return 'answered';
    return this.state.skippedQues.includes(question.uid) ? 'skipped' : undefined;
  };

  readonly #tap = (tapped: QuizAnswer) => this.setState({ tapped });

  #show(index: number) {
    this.setState({
      index: index % (this.props.session?.questions.length || 1),
      tapped: undefined,
      isQuestionsGroupVisible: false,
    });
  }

  #continue(question: QuizQuestion) {
    const { tapped, choices, index } = this.state;
    if (tapped) {
      this.#queue?.put(question.answerWith({ attempt_list: [tapped.uid] }));
      this.#queue?.send();
      this.setState({ choices: { ...choices, [question.uid]: tapped.rank } });
    }
    if (tapped || this.#choiceOf(question) > 0) this.#show(index + 1);
  }

  #skip({ uid }: QuizQuestion) {
    this.setState({ skippedQues: [...this.state.skippedQues, uid] });
    this.#show(this.state.index + 1);
  }

  readonly #finishQuizAndCheckStatus = () => {
    const [queue, { session }] = [this.#queue, this.props];
    if (!queue || !session || this.state.isFinishing) return;
    this.setState({ showFinishQuizConfirmationModal: false, isFinishing: true });
    const finishing = queue
      .flush()
      .then(() => (queue.unsent.length > 0 ? undefined : this.props.finishQuiz(session.uid)));
    this.whenResolved(finishing, (response) => {
      this.setState({ isFinishing: false });
      if (this.#isTimeUp) return;
      if (queue.unsent.length > 0)
        this.props.raiseError("Your answers couldn't be submitted. Please try again.");
      if (!response) return;
      queue.clear();
      if (session.isLive && this.state.deadline !== undefined) this.#showHandedIn();
      else this.#leave();
    });
  };

  readonly #onTimeUp = () => {
    const [queue, { session }] = [this.#queue, this.props];
    if (this.#isTimeUp) return;
    this.#isTimeUp = true;
    if (this.state.finalSubmissionDone || !queue || !session) return this.#leave();
    this.#showHandedIn();
    const inTime = (work: Promise<unknown>) =>
      Promise.race([work, new Promise<void>((resolve) => this.after(LAST_SAVES_MS, resolve))]);
    this.whenResolved(
      inTime(queue.flush()).then(() => inTime(this.props.handIn(session.uid))),
      () => {
        const { length } = queue.unsent;
        if (length > 0)
          this.props.raiseError(`${formatUtils.pluralize(length, 'answer')} couldn't be sent in time`);
        queue.clear();
        this.after(1000, () => this.#leave());
      },
    );
  };

  #showHandedIn() {
    this.setState({ finalSubmissionDone: true });
    this.props.navigation.setParams({ showFinishQuiz: false });
  }

  #leave() {
    this.closeScreensAbove();
    navigationHelper.gotoQuizResultOldScreen(this.props.navigation, this.props.quizId, {
      comingAfterQuiz: true,
    });
  }

  protected override renderScreen() {
    const { quiz, session, theme } = this.props;
    if (this.status === 'failed') return this.getFailureView(this.#load);
    if (!quiz || !session || this.status === 'loading') return this.getLoader();
    const { index, tapped, deadline, isQuestionsGroupVisible, finalSubmissionDone: isDone } = this.state;
    const styles = sheets(theme);
    const { questions } = session;
    const question = isDone ? undefined : questions[index];
    const having = (status?: string) => questions.filter((each) => this.#statusOf(each) === status);
    const groups = Object.entries({
      ANSWERED: having('answered'),
      SKIPPED: having('skipped'),
      REMAINING: having(),
    });
    const status = groups.map(([name, { length }]) => `${length} ${name}`).join(', ');
    const [skipped, remaining] = [having('skipped').length, having().length];
    const chosenRank = tapped?.rank ?? (question && this.#choiceOf(question));
    return (
      <ScreenWrapper>
        {deadline !== undefined && (
          <KvView style={[styles.row, styles.clock]}>
            <Icon kvIcon name="clock" size="mid" color="black" />
            <TimeLeft deadline={deadline} onEnd={this.#onTimeUp} />
          </KvView>
        )}
        <KvScrollView key={index}>
          {isDone && (
            <KvView style={styles.finished}>
              <H2 text="Quiz finished" />
              <P text="Your answers have been submitted! You can view the results and your rank on the leaderboard when the quiz duration is over." />
            </KvView>
          )}
          <KvTouchable
            disabled={isDone}
            style={styles.row}
            onPress={() => this.setState({ isQuestionsGroupVisible: !isQuestionsGroupVisible })}
          >
            <H4 text={status} style={styles.fill} />
            {!isDone && (
              <Icon
                kvIcon
                name={isQuestionsGroupVisible ? 'keyboard-arrow-up' : 'keyboard-arrow-down'}
                color="heading"
              />
            )}
          </KvTouchable>
          {isDone &&
            groups.map(([name, members]) => <QuestionGrid key={name} heading={name} questions={members} />)}
          {question && isQuestionsGroupVisible && (
            <QuestionGrid
              heading={`QUESTIONS (${questions.length})`}
              questions={questions}
              markOf={(each) => (each === question ? 'current' : this.#statusOf(each))}
              onPress={(each) => this.#show(questions.indexOf(each))}
            />
          )}
          {question && (
            <QuizQuestionCard
              question={question}
              language={quiz.available_language[0]?.code}
              chosenRank={chosenRank}
              onSelectAnswer={this.#tap}
            />
          )}
        </KvScrollView>
        {question && (
          <KvView style={styles.row}>
            {index > 0 && (
              <KvTouchable
                aria-label="Previous question"
                hitSlop={T.SPACING_XSMALL}
                onPress={() => this.#show(index - 1)}
              >
                <Icon kvIcon name="chevron-left" color="success" />
              </KvTouchable>
            )}
            <KvView style={styles.fill} />
            <Button
              noBorder
              type="hollow"
              size="small"
              label="Skip for now"
              onPress={() => this.#skip(question)}
            />
            <KvView style={!chosenRank && styles.faded}>
              <Button size="small" label="Continue" onPress={() => this.#continue(question)} />
            </KvView>
          </KvView>
        )}
        {this.state.showFinishQuizConfirmationModal && !isDone && (
          <ConfirmModal
            headerMessage="Are you sure you want to submit and finish?"
            message={
              skipped + remaining > 0
                ? `You have ${skipped > 0 ? `${skipped} skipped questions and ` : ''}${remaining} remaining questions.`
                : ''
            }
            buttonText="Finish quiz"
            actionConfirmation={this.#finishQuizAndCheckStatus}
            setModalVisible={() => this.setState({ showFinishQuizConfirmationModal: false })}
          />
        )}
        {this.state.isFinishing && this.renderOverlayLoader()}
      </ScreenWrapper>
    );
  }
}

const sheets = themedSheets((colors) => ({
  fill: { flex: 1 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_TINY,
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_XSMALL,
    borderTopWidth: T.BORDER_WIDTH,
    borderColor: colors.dividerLight,
  },
  clock: { justifyContent: 'center', backgroundColor: colors.timerBg },
  finished: { gap: T.SPACING_TINY, padding: T.SPACING_SMALL },
  faded: { opacity: 0.5 },
}));

export default connectScreen('QuizAttempt', mapState, actions, QuizAttemptScreen);
