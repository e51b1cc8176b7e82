import { activity } from '../host';
import type { ShareContent } from '../types';
import { openSheet, shareInto } from './shareSheet';

export const ShareHelper = {
  /** Opens the share sheet. Resolves with false if sharing was cancelled or failed. */
  open: (content: ShareContent): Promise<boolean> => openSheet(content).catch(() => false),

  /** Shares directly to the `social` app, such as "whatsapp"; falls back to the host's dialog. */
  async shareSingle(content: ShareContent & { readonly social: string }): Promise<void> {
    const { social, url = '', message = '' } = content;
    await shareInto(social, content).catch(() => activity.openShareDialog?.('', url, message, ''));
  },
};
