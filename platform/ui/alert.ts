import { Alert } from 'react-native';
import type { AlertButton } from '../types';
import { CLOSE, dismissButton } from './alertButtons';

/**
 * Shows a system alert, with a single close button by default. The back key triggers the dismiss button, if
 * there is one.
 */
export function showAlert(title: string, message = '', buttons: readonly AlertButton[] = []): void {
  const way = dismissButton(buttons);
  const shown = buttons.length > 0 ? [...buttons] : [CLOSE];
  Alert.alert(title, message, shown, { cancelable: way !== undefined, onDismiss: way?.onPress });
}
