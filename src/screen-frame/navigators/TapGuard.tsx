import { KvStyleSheet, KvView } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { useEffect, useState } from 'react';

/** A tap sooner than this can't be meant for the new screen. */
const DURATION = 250;

/**
 * Briefly blocks touches on a new screen, where a double tap's second tap would land. Not on one that comes back:
 * the second of two taps on "Back" is meant for it.
 */
export function TapGuard() {
  const [isUp, setUp] = useState(true);
  useEffect(() => {
    const timer = setTimeout(() => setUp(false), DURATION);
    return () => clearTimeout(timer);
  }, []);
  // Android doesn't mount a view that draws nothing, unless told to.
  return isUp && <KvView collapsable={false} style={KvStyleSheet.absoluteFill} />;
}
