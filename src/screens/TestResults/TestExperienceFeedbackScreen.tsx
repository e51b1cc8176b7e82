import { FEEDBACK_CONTEST } from '@kovani/app/navigation/operations/tests';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { deleteDraftAfter } from '@kovani/app/services/drafts';
import { EVENT_BUS_CONTEST_FEEDBACK_SUBMITTED, eventBus } from '@kovani/app/services/eventBus';
import { fetchContestFeedback, selectContestFeedback } from '@kovani/app/store/slices/contest';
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

const RATING_WORDS = ['', 'Poor', 'Needs improvement', 'Satisfactory', 'Good', 'Excellent'];
const THANKS_MS = 2000;

const draftIdOf = (quizId: string) => `feedback on test ${quizId}`;

const readParams = paramsReader('TestExperienceFeedbackScreen', {
  quizId: required(readText),
  rating: readNumber,
  type: readNumber,
});
const actions = {
  fetchContestFeedback,
  getZelraTestFeedbackOptions,
  // This screen reports the failure.
  submitFeedback: (...answer: Parameters<typeof submitSubscriptionFeedback>) =>
    quietly(submitSubscriptionFeedback(...answer)),
};

function mapState(state: RootState, { navigation }: ScreenProps) {
  const { quizId, type } = readParams(navigation);
  const isContest = type === FEEDBACK_CONTEST;
  return {
    quizId,
    isContest,
    form: isContest ? selectContestFeedback(state) : selectTestFeedback(state, quizId),
  };
}

interface State extends BaseScreenState {
  readonly rating: number;
  readonly step?: 'sending' | 'sent';
}

/** Asks how a test or a contest went. */
class TestExperienceFeedbackScreen extends BaseScreen<
  ConnectedProps<typeof mapState, typeof actions>,
  State
> {
  override state: State = { rating: readParams(this.props.navigation).rating };
  readonly #form = createRef<FeedbackReportForm>();

  protected override onScreenMount() {
    this.#load();
  }

  readonly #load = () => {
    const { isContest, form, quizId } = this.props;
    if (!isContest) this.load(this.props.getZelraTestFeedbackOptions(quizId));
    else if (!form) this.load(this.props.fetchContestFeedback());
  };

  readonly #submit = () => {
    const { form, quizId } = this.props;
    const choice = choiceOfRating(form?.choices, this.state.rating);
    const given = this.#form.current?.getFinalState();
    if (this.state.step) return;
    if (!form || !choice || !given) return this.#fail();
    const answer = feedbackAnswer(choice, quizId, given);
    this.setState({ step: 'sending' });
    const request = deleteDraftAfter(draftIdOf(quizId), this.props.submitFeedback(answer, form.uid));
    this.whenResolved(request, (response) => {
      if (!response) return this.#fail();
      eventBus.publish(EVENT_BUS_CONTEST_FEEDBACK_SUBMITTED);
      showToast('Thanks for your feedback');
      this.setState({ step: 'sent' });
      this.after(THANKS_MS, this._goBack);
    });
  };

  #fail() {
    this.setState({ step: undefined });
    showToast('Something went wrong. Please try again');
  }

  protected override renderScreen() {
    const { form, isContest, quizId, theme } = this.props;
    const { rating, step } = this.state;
    if (!form) return this.status === 'failed' ? this.getFailureView(this.#load) : this.getLoader();
    if (step === 'sent') {
      return (
        <ScreenWrapper>
          <KvView style={[STYLES.fill, STYLES.top]}>
            <Icon kvIcon name="check-big" size="large" color="success" />
            <H2 text="Feedback submitted" />
          </KvView>
        </ScreenWrapper>
      );
    }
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
                draftId={draftIdOf(quizId)}
                data={form.choices}
                rating={rating}
                heading={rating > 3 ? 'What did you like the best?' : 'Help us understand the problem'}
              />
            )}
          </KvScrollView>
          {rating > 0 && (
            <SubmitBar
              isComplete
              label="Submit Feedback"
              isSending={step === 'sending'}
              onPress={this.#submit}
            />
          )}
        </KvKeyboardAvoidingView>
      </ScreenWrapper>
    );
  }
}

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
