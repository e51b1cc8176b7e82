import { Alert } from 'react-native';
import type { AlertButton } from './types';

export type { AlertButton } from './types';

/** The system's dialog. Without buttons it has one that closes it. */
export function showAlert(title: string, message = '', buttons: readonly AlertButton[] = []): void {
  Alert.alert(title, message, [...buttons]);
}
