import { rowKeys } from '@kovani/app/ui-components/lists/rowKeys';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import type { ReactElement } from 'react';
import { FlatList } from 'react-native';

interface Props {
  /** Raw server records. */
  readonly rows: readonly unknown[];
  readonly renderCard: (row: unknown) => ReactElement;
}

/** A horizontal list of cards; off-screen cards don't load their images yet. */
export function CardStrip({ rows, renderCard }: Props) {
  const keys = rowKeys(rows, 'uid');
  return (
    <FlatList
      horizontal
      data={rows}
      keyExtractor={(_, index) => keys[index] ?? ''}
      renderItem={({ item }) => renderCard(item)}
      initialNumToRender={2}
      windowSize={3}
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={CARDS}
    />
  );
}

const CARDS = { paddingHorizontal: T.SPACING_TINY, paddingBottom: T.SPACING_SMALL };
