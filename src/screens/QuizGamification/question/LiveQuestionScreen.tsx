import * as vantor from '@kovani/app/analytics/catalogues/vantorAnalytics';
import {
  LiveSectionScreen,
  type LiveSectionState,
  liveActions,
  readVisit,
} from '@kovani/app/components/liveQuiz/LiveSectionScreen';
import { ON_BLUE } from '@kovani/app/components/liveQuiz/quizStyles';
import { sendUntilAnswered } from '@kovani/app/components/liveQuiz/sendUntilAnswered';
import {
  isSameQuestion,
  type LiveQuestion,
  type QuizLanguage,
  type QuizSection,
  type ScreenPollResult,
  Screens,
  type Sections,
  sectionToOpen,
  timeLeft,
} from '@kovani/app/models/liveQuiz';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import type { Thunk } from '@kovani/app/store/requestAction';
import { selectContestLanguageData } from '@kovani/app/store/slices/contest';
import { selectContestSegmentProps } from '@kovani/app/store/slices/contestLearner';
import {
  getCurrentQuestion,
  getQuestionSubmissionState,
  joinOwnQuiz,
  raiseSubmissionError,
  selectQuizLanguageData,
  submitAnswer,
} from '@kovani/app/store/slices/liveQuiz';
import {
  chooseQuestionLanguage,
  type QuestionKind,
  selectQuestionLanguage,
} from '@kovani/app/store/slices/questionLanguages';
import type { RootState } from '@kovani/app/store/store';
import { LanguageChooserBottomSheet } from '@kovani/app/ui-components/composite/sheets/LanguageChooserBottomSheet';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3 } from '@kovani/app/ui-components/primitives/texts';
import { languagesOf } from '@kovani/app/utils/pickLanguage';
import { steadyNow } from '@kovani/platform/device/steadyNow';
import { activity } from '@kovani/platform/host';
import { readFlag } from '@kovani/platform/read';
import { updateQuestionAttempCount } from '../answerCounts';
import { QUIZ_BLUE } from '../BluePage';
import { PRELOAD_DELAY, preload } from '../preload';
import { mapRunningQuiz, nextScreenParams, reportExit, reportExitRequest } from '../runningQuizState';
import { LiveQuestionBody, LiveQuestionShimmer } from './LiveQuestionBody';
import {
  type Countdown,
  CountdownPage,
  CreditsStanding,
  HostStanding,
  ImageViewer,
  QuestionHeader,
} from './questionParts';

const RETRY_DELAY = 1000;

/** An answer takes a moment to the server, so the question's clock stops that much earlier. */
const TIME_TO_SERVER = 1000;
/** Milliseconds by which a section's estimated end can be late. */
const ESTIMATE_ERROR = 500;
/** Milliseconds without a response after which an answer is sent again. Many are given in a question's last seconds. */
const STUCK_AFTER = 2000;

const readParams = paramsReader('LiveQuestionScreen', { showCountdown: readFlag });

const sendSegmentEventForVantor =
  (name: string, goalUid: string | undefined, details: object): Thunk<void, RootState> =>
  (_dispatch, getState) => {
    const learner = selectContestSegmentProps(getState(), goalUid || undefined);
    vantor.vantorAnalytics.sendSegmentEvent({ ...learner, ...details }, name);
  };

const actions = {
  ...liveActions,
  getCurrentQuestion,
  getQuestionSubmissionState,
  joinOwnQuiz,
  submitAnswer,
  chooseQuestionLanguage,
  raiseSubmissionError,
  sendSegmentEventForVantor,
};

/** What a chosen language belongs to. */
const languageSource = ({
  quizUid,
  contestUid,
}: ReturnType<typeof readVisit>): readonly [QuestionKind, string] =>
  contestUid ? ['contest', contestUid] : ['liveQuiz', quizUid];

