import {
  KvAnimatedView,
  KvEasing,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { useTween } from '@kovani/platform/ui/useTween';
import { memo } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

/** A value that animates from its current position to 1; it waits while `duration` is undefined. */
export const useProgress = (duration: number | undefined, delay = 0, easing = EASE_OUT) =>
  useTween(1, duration, { from: 0, delay, easing });

const EASE_OUT = KvEasing.out(KvEasing.ease);

interface Props {
  /** Milliseconds until the bar is full; with 0 it stays as it is. */
  readonly animationDuration?: number;
  /** With a duration of 0, fills the bar at once. */
  readonly forceCompleteAnimation?: boolean;
  /** Fills at a steady pace, for a bar that is read as the time left. */
  readonly isLinear?: boolean;
  readonly style?: StyleProp<ViewStyle>;
}

/** A thin white bar that fills over a given time. Bars in a row share its width. */
export const AnimatedFillBar = memo(function AnimatedFillBar(props: Props) {
  const { animationDuration, forceCompleteAnimation, isLinear, style } = props;
  const duration = animationDuration || (forceCompleteAnimation ? 0 : undefined);
  const scaleX = useProgress(duration, 0, isLinear ? KvEasing.linear : EASE_OUT);
  return (
    <KvView role="progressbar" style={[TRACK, style]}>
      <KvAnimatedView style={[FILL, { transform: [{ scaleX }] }]} />
    </KvView>
  );
});

const TRACK = {
  flex: 1,
  height: T.SPACING_MINIMUM,
  maxHeight: T.SPACING_MINIMUM,
  borderRadius: T.BORDER_RADIUS,
  overflow: 'hidden',
  backgroundColor: 'rgba(255, 255, 255, 0.4)',
} as const;
const FILL = { flex: 1, backgroundColor: T.COLOR_WHITE, transformOrigin: 'left' } as const;
