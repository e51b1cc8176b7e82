/*
 * Asks whether a video solution helped and sends the answer. The form's choices come from the
 * server through the store: the learner's yes or no picks one by position, and a no also mounts a
 * form for the reasons, which is read through a ref on submitting. The submission runs as a draft
 * with an id per question, whose sending flag comes back through the props. Only after a
 * successful response are the analytics events sent and the screen closed.
 */
import {
  EVENT_VANTOR_SOLUTION_FEEDBACK,
  EVENT_VANTOR_SOLUTION_FEEDBACK_CHOICES,
  vantorAnalytics,
} from '@kovani/app/analytics/catalogues/vantorAnalytics';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import {
  fetchContestSolutionFeedback,
  selectIsSolutionFeedbackLoading,
  selectSolutionFeedback,
} from '@kovani/app/store/slices/contest';
import { selectDraft, sendDraft } from '@kovani/app/store/slices/drafts';
import { submitSubscriptionFeedback } from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { FeedbackReportForm, feedbackAnswer } from '@kovani/app/ui-components/composite/FeedbackReportForm';
import { SubmitBar } from '@kovani/app/ui-components/controls/SubmitBar';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvKeyboardAvoidingView,
  KvScrollView,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, H3 } from '@kovani/app/ui-components/primitives/texts';
import { readRecord, readText } from '@kovani/platform/read';
import { showStatusBar } from '@kovani/platform/ui/statusBar';
import { createRef } from 'react';
import Svg, { Circle, Path } from 'react-native-svg';

/**
 * The question uid is required because both the draft id and the submitted answer are built from
 * it. The event data is optional and is only merged into the analytics events.
 */
const readParams = paramsReader('ContestSolutionFeedbackScreen', {
  questionUid: required(readText),
  segmentEventData: readRecord,
});
/** The video player, which hides the status bar, is still closing when this screen opens. */
const PLAYER_CLOSING_TIME = 500;

const actions = { fetchContestSolutionFeedback, sendDraft };

function mapState(state: RootState, { navigation }: ScreenProps) {
  // One draft per question, so that a submission under way for one solution does not block the
  // form of another.
  const draftId = `feedback on solution ${readParams(navigation).questionUid}`;
  return {
    /** Its first choice means "helpful"; the second holds the reasons against. */
    form: selectSolutionFeedback(state),
    isLoading: selectIsSolutionFeedbackLoading(state),
    draftId,
    isSending: selectDraft(state, draftId).isSending,
  };
}

interface State extends BaseScreenState {
  readonly isHelpful: boolean;
}

/**
 * Both faces share the circle and the eyes. SVG's y axis points down, so a mouth that starts at y
 * 29 with its control point at 39 sags into a smile, while one from 34 with its control point at
 * 26 arches into a frown.
 */
const Face = ({ isHappy }: { readonly isHappy: boolean }) => (
  <Svg width={T.ICON_SIZE_LARGE} height={T.ICON_SIZE_LARGE} viewBox="0 0 48 48">
    <Circle cx={24} cy={24} r={24} fill="#FFD166" />
    <Path
      d={`M17 18v2M31 18v2${isHappy ? 'M15 29q9 10 18 0' : 'M16 34q8-8 16 0'}`}
      fill="none"
      stroke="#6B4A1C"
      strokeWidth={3}
      strokeLinecap="round"
    />
  </Svg>
);

/** Asks whether a video solution helped, and why not. */
class ContestSolutionFeedbackScreen extends BaseScreen<
  ConnectedProps<typeof mapState, typeof actions>,
  State
