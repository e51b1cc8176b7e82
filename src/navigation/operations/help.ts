/*
 * Opens help and support screens as routes of this app, and login, settings and the plagiarism
 * form as URLs handed to the host's `gotoScreen`. The host operations still take `navigation`
 * first, so callers use both sorts alike, but they ignore it.
 */
import type { Navigation } from '../types';
import { openInHost, opens } from './opens';
import { siteUrl } from './urls';

/** Help and support, and the host's pages for the learner's account. */
export const helpOperations = {
  // `_flag` is accepted and has no effect. The default for `source` applies when it is omitted or
  // undefined.
  gotoLogin: (_navigation: Navigation, source = '', _flag?: boolean) =>
    openInHost('gotoScreen', siteUrl`/login?source=${source}`),
  // Returns false, after the toast from `openInHost`, if the host has no `gotoScreen`.
  gotoSettings: (_navigation: Navigation) => openInHost('gotoScreen', siteUrl`/settings`),
  gotoTalkToKovani: opens(
    'TalkToKovani',
    ({ showTransition = false }: { readonly showTransition?: boolean } = {}) => ({ showTransition }),
  ),
  gotoCountrySelectScreen: opens('CountrySelectScreen', (countryCode?: string) => ({ countryCode })),
  gotoZelraSubscriptionLearnMore: opens(
    'ZelraSubscriptionLearnMore',
    (title: string, options: { readonly isFaq?: boolean; readonly replace?: boolean } = {}) => ({
      title,
      isFaq: false,
      ...options,
    }),
  ),
  gotoFaqScreen: opens('FaqScreen', () => ({})),
  gotoSorvexFaqScreen: opens('SorvexFaqScreen', (goalUid: string, sorvexType: 'stepvale' | 'sorvex') => ({
    goalUid,
    sorvexType,
  })),
  gotoFaqArticleListScreen: opens('FaqArticleListScreen', (categoryId: string | number) => ({ categoryId })),
  gotoFaqArticleScreen: opens('FaqArticleScreen', (articleId: string | number) => ({ articleId })),
  gotoInboxSeeAllScreen: opens('InboxSeeAllScreen', () => ({})),
  gotoWriteToUsScreen: opens('WriteToUsScreen', () => ({})),
  gotoFreshDeskAIChatbot: opens('SupportWebViewScreen', (text = '') => ({ text })),
  /** The report's form is a web page. */
  gotoPlagiarismScreen: (_navigation: Navigation, _reasonUid: string, link: string) =>
    openInHost('gotoScreen', link),
};
