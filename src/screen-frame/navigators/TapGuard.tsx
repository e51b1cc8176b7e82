import { KvStyleSheet, KvView } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { useEffect, useState } from 'react';

/** Sooner nobody can have seen a new screen and chosen something on it. */
const DURATION = 250;

/** Lies over a screen that has just opened: the second half of a double tap was meant for the one before. */
export function TapGuard() {
  const [isUp, setUp] = useState(true);
  useEffect(() => {
    const timer = setTimeout(() => setUp(false), DURATION);
    return () => clearTimeout(timer);
  }, []);
  return isUp && <KvView style={KvStyleSheet.absoluteFill} />;
}