> {
  /**
   * "Yes" is chosen from the start, so there is always an answer to submit and the submit bar can
   * be constantly complete.
   */
  override state: State = { isHelpful: true };
  /**
   * Null while "Yes" is chosen, because the reasons form is mounted only for "No"; hence the
   * optional call in #submit.
   */
  readonly #reasons = createRef<FeedbackReportForm>();

  protected override onScreenMount() {
    this.#load();
    this.after(PLAYER_CLOSING_TIME, showStatusBar);
  }

  /**
   * Serves both the first load and the retry of the failure view.
   */
  readonly #load = () => this.load(() => this.props.fetchContestSolutionFeedback());

  readonly #submit = () => {
    const { form, draftId, isSending } = this.props;
    const { isHelpful } = this.state;
    // Depends on the order of the choices: true takes index 0, false index 1.
    const choice = form?.choices[isHelpful ? 0 : 1];
    // The isSending test drops a second tap while the first submission is still under way.
    if (!form || !choice || isSending) return;
    const { questionUid, segmentEventData } = readParams(this.props.navigation);
    // The question uid comes after the spread, so it wins over one in the route's event data.
    const event = { ...segmentEventData, questionUid };
    // The reasons are read at the moment of submitting; for "Yes" there are none and undefined is
    // passed.
    const answer = feedbackAnswer(choice, questionUid, this.#reasons.current?.getFinalState());
    const request = this.props.sendDraft(draftId, submitSubscriptionFeedback(answer, form.uid));
    this.whenResolved(request, (response) => {
      // After a failed submission the screen stays open with the choice intact, so the learner can
      // submit again, and no event is recorded.
      if (!response) return;
      vantorAnalytics.sendSegmentEvent(
        { ...event, solutionFeedBack: isHelpful ? 'Helpful' : 'Not Helpful' },
        EVENT_VANTOR_SOLUTION_FEEDBACK,
      );
      // A "No" sends a second event with the names of the chosen reasons joined by commas, as in
      // "a,b".
      if (!isHelpful) {
        vantorAnalytics.sendSegmentEvent(
          { ...event, solutionFeedBackChoices: answer.options.map(({ name }) => name).join() },
          EVENT_VANTOR_SOLUTION_FEEDBACK_CHOICES,
        );
      }
      this.goBack();
    });
  };

  #renderAnswer(label: string, isHelpful: boolean) {
    const styles = sheets(this.props.theme);
    // The parameter is the answer this button stands for, the state the one chosen. With true in
    // the state, "Yes" is checked and "No" is not.
    const isChosen = this.state.isHelpful === isHelpful;
    return (
      <KvTouchable
        role="radio"
        aria-checked={isChosen}
        style={[styles.answer, isChosen && styles.chosen]}
        onPress={() => this.setState({ isHelpful })}
      >
        <Face isHappy={isHelpful} />
        <H3 text={label} />
      </KvTouchable>
    );
  }

  protected override renderScreen() {
    const { theme, form, isLoading, draftId, isSending } = this.props;
    const { isHelpful } = this.state;
    if (isLoading || this.status === 'loading') return this.getLoader();
    // The reasons are in the second choice, so a form without it is treated like a failed load,
    // even if a response came.
    if (!form?.choices[1]) return this.getFailureView(this.#load);
    const styles = sheets(theme);
    // The first choice is sliced off for the reasons form, which therefore offers only what speaks
    // against the solution.
    return (
      <ScreenWrapper>
        <KvKeyboardAvoidingView>
          <KvScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.page}>
            <H2 text="Did you find this solution helpful?" style={styles.heading} />
            <KvView role="radiogroup" style={styles.answers}>
              {this.#renderAnswer('Yes', true)}
              {this.#renderAnswer('No', false)}
            </KvView>
            {!isHelpful && (
              <FeedbackReportForm
                ref={this.#reasons}
                theme={theme}
                draftId={draftId}
                data={form.choices.slice(1)}
                showHeading
                heading="Help us understand the problem"
              />
            )}
          </KvScrollView>
          <SubmitBar isComplete isSending={isSending} onPress={this.#submit} />
        </KvKeyboardAvoidingView>
      </ScreenWrapper>
    );
  }
}

const sheets = themedSheets((colors) => ({
  page: { padding: T.SPACING_SMALL },
  heading: { marginVertical: T.SPACING_MEDIUM, textAlign: 'center' },
  answers: { flexDirection: 'row', gap: T.SPACING_SMALL },
  answer: {
    flex: 1,
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    padding: T.SPACING_MEDIUM,
    borderWidth: T.BORDER_WIDTH_MID,
    borderRadius: T.BORDER_RADIUS_BIG,
    borderColor: colors.cardBgV1,
    backgroundColor: colors.cardBgV1,
  },
  chosen: { borderColor: colors.heading },
}));

export default connectScreen(
  'ContestSolutionFeedbackScreen',
  mapState,
  actions,
  ContestSolutionFeedbackScreen,
);
