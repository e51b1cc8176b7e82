import { Linking, Share } from 'react-native';
import type { ShareContent } from '../types';
import { appLink, shareText } from './shareTargets';

/** Resolves with whether something was shared, as far as the system reports it. */
export async function openSheet(content: ShareContent): Promise<boolean> {
  const { title, subject = title } = content;
  const { action } = await Share.share(
    { title, message: shareText(content) },
    { dialogTitle: title, subject },
  );
  return action === Share.sharedAction;
}

/** Rejects if the app isn't installed. */
export async function shareInto(app: string, content: ShareContent): Promise<void> {
  await Linking.openURL(appLink(app, content));
}
