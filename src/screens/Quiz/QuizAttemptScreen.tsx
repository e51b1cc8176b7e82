/*
 * Runs a quiz attempt from loading the quiz to opening its results. Once the quiz is there,
 * `#open` takes one of three ways: resume the active session, show answers already handed in, or
 * ask before enrolling. A running `Attempt` gets its server calls from the screen and pushes its
 * state back through `onChange`, which makes the screen render. When the attempt ends,
 * `#openResultsAt` keeps the finished view up until a moment on the `steadyNow` clock, and
 * `#leave` then opens the results.
 */
import { Attempt, type AttemptServer } from '@kovani/app/components/attempts/Attempt';
import { type AttemptState, answersOf, emptyAttempt } from '@kovani/app/components/attempts/attemptState';
import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import type { QuizSession } from '@kovani/app/models/quiz/QuizSession';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import { returnToAttempt } from '@kovani/app/navigation/returnToAttempt';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import type { TypedSuccessAction } from '@kovani/app/store/requestAction';
import { raiseError } from '@kovani/app/store/slices/error';
import { selectQuestionLanguage } from '@kovani/app/store/slices/questionLanguages';
import * as quizStore from '@kovani/app/store/slices/quiz';
import type { RootState } from '@kovani/app/store/store';
import { withOutcome } from '@kovani/app/store/withOutcome';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { ConfirmModal } from '@kovani/app/ui-components/overlays/ConfirmModal';
import { getHoursFromSecondsFullSuffix } from '@kovani/app/utils/durations';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { onSleep } from '@kovani/platform/device/onSleep';
import { steadyNow } from '@kovani/platform/device/steadyNow';
import { readText } from '@kovani/platform/read';
import { showToast } from '@kovani/platform/ui/toast';
import { QuizAttemptView } from './QuizAttemptView';

const readParams = paramsReader('QuizAttempt', { quizId: required(readText) });

const actions = {
  loadQuiz: quizStore.loadQuiz,
  enrollForQuiz: quizStore.enrollForQuiz,
  fetchQuizQuestions: quizStore.fetchQuizQuestions,
  getQuestions: quizStore.getQuestions,
  rereadSession: quizStore.rereadSession,
  openAnswerQueue: quizStore.openAnswerQueue,
  finishSection: withOutcome(quizStore.finishSection),
  finishQuiz: withOutcome(quizStore.finishQuiz),
  raiseError,
};

/** How long "Quiz finished" shows once the time is up. */
const FINISHED_MS = 1000;

/**
 * `language` stays undefined until there is a session; then the choice made for that session
 * precedes the language stored with it. `latestLanguage` is looked up without a session and serves
 * only for enrolling.
 */
function mapState(state: RootState, { navigation }: ScreenProps) {
  const { quizId } = readParams(navigation);
  const session = quizStore.selectUserSession(state, quizId);
  return {
    quizId,
    quiz: quizStore.selectQuiz(state, quizId),
    language: session && (selectQuestionLanguage(state, 'test', session.uid) ?? session.language),
    latestLanguage: selectQuestionLanguage(state, 'test'),
  };
}

interface State extends BaseScreenState {
  /** The learner hasn't agreed yet to begin an attempt. */
  readonly isRequesting?: boolean;
  /**
   * Comes from the running attempt, or is put together in `#showHandedIn`. While it is missing,
   * the loader shows.
   */
  readonly attemptState?: AttemptState;
  /** When the results of the finished quiz open, on the clock of `steadyNow`. */
  readonly resultsAt?: number;
}

