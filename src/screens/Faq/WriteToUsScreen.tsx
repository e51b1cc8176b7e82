import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { selectDraft, sendDraft } from '@kovani/app/store/slices/drafts';
import { submitQuestion } from '@kovani/app/store/slices/freshdesk';
import type { RootState } from '@kovani/app/store/store';
import { DraftInput } from '@kovani/app/ui-components/controls/DraftInput';
import { SubmitBar } from '@kovani/app/ui-components/controls/SubmitBar';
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

const DRAFT_ID = 'question to support';

const actions = { sendDraft };
const mapState = (state: RootState) => ({ draft: selectDraft(state, DRAFT_ID) });

interface State extends BaseScreenState {
  readonly isSent: boolean;
}

/** A question to the support team, for learners on a free trial. */
class WriteToUsScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  override state: State = { isSent: false };

  readonly #submit = () => {
    const { draft, sendDraft } = this.props;
    if (draft.text.trim() === '') return;
    this.whenResolved(sendDraft(DRAFT_ID, submitQuestion(draft.text)), (response) => {
      if (response) this.setState({ isSent: true });
    });
  };

  protected override renderScreen() {
    const { navigation, draft, theme } = this.props;
    const { colors } = theme;
    return (
      <ScreenWrapper style={{ backgroundColor: colors.bg }}>
        <Divider />
        {this.state.isSent ? (
          <KvView style={STYLES.success}>
            <SupportImage name="chat" size={120} />
            <H2 text="We’ve received your message" />
            <Span text="We will get back to you on this" />
          </KvView>
        ) : (
          <KvKeyboardAvoidingView>
            <KvScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={STYLES.form}>
              <H2 text="What can we help you with?" />
              <DraftInput
                multiline
                focusable
                draftId={DRAFT_ID}
                navigation={navigation}
                placeholder="Write your question here"
                style={STYLES.field}
              />
            </KvScrollView>
            <Divider />
            <SubmitBar
              isComplete
              isSending={draft.isSending}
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
  form: { gap: T.SPACING_SMALL, padding: T.SPACING_SMALL, paddingTop: T.SPACING_MEDIUM },
  field: {
    minHeight: scaledSize(210),
    padding: T.SPACING_XSMALL,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS_BIG,
  },
  success: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: T.SPACING_TINY },
} as const;

export default inLightTheme(connectScreen('WriteToUsScreen', mapState, actions, WriteToUsScreen));
