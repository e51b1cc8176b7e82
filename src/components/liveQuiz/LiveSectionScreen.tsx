import { type QuizSection, type ScreenPollResult, Screens } from '@kovani/app/models/liveQuiz';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import type { ConnectedProps } from '@kovani/app/screen-frame/connectScreen';
import type { Thunk } from '@kovani/app/store/requestAction';
import {
  type LiveQuizRootState,
  selectIsQuizGone,
  selectPollRefusal,
  startScreenPoll,
} from '@kovani/app/store/slices/liveQuiz';
import { THEME_CONSTANTS as T } from '@kovani/app/theme/tokens';
import { ScreenVisible } from '@kovani/app/ui-components/layout/ScreenVisible';
import { KvView } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { onAppStateChange } from '@kovani/platform/device/appState';
import { keepScreenOn } from '@kovani/platform/device/keepScreenOn';
import { onConnectivityChange } from '@kovani/platform/network/connectivity';
import { readNumber, readOptionalNumber, readOptionalText, readText } from '@kovani/platform/read';
import { type ReactNode, useContext } from 'react';
import { ExitQuizBottomSheet } from './ExitQuizBottomSheet';
import { gotoHome, type LiveQuizVisit, openNextSection } from './liveQuizSections';
import { SectionFollower } from './SectionFollower';
import { UnstableInternetCard } from './UnstableInternetCard';

/** Hidden with its sheets rather than unmounted, so that an unsent choice survives a short outage. */
function Concealable({ isHidden, children }: { readonly isHidden: boolean; readonly children: ReactNode }) {
  const isVisible = useContext(ScreenVisible) && !isHidden;
  return (
    <ScreenVisible value={isVisible}>
      <KvView style={isHidden ? HIDDEN : FILL}>{children}</KvView>
    </ScreenVisible>
  );
}

/** The parameters that the live screens pass to each other. */
export const readVisit = paramsReader(
  [
    'QuizWaitingScreen',
    'LiveQuestionScreen',
    'QuizGamificationResultsScreen',
    'QuizGamificationSummaryScreen',
    'PostQuizGamificationEducatorScreen',
    'ContestWaitingScreen',
    'RoundSummary',
  ],
  {
    quizUid: required(readText),
    userType: (value) => readNumber(value, T.QUIZ_GAMIFICATION_USER_TYPE_LEARNER),
    quizCode: readOptionalText,
    credits: readOptionalNumber,
    learnersCount: readOptionalNumber,
    roundScore: readOptionalNumber,
    contestUid: readOptionalText,
    contestStartDate: (value) => value,
    contestDuration: (value) => value,
  },
);

/** A single stuck poll counts up to three times, because it is sent again while it waits. */
const MAX_FAILED_POLLS = 4;

const isQuizGone = (): Thunk<boolean, LiveQuizRootState> => (_dispatch, getState) =>
  selectIsQuizGone(getState());

const getPollRefusal = (): Thunk<string | undefined, LiveQuizRootState> => (_dispatch, getState) =>
  selectPollRefusal(getState());

/** Spread these into a live screen's actions. */
export const liveActions = { startScreenPoll, isQuizGone, getPollRefusal };

const END: QuizSection = { section: Screens.SUMMARY, timeRemaining: 0, endsAt: 0, endTime: 0 };

export interface LiveSectionState extends BaseScreenState {
  /** The connection was lost, or polls keep failing, and none has succeeded since. */
  readonly errorState?: boolean;
  /** Why the server refuses polls, for example of a contest that was cancelled. */
  readonly refusal?: string;
  readonly showExitQuizBS?: boolean;
}

/**
 * The base of the screens of a running quiz or contest. It keeps the display awake, confirms leaving, shows the
 * connection card, and resyncs when the connection or the app comes back. A screen implements `renderLive` and
 * drives `follower`.
 */
export abstract class LiveSectionScreen<
  Props extends ConnectedProps<null, typeof liveActions>,
  State extends LiveSectionState = LiveSectionState,
