import { showToast } from '@kovani/platform/ui/toast';
import { Linking } from 'react-native';

/** Opens a web page outside the app. */
export function openLink(url: string): void {
  Linking.openURL(url).catch(() => showToast("This link can't be opened."));
}
