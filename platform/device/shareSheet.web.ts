import type { ShareContent } from '../types';
import { showToast } from '../ui/toast';
import { copyText } from './clipboard';
import { shareText } from './shareTargets';

/** The browser's share sheet; where it has none, the text goes to the clipboard and the learner is told. */
export async function openSheet(content: ShareContent): Promise<boolean> {
  if (typeof navigator.share === 'function') {
    await navigator.share({ title: content.title, text: shareText(content) });
  } else {
    await copyText(shareText(content));
    showToast('Copied to the clipboard');
  }
  return true;
}

/** A page can't know which apps there are, so it has none to share into. */
export async function shareInto(app: string, _content: ShareContent): Promise<void> {
  throw new Error(`Can't share into ${app}`);
}
