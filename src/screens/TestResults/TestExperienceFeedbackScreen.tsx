/*
 * Collects a star rating with answers about a test or a contest, and submits them. The route's
 * type decides which form is taken from the store, and the rating decides which of its choices
 * applies. The form component keeps the answers itself, so submitting reads them through a ref and
 * sends them as a draft. Success replaces the page with a confirmation and then leaves the screen.
 */
import { FEEDBACK_CONTEST } from '@kovani/app/navigation/operations/tests';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { EVENT_BUS_CONTEST_FEEDBACK_SUBMITTED, eventBus } from '@kovani/app/services/eventBus';
import { fetchContestFeedback, selectContestFeedback } from '@kovani/app/store/slices/contest';
import { selectDraft, sendDraft } from '@kovani/app/store/slices/drafts';
import {
  getZelraTestFeedbackOptions,
  selectTestFeedback,
  submitSubscriptionFeedback,
} from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import {
  choiceOfRating,
  FeedbackReportForm,
  feedbackAnswer,
} from '@kovani/app/ui-components/composite/FeedbackReportForm';
import { StarRating } from '@kovani/app/ui-components/controls/StarRating';
import { SubmitBar } from '@kovani/app/ui-components/controls/SubmitBar';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvKeyboardAvoidingView,
  KvScrollView,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, H3Bold, P } from '@kovani/app/ui-components/primitives/texts';
import { readNumber, readText } from '@kovani/platform/read';
import { showToast } from '@kovani/platform/ui/toast';
import { createRef } from 'react';

/**
 * Indexed by the number of stars: 4 gives 'Good', and 0 gives an empty text because nothing has
 * been rated yet.
 */
const RATING_WORDS = ['', 'Poor', 'Needs improvement', 'Satisfactory', 'Good', 'Excellent'];
/**
 * How long the confirmation stays before the screen goes back, in milliseconds.
 */
const THANKS_MS = 2000;

const readParams = paramsReader('TestExperienceFeedbackScreen', {
  quizId: required(readText),
  rating: readNumber,
  type: readNumber,
});
const actions = {
  fetchContestFeedback,
  getZelraTestFeedbackOptions,
  sendDraft,
};

function mapState(state: RootState, { navigation }: ScreenProps) {
  const { quizId, type } = readParams(navigation);
  // Any other type is treated as a test.
  const isContest = type === FEEDBACK_CONTEST;
  // One draft per quiz. The sending flag, the form and the submission all use this id, so they
  // have to agree on it.
  const draftId = `feedback on test ${quizId}`;
  return {
    draftId,
    isSending: selectDraft(state, draftId).isSending,
    quizId,
    isContest,
    form: isContest ? selectContestFeedback(state) : selectTestFeedback(state, quizId),
  };
}

interface State extends BaseScreenState {
  /**
   * Above 0, the form and the submit bar appear.
   */
  readonly rating: number;
  /**
   * Set once the submission has succeeded. It swaps the page for the confirmation and blocks
   * another submission during the wait.
   */
  readonly isSent?: boolean;
}

/** Asks how a test or a contest went. */
class TestExperienceFeedbackScreen extends BaseScreen<
  ConnectedProps<typeof mapState, typeof actions>,
  State
