import { useContext, useEffect, useRef, useState } from 'react';
import { type HostInstance, View } from 'react-native';
import { Beginnings, type CoveredProps, IsCovered } from './coveredProps';
import { noteBlur, noteFocus, notePlace, returnFocus } from './nativeFocus';

/**
 * Holds what a sheet, a dialog or a page covers, if that is drawn in the same window rather than as a modal. While it is
 * covered, neither screen readers nor the keys reach it, and afterwards the focus returns to where it was.
 */
export function Covered({ isCovered, isHidden = false, ...view }: CoveredProps) {
  const isOuterCovered = useContext(IsCovered);
  const last = useRef<HostInstance>(undefined);
  const [beginnings] = useState(() => new Set<HostInstance>());
  const isAway = isCovered || isHidden;
  useEffect(() => {
    const focused = isAway && last.current;
    if (!focused) return undefined;
    return () => {
      const [title] = beginnings;
      const target = focused.isConnected ? focused : title;
      if (target) returnFocus(target);
    };
  }, [isAway, beginnings]);
  const remember = (target: number | HostInstance | undefined) => {
    if (typeof target !== 'object') return;
    last.current = target;
    notePlace(target);
  };
  return (
    <IsCovered value={isOuterCovered || isCovered}>
      <Beginnings value={beginnings}>
        <View
          {...view}
          aria-hidden={isCovered}
          collapsable={false}
          onFocus={({ target }) => {
            remember(target);
            noteFocus(target);
          }}
          onBlur={({ target }) => noteBlur(target)}
          // Screen readers press without focusing.
          onClickCapture={({ target }) => remember(target)}
        />
      </Beginnings>
    </IsCovered>
  );
}
