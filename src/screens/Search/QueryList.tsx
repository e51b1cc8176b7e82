/*
 * Shows a heading and, below it, a row with a search icon for each query. Pressing a row passes
 * its full text to the callback, even if the row shows it cut off.
 */
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { KvTouchable, KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P } from '@kovani/app/ui-components/primitives/texts';

interface Props {
  readonly heading: string;
  /**
   * May contain duplicates and empty strings, which are dropped: "a", "", "a", "b" gives the rows
   * "a" and "b". The queries serve as React keys, so they have to be unique. The heading shows
   * even if no row is left.
   */
  readonly queries: readonly string[];
  readonly onPress: (query: string) => void;
}

/** A list of suggested queries. */
export const QueryList = ({ heading, queries, onPress }: Props) => (
  <KvView style={STYLES.list}>
    <H2 text={heading} style={STYLES.heading} />
    {[...new Set(queries)].filter(Boolean).map((query) => (
      <KvTouchable key={query} onPress={() => onPress(query)} style={STYLES.row}>
        <Icon kvIcon name="search" size="mid" color="secondary" />
        <P color="primary" text={query} numberOfLines={1} ellipsizeMode="tail" style={STYLES.text} />
      </KvTouchable>
    ))}
  </KvView>
);

const STYLES = {
  list: { paddingVertical: T.SPACING_SMALL },
  heading: { paddingHorizontal: T.SPACING_SMALL, paddingBottom: T.SPACING_TINY },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    height: T.BUTTON_HEIGHT_DEFAULT,
    paddingHorizontal: T.SPACING_SMALL,
  },
  text: { flex: 1 },
} as const;
