import { Alert } from 'react-native';
import type { AlertButton } from '../types';
import { dismissButton } from './alertButtons';

export type { AlertButton } from '../types';

/**
 * Shows a system alert, with a single close button by default. The back key triggers the dismiss button, if
 * there is one.
 */
export function showAlert(title: string, message = '', buttons: readonly AlertButton[] = []): void {
  const way = dismissButton(buttons);
  Alert.alert(title, message, [...buttons], { cancelable: way !== undefined, onDismiss: way?.onPress });
}
