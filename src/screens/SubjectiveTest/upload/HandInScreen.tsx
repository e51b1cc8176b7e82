import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import type { ConnectedProps } from '@kovani/app/screen-frame/connectScreen';
import { raiseError } from '@kovani/app/store/slices/error';
import { UPLOAD_FAILURE, uploadAnswers } from '@kovani/app/store/slices/subjectiveTest';
import { readText } from '@kovani/platform/read';
import { FinishAlertModal } from '../dialogs';
import { leaveTestFlow } from '../leaveTestFlow';
import { uploadAnswerFile, uploadAnswerPhoto } from './answerFiles';
import { deletePhotos } from './keptPhotos';

const SUCCESS_TIME = 3000;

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
  readonly submission?: 'sending' | 'failed' | 'done';
}

/** What the PDF and photo screens share: submitting, and the success view. */
export abstract class HandInScreen<State extends HandInState> extends BaseScreen<
  ConnectedProps<null, typeof handInActions>,
  State
> {
  protected override readonly offlineView = false;
  protected readonly sessionUid = readSessionParams(this.props.navigation).sessionUid;
  /** Aborts on unmount. */
  protected readonly uploads = new AbortController();

  protected override onScreenMount() {
    this.handleBackKey();
    this.addSubscriptions({ remove: () => this.uploads.abort() });
  }

  protected get isHandingIn() {
    return this.state.submission === 'sending' || this.state.submission === 'done';
  }

  protected override goBack() {
    if (!this.isHandingIn) super.goBack();
  }

  /** Resolves with undefined if an upload fails. A request has said so itself, a transfer has not. */
  protected async upload<Result>(work: Promise<Result>): Promise<Result | undefined> {
    try {
      return await work;
    } catch {
      if (!this.uploads.signal.aborted) this.props.raiseError(UPLOAD_FAILURE);
      return undefined;
    }
  }

  /** `collect` resolves with the answers' public URLs, or with undefined if one could not be uploaded. */
  protected async submit(collect: () => Promise<readonly string[] | undefined>) {
    if (this.isHandingIn) return;
    this.setStateIfMounted<HandInState>({ submission: 'sending' });
    const urls = await collect();
    const response = urls && (await this.props.uploadAnswers({ sessionUid: this.sessionUid, urls }));
    if (response) deletePhotos(this.sessionUid);
    if (this.uploads.signal.aborted) return;
    this.setStateIfMounted<HandInState>({ submission: response ? 'done' : 'failed' });
    const { navigation } = this.props;
    if (response)
      this.after(SUCCESS_TIME, () =>
        this.props.leaveTestFlow(navigation, readSessionParams(navigation).quizUid),
      );
  }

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