> extends BaseScreen<Props, State> {
  protected override readonly offlineView = false;
  /** A lobby sets this to false: back leaves it at once. */
  protected readonly confirmsExit: boolean = true;

  protected readonly follower = new SectionFollower({
    poll: (resync) => this.#poll(resync),
    open: (section) => this.gotoNextSection(section),
    onResynced: (poll) => this.onResynced?.(poll) ?? false,
  });
  #failedPolls = 0;

  static override contextType = ScreenVisible;

  /** While another screen covers it, it keeps polling but doesn't render. */
  override shouldComponentUpdate(_props: Props, _state: State, isVisible: boolean) {
    return isVisible;
  }

  protected abstract renderLive(): ReactNode;
  /** Return true to stay, usually because the poll's section is the one on screen. */
  protected onResynced?(poll: ScreenPollResult): boolean;
  /** Return true while failed polls don't matter. */
  protected canGoOn?(): boolean;
  protected onExitRequested?(isBackKey: boolean): void;
  protected onExitConfirmed?(): void;

  /** A phone behind the login page of a network counts as connected, so only failures tell. */
  async #poll(resync: boolean) {
    const poll = (await this.props.startScreenPoll(this.visit.quizUid, resync))?.data;
    if (!poll && this.props.isQuizGone()) this.gotoNextSection(END);
    this.#failedPolls = poll ? 0 : this.#failedPolls + 1;
    const isStuck = this.#failedPolls >= MAX_FAILED_POLLS && !this.canGoOn?.();
    if (this.state?.errorState || isStuck) {
      // A poll without a response doesn't take the reason back.
      const refusal = this.props.getPollRefusal() ?? this.state?.refusal;
      this.#change({ errorState: !poll, refusal: poll ? undefined : refusal });
    }
    return poll;
  }

  protected get visit() {
    return readVisit(this.props.navigation);
  }

  protected override startScreen() {
    super.startScreen();
    this.props.navigation.setBusy(true);
    this.addSubscriptions(
      this.props.navigation.addListener('focus', () => keepScreenOn(this, true)),
      this.props.navigation.addListener('blur', () => keepScreenOn(this, false)),
      { remove: () => keepScreenOn(this, false) },
      { remove: () => this.follower.dispose() },
      onConnectivityChange((isConnected) => {
        if (!isConnected) this.#change({ errorState: true });
        else if (this.state?.errorState) this.follower.syncQuiz();
      }),
      // Timers are suspended in the background.
      onAppStateChange((state) => state === 'active' && this.follower.syncQuiz()),
    );
  }

  /** Replaces this screen with the section's. Override it to pass more than the route's parameters. */
  protected gotoNextSection({ section }: QuizSection, changes?: Partial<LiveQuizVisit>) {
    if (this.follower.isDisposed) return;
    if (openNextSection(this.props.navigation, section, { ...this.visit, ...changes }))
      this.follower.dispose();
  }

  protected override goBack() {
    if (!this.confirmsExit) this.#leave();
    else if (this.state?.showExitQuizBS) this.#stay();
    else this.requestExit(true);
  }

  protected requestExit(isBackKey: boolean) {
    this.onExitRequested?.(isBackKey);
    this.#change({ showExitQuizBS: true });
  }

  readonly #stay = () => this.#change({ showExitQuizBS: false });

  readonly #leave = () => {
    this.follower.dispose();
    this.#stay();
    this.onExitConfirmed?.();
    this.props.navigation.setBusy(false);
    gotoHome(this.props.navigation, this.visit, () => super.goBack());
  };

  #change(changes: LiveSectionState) {
    this.setStateIfMounted(changes);
  }

  protected override renderScreen() {
    const { errorState, refusal, showExitQuizBS } = this.state ?? {};
    return (
      <>
        <Concealable isHidden={errorState === true}>{this.renderLive()}</Concealable>
        {errorState && (
          <UnstableInternetCard refusal={refusal} onRetryNowPressed={() => this.follower.syncQuiz()} />
        )}
        {showExitQuizBS && <ExitQuizBottomSheet onYesExitPressed={this.#leave} onNoPressed={this.#stay} />}
      </>
    );
  }
}

const FILL = { flex: 1 } as const;
const HIDDEN = { display: 'none' } as const;
