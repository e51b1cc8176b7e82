/*
 * Registers the form and its country picker, each loaded on first use; the names in `linkParams`
 * must match what `readParams` returns to the form.
 */
import { showTitle } from '@kovani/app/navigation/showTitle';
import type { FeatureRoutes } from '@kovani/app/navigation/types';

export const talkRoutes: FeatureRoutes = {
  TalkToKovani: {
    // The header is off because this screen draws its own bar with the close button.
    load: () => import('./TalkToKovani'),
    path: 'talk-to-us',
    page: [],
    linkParams: ['goalId', 'entity_title', 'entity_content_type'],
    navigationOptions: { header: null },
  },
  CountrySelectScreen: {
    load: () => import('./CountrySelectScreen'),
    page: [],
    navigationOptions: showTitle('Select country'),
  },
};
