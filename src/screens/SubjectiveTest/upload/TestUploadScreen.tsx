import { UPLOAD_STATUS_DONE, UPLOAD_STATUS_PENDING } from '@kovani/app/models/quiz/subjective';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { openRoute } from '@kovani/app/navigation/operations/opens';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { awaitAnswers } from '@kovani/app/store/awaitedAnswers';
import { raiseError } from '@kovani/app/store/slices/error';
import { fetchSessionDetails, selectPaperSession, skipUpload } from '@kovani/app/store/slices/subjectiveTest';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { CountdownTimerText } from '@kovani/app/ui-components/composite/CountdownTimerText';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import type { MaterialGlyph } from '@kovani/app/ui-components/icons/iconSets';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { useTimed } from '@kovani/app/ui-components/layout/useTimed';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, H2, P } from '@kovani/app/ui-components/primitives/texts';
import { onAppStateChange } from '@kovani/platform/device/appState';
import { steadyNow } from '@kovani/platform/device/steadyNow';
import { onReconnect } from '@kovani/platform/network/onReconnect';
import { LiveRegion } from '@kovani/platform/ui/LiveRegion';
import type { StyleProp, ViewStyle } from 'react-native';
import { TwoActionBottomSheet } from '../dialogs';
import { leaveHandedIn, leaveTestFlow } from '../leaveTestFlow';
import { pickAnswerPdf } from './answerFiles';
import { readSessionParams } from './HandInScreen';
import { deletePhotos } from './keptPhotos';

const actions = {
  awaitAnswers,
  reloadSession: (sessionUid: string) => quietly(fetchSessionDetails(sessionUid)),
  skipUpload,
  raiseError,
  leaveTestFlow,
  leaveHandedIn,
};

function mapState(state: RootState, { navigation }: ScreenProps) {
  const { sessionUid, quizUid } = readSessionParams(navigation);
  const session = selectPaperSession(state, sessionUid);
  return { sessionUid, quizUid: session?.quizUid || quizUid, deadline: session?.uploadDeadline };
}

interface State extends BaseScreenState {
  readonly isRequesting?: boolean;
  readonly isDeclining?: boolean;
}

interface ClockProps {
  readonly deadline: number;
  readonly style: StyleProp<ViewStyle>;
  readonly onSkip: () => void;
}

/**
 * Says that the time is over, because answers that have been chosen can still be sent. Until they are, or the learner
 * skips the upload, the server lets no new attempt begin.
 */
function UploadClock({ deadline, style, onSkip }: ClockProps) {
  const { error } = useKvTheme().colors;
  const isOver = useTimed(() => steadyNow() >= deadline);
  if (isOver) {
    return (
      <>
        <LiveRegion>
          <P
            text="The time is over, and no answers have been handed in. Late answers may not be accepted. To begin a new attempt, skip the upload first."
            style={{ color: error }}
          />
        </LiveRegion>
        <Button type="hollow" size="wrapText" label="Skip the upload" onPress={onSkip} />
      </>
    );
  }
  return (
    <CountdownTimerText
      appendRemainingLabel
      deadline={deadline}
      separator=":"
      icon="time-filled"
      containerStyle={style}
    />
  );
}

/** Asks for the written answers, as photos or as a PDF. */
class TestUploadScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  protected override readonly offlineView = false;
  override state: State = {};
  #isPicking = false;

  protected override onScreenMount() {
    const { navigation, sessionUid, quizUid } = this.props;
    this.props.awaitAnswers(sessionUid, quizUid);
    navigation.setBusy(true);
    navigation.setParams({ showSkipUploadBs: this._goBack, onClose: this.#leave });
    this.addSubscriptions(
      navigation.addListener('focus', this.#resume),
      // The countdown's clock stops while the phone sleeps.
      onAppStateChange((state) => state === 'active' && this.#load()),
      onReconnect(this.#load),
    );
  }

  /** A link to this page may have put it over the photos or the PDF, which then come back. */
  readonly #resume = () => {
    const { navigation, sessionUid } = this.props;
    const answers = ['UploadImageScreen', 'UploadPdfScreen'] as const;
    if (!answers.some((page) => navigation.returnToBusy({ sessionUid }, page))) this.#load();
  };

  readonly #load = () =>
    this.refresh(
      () => this.props.reloadSession(this.props.sessionUid),
      // The response was lost, or another phone handed in or declined.
      ({ data: { uploadState } }) => {
        const { navigation, quizUid, leaveHandedIn } = this.props;
        if (uploadState === UPLOAD_STATUS_PENDING || !navigation.isFocused()) return;
        if (uploadState === UPLOAD_STATUS_DONE) leaveHandedIn(navigation, quizUid);
        else this.#leave();
      },
    );

  protected override goBack() {
    this.setState({ isRequesting: true });
  }

  readonly #leave = () => this.props.leaveTestFlow(this.props.navigation, this.props.quizUid);

  readonly #decline = () => {
    const { sessionUid } = this.props;
    if (this.state.isDeclining) return;
    this.setState({ isDeclining: true, isRequesting: false });
    this.whenResolved(this.props.skipUpload(sessionUid), (response) => {
      this.setState({ isDeclining: false });
      if (!response) return;
      deletePhotos(sessionUid);
      this.whenFocused(this.#leave);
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
      if (file) {
        const params = { sessionUid, fileName: file.name, fileUri: file.uri, quizUid };
        openRoute(navigation, 'UploadPdfScreen', params);
      } else if (readableMessage) this.props.raiseError(readableMessage);
    });
  };

  protected override renderScreen() {
    const { deadline, theme } = this.props;
    const styles = sheets(theme);
    const option = (icon: MaterialGlyph, label: string, testId: string, onPress: () => void) => (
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
            <UploadClock deadline={deadline} style={styles.clock} onSkip={this._goBack} />
          )}
          {option('photo-camera', 'Take photos', 'sub_test_answer_upload_take_photos', this.#takePhotos)}
          {option('picture-as-pdf', 'Upload a PDF', 'sub_test_answer_upload_pdf', this.#pickPdf)}
          {this.status === 'failed' && (
            <KvView style={styles.failure}>
              <P text="We couldn’t load the time left." style={styles.label} />
              <Button type="hollow" size="wrapText" label="Try Again" onPress={this.#load} />
            </KvView>
          )}
        </KvView>
        {this.state.isRequesting && (
          <TwoActionBottomSheet
            isDestructive
            header="Skip uploading answers?"
            subheader="You won’t be allowed to upload your answers for evaluation later."
            onPositivePress={this.#decline}
            onClose={() => this.setState({ isRequesting: false })}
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
  failure: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_SMALL },
  label: { flex: 1 },
}));

export default connectScreen('TestUploadScreen', mapState, actions, TestUploadScreen);
