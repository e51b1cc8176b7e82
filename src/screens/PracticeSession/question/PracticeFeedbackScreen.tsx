import * as events from '@kovani/app/analytics/catalogues/practiceAnalytics';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import {
  fetchPracticeFeedbackData,
  selectPracticeFeedbackForm,
  selectPracticeRun,
  setFeedbackSubmitted,
} from '@kovani/app/store/slices/practiceSet';
import { submitSubscriptionFeedback } from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { SubmitBar } from '@kovani/app/ui-components/controls/SubmitBar';
import { ThemedTextInput } from '@kovani/app/ui-components/controls/ThemedTextInput';
import { TickBox } from '@kovani/app/ui-components/controls/TickBox';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvKeyboardAvoidingView,
  KvScrollView,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, H3, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { readFlag, readText } from '@kovani/platform/read';
import { goalFields, selectPractisedGoal } from '../practiceGoal';
import { readFlow } from './practiceRun';
import { Thumbs } from './Thumbs';

const readParams = paramsReader('PracticeFeedbackScreen', {
  sessionId: required(readText),
  showPositiveFeedback: readFlag,
});

const actions = { fetchPracticeFeedbackData, submitSubscriptionFeedback, setFeedbackSubmitted };

const mapState = (state: RootState, props: ScreenProps) => ({
  ...selectPractisedGoal(state, props, selectPracticeRun(state, readParams(props.navigation).sessionId)),
  data: selectPracticeFeedbackForm(state),
});

interface State extends BaseScreenState {
  readonly isPositive: boolean;
  /** Ticked reasons as "choice option", since the two sides can use the same option ids. */
  readonly selectedOptions: readonly string[];
  readonly suggestion: string;
  readonly isSending?: boolean;
}

class PracticeFeedbackScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  override state: State = {
    isPositive: readParams(this.props.navigation).showPositiveFeedback,
    selectedOptions: [],
    suggestion: '',
  };

  protected override onScreenMount() {
    if (!this.props.data) this.#load();
  }

  readonly #load = () => this.load(() => this.props.fetchPracticeFeedbackData());

  get #selectedChoice() {
    const choice = this.props.data?.choices[this.state.isPositive ? 0 : 1];
    const options = (choice?.options ?? []).map((option) => {
      const key = `${choice?.id} ${option.id}`;
      return { option, key, isTicked: this.state.selectedOptions.includes(key) };
    });
    return { id: choice?.id ?? 0, options };
  }

  #toggle(key: string) {
    this.setState(({ selectedOptions: before }) => ({
      selectedOptions: before.includes(key) ? before.filter((other) => other !== key) : [...before, key],
    }));
  }

  readonly submitResponse = () => {
    const { navigation, data } = this.props;
    const { isPositive, suggestion, isSending } = this.state;
    if (!data || isSending) return;
    const { sessionId } = readParams(navigation);
    const { isDppFlow, isReattempted, isCompleted } = readFlow(navigation);
    const { id, options } = this.#selectedChoice;
    const ticked = options.flatMap(({ option, isTicked }) =>
      isTicked ? { ...option, value: isPositive ? 1 : 0 } : [],
    );
    const body = { choice_id: id, object_id: sessionId, options: ticked, others: suggestion };
    this.setState({ isSending: true });
    this.whenResolved(this.props.submitSubscriptionFeedback(body, data.uid), (response) => {
      this.setState({ isSending: false });
      if (!response) return;
      events.practiceAnalytics.sendEvent(events.PRACTICE_FEEDBACK_OPTIONS_SUBMITTED, {
        ...goalFields(this.props),
        practiceReview: isPositive ? events.PRACTICE_QUESTION_LIKED : events.PRACTICE_QUESTION_DISLIKED,
        practiceComment: suggestion,
        practiceFeedbackOptions: Object.fromEntries(
          options.map(({ option, isTicked }) => [
            option.name.toLowerCase().replace(' ', '_'),
            isTicked ? 1 : -1,
          ]),
        ),
        practiceType: isDppFlow ? events.PRACTICE_TYPE_DPP : events.PRACTICE_TYPE_PRACTICE,
        isReattempted,
        isCompleted,
      });
      this.props.setFeedbackSubmitted(sessionId);
      this.goBack();
    });
  };

  protected override renderScreen() {
    if (!this.props.data)
      return this.status === 'failed' ? this.getFailureView(this.#load) : this.getLoader();
    const styles = sheets(this.props.theme);
    const { isPositive, suggestion, isSending } = this.state;
    return (
      <ScreenWrapper>
        <KvKeyboardAvoidingView>
          <KvScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
            <KvView style={styles.head}>
              <H2 text={isPositive ? 'Was good' : 'Can be better'} />
              <Thumbs isLiked={isPositive} onPress={(side) => this.setState({ isPositive: side })} />
            </KvView>
            <P
              text={
                isPositive ? 'Help us understand what went well' : 'Help us understand what can be improved'
              }
            />
            {this.#selectedChoice.options.map(({ option, key, isTicked }) => (
              <KvTouchable
                key={key}
                role="checkbox"
                aria-checked={isTicked}
                style={styles.reason}
                onPress={() => this.#toggle(key)}
              >
                <TickBox checked={isTicked} />
                <H3 text={option.name} style={styles.fill} />
              </KvTouchable>
            ))}
            <ThemedTextInput
              multiline
              placeholder="Share more details"
              value={suggestion}
              style={styles.input}
              onChangeText={(text) => this.setState({ suggestion: text })}
            />
            <Span text="Your feedback helps us improve your practice experience" />
          </KvScrollView>
          <SubmitBar isComplete label="Submit feedback" isSending={isSending} onPress={this.submitResponse} />
        </KvKeyboardAvoidingView>
      </ScreenWrapper>
    );
  }
}

const sheets = themedSheets((colors) => ({
  fill: { flex: 1 },
  content: { gap: T.SPACING_TINY, padding: T.SPACING_SMALL, paddingTop: 0 },
  head: { height: 160, alignItems: 'center', justifyContent: 'center', gap: T.SPACING_SMALL },
  reason: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    paddingVertical: T.SPACING_TINY,
  },
  input: {
    minHeight: 120,
    marginTop: T.SPACING_TINY,
    padding: T.SPACING_XSMALL,
    textAlignVertical: 'top',
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.border,
    borderRadius: T.BORDER_RADIUS_BIG,
  },
}));

export default connectScreen('PracticeFeedbackScreen', mapState, actions, PracticeFeedbackScreen);
