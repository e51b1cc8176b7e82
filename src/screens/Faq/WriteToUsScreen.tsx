import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { submitQuestion } from '@kovani/app/store/slices/freshdesk';
import { SubmitBar } from '@kovani/app/ui-components/controls/SubmitBar';
import { ThemedTextInput } from '@kovani/app/ui-components/controls/ThemedTextInput';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvKeyboardAvoidingView,
  KvScrollView,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, Span } from '@kovani/app/ui-components/primitives/texts';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { SupportImage } from './helpRows';
import { inLightTheme } from './inLightTheme';

const actions = { submitQuestion };

interface State extends BaseScreenState {
  readonly text: string;
  readonly phase: 'writing' | 'sending' | 'sent';
}

/** A question to the support team, for learners on a free trial. */
class WriteToUsScreen extends BaseScreen<ConnectedProps<null, typeof actions>, State> {
  override state: State = { text: '', phase: 'writing' };

  readonly #submit = () => {
    const { text, phase } = this.state;
    if (text === '' || phase !== 'writing') return;
    this.setState({ phase: 'sending' });
    this.whenResolved(this.props.submitQuestion(text), (response) =>
      this.setState({ phase: response ? 'sent' : 'writing' }),
    );
  };

  protected override renderScreen() {
    const { colors } = this.props.theme;
    const { text, phase } = this.state;
    return (
      <ScreenWrapper style={{ backgroundColor: colors.bg }}>
        <Divider />
        {phase === 'sent' ? (
          <KvView style={STYLES.success}>
            <SupportImage name="chat" size={120} />
            <H2 text="We’ve received your message" />
            <Span text="We will get back to you on this" />
          </KvView>
        ) : (
          <KvKeyboardAvoidingView
            behavior="padding"
            keyboardVerticalOffset={T.SPACING_XXLARGE}
            style={STYLES.fill}
          >
            <KvScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={STYLES.form}>
              <H2 text="What can we help you with?" />
              <ThemedTextInput
                multiline
                focusable
                placeholder="Write your question here"
                value={text}
                onChangeText={(typed) => this.setState({ text: typed })}
                style={STYLES.field}
              />
            </KvScrollView>
            <Divider />
            <SubmitBar
              isComplete
              isSending={phase === 'sending'}
              themeColor={colors.heading}
              onPress={this.#submit}
            />
          </KvKeyboardAvoidingView>
        )}
      </ScreenWrapper>
    );
  }
}

const STYLES = {
  fill: { flex: 1 },
  form: { gap: T.SPACING_SMALL, padding: T.SPACING_SMALL, paddingTop: T.SPACING_MEDIUM },
  field: {
    minHeight: scaledSize(210),
    padding: T.SPACING_XSMALL,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS_BIG,
  },
  success: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: T.SPACING_TINY },
} as const;

export default inLightTheme(connectScreen('WriteToUsScreen', null, actions, WriteToUsScreen));
