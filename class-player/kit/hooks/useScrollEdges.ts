/*
 * Scroll, layout and content size arrive in separate events, so each one updates its part of a
 * shared record and both flags are worked out again from the whole.
 */
import { type ComponentProps, useRef, useState } from 'react';
import type { ScrollView } from 'react-native';

/** Tells whether a scroll view hides content above or below; spread `scrollProps` on it. */
export function useScrollEdges(topMargin = 0) {
  // A ref, because a new measurement alone needn't render; the flags do that when they flip.
  const sizes = useRef({ offset: 0, view: 0, content: 0 });
  const [hasMoreAbove, setMoreAbove] = useState(false);
  const [hasMoreBelow, setMoreBelow] = useState(false);

  function measure(change: Partial<typeof sizes.current>) {
    const { offset, view, content } = Object.assign(sizes.current, change);
    setMoreAbove(offset > topMargin);
    // Without a layout yet, nothing counts as hidden. Less than 1 left is rounding: content 500,
    // view 200 and offset 299.5 leave 0.5, so the end is reached.
    setMoreBelow(view > 0 && content - offset - view >= 1);
  }

  const scrollProps: ComponentProps<typeof ScrollView> = {
    scrollEventThrottle: 32,
    onScroll: ({ nativeEvent }) => measure({ offset: nativeEvent.contentOffset.y }),
    onLayout: ({ nativeEvent }) => measure({ view: nativeEvent.layout.height }),
    onContentSizeChange: (_, content) => measure({ content }),
  };
  return { hasMoreAbove, hasMoreBelow, scrollProps };
}
