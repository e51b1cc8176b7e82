import { Linking } from 'react-native';

/** Opens this app's page in the phone's settings. */
export function openAppSettings(): void {
  Linking.openSettings().catch(() => {});
}
