/*
 * Runs the first-week test: shows one question at a time, collects the answers in the screen's
 * state and counts down to a deadline. Changes of answer or slide are written to storage, so a
 * test that was interrupted goes on with its answers, its slide and the time that is left. The
 * last Submit, the overview sheet and the end of the countdown all lead to `#finish`, which clears
 * the stored test, hands the answers to the store and opens the results.
 */
import { EVENT_TEST_FINISH, TestResultsLPSS } from '@kovani/app/analytics/catalogues/testAnalytics';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { InstructionsSheet } from '@kovani/app/components/questions/InstructionsSheet';
import { positionText } from '@kovani/app/components/questions/positionText';
import { TestFrame } from '@kovani/app/components/questions/TestFrame';
import { TestOverviewSheet } from '@kovani/app/components/questions/TestOverviewSheet';
import { TestQuestionCard } from '@kovani/app/components/questions/TestQuestionCard';
import type { AnswerRecord, Answers } from '@kovani/app/models/quiz/QuizQuestion';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { raiseError } from '@kovani/app/store/slices/error';
import {
  onboardingUserForD7Feature,
  submitAttemptedAnswersForD7Feature,
} from '@kovani/app/store/slices/quiz';
import { CountdownTimerText } from '@kovani/app/ui-components/composite/CountdownTimerText';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { pickLanguage } from '@kovani/app/utils/pickLanguage';
import { onSleep } from '@kovani/platform/device/onSleep';
import { steadyNow } from '@kovani/platform/device/steadyNow';
import { readOptionalNumber } from '@kovani/platform/read';
import { mapState, sendFirstWeekEvent } from './firstWeek';
import { NoTest } from './NoTest';
import { forgetTest, keepTest, restoreTest } from './runningTest';

const DEFAULT_MINUTES = 10;
/**
 * One shared empty set, as this test offers no marking of questions. The overview sheet still
 * needs a value for it.
 */
const NO_MARKS: ReadonlySet<string> = new Set();

const readParams = paramsReader('D7TestSeriesQA', { timer: readOptionalNumber });
const actions = { raiseError, onboardingUserForD7Feature, submitAttemptedAnswersForD7Feature };

interface State extends BaseScreenState {
  readonly slideIndex: number;
  /**
   * Keyed by question uid, so a question has at most one answer here.
   */
  readonly submittedAnswers: Answers;
  /**
   * A single field for the three sheets, so that no two can be open together; undefined means
   * none.
   */
  readonly sheet?: 'overview' | 'review' | 'instructions';
  /** Until the learner moves on. */
  readonly showFeatureGuideIntroModal: boolean;
  /** On the clock of `steadyNow`. */
  readonly deadline: number;
}

