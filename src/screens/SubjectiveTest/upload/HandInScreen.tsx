import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import type { ConnectedProps } from '@kovani/app/screen-frame/connectScreen';
import { raiseError } from '@kovani/app/store/slices/error';
import { UPLOAD_FAILURE, uploadAnswers } from '@kovani/app/store/slices/subjectiveTest';
import { failureText } from '@kovani/platform/files/fileTypes';
import { readText } from '@kovani/platform/read';
import { FinishAlertModal } from '../dialogs';
import { leaveTestFlow } from '../leaveTestFlow';
import { uploadAnswerFile, uploadAnswerPhoto } from './answerFiles';
import { deletePhotos } from './keptPhotos';

const SUCCESS_TIME = 3000;
const SLOW_AFTER = 30_000;

export const readSessionParams = paramsReader(['TestUploadScreen', 'UploadPdfScreen', 'UploadImageScreen'], {
  sessionUid: required(readText),
  quizUid: readText,
});

export const handInActions = {
  raiseError,
  uploadAnswers,
  uploadAnswerFile,
  uploadAnswerPhoto,
  leaveTestFlow,
};

export interface HandInState extends BaseScreenState {
  /** Until the answers are sent to the session, the learner can leave. */
  readonly submission?: 'uploading' | 'sending' | 'failed' | 'done';
  /** Starts an upload again that takes long. */
  readonly restart?: () => void;
}

/** What the PDF and photo screens share: uploading, submitting, and the success view. */
export abstract class HandInScreen<State extends HandInState> extends BaseScreen<
  ConnectedProps<null, typeof handInActions>,
  State
> {
  protected override readonly offlineView = false;
  protected readonly sessionUid = readSessionParams(this.props.navigation).sessionUid;
  #transfer = new AbortController();
  protected hasLeft = false;

  protected override onScreenMount() {
    this.props.navigation.setBusy(true);
    this.addSubscriptions({
      remove: () => {
        this.hasLeft = true;
        this.#transfer.abort();
      },
    });
  }

  protected get isSending() {
    return this.state.submission === 'sending' || this.state.submission === 'done';
  }

  protected override goBack() {
    if (!this.isSending) super.goBack();
  }

  #change(changes: HandInState) {
    this.setStateIfMounted(changes);
  }

  /**
   * Uploads one file and resolves with its public URL, or with undefined on failure. A storage that never answers is
   * waited for, but after a while `state.restart` offers to start again.
   */
  protected async upload(
    start: (signal: AbortSignal) => Promise<string | undefined>,
  ): Promise<string | undefined> {
    const transfer = new AbortController();
    this.#transfer = transfer;
    const cancelOffer = this.after(SLOW_AFTER, () => this.#change({ restart: () => transfer.abort() }));
    let message: string | undefined;
    const url = await start(transfer.signal).catch((error) => {
      // Unlike a failed request, a failed transfer shows no message by itself.
      message = failureText(error, UPLOAD_FAILURE);
      return undefined;
    });
    cancelOffer();
    if (this.state.restart) this.#change({ restart: undefined });
    if (!message || this.hasLeft) return url;
    if (transfer.signal.aborted) return this.upload(start);
    this.props.raiseError(message);
    return undefined;
  }

  /** `collect` resolves with the answers' public URLs, or with undefined if one could not be uploaded. */
  protected async submit(collect: () => Promise<readonly string[] | undefined>) {
    if (this.isSending || this.state.submission === 'uploading') return;
    this.#change({ submission: 'uploading' });
    const urls = await collect();
    if (this.hasLeft) return;
    if (urls) this.#change({ submission: 'sending' });
    const response = urls && (await this.props.uploadAnswers({ sessionUid: this.sessionUid, urls }));
    if (response) deletePhotos(this.sessionUid);
    this.#change({ submission: response ? 'done' : 'failed' });
    if (response && !this.hasLeft) this.#leaveAfterSuccess();
  }

  /** A learner who has opened something else meanwhile sees the success on return. */
  readonly #leaveAfterSuccess = () =>
    this.whenFocused(() => {
      this.after(SUCCESS_TIME, this.#leave);
    });

  readonly #leave = () => {
    const { navigation } = this.props;
    if (!navigation.isFocused()) return this.#leaveAfterSuccess();
    this.props.leaveTestFlow(navigation, readSessionParams(navigation).quizUid);
  };

  protected renderSuccess() {
    return (
      this.state.submission === 'done' && (
        <FinishAlertModal
          picture="celebration"
          title="Successfully uploaded"
          subTitle="Your answers will be evaluated by our educators. We’ll notify you as soon as our educators have finished evaluating your answer script."
        />
      )
    );
  }
}
