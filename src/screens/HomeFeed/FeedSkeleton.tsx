/*
 * Stacks three card skeletons with the feed's spacing.
 */
import { CardSkeleton } from '@kovani/app/ui-components/composite/cardParts/CardSkeleton';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';

/** The feed's loading placeholder. */
export const FeedSkeleton = () => (
  <KvView style={FEED}>
    {[0, 1, 2].map((place) => (
      <CardSkeleton key={place} picture={PICTURE} />
    ))}
  </KvView>
);

const FEED = { padding: T.SPACING_SMALL, gap: T.SPACING_LARGE };
/**
 * The height follows the width: 300 wide gives 168 high.
 */
const PICTURE = { width: T.FEED_ITEM_WIDTH, height: 0.56 * T.FEED_ITEM_WIDTH };
