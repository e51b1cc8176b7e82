import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { mayHaveHappened } from '@kovani/app/store/confirmedWrite';
import { discardDraft, selectDraft, sendDraft } from '@kovani/app/store/slices/drafts';
import { clearError } from '@kovani/app/store/slices/error';
import {
  getReportOptions,
  type ReportReason,
  reportIssue,
  selectReportOptions,
} from '@kovani/app/store/slices/profile';
import type { RootState } from '@kovani/app/store/store';
import { isRefusal } from '@kovani/app/store/withOutcome';
import { CheckBox } from '@kovani/app/ui-components/controls/CheckBox';
import { DraftInput } from '@kovani/app/ui-components/controls/DraftInput';
import { SubmitBar } from '@kovani/app/ui-components/controls/SubmitBar';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvKeyboardAvoidingView,
  KvScrollView,
  THEME_CONSTANTS as T,
  themedSheets,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P, Span } from '@kovani/app/ui-components/primitives/texts';
import { dismissKeyboard } from '@kovani/platform/device/keyboard';
import { readOptionalNumber, readRecord, readText } from '@kovani/platform/read';
import { showToast } from '@kovani/platform/ui/toast';

const readParams = paramsReader('Report', { type: readText, uid: readText });

const MIN_DESCRIPTION_LENGTH = 10;

/** The reportable content types, by server code. */
const KINDS: Readonly<Record<string, string>> = {
  3: 'Lesson',
  9: 'Comment',
  10: 'User',
  11: 'Post',
  12: 'Comment',
};

const actions = { clearError, discardDraft, getReportOptions, sendDraft };

type Props = ConnectedProps<typeof mapState, typeof actions>;

interface State extends BaseScreenState {
  readonly step: 'reason' | 'subReason' | 'description';
  readonly selectedOption?: ReportReason;
  /** The selected reason or sub-reason. */
  readonly selectedOptionUid?: string;
}

/** Reports a lesson, comment, user or post with a reason, an optional sub-reason and a message. */
class ReportScreen extends BaseScreen<Props, State> {
  protected override readonly offlineView = false;

  override state: State = { step: 'reason' };

  readonly #kind = readParams(this.props.navigation).type;
  /** The response to an earlier try got lost. */
  #mayHaveArrived = false;

  protected override onScreenMount() {
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.REPORT_SCREEN_LOAD);
    this.props.navigation.setParams({ title: KINDS[this.#kind] });
    this.#loadReasons();
  }

  readonly #loadReasons = () => {
    this.load(() => this.props.getReportOptions(this.#kind));
  };

  readonly #onContinue = () => {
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
    const { navigation, draftId, draft, sendDraft } = this.props;
    const { selectedOptionUid = '' } = this.state;
    const { uid } = readParams(navigation);
    const report = reportIssue(this.#kind, uid, draft.text.trim(), selectedOptionUid);
    let isDone = false;
    const onFailure = (error: unknown) => {
      // The server takes one report, so it refuses the second because it has the first.
      isDone = this.#mayHaveArrived && isRefusal(readOptionalNumber(readRecord(error).status));
      this.#mayHaveArrived ||= mayHaveHappened(error);
    };
    this.whenResolved(sendDraft(draftId, { ...report, onFailure }), (response) => {
      // It would cover the message.
      dismissKeyboard();
      if (!response) {
        if (!isDone) return;
        this.props.clearError();
        this.props.discardDraft(draftId);
      }
      showToast('Thank you for the report. Our team will look into it shortly.', {
        duration: 'long',
        gravity: 'center',
      });
      this.goBack();
    });
  }

  protected override renderScreen() {
    const { reportOptions, draft, theme } = this.props;
    const { step, selectedOption, selectedOptionUid } = this.state;
    if (!reportOptions)
      return this.status === 'failed' ? this.getFailureView(this.#loadReasons) : this.getLoader();

    const isDescribing = step === 'description';
    const isComplete =
      selectedOptionUid !== undefined &&
      (!isDescribing || draft.text.trim().length >= MIN_DESCRIPTION_LENGTH);
    const styles = sheets(theme);
    return (
      <ScreenWrapper>
        <KvKeyboardAvoidingView style={styles.panel}>
          <KvScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
            <P
              bold
              color="primary"
              text={step === 'subReason' ? selectedOption?.text : 'Help us understand the problem'}
            />
            {isDescribing ? this.#renderDescription() : this.#renderReasons(reportOptions)}
            {isDescribing && !isComplete && (
              <Span text={`At least ${MIN_DESCRIPTION_LENGTH} characters`} style={styles.hint} />
            )}
          </KvScrollView>
          <SubmitBar
            label={isDescribing ? 'Submit' : 'Next'}
            isComplete={isComplete}
            isSending={draft.isSending}
            onPress={this.#onContinue}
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
    const { navigation, draftId, theme } = this.props;
    return (
      <DraftInput
        focusable
        multiline
        draftId={draftId}
        navigation={navigation}
        numberOfLines={2}
        placeholder="Kindly explain on this report so that our team can act on it swiftly"
        style={sheets(theme).description}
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

function mapState(state: RootState, { navigation }: ScreenProps) {
  const { type, uid } = readParams(navigation);
  const draftId = `report on ${type} ${uid}`;
  return { reportOptions: selectReportOptions(state, type), draftId, draft: selectDraft(state, draftId) };
}

export default connectScreen('Report', mapState, actions, ReportScreen);
