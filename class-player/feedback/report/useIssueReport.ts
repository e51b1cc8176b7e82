/*
 * Keeps the state of a report form: its text, picture, upload, error and sending. Edits go to the
 * stored draft at once, and a new form starts from that draft. Sending posts the ticket and the
 * report, and an accepted report takes the same path as a manual close, which clears the draft and
 * calls `onClose`.
 */
import { processLocalImage } from '@kovani/class-player/requests/doubtImageUpload';
import { getState, modifyState, resetState } from '@kovani/class-player/storage/persistentState';
import { readText } from '@kovani/platform/read';
import { showToast } from '@kovani/platform/ui/toast';
import { useEffect, useRef, useState } from 'react';
import { openHelpDeskTicket, submitIssueReport } from './submitIssueReport';

const DRAFT = 'REPORT_MODAL_OPEN';

export const REPORT_MODAL = {
  TITLE: 'Report an issue',
  PLACEHOLDER: 'Tell us what went wrong',
  BUTTON_TEXT: 'Send',
  ERRORS: {
    EMPTY_TEXT: 'Please describe the issue',
    IMAGE_FAILED: 'Something went wrong, please try again.',
  },
  SUCCESS_MESSAGE: 'Thanks for reporting. We’ll look into it.',
  ERROR_MESSAGE: 'Your report could not be sent. Please try again.',
} as const;

/** The report form's state. The draft outlives the form until it is accepted or discarded. */
export function useIssueReport(isReplay: boolean, onClose: () => void) {
  // The initialiser reads storage once, on the first render; after that the state leads and
  // storage follows.
  const [text, setText] = useState(() => readText(getState(DRAFT)?.text));
  const [imageUri, setImageUri] = useState(() => readText(getState(DRAFT)?.imageLocalUri));
  const [imageUrl, setImageUrl] = useState('');
  const [error, setError] = useState('');
  const [isSending, setSending] = useState(false);
  // These are refs because a `send` still waiting for its response must see the current value, not
  // the one from its own render.
  const hasTicket = useRef(false);
  const isClosed = useRef(false);

  // Also runs on mounting, so a picture from the draft is uploaded again; its uploaded address
  // isn't stored.
  useEffect(() => {
    modifyState(DRAFT, { imageLocalUri: imageUri || null });
    if (!imageUri) return undefined;
    let isCurrent = true;
    processLocalImage(imageUri).then(
      (image) => isCurrent && setImageUrl(image.imageUrl),
      () => {
        if (!isCurrent) return;
        setImageUri('');
        setError(REPORT_MODAL.ERRORS.IMAGE_FAILED);
      },
    );
    // From here on, the result of the previous picture is ignored, be it an address or a failure.
    return () => {
      isCurrent = false;
    };
  }, [imageUri]);

  function close() {
    // A late response must not close the next form or discard its draft.
    if (isClosed.current) return;
    // Set first, so a second call does nothing, even one made from within `onClose`.
    isClosed.current = true;
    resetState(DRAFT);
    onClose();
  }

  async function send() {
    // A blank text stops here, before a ticket or report is posted.
    if (text.trim() === '') {
      setError(REPORT_MODAL.ERRORS.EMPTY_TEXT);
      return;
    }
    setError('');
    setSending(true);
    // A second try must not open a second ticket.
    if (!hasTicket.current) {
      // Claimed before the answer and given back if the ticket fails, so only then does a retry
      // open another.
      hasTicket.current = true;
      openHelpDeskTicket({ text, imageUrl }).then((isOpened) => {
        hasTicket.current = isOpened;
      });
    }
    const isAccepted = await submitIssueReport({ text, imageUrl }, isReplay);
    const message = isAccepted ? REPORT_MODAL.SUCCESS_MESSAGE : REPORT_MODAL.ERROR_MESSAGE;
    showToast(message, { duration: 'long', gravity: 'bottom', offset: { x: 25, y: 50 } });
    setSending(false);
    if (isAccepted) close();
  }

  return {
    text,
    imageUri,
    error,
    isSending,
    isUploading: imageUri !== '' && imageUrl === '',
    // Stores blank text too, since the check waits until sending.
    changeText(typed: string) {
      setText(typed);
      setError('');
      modifyState(DRAFT, { text: typed });
    },
    // Clearing the address marks the new picture as uploading until its own result arrives.
    changeImage(uri: string) {
      setImageUri(uri);
      setImageUrl('');
      setError('');
    },
    send,
    close,
  };
}
