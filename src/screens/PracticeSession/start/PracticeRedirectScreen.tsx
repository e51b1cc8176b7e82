/*
 * Base for screens that run a chain of requests behind a loader and end in a practice. On mount it
 * takes the goal's details from the props or requests them, then passes them to launch, which the
 * subclass supplies. From there the subclass continues with step for a request that can be
 * retried, enterSession for a session with a countdown, or handOver for a practice of the host.
 * The failure view repeats whichever step was stored last.
 */
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { openHostPractice } from '@kovani/app/components/practice/launchPractice';
import type { HostLaunch } from '@kovani/app/models/practice/practiceLaunch';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import type { ConnectedProps } from '@kovani/app/screen-frame/connectScreen';
import { HeaderIcon } from '@kovani/app/screen-frame/headers/HeaderIcon';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { KvView } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { FailureView } from '@kovani/app/ui-components/status/FailureView';
import { readText } from '@kovani/platform/read';
import { COUNTDOWN_TIME, Countdown } from '../Countdown';
import type { PracticeGoal } from '../practiceGoal';
import type { startActions } from './startInApp';

/**
 * Lets through a # with 3 to 8 hex digits, such as "#1aF"; anything else, such as "red", becomes
 * undefined and the countdown falls back to the theme's success colour.
 */
const readParams = paramsReader(
  ['PracticeSessionNewRedirectionScreen', 'PracticeSessionDeeplinkRedirectionScreen'],
  {
    // It can come from a link.
    topology_color: (value: unknown) => /^#[\da-f]{3,8}$/i.exec(readText(value))?.[0],
  },
);

interface State extends BaseScreenState {
  readonly isCountingDown?: boolean;
}

/** Starts a practice, which replaces this screen. A failed step can be retried without repeating earlier ones. */
export abstract class PracticeRedirectScreen<
  Props extends ConnectedProps<() => PracticeGoal, typeof startActions>,
> extends BaseScreen<Props, State> {
  override state: State = {};
  /**
   * Does nothing until the first step replaces it. The failure view reads it at the moment of the
   * press, so it gets the latest step.
   */
  #retry = () => {};

  protected abstract launch(goal: { readonly isGtpGoal: boolean }): void;

  protected override onScreenMount() {
    const { goalUid, goalDetails } = this.props;
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.PRACTICE_REDIRECTION_SCREEN_LOAD);
    this.props.setcurrentPracticeSessionGoalId(goalUid);
    if (goalDetails) this.launch(goalDetails);
    else
      this.step(
        () => this.props.findTopologyNode(goalUid),
        (goal) => this.launch(goal),
      );
  }

  /**
   * Takes a function rather than a promise, since a retry has to send the request anew. When next
   * starts a step of its own, that one takes over #retry: once the goal has been found and launch
   * has begun another step, a retry repeats just the later request.
   */
  protected step<Response>(send: () => Promise<Response | undefined>, next: (response: Response) => void) {
    this.#retry = () => this.load(send, next);
    this.#retry();
  }

  protected handOver(launch: HostLaunch) {
    this.goBack();
    openHostPractice(launch);
  }

  /** Loads a session's first question and counts down to it. */
  protected enterSession(sessionUid: string, openQuestions: () => void) {
    this.step(
      () => this.props.getNextQuestion(sessionUid),
      () => {
        this.setState({ isCountingDown: true });
        // The question has been loaded before the wait begins, so the countdown doesn't hide a
        // pending request. The wait uses the constant exported beside Countdown to keep the two in
        // step.
        this.after(COUNTDOWN_TIME, openQuestions);
      },
    );
  }

  protected override renderScreen() {
    const { navigation, theme } = this.props;
    // Checked before the status, so the countdown takes precedence over the loader and the failure
    // view.
    if (this.state.isCountingDown)
      return <Countdown color={readParams(navigation).topology_color ?? theme.colors.success} />;
    // Every status but a failure shows the loader, which also covers the time before the first
    // request.
    if (this.status !== 'failed') return this.getLoader(true);
    return (
      <ScreenWrapper hideToolbar>
        <KvView style={BACK}>
          <HeaderIcon iconName="arrow-back" onPress={this._goBack} />
        </KvView>
        <FailureView onRetry={() => this.#retry()} />
      </ScreenWrapper>
    );
  }
}

/**
 * Can stand below the class because it is read when the screen renders, after the module has been
 * evaluated.
 */
const BACK = { alignSelf: 'flex-start' } as const;
