import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { EVENT_COURSE_FEEDBACK_UPDATE, eventBus } from '@kovani/app/services/eventBus';
import { selectDraft, sendDraft } from '@kovani/app/store/slices/drafts';
import { selectUser } from '@kovani/app/store/slices/user';
import {
  selectCourse,
  selectCourseFeedback,
  submitSubscriptionFeedback,
} from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import {
  choiceOfRating,
  FeedbackReportForm,
  feedbackAnswer,
} from '@kovani/app/ui-components/composite/FeedbackReportForm';
import { StarRating } from '@kovani/app/ui-components/controls/StarRating';
import { SubmitBar } from '@kovani/app/ui-components/controls/SubmitBar';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvKeyboardAvoidingView,
  KvScrollView,
  THEME_CONSTANTS as T,
  themedSheets,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2 } from '@kovani/app/ui-components/primitives/texts';
import { readNumber, readText } from '@kovani/platform/read';
import { showToast } from '@kovani/platform/ui/toast';
import { createRef } from 'react';
import { loadCourseForm, loadRating } from './courseForm';

const readParams = paramsReader('TestFeedback', { currentRating: readNumber, courseUid: required(readText) });

const actions = { loadCourseForm, loadRating, sendDraft };

type Props = ConnectedProps<typeof mapState, typeof actions>;

interface State extends BaseScreenState {
  readonly rating: number;
}

/** The rating form for a course or test series: stars, reasons and a comment. */
class ZelraSubscriptionFeedback extends BaseScreen<Props, State> {
  protected override readonly offlineView = false;

  override state: State = {
    rating: readParams(this.props.navigation).currentRating,
  };

  readonly #uid = readParams(this.props.navigation).courseUid;
  readonly #reasons = createRef<FeedbackReportForm>();

  protected override onScreenMount() {
    if (!this.props.form) this.#load();
  }

  readonly #load = () => {
    this.load(() => this.props.loadCourseForm(this.#uid, this.props.course?.isTestSeries));
  };

  get #choice() {
    return choiceOfRating(this.props.form?.choices, this.state.rating);
  }

  readonly #rate = (rating: number) => this.setState({ rating });

  readonly #submit = () => {
    const { form } = this.props;
    const given = this.#reasons.current?.getFinalState();
    if (!form || !given || !this.#choice || this.props.isSending) return;
    const answer = { ...feedbackAnswer(this.#choice, this.#uid, given), others: given.suggestion.trim() };
    const request = this.props.sendDraft(this.props.draftId, submitSubscriptionFeedback(answer, form.uid));
    this.whenResolved(request, (success) => {
      if (!success) return;
      this.props.loadRating(this.#uid, this.props.course?.isTestSeries);
      eventBus.publish(EVENT_COURSE_FEEDBACK_UPDATE, this.props.user?.firstName ?? '');
      showToast('Thank you for your feedback');
      this.goBack();
    });
  };

  protected override renderScreen() {
    const { theme, form, course, draftId, isSending } = this.props;
    const { rating } = this.state;
    if (!form) return this.status === 'failed' ? this.getFailureView(this.#load) : this.getLoader();
    const choice = this.#choice;
    const styles = sheets(theme);
    return (
      <ScreenWrapper style={styles.page}>
        <KvKeyboardAvoidingView style={styles.page}>
          <KvScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
            <H2 text={course?.name} style={styles.centred} />
            <StarRating rating={rating} size={32} color="#FFAD3B" emptyColor="#ccc" onChange={this.#rate} />
            <FeedbackReportForm
              ref={this.#reasons}
              showHeading
              theme={theme}
              draftId={draftId}
              data={form.choices}
              rating={rating}
              heading={rating > 3 ? 'What do you like?' : 'What could be better?'}
            />
          </KvScrollView>
          <SubmitBar isComplete={choice !== undefined} isSending={isSending} onPress={this.#submit} />
        </KvKeyboardAvoidingView>
      </ScreenWrapper>
    );
  }
}

const sheets = themedSheets((colors) => ({
  page: { flex: 1, backgroundColor: colors.bg },
  content: { padding: T.SPACING_SMALL, gap: T.SPACING_SMALL },
  centred: { textAlign: 'center' },
}));

function mapState(state: RootState, { navigation }: ScreenProps) {
  const uid = readParams(navigation).courseUid;
  const draftId = `feedback on course ${uid}`;
  return {
    draftId,
    isSending: selectDraft(state, draftId).isSending,
    user: selectUser(state),
    course: selectCourse(state, uid),
    form: selectCourseFeedback(state, uid),
  };
}

export default connectScreen('TestFeedback', mapState, actions, ZelraSubscriptionFeedback);
