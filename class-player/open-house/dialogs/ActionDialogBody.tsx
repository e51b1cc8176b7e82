/*
 * Draws the standard content of a dialog: the header, then whatever children a specialised body
 * adds, then the buttons. The handlers in the props already include the closing of the dialog, so
 * a button passes its press straight on. ButtonRow is exported so that a body with another
 * arrangement can still use the same row layout and padding.
 */
import { moderateScale } from '@kovani/class-player/theme/scale';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button, type ButtonTypes } from '../Button';
import { DialogHeader } from './DialogHeader';
import type { DialogBodyProps } from './dialogTypes';

interface Props extends DialogBodyProps {
  /**
   * Left out, it falls back to DANGER, which is how the DANGER dialog type can use this component
   * without a wrapper.
   */
  readonly primaryType?: keyof typeof ButtonTypes;
  readonly primaryIcon?: ReactNode;
  readonly secondaryIcon?: ReactNode;
  /** Rendered between the header and the buttons. */
  readonly children?: ReactNode;
}

/** A header and a row of buttons; without a `secondaryAction` there is only one. */
export function ActionDialogBody({
  primaryType = 'DANGER',
  primaryAction = '',
  secondaryAction,
  ...dialog
}: Props) {
  // The secondary button depends on a test against undefined, so an empty string still draws one,
  // with an empty label.
  const { title, description, IllustrationComponent } = dialog;
  return (
    <>
      <DialogHeader title={title} description={description} IllustrationComponent={IllustrationComponent} />
      {dialog.children}
      <ButtonRow>
        {secondaryAction !== undefined && (
          <Button
            type="OUTLINE"
            label={secondaryAction}
            automationId={dialog.secondaryAutomationId}
            onPress={dialog.onSecondary}
          >
            {dialog.secondaryIcon}
          </Button>
        )}
        <Button
          type={primaryType}
          label={primaryAction}
          automationId={dialog.primaryAutomationId}
          disabled={dialog.isPrimaryDisabled}
          onPress={dialog.onPrimary}
        >
          {dialog.primaryIcon}
        </Button>
      </ButtonRow>
    </>
  );
}

export const ButtonRow = ({ children }: { readonly children: ReactNode }) => (
  <View style={STYLES.buttons}>{children}</View>
);

const STYLES = StyleSheet.create({
  buttons: { flexDirection: 'row', paddingHorizontal: moderateScale(8), paddingBottom: moderateScale(16) },
});
