/*
 * Shows the marks of a scholarship test together with the scholarship outcome. Mounting loads the
 * quiz and, separately, finds out whether it was taken live; once the quiz is there, a poll asks
 * for the scholarship result and puts each outcome into the state. Rendering waits for both the
 * quiz and the live check, then passes the offer and any notice to the shared results body.
 * Leaving the screen disposes of the poll and refreshes the host's feed if that is still due.
 */
import { eventReporter } from '@kovani/app/analytics/handleEvent';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { SEGMENT_PROPERTY_KEYS as KEYS } from '@kovani/app/analytics/propertyKeys';
import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { clearDstFailed, getInstantDstResult, selectShouldStopDstPoll } from '@kovani/app/store/slices/quiz';
import type { RootState } from '@kovani/app/store/store';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { Notice } from '@kovani/app/ui-components/status/Notice';
import { activity } from '@kovani/platform/host';
import { readFlag } from '@kovani/platform/read';
import { AttemptsSheet } from '../AttemptsSheet';
import { ResultsBody } from '../analysis/ResultsBody';
import {
  loadResultsQuiz,
  reportSource,
  resultsActions,
  selectResults,
  sendQuizReportViewedEvent,
  shouldLockTestResult,
  showAttempt,
  wasQuizTakenLive,
} from '../analysis/resultsData';
import { NoAttempts } from '../notices';
import { DST_RESULT_PENDING, DST_TAKING_LONGER, type PollOutcome, ScholarshipPoll } from './ScholarshipPoll';
import { DstScholarShipCard, DstTakingLongerCard, ScholarshipResultCard } from './scholarshipCards';
import { sendDstCardViewedEvent, sendGetScholarshipEvent, sendReattemptTestEvent } from './scholarshipEvents';

const SCREEN = 'ScholarshipTestResultScreen';

const readParams = paramsReader('ScholarshipTestResultScreen', { isTestFinished: readFlag });
const actions = { ...resultsActions, clearDstFailed, getInstantDstResult };
const mapState = (state: RootState, props: ScreenProps) => ({
  ...selectResults(state, props),
  shouldStopDstPoll: selectShouldStopDstPoll(state),
});

interface State extends BaseScreenState {
  readonly showAttemptBottomSheet?: boolean;
  /**
   * Undefined until the check has finished, which is different from false: the page keeps its
   * loading notice as long as it is unknown.
   */
  readonly wasTakenLive?: boolean;
  /**
   * Unset until the poll first reports, which the result block shows as fetching.
   */
  readonly outcome?: PollOutcome;
  /**
   * Set when the offer's timer runs out, and not reset while the screen is mounted.
   */
  readonly hideDstBlock?: boolean;
}

