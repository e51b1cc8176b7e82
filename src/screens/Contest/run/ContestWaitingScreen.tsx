/*
 * Keeps learners in a contest's lobby and sends them on as soon as a poll reports a section other
 * than POLL. Polling begins once a clock offset is at hand, because the wait is worked out from
 * it. Each poll that still says POLL sets a timer for the remaining time, and when it runs out
 * another poll goes through the same handler. Rendering reads the poll from the store, so the
 * count, the faces and the countdown follow the store rather than the handler.
 */
import { ContestDetailsBottomSheet } from '@kovani/app/components/contest/ContestDetailsBottomSheet';
import { ContestCountdownPill } from '@kovani/app/components/liveQuiz/ContestCountdownPill';
import { JoineeProfileList } from '@kovani/app/components/liveQuiz/JoineeProfileList';
import {
  LiveSectionScreen,
  type LiveSectionState,
  liveActions,
  readVisit,
} from '@kovani/app/components/liveQuiz/LiveSectionScreen';
import { QuizGradientBackground } from '@kovani/app/components/liveQuiz/QuizGradientBackground';
import { ON_BLUE, textSize } from '@kovani/app/components/liveQuiz/quizStyles';
import { type QuizSection, type ScreenPollResult, Screens } from '@kovani/app/models/liveQuiz';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { getCurrentEpoch, selectScreenPoll, selectTimeDiffServer } from '@kovani/app/store/slices/liveQuiz';
import type { RootState } from '@kovani/app/store/store';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, Span } from '@kovani/app/ui-components/primitives/texts';
import { getRemainingTimeForCurrentSection } from '@kovani/app/utils/serverTime';

const actions = { ...liveActions, getCurrentEpoch };

/**
 * The poll can be undefined until one has been stored, which is why the title, the count, the
 * faces and the start time have fallbacks further down.
 */
const mapState = (state: RootState, { navigation }: ScreenProps) => ({
  poll: selectScreenPoll(state, readVisit(navigation).quizUid),
  timeDiffServer: selectTimeDiffServer(state),
});

type Props = ConnectedProps<typeof mapState, typeof actions>;

interface State extends LiveSectionState {
  /**
   * Absent until the sheet is first opened, then false after it is closed; both keep it unmounted.
   */
  readonly showContestBS?: boolean;
}

const BLANK_TILES = 8;

/** The lobby of a contest, until its start on the server's clock. */
class ContestWaitingScreen extends LiveSectionScreen<Props, State> {
  override state: State = {};
  protected override readonly confirmsExit = false;

  protected override onScreenMount() {
    // Nothing rendered here opens the sheet, so its opener is put into the route's parameters,
    // where code that has only the route can call it.
    this.props.navigation.setParams({ openContestBS: () => this.setState({ showContestBS: true }) });
    // An offset of 0 counts as not yet known. Polling first would compute the delay in #awaitStart
    // without the server's clock.
    if (this.props.timeDiffServer !== 0) this.#keepPolling();
    else this.whenResolved(this.props.getCurrentEpoch(), () => this.#keepPolling());
  }

  /**
   * An arrow field, so that it keeps its `this` when the follower is handed the bare function.
   */
  readonly #onPoll = (poll: ScreenPollResult) => {
    if (poll.currentSection.section === Screens.POLL) this.#awaitStart(poll);
    else this.gotoNextSection(poll.currentSection);
  };

  #keepPolling() {
    this.follower.keepPolling(this.#onPoll);
  }

  /** The server says whether the contest has begun. From the start time on, it is asked every second. */
  readonly #timeRemainingZeroCallback = () => this.follower.poll((poll) => poll && this.#onPoll(poll));

  /** Every poll updates the start time, because it can be rescheduled. */
  #awaitStart({ startTime }: ScreenPollResult) {
    const delay = getRemainingTimeForCurrentSection(startTime, this.props.timeDiffServer);
    // A start time that has passed sets no timer. With a delay of 0, each answer that still said
    // POLL would at once cause the next request.
    if (delay > 0) this.follower.schedule(delay, this.#timeRemainingZeroCallback);
  }

  /**
   * True means that the lobby is still the right screen, and polling is then started again with
   * the usual handler. For another section it returns false and changes nothing.
   */
  protected override onResynced({ currentSection }: ScreenPollResult) {
    const isWaiting = currentSection.section === Screens.POLL;
    if (isWaiting) this.#keepPolling();
    return isWaiting;
  }

  protected override gotoNextSection(section: QuizSection) {
    const { poll } = this.props;
    // The lobby's own section is no reason to leave, so the screen is not replaced by itself.
    if (section.section === Screens.POLL) return;
    // No round has been played yet, so the score handed on is 0. The learner count may be
    // undefined if no poll was stored.
    super.gotoNextSection(section, {
      quizTitle: poll?.title ?? '',
      learnersCount: poll?.numberOfLearnersJoined,
      roundScore: 0,
    });
  }

  protected override renderLive() {
    const { poll, timeDiffServer } = this.props;
    const count = poll?.numberOfLearnersJoined;
    // The pill gets the same callback as the timer in #awaitStart, so both ways of noticing the
    // start end in one poll and one handler. An unknown count leaves the heading blank, while a
    // count of 0 reads "0 live".
    return (
      <ScreenWrapper>
        <QuizGradientBackground />
        <KvView style={styles.middle}>
          <H1 text={count === undefined ? '' : `${count} live`} style={styles.count} />
          <Span text="More learners joining in" style={styles.note} />
          <JoineeProfileList
            learnersInfo={poll?.learnerInfo ?? []}
            blanks={BLANK_TILES}
            style={styles.strip}
          />
        </KvView>
        <ContestCountdownPill
          startTime={poll?.startTime ?? 0}
          timeDiffServer={timeDiffServer}
          timeRemainingZeroCallback={this.#timeRemainingZeroCallback}
          style={styles.pill}
        />
        {this.state.showContestBS && (
          <ContestDetailsBottomSheet
            uid={this.visit.contestUid ?? ''}
            onClose={() => this.setState({ showContestBS: false })}
          />
        )}
      </ScreenWrapper>
    );
  }
}

const styles = {
  middle: { flex: 1, justifyContent: 'center', padding: T.SPACING_SMALL },
  count: { ...ON_BLUE, ...textSize(T.fontSize20), textAlign: 'center' },
  note: { ...ON_BLUE, ...textSize(T.fontSize12), textAlign: 'center' },
  strip: { marginTop: T.SPACING_MEDIUM },
  pill: { marginBottom: T.SPACING_MEDIUM },
} as const;

export default connectScreen('ContestWaitingScreen', mapState, actions, ContestWaitingScreen);