/** A quiz, one question at a time. */
class QuizAttemptScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  override state: State = {};
  protected override readonly offlineView = false;
  /**
   * Set only by `#begin`, so it stays undefined for a quiz handed in earlier; callers have to
   * allow for that.
   */
  #attempt?: Attempt;
  /**
   * Set before any results can be scheduled, because `#leave` passes it on to the results screen.
   */
  #sessionUid?: string;
  /**
   * Stops the pending opening of the results, so that a new moment can replace the old one.
   */
  #cancelResults?: () => void;

  protected override onScreenMount() {
    // If this returns true, nothing is loaded or subscribed here, and `#attempt` remains
    // undefined.
    if (returnToAttempt(this.props.navigation, this.props.quizId)) return;
    // Looks up `#attempt` when called, as no attempt exists yet at this point.
    this.props.navigation.setParams({ finishQuiz: () => this.#attempt?.showSheet('review') });
    this.#open();
    this.addSubscriptions(
      onSleep((slept) => {
        // Time slept brings the results closer: with `resultsAt` at 50,000 and 20,000 ms slept,
        // they are rescheduled for 30,000, or open at once if that has passed.
        const { resultsAt } = this.state;
        if (resultsAt !== undefined) this.#openResultsAt(resultsAt - slept);
      }),
    );
  }

  protected override onScreenUnmount() {
    this.#attempt?.dispose();
  }

  protected override goBack() {
    // An attempt counts as running until the moment for its results is set. The toast only
    // informs; going back happens either way.
    const isRunning = this.#attempt !== undefined && this.state.resultsAt === undefined;
    if (isRunning)
      showToast('The quiz’s time runs on. Until it is over, you can go on.', { duration: 'long' });
    super.goBack();
  }

  readonly #open = () =>
    this.load(
      () => this.props.loadQuiz(this.props.quizId),
      (quiz) => {
        this.props.navigation.setParams({ title: quiz.title });
        // The order matters: an active session is resumed before the latest one is looked at. An
        // enrolled quiz with time left and only a latest session has been handed in. Whatever
        // remains, a quiz that is over included, leads to the question whether to start.
        if (quiz.activeSession) this.#begin(quiz, () => this.props.fetchQuizQuestions(quiz.uid));
        else if (quiz.isEnrolled && quiz.quizOverIn > 0 && quiz.latestSession)
          this.#showHandedIn(quiz, quiz.latestSession.uid);
        else this.setState({ isRequesting: true });
      },
    );

  /** The learner has handed in a quiz that is still open. */
  #showHandedIn(quiz: Quiz, sessionUid: string) {
    this.#sessionUid = sessionUid;
    this.load(
      () => this.props.getQuestions({ quizId: quiz.uid, sessionUid }),
      ({ data: questions }) => {
        // No attempt runs here, so the state is an empty one filled with the questions and the
        // answers they carry.
        this.setState({ attemptState: { ...emptyAttempt, questions, answers: answersOf(questions) } });
        // `quizOverIn` counts seconds from `servedAt`, which is in milliseconds: 90 s served at
        // 10,000 end at 100,000.
        this.#openResultsAt(quiz.servedAt + 1000 * quiz.quizOverIn);
      },
    );
  }

  /** A session without questions counts as a failure. */
  #begin(quiz: Quiz, send: () => Promise<TypedSuccessAction<QuizSession> | undefined>) {
    const fetch = () =>
      send().then((response) => (response?.data.questions.length ? response.data : undefined));
    this.load(fetch, (session) => {
      this.#sessionUid = session.uid;
      this.#attempt = new Attempt(
        quiz,
        session,
        this.#serverOf(session),
        {
          onChange: (attemptState) => this.setState({ attemptState }),
          onError: this.props.raiseError,
          onEnd: (result) => this.#onEnd(session, result !== undefined),
        },
        { finishesAtDeadline: false },
      );
      // `#attempt` is assigned before the start, so a render or callback that the start sets off
      // already finds it. Private fields cause no render themselves; `onChange` does.
      this.#attempt.start();
      this.props.navigation.setBusy(true);
      this.props.navigation.setParams({ showFinishQuiz: true });
    });
  }

  /**
   * Binds the quiz and session ids into the calls, so the attempt needn't know them. The answer
   * queue is opened right away, while the other entries send nothing until they are called.
   */
  #serverOf({ uid: sessionUid }: QuizSession): AttemptServer {
    const { quizId, openAnswerQueue, rereadSession, finishSection, finishQuiz } = this.props;
    return {
      answers: openAnswerQueue({ sessionUid, quizId }),
      readSession: () => rereadSession({ quizId, sessionUid }),
      finishSection: (sectionUid) => finishSection({ sessionUid, sectionUid }),
      finish: () => finishQuiz(sessionUid),
    };
  }

  #onEnd({ isLive }: QuizSession, isHandedIn: boolean) {
    // Without a result the finished view shows for one second. With one, a live quiz waits for its
    // deadline; otherwise 0 lies in the past and the results open at once.
    if (!isHandedIn) this.#openResultsAt(steadyNow() + FINISHED_MS);
    else this.#openResultsAt(isLive ? (this.#attempt?.state.deadline ?? 0) : 0);
  }

  /** Says that the quiz is finished until then. */
  #openResultsAt(resultsAt: number) {
    // Runs before the early return too, since a timer left over would call `#leave` a second time.
    this.#cancelResults?.();
    const wait = resultsAt - steadyNow();
    if (wait <= 0) return this.#leave();
    this.#cancelResults = this.after(wait, () => this.#leave());
    this.props.navigation.setParams({ showFinishQuiz: false });
    this.setState({ resultsAt });
  }

  #leave() {
    const { navigation, quizId } = this.props;
    navigation.closeAbove();
    // The busy flag from `#begin` is released only together with the opening of the results, not
    // while the screen is still out of focus.
    this.whenFocused(() => {
      navigation.setBusy(false);
      navigationHelper.gotoQuizResultOldScreen(navigation, quizId, {
        comingAfterQuiz: true,
        sessionId: this.#sessionUid,
      });
    });
  }

  #renderQuestion(quiz: Quiz) {
    const { numberOfQuestions: count = 0, durationSeconds: seconds } = quiz;
    // A count or duration of zero becomes `false` and is filtered out; if both go, the message is
    // just "The time starts at once."
    const size = [
      count > 0 && formatUtils.pluralize(count, 'question'),
      seconds > 0 && getHoursFromSecondsFullSuffix(seconds),
    ].filter(Boolean);
    return (
      <ScreenWrapper>
        <ConfirmModal
          headerMessage="Do you want to start this quiz?"
          message={`${size.length > 0 ? `${size.join(', ')}. ` : ''}The time starts at once.`}
          buttonText="Start quiz"
          cancelText="Not now"
          actionConfirmation={() => {
            // Takes the question away before the request, so it can't be confirmed twice; the
            // loader shows until the attempt delivers a state.
            this.setState({ isRequesting: false });
            const { latestLanguage } = this.props;
            // A language that the quiz doesn't offer is left undefined rather than sent.
            const language = quiz.available_language.find(({ code }) => code === latestLanguage)?.code;
            this.#begin(quiz, () => this.props.enrollForQuiz({ quizId: quiz.uid, language }));
          }}
          setModalVisible={this._goBack}
        />
      </ScreenWrapper>
    );
  }

  protected override renderScreen() {
    const { quiz, language } = this.props;
    const { isRequesting, attemptState, resultsAt } = this.state;
    // Trying again goes through `#open` even after a failed enrolment: the quiz is read anew, and
    // a session that has come into being meanwhile is resumed.
    if (this.status === 'failed') return this.getFailureView(this.#open);
    if (quiz && isRequesting) return this.#renderQuestion(quiz);
    if (!quiz || !attemptState) return this.getLoader();
    // While the attempt is finishing, a loader covers the view; it goes as soon as `resultsAt` is
    // set.
    return (
      <ScreenWrapper>
        <QuizAttemptView
          language={language ?? quiz.available_language[0]?.code}
          sessionUid={this.#sessionUid ?? ''}
          attempt={this.#attempt}
          state={attemptState}
          resultsAt={resultsAt}
        />
        {attemptState.finishing && resultsAt === undefined && this.renderOverlayLoader()}
      </ScreenWrapper>
    );
  }
}

export default connectScreen('QuizAttempt', mapState, actions, QuizAttemptScreen);
