/*
 * Draws three shimmering cards in the page frame that the loaded tab uses, so the layout stays
 * similar when the subjects arrive.
 */
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Shimmer, useShimmerPosition } from '@kovani/app/ui-components/status/Shimmer';
import { SyllabusBottom } from './ServerPicture';
import { SyllabusPage } from './SyllabusPage';

/** The syllabus tab's loading placeholder. */
export function SyllabusSkeleton() {
  // One position is shared by the three cards, so they shimmer in step instead of each running its
  // own animation.
  const shimmerPosition = useShimmerPosition();
  return (
    <SyllabusPage>
      <KvView accessible accessibilityRole="progressbar" accessibilityLabel="Loading" style={STYLES.cards}>
        {[1, 2, 3].map((card) => (
          <Shimmer key={card} shimmerPosition={shimmerPosition} style={STYLES.card} />
        ))}
      </KvView>
      <SyllabusBottom />
    </SyllabusPage>
  );
}

const STYLES = {
  cards: { flex: 1, padding: T.SPACING_SMALL, gap: T.SPACING_XSMALL },
  card: { height: T.SPACING_XXXXLARGE, borderRadius: T.BORDER_RADIUS_BIG },
} as const;
