import { type PaperSession, UPLOAD_STATUS_DONE } from '@kovani/app/models/quiz/subjective';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import type { ConnectedProps } from '@kovani/app/screen-frame/connectScreen';
import { raiseError } from '@kovani/app/store/slices/error';
import { fetchSessionDetails, UPLOAD_FAILURE, uploadAnswers } from '@kovani/app/store/slices/subjectiveTest';
import { quietly } from '@kovani/app/store/storeHelpers';
import { failureText } from '@kovani/platform/files/fileTypes';
import { withTimeLimit } from '@kovani/platform/host';
import { readText } from '@kovani/platform/read';
import { FinishAlertModal } from '../dialogs';
import { leaveHandedIn, leaveTestFlow } from '../leaveTestFlow';
import { uploadAnswerFile, uploadAnswerPhoto } from './answerFiles';
import { deletePhotos } from './keptPhotos';

const SUCCESS_TIME = 3000;
const SLOW_AFTER = 30_000;
/** The time for the hand-in runs, so it doesn't wait long to hear whether answers have arrived already. */
const CHECK_TIME_LIMIT = 5000;

export const readSessionParams = paramsReader(['TestUploadScreen', 'UploadPdfScreen', 'UploadImageScreen'], {
  sessionUid: required(readText),
  quizUid: readText,
});

export const handInActions = {
  raiseError,
  fetchSessionDetails,
  readSession: (sessionUid: string) => quietly(fetchSessionDetails(sessionUid)),
  uploadAnswers,
  uploadAnswerFile,
  uploadAnswerPhoto,
  leaveTestFlow,
  leaveHandedIn,
};

export interface HandInState extends BaseScreenState {
  /** Until the answers are sent to the session, the learner can leave. After that, they may have arrived. */
  readonly submission?: 'uploading' | 'sending' | 'failed' | 'unconfirmed' | 'done';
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
    if (!urls) return this.#change({ submission: 'failed' });
    const session = await withTimeLimit(this.props.readSession(this.sessionUid), CHECK_TIME_LIMIT);
    if (this.hasLeft || this.#leaveIfHandedIn(session?.data)) return;
    this.#change({ submission: 'sending' });
    const response = await this.props.uploadAnswers({ sessionUid: this.sessionUid, urls });
    // If only a read confirms it, another phone's answers look like these unless none had arrived before.
    if (response?.method === 'get' && !session) return this.#leaveHandedIn();
    if (response) deletePhotos(this.sessionUid);
    this.#change({ submission: response ? 'done' : 'unconfirmed' });
    if (response && !this.hasLeft) this.#leaveAfterSuccess();
  }

  /** Runs unless the answers have arrived, which it asks after a hand-in without a response. */
  protected whenChangeable(change: () => void) {
    if (this.state.submission !== 'unconfirmed') return change();
    this.whenResolved(this.props.fetchSessionDetails(this.sessionUid), (session) => {
      if (!session || this.#leaveIfHandedIn(session.data)) return;
      if (this.state.submission === 'unconfirmed') this.#change({ submission: undefined });
      change();
    });
  }

  #leaveIfHandedIn(session?: PaperSession) {
    const isHandedIn = session?.uploadState === UPLOAD_STATUS_DONE;
    if (isHandedIn) this.#leaveHandedIn();
    return isHandedIn;
  }

  #leaveHandedIn() {
    const { navigation } = this.props;
    this.whenFocused(() => this.props.leaveHandedIn(navigation, readSessionParams(navigation).quizUid));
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
