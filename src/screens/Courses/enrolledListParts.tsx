/*
 * Provides the note about earlier purchases and the placeholder rows for a list that is still
 * loading. The full skeleton puts the same note above the placeholders, so a list that begins with
 * the note can replace it without a jump at the top.
 */
import { CardSkeleton } from '@kovani/app/ui-components/composite/cardParts/CardSkeleton';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';
import { scaledSize } from '@kovani/platform/ui/scaledSize';

export const PurchaseNote = () => (
  <KvView style={STYLES.note}>
    <Icon kvIcon name="info" size="small" color="secondary" />
    <P text="Zelra courses that were previously purchased can be accessed from here." style={STYLES.text} />
  </KvView>
);

/**
 * Draws five fixed rows; the numbers serve only as React keys.
 */
export const LoadingCourses = () => (
  <KvView>
    {[1, 2, 3, 4, 5].map((row) => (
      <CardSkeleton key={row} isRow picture={PICTURE} />
    ))}
  </KvView>
);

export const EnrolledListSkeleton = () => (
  <>
    <PurchaseNote />
    <LoadingCourses />
  </>
);

/**
 * Computed once when the module loads, so all rows and renders share one object.
 */
const PICTURE = { width: scaledSize(85), height: scaledSize(48) };

const STYLES = {
  note: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_XSMALL, padding: T.SPACING_SMALL },
  text: { flex: 1 },
} as const;
