import type { ShareContent } from '../types';

/** Message and address as one text, the address once. */
export function shareText({ message = '', url = '' }: ShareContent): string {
  if (!url || message.includes(url)) return message;
  return message ? `${message} ${url}` : url;
}

/** Addresses that open an app with a text to send, by the app's name. */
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
  return link(encodeURIComponent(shareText(content)));
}
