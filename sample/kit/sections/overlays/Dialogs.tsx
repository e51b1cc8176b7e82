/*
 * Opens four dialogs from four buttons: a custom panel, a full confirmation, a short one without a
 * message, and a progress notice. A single state names the open dialog, so at most one shows at a
 * time, and `close` clears it. `CustomModal` stays mounted and is told by `showModal` when to
 * appear; the others are mounted just while they are open.
 */
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ConfirmModal } from '@kovani/app/ui-components/overlays/ConfirmModal';
import { CustomModal } from '@kovani/app/ui-components/overlays/CustomModal';
import { DialogModal } from '@kovani/app/ui-components/overlays/DialogModal';
import { H2, P } from '@kovani/app/ui-components/primitives/texts';
import { useState } from 'react';
import { Example } from '../../Example';

type Dialog = 'custom' | 'confirm' | 'short' | 'progress';

export function Examples() {
  const [dialog, setDialog] = useState<Dialog>();
  const close = () => setDialog(undefined);
  // Returns the handler instead of acting, so `open('custom')` can be called during render without
  // setting state.
  const open = (name: Dialog) => () => {
    setDialog(name);
    // The progress dialog is given no button or close callback, so a timer takes it away after
    // three seconds.
    if (name === 'progress') setTimeout(close, 3000);
  };
  return (
    <>
      <Example row title="Dialogs">
        <Button size="wrapText" label="Custom" onPress={open('custom')} />
        <Button size="wrapText" label="Confirm" onPress={open('confirm')} />
        <Button size="wrapText" label="Short" onPress={open('short')} />
        <Button size="wrapText" label="Progress" onPress={open('progress')} />
      </Example>
      <CustomModal
        showModal={dialog === 'custom'}
        handleModalClose={close}
        innerWrapperStyle={{ padding: 24 }}
      >
        <H2 text="How can we help you?" />
        <P text="Tap beside the panel or go back to close it." />
      </CustomModal>
      {dialog === 'confirm' && (
        <ConfirmModal
          headerMessage="Are you sure you want to unenroll?"
          message="You might lose access to the course and lesson recordings"
          buttonText="Unenroll"
          actionConfirmation={close}
          setModalVisible={close}
        />
      )}
      {dialog === 'short' && (
        <ConfirmModal
          headerMessage="Delete Comment"
          buttonText="Delete"
          actionConfirmation={close}
          setModalVisible={close}
        />
      )}
      {dialog === 'progress' && <DialogModal headerMessage="Submitting your answers" />}
    </>
  );
}
