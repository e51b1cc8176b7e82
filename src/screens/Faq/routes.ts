import { paramsReader } from '@kovani/app/navigation/paramsReader';
import { showTitle } from '@kovani/app/navigation/showTitle';
import type { FeatureRoutes, NavigationOptions } from '@kovani/app/navigation/types';
import { readText } from '@kovani/platform/read';

const FAQ_TITLE = 'Frequently asked questions';

const readParams = paramsReader(['FaqArticleListScreen', 'ZelraSubscriptionLearnMore'], { title: readText });

/** The header of a page that stays light in dark mode. */
const light = (title: string): NavigationOptions => ({ ...showTitle(title), headerType: 'themeless_light' });

export const faqRoutes: FeatureRoutes = {
  FaqScreen: {
    load: () => import('./FaqScreen'),
    path: 'help',
    navigationOptions: { title: '', headerType: 'faq' },
  },
  FaqArticleListScreen: {
    load: () => import('./FaqArticleListScreen'),
    navigationOptions: ({ navigation }) => light(readParams(navigation).title),
  },
  FaqArticleScreen: { load: () => import('./FaqArticleScreen'), navigationOptions: light('Help') },
  InboxSeeAllScreen: {
    load: () => import('./InboxSeeAllScreen'),
    navigationOptions: light('Previous issues'),
  },
  WriteToUsScreen: { load: () => import('./WriteToUsScreen'), navigationOptions: light('Write to us') },
  SupportWebViewScreen: { load: () => import('./SupportWebViewScreen'), navigationOptions: light('Support') },
  SorvexFaqScreen: { load: () => import('./SorvexFaqScreen'), navigationOptions: showTitle(FAQ_TITLE) },
  ZelraSubscriptionLearnMore: {
    load: () => import('./ZelraSubscriptionLearnMore'),
    navigationOptions: ({ navigation }) => showTitle(readParams(navigation).title || FAQ_TITLE),
  },
};
