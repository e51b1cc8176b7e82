import { Linking, Share } from 'react-native';
import { appLink, shareText } from './shareTargets';
import type { ShareContent } from './types';

export type { ShareContent } from './types';

/** The phone's share sheet. Resolves with whether something was shared, as far as the phone tells. */
export async function openShareSheet(content: ShareContent): Promise<boolean> {
  const { title, subject = title } = content;
  const { action } = await Share.share(
    { title, message: shareText(content) },
    { dialogTitle: title, subject },
  );
  return action === 'sharedAction';
}

/** Straight into one app, such as "whatsapp". Rejects when the phone doesn't have it. */
export async function shareInto(app: string, content: ShareContent): Promise<void> {
  await Linking.openURL(appLink(app, content));
}