/** The marks of a scholarship test, below the scholarship that they earned. */
class ScholarshipTestResultScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  override state: State = {};
  readonly handleEvent = eventReporter(this, SCREEN);
  #poll?: ScholarshipPoll;
  /**
   * True only if the route says that the test was just finished. The first refresh clears it, so
   * the feed is refreshed at most once per visit.
   */
  #isFeedStale = readParams(this.props.navigation).isTestFinished;

  protected override onScreenMount() {
    const { navigation, quizId } = this.props;
    // Runs before #load, so the failure state is cleared before a poll can start.
    this.props.clearDstFailed();
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.NEW_TEST_RESULTS_SCREEN_LOAD);
    // Puts a callback into the route params, through which code outside this class can open the
    // attempts sheet.
    navigation.setParams({ onAttempPress: () => this.setState({ showAttemptBottomSheet: true }) });
    this.props.getZelraTestFeedbackOptions(quizId);
    this.#load();
    this.whenResolved(wasQuizTakenLive(quizId), (wasTakenLive) => this.setState({ wasTakenLive }));
  }

  protected override onScreenUnmount() {
    this.props.clearDstFailed();
    this.#poll?.dispose();
    this.#refreshFeed();
  }

  /**
   * An arrow property, because it is also handed to the failure view as the retry action and must
   * keep its this.
   */
  readonly #load = () => {
    const { props } = this;
    // A quiz that is already in the props is used without a request.
    this.load(
      () => (props.quiz ? Promise.resolve(props.quiz) : loadResultsQuiz(props)),
      (quiz) => {
        this.#startPoll(quiz);
        // The view event is sent only if the params give a source for the visit.
        if (reportSource(props.navigation))
          sendQuizReportViewedEvent(props.navigation, quiz, { testEligibilityType: KEYS.SCHOLARSHIP_TEST });
        showAttempt(props.navigation, quiz);
      },
    );
  };

  #startPoll({ goalUid }: Quiz) {
    // The ??= keeps a single poll even if #load succeeds more than once. The callbacks read
    // this.props when they are called, so shouldStop sees the current value and not the one from
    // the start. A response without data counts as not final, and the poll goes on.
    this.#poll ??= new ScholarshipPoll({
      request: async () => (await this.props.getInstantDstResult(goalUid))?.data,
      shouldStop: () => this.props.shouldStopDstPoll,
      onOutcome: (outcome) => this.setState({ outcome }),
      onEnd: () => this.#refreshFeed(),
    });
  }

  /**
   * Called when the poll ends and again on unmount, whichever comes first doing the work. A
   * pending outcome does not call onEnd, so in that case the refresh waits for the unmount. Hosts
   * without this method are skipped.
   */
  #refreshFeed() {
    if (this.#isFeedStale) activity.refreshPreSubFeed?.();
    this.#isFeedStale = false;
  }

  readonly #onOfferViewed = () => this.props.quiz && sendDstCardViewedEvent(this.props.quiz);

  #renderDstResultBlock(quiz: Quiz) {
    const { navigation, user } = this.props;
    const { outcome, hideDstBlock } = this.state;
    if (!outcome) return FETCHING;
    // The result may be undefined here; spreading it then simply adds no props.
    if (outcome.status === DST_TAKING_LONGER) return <DstTakingLongerCard {...outcome.result} />;
    const { result } = outcome;
    // A pending outcome carries no result, so nothing shows above the marks and renderScreen adds
    // a card below them instead.
    if (!result || hideDstBlock) return null;
    return (
      <DstScholarShipCard
        result={result}
        viewEvent={this.#onOfferViewed}
        reattemptEvent={() => sendReattemptTestEvent(quiz)}
        onTimerEnd={() => this.setState({ hideDstBlock: true })}
        onClick={() => {
          sendGetScholarshipEvent(quiz, user);
          navigationHelper.gotoZelraSubscriptionPricing(
            navigation,
            quiz.goalUid,
            {},
            { referral_code: result.code },
          );
        }}
      />
    );
  }

  /**
   * The order of the checks matters. Failure comes first, as it may leave no quiz, and a missing
   * session means "no attempts" only once loading is done. The lock needs to know whether the test
   * was taken live, so the body is not drawn before that.
   */
  protected override renderScreen() {
    const { navigation, quiz, sessionUid } = this.props;
    const { outcome, wasTakenLive } = this.state;
    if (this.status === 'failed') return this.getFailureView(this.#load);
    if (this.status === 'loaded' && !sessionUid) return <NoAttempts />;
    if (!quiz || this.status === 'loading' || wasTakenLive === undefined)
      return <ScreenWrapper>{FETCHING}</ScreenWrapper>;
    return (
      <>
        <ScreenWrapper>
          <ResultsBody
            screen={this.props}
            quiz={quiz}
            isLocked={shouldLockTestResult(this.props, wasTakenLive)}
            scholarship={{
              above: this.#renderDstResultBlock(quiz),
              below: outcome?.status === DST_RESULT_PENDING && <ScholarshipResultCard resultTime="soon" />,
            }}
            handleEvent={this.handleEvent}
          />
        </ScreenWrapper>
        {this.state.showAttemptBottomSheet && (
          <AttemptsSheet
            navigation={navigation}
            quiz={quiz}
            sessionUid={sessionUid}
            onClose={() => this.setState({ showAttemptBottomSheet: false })}
          />
        )}
      </>
    );
  }
}

/**
 * Declared after the class but read only while rendering, when the module has been evaluated.
 */
const FETCHING = <Notice picture="gift" title="Fetching your result" subTitle="Please wait a moment" />;

export default connectScreen(SCREEN, mapState, actions, ScholarshipTestResultScreen);
