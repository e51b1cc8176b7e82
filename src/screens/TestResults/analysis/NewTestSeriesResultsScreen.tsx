/*
 * Loads one attempt at a test and shows its results, with a floating button for an AI analysis and
 * a sheet for choosing among attempts. Mounting starts several independent jobs: the quiz load,
 * the check whether the quiz was taken live, and the check whether to ask for a review.
 * renderScreen holds the results back until the quiz and the live answer are both there, since the
 * live answer helps decide whether the result is locked. ResultsBody gets this screen's props
 * whole and draws the rest.
 */
import { eventReporter } from '@kovani/app/analytics/handleEvent';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import type { TestReport } from '@kovani/app/models/quiz/testReport';
import { openInHost } from '@kovani/app/navigation/operations/opens';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { findTopologyNode, selectTopologyNode } from '@kovani/app/store/slices/topology';
import type { RootState } from '@kovani/app/store/store';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvTouchable,
  THEME_CONSTANTS as T,
  themedSheets,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';
import { AttemptsSheet, startOf } from '../AttemptsSheet';
import { hasCachedAttempt } from '../attemptData';
import { NoAttempts } from '../notices';
import { REVIEW_DELAY_MS, shouldAskForReview, triggerGoogleInAppReviewFlow } from './inAppReview';
import { ResultsBody } from './ResultsBody';
import {
  loadResultsQuiz,
  resultsActions,
  selectResults,
  sendQuizReportViewedEvent,
  shouldLockTestResult,
  showAttempt,
  wasQuizTakenLive,
} from './resultsData';

const SCREEN = 'NewTestSeriesResultsScreen';

const actions = { ...resultsActions, findTopologyNode };

function mapState(state: RootState, props: ScreenProps) {
  const results = selectResults(state, props);
  // isGtpGoal comes from the topology node of the quiz's goal, which #load requests once the quiz
  // is known. Until the store has that node it is undefined, and ResultsBody then takes it as
  // false.
  return {
    ...results,
    currentGoal: selectPageGoal(state, props.navigation),
    isGtpGoal: selectTopologyNode(state, results.quiz?.goalUid ?? '')?.isGtpGoal,
  };
}

/**
 * wasTakenLive has three states: undefined means the answer isn't known yet and keeps the loader
 * up, while true and false are both final answers.
 */
interface State extends BaseScreenState {
  readonly showAttemptBottomSheet?: boolean;
  readonly wasTakenLive?: boolean;
}

/** The result of one attempt: marks, standing and analysis. */
class NewTestSeriesResultsScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  override state: State = {};
  readonly handleEvent = eventReporter(this, SCREEN);

  protected override onScreenMount() {
    const { navigation, quizId, currentGoal, user } = this.props;
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.NEW_TEST_RESULTS_SCREEN_LOAD);
    // The callback is placed in the navigation parameters so that code outside this component can
    // open the attempts sheet, whose visibility is kept in this component's state.
    navigation.setParams({ onAttempPress: () => this.setState({ showAttemptBottomSheet: true }) });
    this.props.getZelraTestFeedbackOptions(quizId);
    this.#load();
    this.whenResolved(wasQuizTakenLive(quizId), (wasTakenLive) => this.setState({ wasTakenLive }));
    this.whenResolved(shouldAskForReview(), (isDeserved) => {
      // The learner gets a moment with the result before being asked. The goal and user are those
      // read at mount, so a later change of props doesn't reach this call.
      if (isDeserved) this.after(REVIEW_DELAY_MS, () => triggerGoogleInAppReviewFlow(currentGoal, user));
    });
  }

  /**
   * An arrow property keeps its `this` when passed around, as renderScreen does by handing it to
   * the failure view for a retry. Both callbacks share the props read at the start of the run, and
   * a retry reads them afresh.
   */
  readonly #load = () => {
    const { props } = this;
    this.load(
      () => loadResultsQuiz(props),
      (quiz) => {
        // These steps need the loaded quiz, so they run in the success callback. A quiz without a
        // goal skips the topology lookup, which would have nothing to look up.
        if (quiz.goalUid) props.findTopologyNode(quiz.goalUid);
        sendQuizReportViewedEvent(props.navigation, quiz);
        showAttempt(props.navigation, quiz);
      },
    );
  };

  /**
   * The host call takes its values by position, so their order must be kept. A missing collection
   * name, uid or start time is sent as an empty string instead of undefined.
   */
  #onFabPress(quiz: Quiz, report: TestReport) {
    const { name = '', uid = '' } = quiz.collection;
    const started = startOf(quiz, this.props.sessionUid) ?? '';
    openInHost('gotoKovaTestAnalysis', name, uid, quiz.uid, quiz.title, started, report.userDetails);
  }

  /**
   * Without a session there is no attempt to report on, so the notice replaces the whole body, the
   * floating button included. The button also needs both the AI mentor setting and a report, as it
   * sends the report's user details.
   */
  #renderResults(quiz: Quiz) {
    const { report, sessionUid, isGtpGoal, auth, theme } = this.props;
    if (!sessionUid) return <NoAttempts />;
    return (
      <ScreenWrapper>
        <ResultsBody
          screen={this.props}
          quiz={quiz}
          isGtpGoal={isGtpGoal}
          isLocked={shouldLockTestResult(this.props, this.state.wasTakenLive)}
          handleEvent={this.handleEvent}
        />
        {auth.isAiMentorEnabled && report ? (
          <KvTouchable
            activeOpacity={0.8}
            style={sheets(theme).assistant}
            onPress={() => this.#onFabPress(quiz, report)}
          >
            <Icon name="auto-awesome" size="mid_save" color="white" />
            <P bold color="white" text="Analyse with Kova" numberOfLines={1} />
          </KvTouchable>
        ) : null}
      </ScreenWrapper>
    );
  }

  protected override renderScreen() {
    const { navigation, quiz, sessionUid } = this.props;
    const { wasTakenLive, showAttemptBottomSheet } = this.state;
    // Failure is tested first, so a failed load shows the retry view even when an attempt is
    // cached.
    if (this.status === 'failed') return this.getFailureView(this.#load);
    // A cached attempt can be shown while the load is still running, so returning to a seen result
    // doesn't have to wait for the status to become loaded.
    const isReady = this.status === 'loaded' || hasCachedAttempt(navigation, quiz);
    // The comparison is with undefined, not a falsy test: a quiz that wasn't taken live gives
    // false and must still get through.
    if (!quiz || !isReady || wasTakenLive === undefined) return this.getLoader();
    return (
      <>
        {this.#renderResults(quiz)}
        {showAttemptBottomSheet && (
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
 * Absolute positioning takes the button out of the layout, so it floats over the scrolling results
 * in the bottom right corner.
 */
const sheets = themedSheets((colors) => ({
  assistant: {
    position: 'absolute',
    right: T.SPACING_SMALL,
    bottom: T.SPACING_SMALL,
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_TINY,
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_XSMALL,
    borderRadius: T.BORDER_RADIUS_ROUND,
    backgroundColor: colors.bluepurple,
  },
}));

export default connectScreen(SCREEN, mapState, actions, NewTestSeriesResultsScreen);
