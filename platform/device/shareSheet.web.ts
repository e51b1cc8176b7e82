import type { ShareContent } from '../types';
import { showToast } from '../ui/toast';
import { copyText } from './clipboard';
import { shareText } from './shareTargets';

/** Uses the browser's share sheet; without one, copies the text to the clipboard and says so. */
export async function openSheet(content: ShareContent): Promise<boolean> {
  if (typeof navigator.share === 'function') {
    await navigator.share({ title: content.title, text: shareText(content) });
  } else {
    await copyText(shareText(content));
    showToast('Copied to the clipboard');
  }
  return true;
}

/** A web page can't share directly to an app. */
export async function shareInto(app: string, _content: ShareContent): Promise<void> {
  throw new Error(`Can't share into ${app}`);
}
