import { UPLOAD_STATUS_PENDING } from '@kovani/app/models/quiz/subjective';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { raiseError } from '@kovani/app/store/slices/error';
import { fetchSessionDetails, selectPaperSession, skipUpload } from '@kovani/app/store/slices/subjectiveTest';
import type { RootState } from '@kovani/app/store/store';
import { CountdownTimerText } from '@kovani/app/ui-components/composite/CountdownTimerText';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, H2, P } from '@kovani/app/ui-components/primitives/texts';
import { steadyNow } from '@kovani/app/utils/steadyNow';
import { TwoActionBottomSheet } from '../dialogs';
import { leaveTestFlow } from '../leaveTestFlow';
import { pickAnswerPdf } from './answerFiles';
import { readSessionParams } from './HandInScreen';

/** The server counts whole minutes, so up to one may be left when the countdown ends. */
const ROUNDING = 60_000;

const actions = { fetchSessionDetails, skipUpload, raiseError, leaveTestFlow };

function mapState(state: RootState, { navigation }: ScreenProps) {
  const { sessionUid, quizUid } = readSessionParams(navigation);
  const session = selectPaperSession(state, sessionUid);
  return { sessionUid, quizUid: session?.quizUid || quizUid, deadline: session?.uploadDeadline };
}

interface State extends BaseScreenState {
  readonly isAsking?: boolean;
  readonly isDeclining?: boolean;
}

/** Asks for the written answers, as photos or as a PDF. */
class TestUploadScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  protected override readonly offlineView = false;
  override state: State = {};
  #isPicking = false;

  protected override onScreenMount() {
    const { navigation, sessionUid } = this.props;
    this.handleBackKey();
    navigation.setParams({ showSkipUploadBs: this._goBack, onClose: this.#leave });
    this.whenResolved(this.props.fetchSessionDetails(sessionUid), (response) => {
      const { uploadDeadline, uploadState } = response?.data ?? {};
      if (uploadDeadline === undefined || uploadState !== UPLOAD_STATUS_PENDING) return;
      this.after(uploadDeadline + ROUNDING - steadyNow(), () => {
        // Answers that are being chosen, listed or sent are never declined: the server judges lateness.
        if (navigation.isFocused() && !this.#isPicking) this.#decline();
      });
    });
  }

  protected override goBack() {
    this.setState({ isAsking: true });
  }

  readonly #leave = () => this.props.leaveTestFlow(this.props.navigation, this.props.quizUid);

  readonly #decline = () => {
    if (this.state.isDeclining) return;
    this.setState({ isDeclining: true, isAsking: false });
    this.whenResolved(this.props.skipUpload(this.props.sessionUid), (response) => {
      this.setState({ isDeclining: false });
      if (response) this.#leave();
      else this.props.raiseError('Something Went Wrong!');
    });
  };

  readonly #takePhotos = () =>
    navigationHelper.gotToImageUploadScreen(this.props.navigation, this.props.sessionUid, this.props.quizUid);

  readonly #pickPdf = () => {
    if (this.#isPicking) return;
    this.#isPicking = true;
    this.whenResolved(pickAnswerPdf(), ({ file, readableMessage }) => {
      const { sessionUid, navigation, quizUid } = this.props;
      this.#isPicking = false;
      if (file) navigationHelper.gotToUploadPdfScreen(sessionUid, file.name, file.uri, navigation, quizUid);
      else if (readableMessage) this.props.raiseError(readableMessage);
    });
  };

  protected override renderScreen() {
    const { deadline, theme } = this.props;
    const styles = sheets(theme);
    const option = (icon: string, label: string, testId: string, onPress: () => void) => (
      <KvTouchable style={styles.option} testId={testId} onPress={onPress}>
        <Icon name={icon} size="medium" color="success" />
        <H2 text={label} style={styles.label} />
        <Icon kvIcon name="chevron-right" color="secondary" />
      </KvTouchable>
    );
    return (
      <ScreenWrapper>
        <KvView style={styles.content}>
          <H1 text="It’s time to upload your answers" testId="sub_test_answer_upload_title" />
          <P text="You can capture pictures using the camera or choose a PDF from your phone" />
          {deadline !== undefined && (
            <CountdownTimerText
              appendRemainingLabel
              deadline={deadline}
              separator=":"
              icon="time-filled"
              containerStyle={styles.clock}
            />
          )}
          {option('photo-camera', 'Take photos', 'sub_test_answer_upload_take_photos', this.#takePhotos)}
          {option('picture-as-pdf', 'Upload a PDF', 'sub_test_answer_upload_pdf', this.#pickPdf)}
        </KvView>
        {this.state.isAsking && (
          <TwoActionBottomSheet
            header="Skip uploading answers?"
            subheader="You won’t be allowed to upload your answers for evaluation later."
            onPositivePress={this.#decline}
            onClose={() => this.setState({ isAsking: false })}
          />
        )}
        {this.state.isDeclining && this.renderOverlayLoader()}
      </ScreenWrapper>
    );
  }
}

const sheets = themedSheets((colors) => ({
  content: { gap: T.SPACING_SMALL, padding: T.SPACING_SMALL },
  clock: { alignSelf: 'flex-start', borderRadius: T.BORDER_RADIUS },
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_SMALL,
    padding: T.SPACING_XMID,
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.border,
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: colors.cardBg,
  },
  label: { flex: 1 },
}));

export default connectScreen('TestUploadScreen', mapState, actions, TestUploadScreen);
