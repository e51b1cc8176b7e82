import { type ReactNode, useRef } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent, StyleProp, ViewStyle } from 'react-native';
import { KvScrollView, KvView, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';
import { snapInset } from './snapInset';

interface Props<Item> {
  readonly data: readonly Item[];
  readonly renderItem: (item: Item, index: number) => ReactNode;
  readonly keyOf: (item: Item) => string;
  readonly sliderWidth?: number;
  readonly itemWidth: number;
  readonly activeSlideAlignment?: 'center' | 'flex-start';
  /** Called with the index of the card that snapped into view. */
  readonly onSnapToItem?: (index: number) => void;
  readonly style?: StyleProp<ViewStyle>;
}

/** A horizontal list that snaps to one card at a time, with the next one peeking in. */
export function CardCarousel<Item>(props: Props<Item>) {
  const { data, renderItem, keyOf, sliderWidth = T.SCREEN_WIDTH, itemWidth, onSnapToItem, style } = props;
  const inset = props.activeSlideAlignment === 'flex-start' ? 0 : (sliderWidth - itemWidth) / 2;
  const activeIndex = useRef(0);

  const handleScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const index = Math.min(data.length - 1, Math.round(nativeEvent.contentOffset.x / itemWidth));
    if (index === activeIndex.current) return;
    activeIndex.current = index;
    onSnapToItem?.(index);
  };

  return (
    <KvScrollView
      horizontal
      pagingEnabled
      snapToInterval={itemWidth}
      decelerationRate="fast"
      showsHorizontalScrollIndicator={false}
      scrollEventThrottle={16}
      onScroll={handleScroll}
      style={[{ width: sliderWidth, flexGrow: 0 }, snapInset(inset), style]}
      contentContainerStyle={{ paddingHorizontal: inset }}
    >
      {data.map((item, index) => (
        <KvView key={keyOf(item)} style={{ width: itemWidth }}>
          {renderItem(item, index)}
        </KvView>
      ))}
    </KvScrollView>
  );
}
