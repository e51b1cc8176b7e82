/*
 * Plays the part of Android's own user interface. Permission answers come from `phone.refused`,
 * while toasts and dialogs are recorded on the phone instead of being drawn. A recorded dialog
 * carries functions that act as the user's finger, and these call back into the app as Android
 * would.
 */
import type { Phone } from './Phone';

const GRANTED = 'granted';

interface DialogOptions {
  readonly title?: string;
  readonly message?: string;
  readonly buttonPositive?: string;
  readonly buttonNegative?: string;
  readonly buttonNeutral?: string;
  readonly cancelable?: boolean;
}

type OnAction = (action: string, button?: number) => void;

/** React Native's modules for Android's own dialogs, toasts and permissions. */
export function createSystemDialogs(phone: Phone) {
  // A refusal is reported as permanent, which fits the rationale method below: it answers false in
  // every case.
  const ask = async (permission: string) => (phone.refused.has(permission) ? 'never_ask_again' : GRANTED);
  return {
    PermissionsAndroid: {
      checkPermission: async (permission: string) => !phone.refused.has(permission),
      requestPermission: ask,
      shouldShowRequestPermissionRationale: async () => false,
    },
    ToastAndroid: {
      getConstants: () => ({ SHORT: 0, LONG: 1, TOP: 49, BOTTOM: 81, CENTER: 17 }),
      show: (text: string) => void phone.toasts.push(text),
      showWithGravity: (text: string) => void phone.toasts.push(text),
      showWithGravityAndOffset: (text: string) => void phone.toasts.push(text),
    },
    DialogManagerAndroid: {
      getConstants: () => ({
        buttonClicked: 'buttonClicked',
        dismissed: 'dismissed',
        buttonPositive: -1,
        buttonNegative: -2,
        buttonNeutral: -3,
      }),
      showAlert(options: DialogOptions, _onError: unknown, onAction: OnAction) {
        const {
          title = '',
          message = '',
          buttonPositive,
          buttonNegative,
          buttonNeutral,
          cancelable = true,
        } = options;
        // Holds all three places, even for absent buttons, because a button's place gives its
        // code.
        const titles = [buttonPositive, buttonNegative, buttonNeutral];
        phone.dialogs.push({
          title,
          message,
          buttons: titles.filter((button) => button !== undefined),
          isCancelable: cancelable,
          // Places 0, 1 and 2 become -1, -2 and -3, the constants above. With a positive and a
          // neutral button alone, the neutral one still sits at place 2 and reports -3.
          press: (button) => onAction('buttonClicked', -1 - titles.indexOf(button)),
          // On a dialog that can't be cancelled, going back does nothing and the app hears
          // nothing.
          goBack: () => cancelable && onAction('dismissed'),
        });
      },
    },
  };
}
