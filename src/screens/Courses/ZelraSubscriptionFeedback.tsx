import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { selectUser } from '@kovani/app/store/slices/user';
import {
  getZelraCourseFeedbackOptions,
  getZelraTestSeriesFeedbackOptions,
  selectCourse,
  selectCourseFeedback,
  submitSubscriptionFeedback,
} from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { CheckBox } from '@kovani/app/ui-components/controls/CheckBox';
import { StarRating } from '@kovani/app/ui-components/controls/StarRating';
import { SubmitBar } from '@kovani/app/ui-components/controls/SubmitBar';
import { ThemedTextInput } from '@kovani/app/ui-components/controls/ThemedTextInput';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvKeyboardAvoidingView,
  KvScrollView,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, H3 } from '@kovani/app/ui-components/primitives/texts';
import { readNumber, readText } from '@kovani/platform/read';
import { showToast } from '@kovani/platform/ui/toast';

const readParams = paramsReader({ currentRating: readNumber, courseUid: required(readText) });

const actions = {
  getZelraCourseFeedbackOptions,
  getZelraTestSeriesFeedbackOptions,
  submitSubscriptionFeedback,
};

type Props = ConnectedProps<typeof mapState, typeof actions>;

interface State extends BaseScreenState {
  readonly rating: number;
  readonly optionIds: readonly number[];
  /** Undefined until the learner types; the earlier review is shown until then. */
  readonly text?: string;
  readonly isSending?: boolean;
}

/** The rating form for a course or test series: stars, reasons and a comment. */
class ZelraSubscriptionFeedback extends BaseScreen<Props, State> {
  protected override readonly offlineView = false;

  override state: State = {
    rating: readParams(this.props.navigation).currentRating,
    optionIds: [],
  };

  readonly #uid = readParams(this.props.navigation).courseUid;

  protected override onScreenMount() {
    if (!this.props.form) this.#load();
  }

  #fetchForm() {
    const {
      course,
      getZelraTestSeriesFeedbackOptions: askSeries,
      getZelraCourseFeedbackOptions: ask,
    } = this.props;
    return course?.isTestSeries ? askSeries(this.#uid) : ask(this.#uid);
  }

  readonly #load = () => {
    this.load(this.#fetchForm());
  };

  get #choice() {
    return this.props.form?.choices.find(({ description }) => Number(description) === this.state.rating);
  }

  readonly #rate = (rating: number) => this.setState({ rating });

  readonly #toggle = (id: number) =>
    this.setState(({ optionIds }) => ({
      optionIds: optionIds.includes(id) ? optionIds.filter((other) => other !== id) : [...optionIds, id],
    }));

  readonly #submit = () => {
    const { form } = this.props;
    const { text = this.#choice?.latest_feedback.review_text ?? '', optionIds } = this.state;
    if (!form || !this.#choice) return;
    this.setState({ isSending: true });
    const answer = {
      choice_id: this.#choice.id,
      object_id: this.#uid,
      options: optionIds,
      others: text.trim(),
    };
    this.whenResolved(this.props.submitSubscriptionFeedback(answer, form.uid), (success) => {
      this.setState({ isSending: false });
      if (!success) return;
      this.#fetchForm();
      showToast('Thank you for your feedback');
      this.goBack();
    });
  };

  protected override renderScreen() {
    const { theme, form, course } = this.props;
    const { rating, optionIds, isSending, text } = this.state;
    if (!form) return this.status === 'failed' ? this.getFailureView(this.#load) : this.getLoader();
    const choice = this.#choice;
    const styles = sheets(theme);
    return (
      <ScreenWrapper style={styles.page}>
        <KvKeyboardAvoidingView
          behavior="padding"
          keyboardVerticalOffset={T.SPACING_XXLARGE}
          style={styles.page}
        >
          <KvScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
            <H2 text={course?.name} style={styles.centred} />
            <StarRating rating={rating} size={32} color="#FFAD3B" emptyColor="#ccc" onChange={this.#rate} />
            {choice && choice.options.length > 0 && (
              <KvView>
                <H3 text={rating > 3 ? 'What do you like?' : 'What could be better?'} />
                {choice.options.map(({ id, name }) => (
                  <CheckBox
                    key={id}
                    kvIcon
                    icon={optionIds.includes(id) ? 'check-circle' : 'check-circle-outline'}
                    label={name}
                    option={id}
                    selected={optionIds.includes(id)}
                    onPress={this.#toggle}
                  />
                ))}
              </KvView>
            )}
            <ThemedTextInput
              multiline
              numberOfLines={4}
              placeholder="Tell other learners about it"
              value={text ?? choice?.latest_feedback.review_text}
              onChangeText={(written) => this.setState({ text: written })}
              style={styles.text}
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
  text: { minHeight: 96, borderWidth: T.BORDER_WIDTH, borderColor: colors.divider, color: colors.heading },
}));

function mapState(state: RootState, { navigation }: ScreenProps) {
  const uid = readParams(navigation).courseUid;
  return {
    user: selectUser(state),
    course: selectCourse(state, uid),
    form: selectCourseFeedback(state, uid),
  };
}

export default connectScreen('TestFeedback', mapState, actions, ZelraSubscriptionFeedback);
