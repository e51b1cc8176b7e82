import { createContext, useContext, useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { useScreenReader } from '../device/screenReader';
import type { ListStopProps } from './listStopProps';

/** The focus leaves one row before it reaches the next. */
const LEAVING_TIME = 200;

const AreAllStops = createContext(true);

/**
 * Keeps the keys of a hardware keyboard from stopping at each row of a long list. Android moves the focus by itself, and only
 * to what can take it: from outside, that is only the first row, and all of them once the focus is in the list.
 */
export function ListStop({ label: _, ...view }: ListStopProps) {
  const isRead = useScreenReader();
  const [isWithin, setWithin] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  return (
    <AreAllStops value={isWithin || isRead}>
      <View
        {...view}
        onFocus={() => {
          clearTimeout(timer.current);
          setWithin(true);
        }}
        onBlur={() => {
          clearTimeout(timer.current);
          timer.current = setTimeout(() => setWithin(false), LEAVING_TIME);
        }}
      />
    </AreAllStops>
  );
}

/** Props for what can be pressed in a row. */
export function useRowStop(isFirst: boolean) {
  return useContext(AreAllStops) || isFirst ? undefined : NO_STOP;
}

const NO_STOP = { accessible: false, focusable: false, tabIndex: -1 } as const;
