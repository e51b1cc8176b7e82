/*
 * Keeps a host or learner in the lobby until the quiz begins, then moves them to the section the
 * server reports. Polling drives it: the first poll stores the visit's details, and each later one
 * checks whether the quiz has left the lobby. A host can also start the quiz, after which one
 * extra poll decides whether to move on. Both routes use the same test and the same navigation
 * step.
 */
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
import {
  getCurrentEpoch,
  joinOwnQuiz,
  selectQuizLanguageData,
  selectTimeDiffServer,
  setLanguageData,
  startLiveQuiz,
} from '@kovani/app/store/slices/liveQuiz';
import type { RootState } from '@kovani/app/store/store';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readText } from '@kovani/platform/read';
import { PRELOAD_DELAY, preload } from '../preload';
import { eventData, mapRunningQuiz, nextScreenParams } from '../runningQuizState';
import { Lobby } from './Lobby';

const readParams = paramsReader('QuizWaitingScreen', {
  quizId: readText,
  quizTitle: readText,
  quizTopic: readText,
});

const actions = {
  ...liveActions,
  getCurrentEpoch,
  joinOwnQuiz,
  startLiveQuiz,
  setLanguageData,
};

/**
 * The language is looked up by the quiz in this visit, so a choice made for another quiz is not
 * picked up.
 */
const mapState = (state: RootState, props: ScreenProps) => ({
  ...mapRunningQuiz(state, props),
  timeDiffServer: selectTimeDiffServer(state),
  selectedLanguage: selectQuizLanguageData(state, readVisit(props.navigation).quizUid).selectedLanguage,
});

/**
 * A missing section counts as not begun, just like the poll section, so an incomplete answer keeps
 * the user in the lobby.
 */
const hasBegun = ({ currentSection: { section } }: ScreenPollResult) =>
  section !== undefined && section !== Screens.POLL;

interface State extends LiveSectionState {
  readonly isStarting?: boolean;
}

class QuizWaitingScreen extends LiveSectionScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  override state: State = {};
  protected override readonly confirmsExit = false;
  readonly #params = readParams(this.props.navigation);
  /**
   * Anyone who is not a learner gets host rights, while `#isEducator` demands the exact host type.
   * A user type that is neither is therefore a host but not an educator, and is the one that joins
   * its own quiz.
   */
  readonly #isHost = this.visit.userType !== T.QUIZ_GAMIFICATION_USER_TYPE_LEARNER;
  readonly #isEducator = this.visit.userType === T.QUIZ_GAMIFICATION_USER_TYPE_HOST;
  #hasPolled = false;
  #isJoining = false;

  protected override onScreenMount() {
    this.props.getCurrentEpoch();
    // Loads the question screen's code during the wait, so that it need not be fetched first when
    // the quiz begins.
    this.after(PRELOAD_DELAY, () => preload(import('../question/LiveQuestionScreen')));
    this.follower.keepPolling(this.#onPoll);
  }

  /**
   * Resumes polling with the same handler. `#hasPolled` is kept, so the next poll does not count
   * as a first one and the details are not saved again.
   */
  protected override onResynced() {
    this.follower.keepPolling(this.#onPoll);
    return true;
  }

  /**
   * An arrow field, so `this` survives being passed as a callback. Remembering comes before the
   * check for a begun quiz: someone arriving late may move on at the very first poll, and their
   * details must be saved by then.
   */
  readonly #onPoll = (poll: ScreenPollResult) => {
    const isFirst = !this.#hasPolled;
    this.#hasPolled = true;
    if (isFirst) this.#remember(poll);
    if (this.#isHost && !this.#isEducator) this.#joinOwnQuiz(isFirst);
    if (!hasBegun(poll)) return;
    sendQuizStarted(this.props.goal, this.visit.quizUid, poll);
    this.#moveOn(poll.currentSection, poll);
  };

  #remember({ availableLanguages }: ScreenPollResult) {
    const { quizUid, userType } = this.visit;
    const first = availableLanguages[0]?.code;
    // With languages en and hi on offer, a host gets en, while a learner who had chosen hi keeps
    // it. An empty list gives a host undefined.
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

  /** The next poll tries again after a failure. */
  async #joinOwnQuiz(isNewVisit: boolean) {
    // Polls call this without awaiting it, so a slow join could still be running when the next
    // poll arrives. The flag drops that second call.
    if (this.#isJoining) return;
    this.#isJoining = true;
    await this.props.joinOwnQuiz(this.#params.quizId, isNewVisit);
    this.#isJoining = false;
  }

  /**
   * The quiz code is written after the spread so that it wins over a value of the same name.
   */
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
    // The button stays busy through both the request and the poll after it.
    this.setState({ isStarting: true });
    const hasStarted = await this.props.startLiveQuiz(this.visit.quizUid);
    if (hasStarted) this.#sendEvent(LIVE_QUIZ_HOST_STARTED);
    // The response can have got lost, or have come from something on the way to the server.
    this.follower.poll((poll) => {
      // The poll decides, not the request's result: a start that seemed to fail still moves on if
      // the quiz has begun. With no poll, or one still in the lobby, the button becomes usable
      // again.
      if (poll && hasBegun(poll)) this.#moveOn(poll.currentSection, poll);
      else this.setState({ isStarting: false });
    });
  };

  protected override renderLive() {
    const { poll, goal, timeDiffServer } = this.props;
    // The loader covers the time before the first poll, so the lobby can rely on having one. A
    // learner gets no start callback, which makes the lobby show its waiting text instead of the
    // button.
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
