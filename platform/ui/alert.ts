import { Alert } from 'react-native';
import { steadyNow } from '../device/steadyNow';
import type { AlertButton } from '../types';
import { CLOSE, dismissButton } from './alertButtons';
import { TAP_GUARD_TIME } from './TapGuard';

/**
 * Shows a system alert, with a single close button by default. The back key triggers the dismiss button, if
 * there is one.
 */
export function showAlert(title: string, message = '', buttons: readonly AlertButton[] = []): void {
  const way = dismissButton(buttons);
  const shownAt = steadyNow();
  const shown = (buttons.length > 0 ? buttons : [CLOSE]).map((button) => ({
    ...button,
    onPress() {
      // The system has closed the alert, but this tap wasn't meant for it.
      if (steadyNow() - shownAt < TAP_GUARD_TIME) showAlert(title, message, buttons);
      else button.onPress?.();
    },
  }));
  Alert.alert(title, message, shown, { cancelable: way !== undefined, onDismiss: way?.onPress });
}
