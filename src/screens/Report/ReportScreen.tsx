import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenProps, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import {
  getReportOptions,
  type ReportReason,
  reportIssue,
  selectReportOptions,
} from '@kovani/app/store/slices/profile';
import type { RootState } from '@kovani/app/store/store';
import {
  type BoundActionCreators,
  custombindActionCreators,
  customConnect,
} from '@kovani/app/store/storeHelpers';
import { CheckBox } from '@kovani/app/ui-components/controls/CheckBox';
import { SubmitBar } from '@kovani/app/ui-components/controls/SubmitBar';
import { ThemedTextInput } from '@kovani/app/ui-components/controls/ThemedTextInput';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvKeyboardAvoidingView,
  KvScrollView,
  THEME_CONSTANTS as T,
  themedSheets,
  withKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P, Span } from '@kovani/app/ui-components/primitives/texts';
import { dismissKeyboard } from '@kovani/platform/device/keyboard';
import { readText } from '@kovani/platform/read';
import { showToast } from '@kovani/platform/ui/toast';

const SHORTEST_DESCRIPTION = 10;

/** What can be reported, by the servers' codes. */
const KINDS: Readonly<Record<string, string>> = {
  3: 'Lesson',
  9: 'Comment',
  10: 'User',
  11: 'Post',
  12: 'Comment',
};

const actions = { getReportOptions, reportIssue };

interface Props extends BaseScreenProps, BoundActionCreators<typeof actions> {
  readonly reportOptions?: readonly ReportReason[];
}

interface State extends BaseScreenState {
  readonly step: 'reason' | 'subReason' | 'description';
  readonly selectedOption?: ReportReason;
  /** Of the reason, or of the more exact one below it. */
  readonly selectedOptionUid?: string;
  readonly description: string;
  readonly isSending: boolean;
  readonly hasFailed: boolean;
}

/** Reports a lesson, a comment, a person or a post: a reason, for some a more exact one, and a few words. */
class ReportScreen extends BaseScreen<Props, State> {
  override state: State = { step: 'reason', description: '', isSending: false, hasFailed: false };

  readonly #kind = readText(this.props.navigation.getParam('type'));

  protected override onScreenMount() {
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.REPORT_SCREEN_LOAD);
    this.props.navigation.setParams({ title: KINDS[this.#kind] });
    this.#loadReasons();
  }

  readonly #loadReasons = () => {
    this.setState({ hasFailed: false });
    this.whenResolved(this.props.getReportOptions(this.#kind), (answer) =>
      this.setState({ hasFailed: !answer }),
    );
  };

  readonly #goOn = () => {
    const { navigation } = this.props;
    const { step, selectedOption } = this.state;
    if (selectedOption?.link) {
      navigationHelper.gotoPlagiarismScreen(navigation, selectedOption.uid, selectedOption.link);
    } else if (step === 'reason' && selectedOption?.children.length) {
      this.setState({ step: 'subReason', selectedOptionUid: undefined });
    } else if (step === 'description') {
      this.#send();
    } else {
      this.setState({ step: 'description' });
    }
  };

  #send() {
    const { navigation } = this.props;
    const { description, selectedOptionUid = '', isSending } = this.state;
    if (isSending) return;
    this.setState({ isSending: true });
    const uid = readText(navigation.getParam('uid'));
    const report = this.props.reportIssue(this.#kind, uid, description.trim(), selectedOptionUid);
    this.whenResolved(report, (answer) => {
      dismissKeyboard();
      this.setState({ isSending: false });
      if (!answer) return;
      showToast('Thank you for the report. Our team will look into it shortly.', {
        duration: 'long',
        gravity: 'center',
      });
      this.goBack();
    });
  }

  override render() {
    const { reportOptions, theme } = this.props;
    const { step, selectedOption, selectedOptionUid, description, isSending, hasFailed } = this.state;
    if (!reportOptions) return hasFailed ? this.getFailureView(this.#loadReasons) : this.getLoader();

    const isDescribing = step === 'description';
    const isComplete =
      selectedOptionUid !== undefined && (!isDescribing || description.trim().length >= SHORTEST_DESCRIPTION);
    const styles = sheets(theme);
    return (
      <ScreenWrapper>
        <KvKeyboardAvoidingView
          behavior="padding"
          keyboardVerticalOffset={T.SPACING_XXLARGE}
          style={styles.panel}
        >
          <KvScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
            <P
              bold
              color="primary"
              text={step === 'subReason' ? selectedOption?.text : 'Help us understand the problem'}
            />
            {isDescribing ? this.#renderDescription() : this.#renderReasons(reportOptions)}
            {isDescribing && !isComplete && (
              <Span text={`At least ${SHORTEST_DESCRIPTION} characters`} style={styles.hint} />
            )}
          </KvScrollView>
          <SubmitBar
            label={isDescribing ? 'Submit' : 'Next'}
            isComplete={isComplete}
            isSending={isSending}
            onPress={this.#goOn}
          />
        </KvKeyboardAvoidingView>
      </ScreenWrapper>
    );
  }

  #renderReasons(reasons: readonly ReportReason[]) {
    const { step, selectedOption, selectedOptionUid } = this.state;
    const isFirst = step === 'reason';
    const choose = (reason: ReportReason) =>
      this.setState({
        selectedOptionUid: reason.uid,
        selectedOption: isFirst ? reason : selectedOption,
      });
    return (isFirst ? reasons : (selectedOption?.children ?? [])).map((reason) => {
      const isChosen = reason.uid === selectedOptionUid;
      return (
        <CheckBox
          key={reason.uid}
          kvIcon
          icon={isChosen ? 'radio-on' : 'check-circle-outline'}
          label={reason.text}
          subLabel={reason.subtext}
          option={reason}
          selected={isChosen}
          onPress={choose}
        />
      );
    });
  }

  #renderDescription() {
    return (
      <ThemedTextInput
        focusable
        multiline
        numberOfLines={2}
        placeholder="Kindly explain on this report so that our team can act on it swiftly"
        value={this.state.description}
        onChangeText={(description) => this.setState({ description })}
        style={sheets(this.props.theme).description}
      />
    );
  }
}

const sheets = themedSheets((colors) => ({
  panel: { flex: 1, backgroundColor: colors.white },
  content: { padding: T.SPACING_SMALL },
  description: { marginTop: T.SPACING_SMALL, minHeight: 96, borderWidth: 1, borderColor: colors.border },
  hint: { marginTop: T.SPACING_TINY },
}));

const mapState = (state: RootState, { navigation }: ScreenProps) => ({
  reportOptions: selectReportOptions(state, readText(navigation.getParam('type'))),
});

export default customConnect(
  mapState,
  (dispatch) => custombindActionCreators(actions, dispatch, 'Report'),
  'Report',
)(withKvTheme(ReportScreen));
