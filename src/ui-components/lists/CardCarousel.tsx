import { type ComponentRef, type ReactNode, useEffect, useRef } from 'react';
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
  /** The card to bring into view, for a parent that controls it. */
  readonly shownIndex?: number;
  readonly style?: StyleProp<ViewStyle>;
}

/** A horizontal list that snaps to one card at a time, with the next one peeking in. */
export function CardCarousel<Item>(props: Props<Item>) {
  const { data, renderItem, keyOf, sliderWidth = T.SCREEN_WIDTH, itemWidth, onSnapToItem, style } = props;
  const inset = props.activeSlideAlignment === 'flex-start' ? 0 : (sliderWidth - itemWidth) / 2;
  const { shownIndex } = props;
  const activeIndex = useRef(shownIndex ?? 0);
  const list = useRef<ComponentRef<typeof KvScrollView>>(null);
  const seenIndex = useRef(0);
  /** Until `shownIndex` is reached, or the learner drags, the cards on the way aren't reported. */
  const isOnTheWay = useRef(false);

  const scrollToActive = (animated: boolean) => {
    // A list that is there already doesn't move.
    isOnTheWay.current = seenIndex.current !== activeIndex.current;
    list.current?.scrollTo({ x: activeIndex.current * itemWidth, animated });
  };
  useEffect(() => {
    if (shownIndex === undefined || shownIndex === activeIndex.current) return;
    activeIndex.current = shownIndex;
    scrollToActive(true);
  });

  const handleScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const index = Math.min(data.length - 1, Math.round(nativeEvent.contentOffset.x / itemWidth));
    seenIndex.current = index;
    if (index === activeIndex.current) isOnTheWay.current = false;
    if (index === activeIndex.current || isOnTheWay.current) return;
    activeIndex.current = index;
    onSnapToItem?.(index);
  };

  return (
    <KvScrollView
      ref={list}
      horizontal
      pagingEnabled
      snapToInterval={itemWidth}
      decelerationRate="fast"
      showsHorizontalScrollIndicator={false}
      scrollEventThrottle={16}
      onScroll={handleScroll}
      onScrollBeginDrag={() => {
        isOnTheWay.current = false;
      }}
      onContentSizeChange={shownIndex ? () => scrollToActive(false) : undefined}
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
