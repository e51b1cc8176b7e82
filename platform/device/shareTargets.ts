/*
 * Turns shared content into one line of text and wraps it in the deep link of a named app.
 */
import { encodeUrlPart } from '../network/encodeUrl';
import type { ShareContent } from '../types';

/** Joins the message and URL without repeating the URL. */
export function shareText({ message = '', url = '' }: ShareContent): string {
  if (!url || message.includes(url)) return message;
  return message ? `${message} ${url}` : url;
}

/** Share deep links by app name. */
const APP_LINKS: Readonly<Record<string, (text: string) => string>> = {
  whatsapp: (text) => `whatsapp://send?text=${text}`,
  telegram: (text) => `tg://msg?text=${text}`,
  twitter: (text) => `twitter://post?message=${text}`,
  sms: (text) => `sms:?body=${text}`,
  email: (text) => `mailto:?body=${text}`,
};

export function appLink(app: string, content: ShareContent): string {
  const link = APP_LINKS[app.toLowerCase()];
  if (!link) throw new Error(`Can't share into ${app}`);
  // Encoded because a bare & or # in the text would end the link's text parameter early.
  return link(encodeUrlPart(shareText(content)));
}
