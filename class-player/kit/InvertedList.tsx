import type { ComponentProps, Ref } from 'react';
import { FlatList, Platform, StyleSheet } from 'react-native';

/** The list's own inversion, a vertical flip, freezes Android 13 and later. Flipping both axes doesn't. */
const isFlipped = Platform.OS === 'android' && Platform.Version >= 33;

const STYLES = StyleSheet.create({ flip: { transform: [{ scale: -1 }] }, none: {} });

/** Apply this to every item, header and footer of an `InvertedList`. */
export const invertedItemStyle = isFlipped ? STYLES.flip : STYLES.none;

type Props<Item> = Omit<ComponentProps<typeof FlatList<Item>>, 'ref'> & {
  readonly ref?: Ref<FlatList<Item>>;
};

/** A list with index 0 at the bottom. */
export function InvertedList<Item>({ style, ...list }: Props<Item>) {
  return (
    <FlatList
      {...list}
      inverted={!isFlipped}
      showsVerticalScrollIndicator={!isFlipped}
      style={[style, invertedItemStyle]}
    />
  );
}
