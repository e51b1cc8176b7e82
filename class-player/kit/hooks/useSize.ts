import { isLayoutDimensionSame } from '@kovani/class-player/utils/isLayoutDimensionSame';
import { useCallback, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';

/** A view's size, 0 by 0 until its first layout, and the `onLayout` handler that measures it. */
export function useSize() {
  const [size, setSize] = useState({ width: 0, height: 0 });
  const onLayout = useCallback(({ nativeEvent }: LayoutChangeEvent) => {
    const { width, height } = nativeEvent.layout;
    setSize((last) =>
      isLayoutDimensionSame(last.width, width) && isLayoutDimensionSame(last.height, height)
        ? last
        : { width, height },
    );
  }, []);
  return [size, onLayout] as const;
}
