import { FlashList, type FlashListRef } from '@shopify/flash-list';
import { type RefObject, useContext, useImperativeHandle, useRef, useState } from 'react';
import { ScreenVisible } from '../layout/ScreenVisible';
import type { ListViewProps } from './listView';

/** The first visible row, and how far the list is scrolled past its top. */
interface Position {
  readonly index: number;
  readonly viewOffset: number;
}

/**
 * Reuses the views of rows that scrolled away, which halves the frame time of a long list of small rows. A row
 * gets another item without remounting, so it must hold no state of its own.
 */
export function RecyclingList<Row>(props: ListViewProps<Row>) {
  const position = useRef<Position>(undefined);
  // In a hidden screen every row measures 0, so the list would lose its position and load all its pages.
  return useContext(ScreenVisible) ? <VisibleList {...props} position={position} /> : null;
}

type Props<Row> = ListViewProps<Row> & { readonly position: RefObject<Position | undefined> };

function VisibleList<Row>({ ref, position, onScroll, ...props }: Props<Row>) {
  const list = useRef<FlashListRef<Row>>(null);
  const [start] = useState(position.current);
  // Rows beyond the screen's edge wait for the first scroll, so that they don't delay the first paint.
  const [drawDistance, setDrawDistance] = useState(0);
  useImperativeHandle(ref, () => ({
    scrollToOffset: (target) => list.current?.scrollToOffset(target),
    scrollToIndex: (target) => list.current?.scrollToIndex(target),
  }));

  const handleScroll: typeof onScroll = (event) => {
    onScroll?.(event);
    setDrawDistance(DRAW_DISTANCE);
    if (!list.current) return;
    const index = list.current.getFirstVisibleIndex();
    const top = (list.current.getLayout(index)?.y ?? 0) + list.current.getFirstItemOffset();
    position.current = { index, viewOffset: event.nativeEvent.contentOffset.y - top };
  };

  return (
    <FlashList
      {...props}
      ref={list}
      onScroll={handleScroll}
      initialScrollIndex={start && start.index < props.data.length ? start.index : undefined}
      initialScrollIndexParams={start}
      drawDistance={drawDistance}
      overrideProps={FIRST_BATCH}
      ListEmptyComponentStyle={FILL}
      maintainVisibleContentPosition={SHOW_NEW_ROWS}
    />
  );
}

const DRAW_DISTANCE = 250;

/** About a screenful; every further batch costs a layout pass. */
const FIRST_BATCH = { initialDrawBatchSize: 8 };

const FILL = { flex: 1 };

/** Otherwise the rows that a refresh adds would be inserted above the screen's edge. */
const SHOW_NEW_ROWS = { disabled: true };
