import { fireEvent, render } from '@testing-library/react';
import { Text } from 'react-native';
import { expect, it, vi } from 'vitest';
import { CardCarousel } from './CardCarousel';

it('reports no card that a slow phone scrolls past on the way to the one that its parent shows', () => {
  vi.useFakeTimers();
  const onSnapToItem = vi.fn();
  const draw = (shownIndex: number) => (
    <CardCarousel
      data={['1 month', '6 months', '12 months']}
      itemWidth={100}
      keyOf={String}
      renderItem={(item) => <Text>{item}</Text>}
      shownIndex={shownIndex}
      onSnapToItem={onSnapToItem}
    />
  );
  const { container, rerender } = render(draw(0));
  const view = container.firstElementChild;
  if (!view) throw new Error('Nothing was drawn');
  function scrollTo(scrollLeft: number) {
    Object.defineProperty(view, 'scrollLeft', { value: scrollLeft, configurable: true, writable: true });
    if (view) fireEvent.scroll(view);
    vi.advanceTimersByTime(200);
  }
  rerender(draw(2));
  vi.advanceTimersByTime(800);
  scrollTo(100);
  expect(onSnapToItem).not.toHaveBeenCalled();
  scrollTo(200);
  scrollTo(100);
  expect(onSnapToItem.mock.calls).toEqual([[1]]);
  vi.useRealTimers();
});
