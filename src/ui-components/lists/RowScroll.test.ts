import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { RowScroll } from './RowScroll';

const ROW_HEIGHT = 100;

/** A list of 60 rows that renders a few more each time it is scrolled, up to `renderable`. */
function createList(renderable = 60) {
  let rendered = 5;
  const shown: number[] = [];
  const current = {
    scrollToOffset: ({ offset }: { offset: number }) => {
      rendered = Math.min(rendered + 5, renderable, offset / ROW_HEIGHT + 5);
    },
    scrollToIndex({ index }: { index: number }) {
      if (index < rendered) shown.push(index);
      else scroll.approach({ index, highestMeasuredFrameIndex: rendered - 1, averageItemLength: ROW_HEIGHT });
    },
  };
  const scroll = new RowScroll({ current });
  return { scroll, shown, rendered: () => rendered };
}

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it('scrolls to a row as soon as it exists, and through rows that are not rendered yet', () => {
  const { scroll, shown } = createList();
  scroll.follow('40', 20);
  vi.runAllTimers();
  expect(shown).toEqual([]);

  scroll.follow('40', 60);
  vi.runAllTimers();
  expect(new Set(shown)).toEqual(new Set([40]));

  const count = shown.length;
  scroll.follow('40', 60);
  vi.runAllTimers();
  expect(shown).toHaveLength(count);
});

it('leaves the list to a user who drags it, also if the row appears later', () => {
  const { scroll, shown } = createList();
  scroll.follow(3, 60);
  scroll.stop();
  vi.runAllTimers();
  expect(shown).toEqual([3]);

  scroll.follow(4, 3);
  scroll.stop();
  scroll.follow(4, 60);
  vi.runAllTimers();
  expect(shown).toEqual([3]);
});

it.each([[undefined], [0], [-1], ['-1']])('does not scroll to %s', (target) => {
  const { scroll, shown } = createList();
  scroll.follow(target, 60);
  vi.runAllTimers();
  expect(shown).toEqual([]);
});

it('gives up on a row that is never rendered, and stops when disposed', () => {
  const stuck = createList(10);
  stuck.scroll.follow(40, 60);
  vi.runAllTimers();
  expect(stuck.shown).toEqual([]);

  const closed = createList();
  closed.scroll.follow(40, 60);
  closed.scroll.dispose();
  expect(vi.getTimerCount()).toBe(0);
});
