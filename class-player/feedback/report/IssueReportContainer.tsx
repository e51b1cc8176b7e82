/*
 * Shows the report form while the REPORT sheet is open and sends what the learner enters. A send
 * starts a help desk ticket and the report side by side, but only the report's outcome decides the
 * message and whether the form closes. Closing discards the stored draft, while a failed send
 * leaves form and draft in place for another try.
 */
import { useKeyboard } from '@kovani/class-player/kit/hooks/useKeyboard';
import { closeSheet, isSheetOpen } from '@kovani/class-player/session/sheets';
import { getState, PersistentStateNames, resetState } from '@kovani/class-player/storage/persistentState';
import { useClassDispatch, useClassSelector } from '@kovani/class-player/store/hooks';
import { showToast } from '@kovani/platform/ui/toast';
import { useRef, useState } from 'react';
import { useWindowDimensions } from 'react-native';
import { ReportIssueModal } from './ReportIssueModal';
import { openHelpDeskTicket, submitIssueReport } from './submitIssueReport';

const { REPORT_MODAL_OPEN } = PersistentStateNames;

const REPORT_MODAL = {
  TITLE: 'Report an issue',
  PLACEHOLDER: 'Tell us what went wrong',
  BUTTON_TEXT: 'Send',
  ERRORS: { EMPTY_TEXT: 'Please describe the issue' },
  SUCCESS_MESSAGE: 'Thanks for reporting. We’ll look into it.',
  ERROR_MESSAGE: 'Your report could not be sent. Please try again.',
} as const;

/**
 * Typing always passes, so the error for an empty text appears only on sending. A text of two
 * spaces trims to nothing and is refused then.
 */
const validate = (text: string, _: string, isChange: boolean) =>
  isChange || text.trim() ? '' : REPORT_MODAL.ERRORS.EMPTY_TEXT;

/**
 * Closing the sheet unmounts the form, so each opening starts with new refs and state.
 */
export function IssueReportContainer() {
  return useClassSelector((state) => isSheetOpen(state, 'REPORT')) ? <IssueReport /> : null;
}

/** The form stays until the report is accepted or discarded. */
function IssueReport() {
  const dispatch = useClassDispatch();
  const keyboard = useKeyboard();
  const dimensions = useWindowDimensions();
  const isReplay = useClassSelector(({ classData }) => classData.isReplay);
  const [isSending, setSending] = useState(false);
  const hasTicket = useRef(false);
  const isClosed = useRef(false);

  function close() {
    // A late response must not close the next form or discard its draft.
    if (isClosed.current) return;
    isClosed.current = true;
    // The draft goes before the sheet closes, so a form opened next finds nothing to restore.
    resetState(REPORT_MODAL_OPEN);
    dispatch(closeSheet('REPORT', 'CLOSE'));
  }

  async function send(text: string, imageUrl: string) {
    setSending(true);
    // A second try must not open a second ticket.
    if (!hasTicket.current) {
      // Set before the answer arrives, so a retry in the meantime opens no second ticket. A failed
      // ticket sets it back to false, and the next try opens one.
      hasTicket.current = true;
      openHelpDeskTicket({ text, imageUrl }).then((isOpened) => {
        hasTicket.current = isOpened;
      });
    }
    const isAccepted = await submitIssueReport({ text, imageUrl }, isReplay);
    const message = isAccepted ? REPORT_MODAL.SUCCESS_MESSAGE : REPORT_MODAL.ERROR_MESSAGE;
    showToast(message, { duration: 'long', gravity: 'bottom', offset: { x: 25, y: 50 } });
    // A form closed during the request still gets here and shows its message, but `close` then
    // returns early.
    setSending(false);
    if (isAccepted) close();
  }

  return (
    <ReportIssueModal
      title={REPORT_MODAL.TITLE}
      placeholder={REPORT_MODAL.PLACEHOLDER}
      buttonText={REPORT_MODAL.BUTTON_TEXT}
      validate={validate}
      onSend={send}
      onClose={close}
      isKeyboardVisible={keyboard.visible}
      keyboardHeight={keyboard.height}
      dimensions={dimensions}
      stateName={REPORT_MODAL_OPEN}
      initialData={getState(REPORT_MODAL_OPEN)}
      disableSend={isSending}
      textFieldAutomationId="report_modal_textfield"
      uploadImageButtonAutomationId="report_modal_attach_image_btn"
    />
  );
}
