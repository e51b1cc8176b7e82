import { type ReactNode, useEffect, useState } from 'react';
import { focusedPlaces, isFocusFree, leadFocus } from './leadFocus';

/**
 * Holds what takes the focus unasked and goes by itself, such as a poll. The focus then returns to where it was, or if that is
 * gone, to where it was before, unless the reader has gone on elsewhere.
 */
export function Interruption({ children }: { readonly children: ReactNode }) {
  const [places] = useState(focusedPlaces);
  useEffect(
    () => () => {
      const place = places.findLast(({ isConnected }) => isConnected);
      if (place && isFocusFree()) leadFocus(place, true);
    },
    [places],
  );
  return children;
}