function mapState(state: RootState, props: ScreenProps) {
  const visit = readVisit(props.navigation);
  const selectLanguages = visit.contestUid ? selectContestLanguageData : selectQuizLanguageData;
  return {
    ...mapRunningQuiz(state, props),
    languageData: selectLanguages(state, visit.quizUid),
    chosenLanguage: selectQuestionLanguage(state, ...languageSource(visit)),
  };
}

interface State extends LiveSectionState {
  readonly showCountdown: boolean;
  readonly countdown?: Countdown;
  readonly question?: LiveQuestion;
  readonly section?: QuizSection;
  readonly time?: { readonly duration: number; readonly deadline: number };
  readonly isSending?: boolean;
  /** The answer that the server has. */
  readonly submittedAnswer?: readonly string[];
  readonly showLanguageBs?: boolean;
  readonly imageUri?: string;
}

const timeUntil = (deadline: number) => ({ duration: Math.max(0, deadline - steadyNow()), deadline });

/** The countdown before a round, and one question. */
class LiveQuestionScreen extends LiveSectionScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  override state: State = { showCountdown: readParams(this.props.navigation).showCountdown };
  readonly #isHost = this.visit.userType === T.QUIZ_GAMIFICATION_USER_TYPE_HOST;
  readonly #isContest = this.visit.contestUid !== undefined;

  protected override onScreenMount() {
    const { poll } = this.props;
    if (!this.#isHost)
      this.onLateAnswer(() => this.state.submittedAnswer ?? this.#handleQuestionSubmissionState());
    // The lobby's last poll usually tells when the countdown ends.
    const isCountdownKnown =
      poll?.currentSection.section === Screens.INIT_TICKER && timeLeft(poll.currentSection) > 0;
    if (!this.state.showCountdown) this.#loadQuestion();
    else if (isCountdownKnown) this.#handleTimerCase(poll);
    else this.#pollCountdown();
    this.after(PRELOAD_DELAY, () =>
      preload(
        this.#isHost
          ? import('../reveal/PostQuizGamificationEducatorScreen')
          : import('../reveal/QuizGamificationResultsScreen'),
      ),
    );
  }

  readonly #pollCountdown = () => this.follower.poll((poll) => this.#handleTimerCase(poll), true);

  #handleTimerCase(poll?: ScreenPollResult) {
    if (!poll || poll.currentSection.section === Screens.POLL)
      return this.follower.schedule(RETRY_DELAY, this.#pollCountdown);
    this.#joinOwnQuiz();
    const { section, roundIndex = 0 } = poll.currentSection;
    if (section === Screens.QUESTION) return this.#loadQuestion();
    if (section !== Screens.INIT_TICKER) return this.follower.syncQuiz();
    const duration = timeLeft(poll.currentSection);
    this.setState({ countdown: { duration, roundIndex } });
    this.follower.schedule(duration, this.#loadQuestion);
  }

  readonly #loadQuestion = () => {
    this.setState({ showCountdown: false });
    const request = sendUntilAnswered(
      () => this.props.getCurrentQuestion(this.visit.quizUid),
      () => this.follower.isDisposed,
    );
    this.whenResolved(request, (response) => {
      if (response?.data.currentSection.section !== Screens.QUESTION)
        return this.follower.syncQuizWithTimeout();
      const { currentQuestion: question } = response.data;
      if (question.uid !== this.state.question?.uid)
        this.setState({ question, isSending: false, submittedAnswer: undefined });
      this.#runQuestion(response.data);
    });
  };

  #runQuestion(sections: Sections) {
    const { currentSection: section } = sections;
    this.setState({ section, time: timeUntil(section.endsAt - TIME_TO_SERVER) }, () => {
      if (!this.#isHost) this.#handleQuestionSubmissionState();
    });
    this.follower.follow(sections);
    this.#joinOwnQuiz();
  }

  /** On a slow connection, the answer has to leave earlier. */
  #noteRequestTime(requestTime: number) {
    const { section } = this.state;
    const timeToServer = requestTime / 2 + ESTIMATE_ERROR;
    if (section && timeToServer > TIME_TO_SERVER)
      this.setStateIfMounted<Partial<State>>({ time: timeUntil(section.endsAt - timeToServer) });
  }

  /** If the lobby couldn't. */
  async #joinOwnQuiz() {
    const { userType, quizCode } = this.visit;
    const isOwn = userType === T.QUIZ_GAMIFICATION_USER_TYPE_LEARNER_AND_HOST;
    if (isOwn && quizCode) await this.props.joinOwnQuiz(quizCode);
  }

  /** Stays on the same question, so that an unsent choice or an open exit sheet isn't lost. */
  protected override onResynced(poll: ScreenPollResult) {
    const { currentSection } = poll;
    const shown = this.state.section;
    // A late response can be older than the question on the screen, or say that the phone has slept past it.
    if (this.canGoOn() && timeLeft(currentSection) === 0 && currentSection.section !== Screens.SUMMARY) {
      this.follower.syncQuizWithTimeout();
      return true;
    }
    if (currentSection.section !== Screens.QUESTION) return false;
    if (shown ? !isSameQuestion(currentSection, shown) : sectionToOpen(poll).delay > 0) return false;
    // Without an index, only the question itself tells whether the learner has missed one.
    if (!shown || currentSection.questionIndex === undefined) this.#loadQuestion();
    else this.#runQuestion(poll);
    return true;
  }

  protected override canGoOn() {
    return this.state.section !== undefined && timeLeft(this.state.section) > 0;
  }

  protected override gotoNextSection(section: QuizSection) {
    super.gotoNextSection(section, nextScreenParams(this.props, this.visit.learnersCount));
  }

  /** Shows the answer that the server has to the question on the screen, and says whether it has one. */
  async #handleQuestionSubmissionState(): Promise<boolean> {
    const { question } = this.state;
    const askedAt = steadyNow();
    const status = (await this.props.getQuestionSubmissionState(this.visit.quizUid))?.data;
    if (status && question === this.state.question) this.#noteRequestTime(steadyNow() - askedAt);
    if (!status?.attempted || question !== this.state.question) return false;
    this.setStateIfMounted<Partial<State>>({ submittedAnswer: status.answer });
    return true;
  }

  readonly #onSubmitPressed = async (draft: readonly string[]) => {
    const { question, isSending } = this.state;
    if (!question || isSending) return;
    const { quizUid, user, poll } = this.props;
    this.setState({ isSending: true });
    const answer = question.type === 'NUMERIC' ? draft.join() : draft;
    await this.#joinOwnQuiz();
    const submission = { quizUid, questionUid: question.uid, answer };
    const { deadline = 0 } = this.state.time ?? {};
    // The server takes only one.
    const isAccepted = await sendUntilAnswered(
      () => this.props.submitAnswer(submission),
      () => steadyNow() >= deadline,
      STUCK_AFTER,
    );
    // The next question can be here by now.
    if (question === this.state.question)
      this.setStateIfMounted<Partial<State>>({
        isSending: false,
        ...(isAccepted && { submittedAnswer: draft }),
      });
    // This or an earlier try may have arrived although its response got lost. Asking takes nobody's time for another.
    const hasArrived = isAccepted || (await this.#handleQuestionSubmissionState());
    if (hasArrived && !this.#isContest) updateQuestionAttempCount(user?.uid, poll?.goalUid);
    if (!hasArrived && !this.follower.isDisposed) this.props.raiseSubmissionError();
  };

  protected override goBack() {
    if (this.state.imageUri) this.#showImage(undefined);
    else super.goBack();
  }

  protected override onExitRequested(isBackKey: boolean) {
    const { backButton, exitButton } = vantor.LAST_PRIMARY_SOURCE_EXIT_VANTOR;
    if (this.#isContest)
      this.#sendContestEvent(vantor.EVENT_VANTOR_EXIT_REQUESTED, isBackKey ? backButton : exitButton);
    else reportExitRequest(this.props, isBackKey);
  }

  protected override onExitConfirmed() {
    if (this.#isContest) this.#sendContestEvent(vantor.EVENT_VANTOR_EXIT_CONFIRMED);
    // From here, unlike between two questions, the host is told of the credits in any case.
    else reportExit(this.props).then((isTold) => isTold || activity.sendCreditsRedeemedEvent?.());
  }

  #sendContestEvent(name: string, source?: string) {
    const { contestUid, contestStartDate, contestDuration } = this.visit;
    const { poll } = this.props;
    this.props.sendSegmentEventForVantor(name, poll?.goalUid, {
      vantorUid: contestUid,
      vantorStartDate: contestStartDate,
      vantorDuration: contestDuration,
      vantorTitle: poll?.title ?? '',
      lastPrimarySourceSection: source ?? null,
    });
  }

  readonly #onExitQuizPressed = () => this.requestExit(false);
  readonly #showImage = (imageUri?: string) => this.setState({ imageUri });
  readonly #openLanguages = () => this.setState({ showLanguageBs: true });
  readonly #closeLanguageBs = () => this.setState({ showLanguageBs: false });

  readonly #changeLanguage = ({ code }: QuizLanguage) => {
    this.props.chooseQuestionLanguage(...languageSource(this.visit), code);
    this.#closeLanguageBs();
  };

  #renderStanding() {
    const { quizCode, credits } = this.visit;
    const { section } = this.state;
    if (this.#isHost) return <HostStanding quizCode={quizCode} />;
    if (!this.#isContest) return <CreditsStanding credits={credits} />;
    return <H3 text={`Round ${section ? (section.roundIndex ?? 0) + 1 : '-'}`} style={ON_BLUE} />;
  }

  #renderQuestion(question: LiveQuestion, section: QuizSection) {
    const { poll, languageData, chosenLanguage = languageData?.selectedLanguage } = this.props;
    const { isSending, submittedAnswer, showLanguageBs } = this.state;
    const languages = languagesOf(question.content, languageData?.availableLanguages ?? []);
    const selected = languages.find(({ code }) => code === chosenLanguage) ?? languages[0];
    const kind = poll?.isPractice ? 'practice' : 'quiz';
    return (
      <>
        <LiveQuestionBody
          key={question.uid}
          question={question}
          selectedLanguage={selected}
          position={`Q${(section.questionIndex ?? 0) + 1}${poll?.numberOfQuestions ? ` of ${poll.numberOfQuestions}` : ''}`}
          exitLabel={`Exit ${this.#isContest ? 'Vantor' : kind}`}
          isHost={this.#isHost}
          isSending={isSending}
          submittedAnswer={submittedAnswer}
          onSubmitPressed={this.#onSubmitPressed}
          onChangeLanguageClick={languages.length > 1 ? this.#openLanguages : undefined}
          onImageClick={this.#showImage}
          onExitQuizPressed={this.#onExitQuizPressed}
        />
        {showLanguageBs && (
          <LanguageChooserBottomSheet
            title="Change language"
            data={languages}
            initialLanguage={selected?.code}
            onLanguageClick={this.#changeLanguage}
            onClose={this.#closeLanguageBs}
          />
        )}
      </>
    );
  }

  protected override renderLive() {
    const { showCountdown, countdown, question, section, time, imageUri } = this.state;
    if (showCountdown) return <CountdownPage countdown={countdown} />;
    return (
      <ScreenWrapper statusBarColor={QUIZ_BLUE}>
        <QuestionHeader
          time={time}
          standing={this.#renderStanding()}
          learnersCount={this.visit.learnersCount}
        />
        {question && section ? (
          this.#renderQuestion(question, section)
        ) : (
          <LiveQuestionShimmer isHost={this.#isHost} />
        )}
        {imageUri !== undefined && <ImageViewer uri={imageUri} onClose={() => this.#showImage(undefined)} />}
      </ScreenWrapper>
    );
  }
}

export default connectScreen('LiveQuestionScreen', mapState, actions, LiveQuestionScreen);
