import { Alert } from 'react-native';
import type { AlertButton } from '../types';
import { wayOut } from './alertButtons';

export type { AlertButton } from '../types';

/** The system's dialog. Without buttons it has one that closes it. The back key is its way out, if it has one. */
export function showAlert(title: string, message = '', buttons: readonly AlertButton[] = []): void {
  const way = wayOut(buttons);
  Alert.alert(title, message, [...buttons], { cancelable: way !== undefined, onDismiss: way?.onPress });
}
