import { API_CMS_SERVER } from '../servers';
import { path } from './path';

/** Editorial content about plans, on the content server. */

export const editionContentUrl = (page: 'info' | 'features' | 'highlights' | 'faqs', kind: string) =>
  `${API_CMS_SERVER}/subscription-${page}${path`/${kind}`}`;
export const priceHikesUrl = () => `${API_CMS_SERVER}/active-price-hikes/`;
export const centrePolicyUrl = () => `${API_CMS_SERVER}/policies/CentrePrePurchaseAndroid`;
export const cardBrandsUrl = () => `${API_CMS_SERVER}/card-brands-to-banks`;
export const creditsControlUrl = () => `${API_CMS_SERVER}/general-experiments/credits_control`;
