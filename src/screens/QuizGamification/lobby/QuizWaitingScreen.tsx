import {
  LIVE_QUIZ_HOST_STARTED,
  LIVE_QUIZ_ID_SHARED,
  quizAnalytics,
} from '@kovani/app/analytics/catalogues/quizAnalytics';
import { sendQuizStarted } from '@kovani/app/analytics/liveQuizEvents';
import {
  LiveSectionScreen,
  type LiveSectionState,
  liveActions,
  readVisit,
} from '@kovani/app/components/liveQuiz/LiveSectionScreen';
import { type QuizSection, type ScreenPollResult, Screens } from '@kovani/app/models/liveQuiz';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { saveQuizParams } from '@kovani/app/services/liveQuizResume';
import { raiseError } from '@kovani/app/store/slices/error';
import {
  getCurrentEpoch,
  joinQuiz,
  selectQuizLanguageData,
  selectTimeDiffServer,
  setLanguageData,
  startLiveQuiz,
} from '@kovani/app/store/slices/liveQuiz';
import type { RootState } from '@kovani/app/store/store';
import { withOutcome } from '@kovani/app/store/withOutcome';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readText } from '@kovani/platform/read';
import { PRELOAD_DELAY, preload } from '../preload';
import { eventData, mapRunningQuiz, nextScreenParams } from '../runningQuizState';
import { Lobby } from './Lobby';

/** Milliseconds before a join that got no response is repeated; each further wait is twice as long. */
const FIRST_WAIT = 2000;

const readParams = paramsReader('QuizWaitingScreen', {
  quizId: readText,
  quizTitle: readText,
  quizTopic: readText,
});

const actions = {
  ...liveActions,
  getCurrentEpoch,
  joinQuiz: withOutcome(joinQuiz),
  startLiveQuiz,
  setLanguageData,
  raiseError,
};

const mapState = (state: RootState, props: ScreenProps) => ({
  ...mapRunningQuiz(state, props),
  timeDiffServer: selectTimeDiffServer(state),
  selectedLanguage: selectQuizLanguageData(state, readVisit(props.navigation).quizUid).selectedLanguage,
});

interface State extends LiveSectionState {
  readonly isStarting?: boolean;
}

class QuizWaitingScreen extends LiveSectionScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  override state: State = {};
  protected override readonly confirmsExit = false;
  readonly #params = readParams(this.props.navigation);
  readonly #isHost = this.visit.userType !== T.QUIZ_GAMIFICATION_USER_TYPE_LEARNER;
  readonly #isEducator = this.visit.userType === T.QUIZ_GAMIFICATION_USER_TYPE_HOST;
  #hasPolled = false;

  protected override onScreenMount() {
    this.props.getCurrentEpoch();
    this.after(PRELOAD_DELAY, () => preload(import('../question/LiveQuestionScreen')));
    this.follower.keepPolling(this.#onPoll);
  }

  protected override onResynced() {
    this.follower.keepPolling(this.#onPoll);
    return true;
  }

  readonly #onPoll = (poll: ScreenPollResult) => {
    if (!this.#hasPolled) {
      this.#remember(poll);
      // A learner who hosts plays too.
      if (this.#isHost && !this.#isEducator) this.#joinOwnQuiz();
    }
    this.#hasPolled = true;
    const { section } = poll.currentSection;
    if (section === undefined || section === Screens.POLL) return;
    sendQuizStarted(this.props.goal, this.visit.quizUid, poll);
    this.#moveOn(poll.currentSection, poll);
  };

  #remember({ availableLanguages }: ScreenPollResult) {
    const { quizUid, userType } = this.visit;
    const first = availableLanguages[0]?.code;
    const selectedLanguage = this.#isHost ? first : (this.props.selectedLanguage ?? first);
    if (this.#isHost) this.props.setLanguageData({ quizUid, availableLanguages, selectedLanguage });
    saveQuizParams({
      ...this.#params,
      quizUid,
      userType,
      selectedLanguage,
      userUid: this.props.user?.uid || '',
    });
  }

  /** Without the join, the host's answers would be refused. */
  async #joinOwnQuiz(wait = FIRST_WAIT) {
    const { quizId } = this.#params;
    let outcome = await this.props.joinQuiz(quizId);
    const [first] = outcome.data?.availableLanguages ?? [];
    if (first && outcome.data?.language === undefined)
      outcome = await this.props.joinQuiz(quizId, first.code);
    const { failure } = outcome;
    if (!failure || this.follower.isDisposed) return;
    const isRefused = failure.status !== undefined && failure.status < 500;
    if (isRefused) this.props.raiseError(failure.message);
    else this.after(wait, () => this.#joinOwnQuiz(2 * wait));
  }

  #moveOn(section: QuizSection, poll: ScreenPollResult) {
    this.gotoNextSection(section, {
      ...nextScreenParams(this.props, poll.numberOfLearnersJoined),
      quizCode: this.#params.quizId,
    });
  }

  #sendEvent(name: string) {
    quizAnalytics.sendEvent(name, { ...eventData(this.props), isEducator: this.#isEducator });
  }

  readonly #startQuiz = async () => {
    this.setState({ isStarting: true });
    const hasStarted = await this.props.startLiveQuiz(this.visit.quizUid);
    if (hasStarted) this.#sendEvent(LIVE_QUIZ_HOST_STARTED);
    const { poll } = this.props;
    if (this.follower.isDisposed || !poll) return;
    if (hasStarted) return this.#moveOn({ ...poll.nextSection, section: Screens.INIT_TICKER }, poll);
    this.setState({ isStarting: false });
  };

  protected override renderLive() {
    const { poll, goal, timeDiffServer } = this.props;
    if (!poll) return this.getLoader();
    return (
      <Lobby
        quizId={this.#params.quizId}
        poll={poll}
        goal={goal}
        timeDiffServer={timeDiffServer}
        isStarting={this.state.isStarting}
        onStartQuiz={this.#isHost ? this.#startQuiz : undefined}
        onShareClick={() => this.#sendEvent(LIVE_QUIZ_ID_SHARED)}
      />
    );
  }
}

export default connectScreen('QuizWaitingScreen', mapState, actions, QuizWaitingScreen);
