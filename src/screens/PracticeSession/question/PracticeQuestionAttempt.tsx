import { eventReporter, handleEvent } from '@kovani/app/analytics/handleEvent';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { announcePractice } from '@kovani/app/components/practice/launchPractice';
import { showSavedToast } from '@kovani/app/components/questions/SaveIcon';
import { PRACTICE_COLOR } from '@kovani/app/models/practice/level';
import { isSelectionCorrect, type PracticeQuestion } from '@kovani/app/models/practice/session';
import { SINGLE_CHOICE } from '@kovani/app/models/quiz/QuizQuestion';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { HeaderIcon } from '@kovani/app/screen-frame/headers/HeaderIcon';
import {
  getNextQuestion,
  incrementAnswerInfoForFreeGTP,
  moveToNextQuestion,
  submitQuestionResponse,
} from '@kovani/app/store/slices/practiceSet';
import { changeSavedContent, ENTITY_TYPE_QUESTION } from '@kovani/app/store/slices/save';
import { quietly, withReason } from '@kovani/app/store/storeHelpers';
import { isRefusal, withOutcome } from '@kovani/app/store/withOutcome';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvKeyboardAvoidingView,
  KvScrollView,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';
import { FailureLine } from '@kovani/app/ui-components/status/FailureLine';
import { textIn } from '@kovani/app/utils/pickLanguage';
import { steadyNow } from '@kovani/platform/device/steadyNow';
import { showToast } from '@kovani/platform/ui/toast';
import { finishPractice, keepPractice, readFlow, selectRun } from './practiceRun';
import { QuestionBody } from './QuestionBody';
import { BUTTON_ROW, FinishSheet, HintSheet, PRACTICE_BUTTON } from './questionSheets';

const SCREEN = 'PracticeQuestionAttempt';

const actions = {
  handleEvent,
  incrementAnswerInfoForFreeGTP,
  moveToNextQuestion,
  getNextQuestion: (sessionUid: string) => quietly(getNextQuestion(sessionUid)),
  submitQuestionResponse: withOutcome(submitQuestionResponse),
  changeSavedContent,
  finishPractice,
};

interface State extends BaseScreenState {
  /** Option uids in the order tapped, or the typed text. */
  readonly answersSelected: readonly string[];
  readonly sheet?: 'hint' | 'finish';
  readonly sending?: 'answer' | 'finish';
  readonly failed?: 'answer' | 'finish';
  /** Why it failed. */
  readonly failure?: string;
  /** The session was finished on another phone. */
  readonly hasEnded?: boolean;
}

/** One question of a session or of a list of free questions. The verdict screen replaces it. */
class PracticeQuestionAttempt extends BaseScreen<ConnectedProps<typeof selectRun, typeof actions>, State> {
  protected override readonly offlineView = false;
  // The store moves on as soon as the answer counts, a moment before this screen closes.
  readonly #question = this.props.question;
  readonly #answered = this.props.answered;
  readonly #flow = readFlow(this.props.navigation);
  readonly #shownAt = steadyNow();
  #isSaving = false;

  override state: State = { answersSelected: [] };
  readonly handleEvent = eventReporter(this, SCREEN);

  protected override onScreenMount() {
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.PRACTICE_QUESTION_ATTEMPT_SCREEN_LOAD);
    if (this.#flow.isSession) this.props.moveToNextQuestion(this.props.sessionUid);
    const uid = this.#question?.uid;
    if (uid)
      this.addSubscriptions(keepPractice(this.props.navigation, () => this.props.question?.uid === uid));
  }

  protected override goBack() {
    // The card that led here may still offer the practice.
    if (!this.#question || this.state.hasEnded) this.#leave();
    else if (this.state.sending !== 'answer')
      this.setState(({ sheet }) => ({ sheet: sheet ? undefined : 'finish' }));
  }

  readonly #closeSheet = () => this.setState({ sheet: undefined, failed: undefined });

  readonly #openHint = () => {
    this.handleEvent('hint', '-', 'onclick');
    this.setState({ sheet: 'hint' });
  };

  readonly #goToImage = (url: string) =>
    navigationHelper.goToImageScreen(this.props.navigation, url, {
      enablePinchToZoom: true,
      isLatexImage: true,
    });

