/*
 * Shows whether the last answer was right, then reveals the solution and a button onward in timed
 * steps. On mount the verdict picks a vibration and a starting delay, and two timers set the state
 * flags that let the render draw first the title with the solution card, then the button. Pressing
 * the button opens the next question if the props hold one, and otherwise asks for the practice to
 * be finished. The progress of that request decides both whether another may start and whether
 * going back is allowed.
 */
import { eventReporter, handleEvent } from '@kovani/app/analytics/handleEvent';
import { announcePractice } from '@kovani/app/components/practice/launchPractice';
import { isSelectionCorrect } from '@kovani/app/models/practice/session';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { Entrance } from '@kovani/app/ui-components/layout/Entrance';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { ANIMATIONS } from '@kovani/app/ui-components/pictures/animations';
import { KvScrollView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { HeadingAppbar } from '@kovani/app/ui-components/primitives/texts';
import { AnswerAnimation } from '@kovani/app/ui-components/status/AnswerAnimation';
import { Beginning } from '@kovani/platform/ui/Beginning';
import { type ComponentRef, createRef } from 'react';
import { Vibration } from 'react-native';
import { PracticeSolutionCard } from './PracticeSolutionCard';
import { finishPractice, keepPractice, readFlow, selectRun } from './practiceRun';
import { BUTTON_ROW } from './questionSheets';

const SCREEN = 'PracticeQuestionResponse';

/**
 * Keyed by the result of #verdict, which also picks the animation. On Android a vibration pattern
 * alternates pauses and pulses in milliseconds, so a correct answer waits 100 and buzzes for 200,
 * while a wrong one gives two pulses of 100 with 50 between them. The delay counts from mounting
 * to the title: 1500 for a correct answer, 600 for a wrong one.
 */
const VERDICTS = {
  correct: {
    title: 'Correct answer',
    vibration: [100, 200],
    delay: 1500,
    duration: 2100,
    ground: T.COLOR_QUESTION_RESPONSE_CORRECT_BACKGROUND,
  },
  wrong: {
    title: 'Incorrect answer',
    vibration: [100, 100, 50, 100],
    delay: 600,
    duration: 0,
    ground: T.COLOR_QUESTION_RESPONSE_INCORRECT_BACKGROUND,
  },
};

/** The title, a pause and the solution take one step each. */
const STEP = 500;

const actions = { handleEvent, finishPractice };

interface State extends BaseScreenState {
  readonly showSolution?: boolean;
  readonly showBottomButtons?: boolean;
  /**
   * Unset until the last button press. A failed request unlocks goBack and also lets the button
   * send again, because only 'sending' blocks #finish.
   */
  readonly finish?: 'sending' | 'failed';
}

/** The verdict on the last answer, with its solution. */
class PracticeQuestionResponse extends BaseScreen<ConnectedProps<typeof selectRun, typeof actions>, State> {
  protected override readonly offlineView = false;
  override state: State = {};
  readonly handleEvent = eventReporter(this, SCREEN);
  /**
   * Read once, when the instance is created, so the verdict and the next step go by the same flow
   * for as long as the screen lives.
   */
  readonly #flow = readFlow(this.props.navigation);
  readonly #scroll = createRef<ComponentRef<typeof KvScrollView>>();

  /**
   * In a session the result stored on the question decides; outside one, the selection is checked
   * here against the question. A missing question or an unset result counts as wrong, so the value
   * is always a valid key of VERDICTS.
   */
  get #verdict() {
    const { lastQuestion, lastSelection } = this.props;
    const isCorrect = this.#flow.isSession
      ? lastQuestion?.isCorrectAnswer
      : lastQuestion && isSelectionCorrect(lastQuestion, lastSelection);
    return isCorrect ? 'correct' : 'wrong';
  }

  protected override onScreenMount() {
    const { navigation, lastQuestion } = this.props;
    // Calls the base method directly, since the override below does nothing until finishing has
    // failed and would leave the user on the loader.
    if (!lastQuestion) return super.goBack();
    // The uid is captured at mount while the props are read at each call, so the test turns false
    // once a different question has become the last one.
    this.addSubscriptions(keepPractice(navigation, () => this.props.lastQuestion?.uid === lastQuestion.uid));
    const { vibration, delay } = VERDICTS[this.#verdict];
    Vibration.vibrate(vibration);
    this.after(delay, () => this.setState({ showSolution: true }));
    // The button comes three steps after the title and one step after the card starts to enter.
    // That is 1500 + 1500 = 3000 ms for a correct answer and 600 + 1500 = 2100 ms for a wrong one.
    this.after(delay + 3 * STEP, () => this.setState({ showBottomButtons: true }));
  }

  /** Only the button leaves the screen, unless the server can't be reached to finish. */
  protected override goBack() {
    // Before finishing is tried, and while the request is running, a back action is simply
    // swallowed.
    if (this.state.finish !== 'failed') return;
    announcePractice();
    super.goBack();
  }

  /**
   * The solution card calls this just before it switches tabs, so the wait gives the question time
   * to be drawn before the scroll. The optional call covers a scroll view that is no longer
   * mounted.
   */
  readonly #scrollToQuestion = () =>
    this.after(100, () => this.#scroll.current?.scrollTo({ y: 250, animated: true }));

  /**
   * Here question is the upcoming one and lastQuestion the one just answered, so no question means
   * that the practice is over. Both routes forward ask for a replacement, one through the replace
   * option and the other through its second argument.
   */
  readonly #next = () => {
    const { navigation, question } = this.props;
    if (!question) this.#finish();
    else if (this.#flow.isSession)
      navigationHelper.gotoPracticeQuestionScreen(navigation, { ...this.#flow, replace: true });
    else navigationHelper.gotoGtpFreePracticeQuestionScreen(navigation, true);
  };

  /**
   * Repeated presses are ignored while a request is running. On success the state stays at
   * 'sending', so the loader remains and the button can't send a second time. A false result
   * switches to 'failed', from which the user can press again or go back.
   */
  #finish() {
    if (this.state.finish === 'sending') return;
    this.setState({ finish: 'sending' });
    this.whenResolved(this.props.finishPractice(this.props.navigation), (isDone) => {
      if (!isDone) this.setState({ finish: 'failed' });
    });
  }

  protected override renderScreen() {
    const { lastQuestion, lastSelection, question, language, theme } = this.props;
    if (!lastQuestion) return this.getLoader(true);
    // Both flags start out undefined, so the first render holds just the animation on the coloured
    // ground.
    const { showSolution, showBottomButtons, finish } = this.state;
    const verdict = this.#verdict;
    const { title, duration, ground } = VERDICTS[verdict];
    // The dark theme drops the verdict's ground for its normal background; the title colour and
    // the animation still tell the two results apart.
    const backgroundColor = theme.dark ? theme.colors.bg : ground;
    const color = verdict === 'correct' ? theme.colors.success : theme.colors.error;
    return (
      <ScreenWrapper hideToolbar statusBarColor={backgroundColor} style={{ backgroundColor }}>
        <KvScrollView
          ref={this.#scroll}
          showsVerticalScrollIndicator={false}
          contentContainerStyle={styles.content}
        >
          <AnswerAnimation
            source={ANIMATIONS[verdict]}
            name={verdict}
            duration={duration}
            style={styles.animation}
          />
          {showSolution && (
            <>
              <Entrance rise={T.SPACING_SMALL}>
                <Beginning label={title} of={verdict}>
                  <HeadingAppbar
                    isTitle={false}
                    text={title}
                    style={[styles.title, { color }]}
                    testId="practice_question_response_title"
                  />
                </Beginning>
              </Entrance>
              <Entrance delay={2 * STEP} rise={60} style={styles.card}>
                <PracticeSolutionCard
                  question={lastQuestion}
                  selection={lastSelection}
                  isCorrect={verdict === 'correct'}
                  language={language}
                  onQuestionTab={this.#scrollToQuestion}
                />
              </Entrance>
            </>
          )}
        </KvScrollView>
        {showBottomButtons && (
          <Entrance>
            <ButtonRow style={BUTTON_ROW}>
              <Button
                type="hollow"
                size="fullWidth"
                label={question ? 'Next question' : 'Finish practice'}
                showLoader={finish === 'sending'}
                style={{ backgroundColor: theme.colors.cardBg }}
                onPress={this.#next}
                uiKey="next_question_button"
                eventData="-"
                eventRedirection={this.handleEvent}
                testId="practice_question_response_next_question_button"
              />
            </ButtonRow>
          </Entrance>
        )}
        {this.renderFAB()}
      </ScreenWrapper>
    );
  }
}

const styles = {
  content: { padding: T.SPACING_SMALL, paddingTop: T.SPACING_XLARGE },
  animation: { alignSelf: 'center', width: T.SCREEN_WIDTH / 2, height: T.SCREEN_WIDTH / 2 },
  title: { textAlign: 'center' },
  card: { marginTop: T.SPACING_XLARGE },
} as const;

export default connectScreen(SCREEN, selectRun, actions, PracticeQuestionResponse);