/** The first-week test's questions. The answers stay on the phone. */
class D7FeatureTestSeriesQAScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  /**
   * The deadline set here is for a fresh start, and `#restore` replaces it when a stored test is
   * found. A duration that is missing or 0 falls back to 10 minutes, which puts the deadline
   * 600,000 ms ahead.
   */
  override state: State = {
    slideIndex: 0,
    submittedAnswers: {},
    showFeatureGuideIntroModal: true,
    deadline: steadyNow() + 60_000 * (this.props.test?.durationMinutes || DEFAULT_MINUTES),
  };
  protected override readonly offlineView = false;
  /**
   * Set once by `#finish` and not reset. It isn't in the state because nothing on the screen
   * depends on it and it must take effect at once.
   */
  #isFinished = false;

  get #questions() {
    return this.props.test?.questions ?? [];
  }

  /**
   * The deadline lies on a clock that stands still while the phone sleeps, so sleep has to be
   * taken off by hand: after two minutes asleep, the deadline moves two minutes earlier.
   */
  protected override onScreenMount() {
    const { navigation } = this.props;
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.TEST_SERIES_QA_SCREEN_LOAD, {
      networkResponseTimer: readParams(navigation).timer,
    });
    navigation.setBusy(this.#questions.length > 0);
    this.#restore();
    // No server keeps this test's time.
    this.addSubscriptions(
      onSleep((slept) => this.setState(({ deadline }) => ({ deadline: deadline - slept }))),
    );
  }

  /**
   * Reading the storage takes time, and the learner can already use the first question meanwhile.
   * That is why the result is merged into the state and doesn't simply replace it.
   */
  #restore() {
    this.whenResolved(restoreTest(this.props.goal?.uid ?? ''), (test) => {
      if (!test) return;
      const restored = Object.fromEntries(test.answers.map((answer) => [answer.question_uid, answer]));
      // Answers given during the read are spread last and win over stored ones. The slide is
      // capped in case the test now has fewer questions: a stored index of 7 in a test of 5
      // becomes 4. Taking over the stored deadline keeps a restart from granting the full time
      // again.
      this.setState(({ submittedAnswers }) => ({
        submittedAnswers: { ...restored, ...submittedAnswers },
        slideIndex: Math.min(test.slideIndex, this.#questions.length - 1),
        deadline: test.deadline,
        showFeatureGuideIntroModal: false,
      }));
    });
  }

  override componentDidUpdate(_props: unknown, earlier: State) {
    const { submittedAnswers, slideIndex, deadline } = this.state;
    // Comparing by identity is enough, because `#answer` and `#restore` build a new object for
    // each change. A deadline that moves alone isn't written: `keepTest` stores the moment of the
    // end on the server's clock, not the time remaining.
    const isUnchanged = submittedAnswers === earlier.submittedAnswers && slideIndex === earlier.slideIndex;
    // After `#finish` nothing may be written, or a late update would bring back the test that it
    // has just removed from storage.
    if (isUnchanged || this.#isFinished) return;
    const answers = Object.values(submittedAnswers).filter((answer) => answer !== undefined);
    keepTest(this.props.goal?.uid ?? '', { answers, slideIndex, deadline });
  }

  /**
   * While there are questions, going back opens the review sheet and doesn't leave the test.
   */
  protected override goBack() {
    if (this.#questions.length > 0) this.setState({ sheet: 'review' });
    else super.goBack();
  }

  /**
   * Builds on the latest state and replaces an earlier answer to the same question. An answer
   * without a question uid can't be filed, so it raises an error and changes nothing.
   */
  readonly #answer = (answer: AnswerRecord) => {
    if (!answer.question_uid) this.props.raiseError('Error while submitting answer');
    else
      this.setState(({ submittedAnswers }) => ({
        submittedAnswers: { ...submittedAnswers, [answer.question_uid]: answer },
      }));
  };

  /**
   * Tells whether the current question has an answer record at all. It doesn't look inside,
   * whereas the scoring also checks that something was chosen.
   */
  get #isShownTouched() {
    return this.state.submittedAnswers[this.#questions[this.state.slideIndex]?.uid ?? ''] !== undefined;
  }

  #moveTo(slideIndex: number) {
    const { user, goal } = this.props;
    // Leaving the first question with an answer reports the learner as onboarded for this goal.
    // The check reads the state before the `setState` below changes the slide, and needs both
    // uids.
    if (this.state.slideIndex === 0 && this.#isShownTouched && user?.uid && goal?.uid) {
      this.props.onboardingUserForD7Feature({ userUid: user.uid, goalUid: goal.uid });
    }
    // Any move also closes the open sheet and ends the feature guide.
    this.setState({ slideIndex, sheet: undefined, showFeatureGuideIntroModal: false });
  }

  readonly #submit = () => {
    // The remainder wraps the last slide round to the first: with 5 questions, slide 2 leads to 3,
    // and slide 4 leads to 0.
    const next = (this.state.slideIndex + 1) % this.#questions.length;
    // Submit on the last question ends the test just when that question has an answer. Otherwise
    // the learner lands on the first question again, and can finish from the overview sheet.
    const isDone = next === 0 && this.#isShownTouched;
    // A finished test stays on its last slide, so that the first question doesn't flash up before
    // the results. The call is still needed then, for the onboarding report of a test with a
    // single question.
    this.#moveTo(isDone ? this.state.slideIndex : next);
    if (isDone) this.#finish();
  };

  readonly #finish = () => {
    // The countdown can run out just as the learner submits. The flag makes sure that the event
    // and the submission happen once.
    if (this.#isFinished) return;
    this.#isFinished = true;
    forgetTest();
    const { navigation, goal } = this.props;
    const answers = this.state.submittedAnswers;
    this.#closeSheet();
    sendFirstWeekEvent(EVENT_TEST_FINISH, goal, { attemptedQuestions: Object.keys(answers).length });
    // Without a goal the answers aren't submitted, yet the results screen still opens.
    if (goal?.uid) this.props.submitAttemptedAnswersForD7Feature({ goalUid: goal.uid, answers });
    // A comprehension text or an image may lie on top when the time runs out. Those pages are
    // closed first, and the results open once this screen has the focus again.
    navigation.closeAbove();
    this.whenFocused(() =>
      navigationHelper.gotoD7FeatureTestSeriesResultsScreen(navigation, true, TestResultsLPSS.TestEnd),
    );
  };

  readonly #closeSheet = () => this.setState({ sheet: undefined });

  protected override renderScreen() {
    const { navigation, test } = this.props;
    const { slideIndex, submittedAnswers, sheet, showFeatureGuideIntroModal } = this.state;
    const questions = this.#questions;
    // Undefined when the list is empty or the index lies outside it; the next line then shows
    // `NoTest`.
    const question = questions[slideIndex];
    if (!test || !question) return <NoTest onBack={this._goBack} />;
    return (
      <>
        <TestFrame
          questions={questions}
          slideIndex={slideIndex}
          clock={<CountdownTimerText warns deadline={this.state.deadline} onTimerEnds={this.#finish} />}
          onTitlePress={() => this.setState({ sheet: 'overview' })}
          footer={
            <Button
              size="fullWidth"
              label="Submit"
              testId="test_submit_question_button"
              actsOn={slideIndex}
              onPress={this.#submit}
            />
          }
        >
          <TestQuestionCard
            question={question}
            position={positionText(questions, slideIndex)}
            language={pickLanguage(question.content, this.props.language, test.languages[0]?.code)}
            submittedAnswer={submittedAnswers[question.uid]}
            onSubmitAnswer={this.#answer}
            goToComprehensionScreen={(html) => navigationHelper.goToComprehensionScreen(navigation, html)}
            goToImage={(url) =>
              navigationHelper.goToImageScreen(navigation, url, {
                enablePinchToZoom: true,
                isLatexImage: true,
              })
            }
            showMarkQuestionButton={false}
            showReportQuestionButton={false}
            showFeatureGuideIntroModal={showFeatureGuideIntroModal}
          />
        </TestFrame>
        {(sheet === 'overview' || sheet === 'review') && (
          <TestOverviewSheet
            questions={questions}
            sections={[]}
            submittedAnswers={submittedAnswers}
            markedQuestions={NO_MARKS}
            slideIndex={slideIndex}
            isReview={sheet === 'review'}
            deadline={this.state.deadline}
            closeQANav={this.#closeSheet}
            goToQuestion={(uid) => this.#moveTo(questions.findIndex((each) => each.uid === uid))}
            goToInstructions={() => this.setState({ sheet: 'instructions' })}
            finishTest={this.#finish}
          />
        )}
        {sheet === 'instructions' && (
          <InstructionsSheet html={test.instructions} onClose={this.#closeSheet} />
        )}
      </>
    );
  }
}

export default connectScreen('TestSeriesQA', mapState, actions, D7FeatureTestSeriesQAScreen);