> {
  /**
   * The route only supplies the starting value; after that the star control changes it.
   */
  override state: State = { rating: readParams(this.props.navigation).rating };
  /**
   * Empty until a rating is given, because the form is not mounted before that.
   */
  readonly #form = createRef<FeedbackReportForm>();

  protected override onScreenMount() {
    this.#load();
  }

  /**
   * Serves both the mount and the retry button of the failure view.
   */
  readonly #load = () => {
    const { isContest, form, quizId } = this.props;
    // The options for a test are requested on each mount, whereas the contest form is fetched only
    // if the store has none.
    if (!isContest) this.load(() => this.props.getZelraTestFeedbackOptions(quizId));
    else if (!form) this.load(() => this.props.fetchContestFeedback());
  };

  readonly #submit = () => {
    const { form, quizId, draftId, isSending } = this.props;
    const choice = choiceOfRating(form?.choices, this.state.rating);
    const given = this.#form.current?.getFinalState();
    // Comes before the check for missing parts, so a repeated tap while sending or after success
    // does nothing instead of showing the failure message.
    if (isSending || this.state.isSent) return;
    // Sending needs the loaded form, a choice that matches the rating and the answers given. If
    // one is missing, the learner sees the same message as for a failed request.
    if (!form || !choice || !given) return this.#fail();
    const answer = feedbackAnswer(choice, quizId, given);
    // This screen reports the failure.
    const feedback = quietly(submitSubscriptionFeedback(answer, form.uid));
    // Sent under the draft id, which is also how mapState finds isSending and so how the submit
    // bar learns of the progress.
    const request = this.props.sendDraft(draftId, feedback);
    this.whenResolved(request, (response) => {
      // The rating and the form stay on screen after a failure, so the learner can submit again.
      if (!response) return this.#fail();
      // Published for tests as well as contests, and only after success.
      eventBus.publish(EVENT_BUS_CONTEST_FEEDBACK_SUBMITTED);
      showToast('Thanks for your feedback');
      this.setState({ isSent: true });
      // The delay leaves time to read the confirmation.
      this.after(THANKS_MS, this._goBack);
    });
  };

  #fail() {
    showToast('Something went wrong. Please try again');
  }

  protected override renderScreen() {
    const { form, isContest, draftId, isSending, theme } = this.props;
    const { rating, isSent } = this.state;
    // A form that is already in the store is shown even while a new request runs or after it has
    // failed. The loader and the failure view are for when there is none.
    if (!form) return this.status === 'failed' ? this.getFailureView(this.#load) : this.getLoader();
    if (isSent) {
      return (
        <ScreenWrapper>
          <KvView style={[STYLES.fill, STYLES.top]}>
            <Icon kvIcon name="check-big" size="large" color="success" />
            <H2 text="Feedback submitted" />
          </KvView>
        </ScreenWrapper>
      );
    }
    // A rating of 4 asks what was liked best, while 3 asks about the problem. At 0 only the stars
    // and the introduction are drawn.
    return (
      <ScreenWrapper>
        <KvKeyboardAvoidingView>
          <KvScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={STYLES.page}>
            <KvView style={STYLES.top}>
              <H2 text="How was your test experience?" testId="test_feedback_title" />
              <P
                text={`Your feedback will help us to improve your ${isContest ? 'contest' : 'test taking'} experience`}
                testId="test_feedback_description"
                style={STYLES.centred}
              />
              <StarRating
                rating={rating}
                size={36}
                emptyColor="#ccc"
                onChange={(stars) => this.setState({ rating: stars })}
              />
              <H3Bold text={RATING_WORDS[rating]} />
            </KvView>
            {rating > 0 && (
              <FeedbackReportForm
                ref={this.#form}
                showHeading
                theme={theme}
                draftId={draftId}
                data={form.choices}
                rating={rating}
                heading={rating > 3 ? 'What did you like the best?' : 'Help us understand the problem'}
              />
            )}
          </KvScrollView>
          {rating > 0 && (
            <SubmitBar isComplete label="Submit Feedback" isSending={isSending} onPress={this.#submit} />
          )}
        </KvKeyboardAvoidingView>
      </ScreenWrapper>
    );
  }
}

/**
 * The const assertion keeps values such as 'center' as literal types; widened to plain strings,
 * they would not fit typed style properties.
 */
const STYLES = {
  fill: { flex: 1 },
  page: { padding: T.SPACING_SMALL },
  top: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: T.SPACING_XSMALL,
    paddingVertical: T.SPACING_MEDIUM,
  },
  centred: { textAlign: 'center' },
} as const;

export default connectScreen('TestFeedback', mapState, actions, TestExperienceFeedbackScreen);
