import { ScreenVisible } from '@kovani/app/ui-components/layout/ScreenVisible';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Motion, type Movement } from '@kovani/platform/ui/Motion';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { useContext } from 'react';

const PULSE: Movement = { milliseconds: 800, opacity: [1, 0], scale: [1, 3], repeats: true };

/** An attention dot for the top corner of a button. */
export function PulsatingDot() {
  // Don't animate while covered by another screen.
  const isVisible = useContext(ScreenVisible);
  return (
    <KvView pointerEvents="none" style={STYLES.box}>
      {isVisible && <Motion movement={PULSE} style={STYLES.ring} />}
      <KvView style={STYLES.dot} />
    </KvView>
  );
}

const DOT_SIZE = scaledSize(10);

const STYLES = {
  box: {
    position: 'absolute',
    top: T.SPACING_TINY,
    right: 0,
    width: T.SPACING_MEDIUM,
    height: T.SPACING_MEDIUM,
    alignItems: 'center',
    justifyContent: 'center',
  },
  ring: {
    position: 'absolute',
    width: T.SPACING_TINY,
    height: T.SPACING_TINY,
    borderRadius: T.SPACING_TINY / 2,
    backgroundColor: T.red_variant,
  },
  dot: { width: DOT_SIZE, height: DOT_SIZE, borderRadius: DOT_SIZE / 2, backgroundColor: T.COLOR_ERROR },
} as const;
