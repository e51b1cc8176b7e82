import { paramsReader } from '@kovani/app/navigation/paramsReader';
import { connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { HeaderIcon } from '@kovani/app/screen-frame/headers/HeaderIcon';
import { PDF_TYPE } from '@kovani/app/services/signedUpload';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, H3, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { ProgressBar } from '@kovani/app/ui-components/status/ProgressBar';
import { deleteFile } from '@kovani/platform/files/localFiles';
import { readText } from '@kovani/platform/read';
import { TapGuard } from '@kovani/platform/ui/TapGuard';
import { TwoActionBottomSheet } from '../dialogs';
import { pickedDocuments } from './answerFiles';
import { HandInScreen, type HandInState, handInActions } from './HandInScreen';

const readParams = paramsReader('UploadPdfScreen', { fileName: readText, fileUri: readText });

interface State extends HandInState {
  readonly fillPercentage: number;
  readonly isUploading: boolean;
  /** Set once the upload is done. */
  readonly publicUrl?: string;
  readonly isConfirmingRemoval?: boolean;
}

function stepTexts({ isUploading, publicUrl, submission, fillPercentage, restart }: State) {
  if (isUploading) {
    return { button: restart ? 'Retry Upload PDF' : 'Uploading...', status: `Uploading ${fillPercentage}%` };
  }
  if (!publicUrl) return { button: 'Retry Upload PDF', status: '' };
  return {
    button: submission === 'unconfirmed' ? 'Retry Submit' : 'Submit Uploaded PDF',
    status: submission === 'uploading' || submission === 'sending' ? 'Submitting...' : 'Upload finished',
  };
}

class UploadPdfScreen extends HandInScreen<State> {
  override state: State = { fillPercentage: 0, isUploading: true };
  readonly #file = readParams(this.props.navigation);

  protected override onScreenMount() {
    super.onScreenMount();
    if (pickedDocuments.has(this.#file.fileUri)) this.#upload();
    else super.goBack();
  }

  protected override goBack() {
    if (!this.isSending) this.setState({ isConfirmingRemoval: true });
  }

  protected override onScreenUnmount() {
    if (pickedDocuments.delete(this.#file.fileUri)) deleteFile(this.#file.fileUri);
  }

  #upload() {
    const file = { name: this.#file.fileName, uri: this.#file.fileUri, type: PDF_TYPE };
    const onProgress = (percent: number) => this.setState({ fillPercentage: Math.floor(percent) });
    this.setState({ isUploading: true });
    this.whenResolved(
      this.upload((signal) => this.props.uploadAnswerFile(this.sessionUid, file, { onProgress, signal })),
      (publicUrl) => this.setState({ isUploading: false, publicUrl, fillPercentage: publicUrl ? 100 : 0 }),
    );
  }

  readonly #press = () => {
    const { publicUrl, isUploading, restart } = this.state;
    if (publicUrl) this.submit(async () => [publicUrl]);
    else if (isUploading) restart?.();
    else this.#upload();
  };

  readonly #remove = () => {
    this.props.raiseError('Selected PDF was removed. Reupload your answers');
    super.goBack();
  };

  protected override renderScreen() {
    const { theme } = this.props;
    const styles = sheets(theme);
    const { fillPercentage, publicUrl, isConfirmingRemoval } = this.state;
    const { button, status } = stepTexts(this.state);
    return (
      <ScreenWrapper>
        <KvView style={styles.content}>
          <H1 text="Selected PDF file" style={styles.title} />
          <P text="You can capture pictures using the camera or choose a PDF from your phone" />
          <KvView style={styles.card}>
            <KvView style={styles.file}>
              <KvView>
                <Icon kvIcon name="pdf" size="mid_large" color="error" />
                {publicUrl && (
                  <Icon kvIcon name="check-circle" size="mid" color="success" style={styles.tick} />
                )}
              </KvView>
              <KvView style={styles.texts}>
                <H3 text={this.#file.fileName} numberOfLines={2} />
                <ProgressBar
                  type="horizontal"
                  strokeWidth={5}
                  fillPercentage={fillPercentage}
                  fillColor={theme.colors.success}
                />
                <Span text={status} />
              </KvView>
              <HeaderIcon
                iconName="close-circle"
                iconColor="secondary"
                label="Remove the PDF"
                onPress={this._goBack}
              />
            </KvView>
            <Span text="We’ll notify you when the results are ready." style={styles.foot} />
          </KvView>
        </KvView>
        <KvView>
          <ButtonRow style={styles.buttons}>
            <Button size="fullWidth" label={button} onPress={this.#press} />
          </ButtonRow>
          {/* The upload can end while the learner taps to start it again. */}
          <TapGuard key={publicUrl} />
        </KvView>
        {isConfirmingRemoval && (
          <TwoActionBottomSheet
            isDestructive
            header="Remove selected PDF"
            subheader="Are you sure you want to remove the selected PDF file?"
            onPositivePress={this.#remove}
            onClose={() => this.setState({ isConfirmingRemoval: false })}
          />
        )}
        {this.renderSuccess()}
      </ScreenWrapper>
    );
  }
}

const sheets = themedSheets((colors) => ({
  content: { flex: 1, gap: T.SPACING_XSMALL, padding: T.SPACING_SMALL },
  title: { fontSize: T.fontSize20 },
  card: {
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.border,
    borderRadius: T.BORDER_RADIUS_BIG,
    overflow: 'hidden',
  },
  file: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    padding: T.SPACING_SMALL,
    paddingRight: 0,
  },
  tick: { position: 'absolute', right: -4, bottom: -4 },
  texts: { flex: 1, gap: T.SPACING_TINY },
  foot: { padding: T.SPACING_XSMALL, backgroundColor: colors.cardBgV1 },
  buttons: { margin: T.SPACING_SMALL },
}));

export default connectScreen('UploadPdfScreen', null, handInActions, UploadPdfScreen);
