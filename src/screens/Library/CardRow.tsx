/*
 * Puts a section heading above a horizontally scrolling strip of cards.
 */
import { SectionHeading } from '@kovani/app/ui-components/composite/SectionHeading';
import { KvScrollView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import type { ReactNode } from 'react';

interface Props {
  readonly icon: KvGlyph;
  readonly text: string;
  readonly onSeeAll: () => void;
  /**
   * An array rather than any node, because the row decides by its length whether to render; an
   * entry that draws nothing still counts.
   */
  readonly children: readonly ReactNode[];
}

/** A titled row of small cards; renders nothing if it is empty. */
export function CardRow({ children, ...heading }: Props) {
  if (children.length === 0) return null;
  // The props other than `children` go to the heading unchanged.
  return (
    <>
      <SectionHeading {...heading} />
      <KvScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={CARDS}>
        {children}
      </KvScrollView>
    </>
  );
}

const CARDS = {
  gap: T.SPACING_XSMALL,
  paddingHorizontal: T.SPACING_SMALL,
  paddingBottom: T.SPACING_SMALL,
};
