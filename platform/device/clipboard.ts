/*
 * Copies text to the system clipboard and reads it back.
 */
import Clipboard from '@react-native-clipboard/clipboard';

export async function copyText(text: string): Promise<void> {
  Clipboard.setString(text);
}

export function readCopiedText(): Promise<string> {
  return Clipboard.getString();
}
