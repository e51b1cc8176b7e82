import { type ReactNode, useEffect, useState } from 'react';
import { focusedPlace, isFocusFree, leadFocus } from './leadFocus';

/**
 * Holds what takes the focus unasked and goes by itself, such as a poll. The focus then returns to where it was, unless the
 * reader has gone on elsewhere.
 */
export function Interruption({ children }: { readonly children: ReactNode }) {
  const [place] = useState(focusedPlace);
  useEffect(
    () => () => {
      if (place && isFocusFree()) leadFocus(place, true);
    },
    [place],
  );
  return children;
}
