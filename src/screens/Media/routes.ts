import type { FeatureRoutes } from '@kovani/app/navigation/types';

/** Neither route has a URL: a deep link could otherwise show arbitrary content inside the app. */
export const mediaRoutes: FeatureRoutes = {
  VideoEmbed: { load: () => import('./VideoEmbedScreen'), isFullScreen: true },
  ExpandedImageView: {
    load: () => import('./ExpandedImageView'),
    page: ['imageUrl'],
    navigationOptions: { header: null },
  },
};
