import { THEME_CONSTANTS as T } from '@kovani/app/theme/tokens';
import type { Subscription } from '@kovani/platform/types';
import { Animated } from 'react-native';

const RANGE = T.NAVBAR_HEIGHT - T.STATUS_BAR_HEIGHT;

/** Animated values for a bar that collapses as the content scrolls. */
export function createCollapsingBar() {
  const scrollAnim = new Animated.Value(0);
  const offsetAnim = new Animated.Value(0);
  const scrolled = scrollAnim.interpolate({
    inputRange: [0, 1],
    outputRange: [0, 1],
    extrapolateLeft: 'clamp',
  });
  const clampedScroll = Animated.diffClamp(Animated.add(scrolled, offsetAnim), 0, RANGE);
  return { scrollAnim, offsetAnim, clampedScroll };
}

export type CollapsingBar = ReturnType<typeof createCollapsingBar>;

/** The latest scroll values, used to snap the bar open or shut. */
export interface RunningScroll {
  _scrollValue: number;
  _clampedScrollValue: number;
  _offsetValue: number;
}

export function listenToCollapsingBar(
  { scrollAnim, offsetAnim }: CollapsingBar,
  running: RunningScroll,
): Subscription {
  const scrollListener = scrollAnim.addListener(({ value }) => {
    const delta = value - running._scrollValue;
    running._scrollValue = value;
    running._clampedScrollValue = Math.min(Math.max(running._clampedScrollValue + delta, 0), RANGE);
  });
  const offsetListener = offsetAnim.addListener(({ value }) => {
    running._offsetValue = value;
  });
  return {
    remove() {
      scrollAnim.removeListener(scrollListener);
      offsetAnim.removeListener(offsetListener);
    },
  };
}

export const collapsingBarTranslate = ({ clampedScroll }: CollapsingBar) =>
  clampedScroll.interpolate({ inputRange: [0, RANGE], outputRange: [0, -RANGE], extrapolate: 'clamp' });
