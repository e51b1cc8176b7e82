import { showToast } from '@kovani/platform/ui/toast';
import { Linking } from 'react-native';

/** Opens a web page outside the app. */
export function openLink(address: string): void {
  Linking.openURL(address).catch(() => showToast("This link can't be opened."));
}
