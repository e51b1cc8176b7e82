import { activity } from '../host';
import type { ShareContent } from '../types';
import { openSheet, shareInto } from './shareSheet';

export type { ShareContent } from '../types';

export const ShareHelper = {
  /** The phone's share sheet. Answers whether something was shared; a cancelled or failed share gives false. */
  open: (content: ShareContent): Promise<boolean> => openSheet(content).catch(() => false),

  /** Straight into the app that `social` names, such as "whatsapp"; where that fails, through the host's dialog. */
  async shareSingle(content: ShareContent & { readonly social: string }): Promise<void> {
    const { social, url = '', message = '' } = content;
    await shareInto(social, content).catch(() => activity.openShareDialog?.('', url, message, ''));
  },
};