  readonly #select = (uid: string) =>
    this.setState(({ answersSelected: before, sending }) => {
      if (sending) return null;
      if (this.#question?.type === SINGLE_CHOICE) return { answersSelected: [uid] };
      return {
        answersSelected: before.includes(uid) ? before.filter((other) => other !== uid) : [...before, uid],
      };
    });

  readonly #type = (text: string) => {
    if (!this.state.sending) this.setState({ answersSelected: text.trim() ? [text.trim()] : [] });
  };

  readonly #save = (wasSaved: boolean) => {
    const { goalUid: uid, goalName: name, language } = this.props;
    const question = this.#question;
    if (!question || this.#isSaving) return;
    this.#isSaving = true;
    const content = {
      uid: question.uid,
      entityType: ENTITY_TYPE_QUESTION,
      title: textIn(question.content, language),
    };
    this.whenResolved(this.props.changeSavedContent(content, !wasSaved, { uid, name }), (response) => {
      this.#isSaving = false;
      if (response) showSavedToast(!wasSaved);
    });
  };

  #showVerdict(index: number) {
    const { navigation } = this.props;
    if (this.#flow.isSession) navigationHelper.gotoPracticeQuestionResponseScreen(navigation, this.#flow);
    else navigationHelper.gotoGtpFreePracticeQuestionResponseScreen(navigation, index);
  }

  #submit(question: PracticeQuestion) {
    const { answersSelected: selection, sending } = this.state;
    if (sending || selection.length === 0) return;
    const seconds = Math.round((steadyNow() - this.#shownAt) / 1000);
    this.setState({ sending: 'answer', failed: undefined });
    if (!this.#flow.isSession) {
      this.props.incrementAnswerInfoForFreeGTP({
        isCorrect: isSelectionCorrect(question, selection),
        selection,
        seconds,
      });
      this.#showVerdict(this.#answered);
      return;
    }
    const answer = { sessionUid: this.props.sessionUid, questionUid: question.uid, selection, seconds };
    this.whenResolved(this.props.submitQuestionResponse(answer), ({ failure }) => {
      if (!failure) return this.#showVerdict(this.#answered);
      this.#checkAnswer(question, failure.message, isRefusal(failure.status));
    });
  }

  /**
   * The answer may have counted although its response was lost. The server then refuses another one, also if the app was
   * closed meanwhile.
   */
  #checkAnswer({ uid }: PracticeQuestion, failure: string, isRefused: boolean) {
    const { navigation, sessionUid } = this.props;
    this.whenResolved(this.props.getNextQuestion(sessionUid), (response) => {
      if (!response || response.data?.uid === uid)
        return this.setState({ sending: undefined, failed: 'answer', failure });
      // Without the last question, its answer was the lost one.
      if (!response.data && this.#answered + 1 < this.props.count) {
        announcePractice();
        return this.setState({ sending: undefined, hasEnded: true });
      }
      const saved = isRefused ? 'first answer' : 'answer';
      if (response.data) showToast(`Your ${saved} was saved. Here is the next question.`);
      navigationHelper.gotoPracticeQuestionScreen(navigation, { ...this.#flow, replace: true });
    });
  }

  readonly #finish = () => {
    if (this.state.sending) return;
    this.setState({ sending: 'finish', failed: undefined });
    const [finished, getReason] = withReason(() => this.props.finishPractice(this.props.navigation));
    this.whenResolved(finished, (isDone) => {
      if (!isDone) this.setState({ sending: undefined, failed: 'finish', failure: getReason() });
    });
  };

  readonly #leave = () => {
    announcePractice();
    super.goBack();
  };

