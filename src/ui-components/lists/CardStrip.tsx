import type { ReactElement } from 'react';
import { FlatList } from 'react-native';
import { THEME_CONSTANTS as T } from '../primitives/KvPrimitives';
import { rowKeys } from './rowKeys';

interface Props<Row> {
  readonly rows: readonly Row[];
  readonly renderCard: (row: Row) => ReactElement;
}

/** A horizontal list of cards; off-screen cards don't load their images yet. */
export function CardStrip<Row>({ rows, renderCard }: Props<Row>) {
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

/** The usual size of a card with a cover: the next one peeks in. */
export const STRIP_CARD = { width: Math.round(0.68 * T.SCREEN_WIDTH), marginHorizontal: T.SPACING_TINY };

const CARDS = { paddingHorizontal: T.SPACING_TINY, paddingBottom: T.SPACING_SMALL };
