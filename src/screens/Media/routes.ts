import type { FeatureRoutes } from '@kovani/app/navigation/types';

/** Neither has an address: a link could make the app show anything under its own name. */
export const mediaRoutes: FeatureRoutes = {
  VideoEmbed: { load: () => import('./VideoEmbedScreen'), isFullScreen: true },
  ExpandedImageView: {
    load: () => import('./ExpandedImageView'),
    navigationOptions: { header: null },
  },
};