  #renderButtons(question: PracticeQuestion) {
    const { answersSelected, sending } = this.state;
    const event = { eventData: '-', eventRedirection: this.handleEvent };
    const hasPrevious = this.#answered > 0 && this.props.lastQuestion !== null;
    return (
      <ButtonRow style={BUTTON_ROW}>
        {hasPrevious && (
          <Button
            {...event}
            type="hollow"
            size="fullWidth"
            label="Previous"
            disabled={sending !== undefined}
            onPress={() => this.#showVerdict(this.#answered - 1)}
            uiKey="previous_button"
            testId="practice_question_previous_button"
          />
        )}
        <Button
          {...event}
          {...PRACTICE_BUTTON}
          style={answersSelected.length === 0 && styles.dimmed}
          label="Submit"
          showLoader={sending === 'answer'}
          onPress={() => this.#submit(question)}
          uiKey="submit_answer_button"
          testId="practice_question_submit_button"
        />
      </ButtonRow>
    );
  }

  /** A list without questions, or a session that has ended or whose questions were all answered before. */
  #renderNoQuestion() {
    const { isSession } = this.#flow;
    const { hasEnded, sending, failed, failure } = this.state;
    const canFinish = isSession && !hasEnded;
    const reason = isSession
      ? 'There are no more questions in this practice.'
      : 'There are no questions here yet.';
    return (
      <>
        <P
          text={hasEnded ? 'This practice has ended. You finished it on another device.' : reason}
          style={styles.empty}
        />
        {failed === 'finish' && <FailureLine reason={failure} style={styles.failure} />}
        <ButtonRow style={BUTTON_ROW}>
          <Button
            {...PRACTICE_BUTTON}
            label={canFinish ? 'Finish practice' : 'Done'}
            showLoader={sending === 'finish'}
            onPress={canFinish ? this.#finish : this._goBack}
          />
        </ButtonRow>
      </>
    );
  }

  #renderQuestion(question: PracticeQuestion, color: string) {
    const { language, count } = this.props;
    const { answersSelected, sheet, sending, failed, failure } = this.state;
    return (
      <KvKeyboardAvoidingView>
        <KvScrollView showsVerticalScrollIndicator={false} keyboardShouldPersistTaps="handled">
          <KvView style={[styles.band, { backgroundColor: color }]} />
          <QuestionBody
            question={question}
            number={this.#answered + 1}
            language={language}
            selection={answersSelected}
            onSaveClick={this.#flow.isSession ? this.#save : undefined}
            onOptionSelect={this.#select}
            onInputChange={this.#type}
            onPressHint={this.#openHint}
            goToImage={this.#goToImage}
            eventRedirection={this.handleEvent}
          />
        </KvScrollView>
        {failed === 'answer' && <FailureLine reason={failure} style={styles.failure} />}
        {this.#renderButtons(question)}
        {sheet === 'hint' && <HintSheet hint={textIn(question.hint, language)} onClose={this.#closeSheet} />}
        {sheet === 'finish' && (
          <FinishSheet
            answered={this.#answered}
            count={count}
            isFinishing={sending === 'finish'}
            onFinish={this.#finish}
            onLeave={failed === 'finish' ? this.#leave : undefined}
            failure={failure}
            onClose={this.#closeSheet}
            eventRedirection={this.handleEvent}
          />
        )}
      </KvKeyboardAvoidingView>
    );
  }

  protected override renderScreen() {
    const { theme, count } = this.props;
    const color = theme.dark ? theme.colors.bg : PRACTICE_COLOR;
    const percent = count > 0 ? Math.floor((100 * this.#answered) / count) : 0;
    return (
      <ScreenWrapper hideToolbar statusBarColor={color}>
        <KvView style={[styles.header, { backgroundColor: color }]}>
          <KvView
            role="progressbar"
            aria-valuenow={percent}
            style={[styles.progress, { width: `${percent}%` }]}
          />
          <HeaderIcon
            iconName="close"
            iconColor="white_pure"
            testId="practice_close_button"
            onPress={this._goBack}
          />
        </KvView>
        {this.#question && !this.state.hasEnded
          ? this.#renderQuestion(this.#question, color)
          : this.#renderNoQuestion()}
        {this.renderFAB()}
      </ScreenWrapper>
    );
  }
}

const styles = {
  dimmed: { opacity: 0.5 },
  header: { flexDirection: 'row', alignItems: 'center', height: 56 },
  progress: { position: 'absolute', top: 0, left: 0, height: 5, backgroundColor: T.COLOR_WHITE },
  band: { position: 'absolute', top: 0, left: 0, right: 0, height: 64 },
  failure: { marginHorizontal: T.SPACING_SMALL, marginTop: T.SPACING_TINY, textAlign: 'center' },
  empty: { flex: 1, margin: T.SPACING_XLARGE, textAlign: 'center' },
} as const;

export default connectScreen(SCREEN, selectRun, actions, PracticeQuestionAttempt);
