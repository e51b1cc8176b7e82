/*
 * Adds pull to refresh to scroll views in browsers. A marker without height finds the scroller,
 * its parent, and an effect listens there for touches and the mouse while no refresh runs. The
 * depth of the pull moves the spinner and fades it in, and a release at 72 or deeper calls
 * `onRefresh`. From then on, `refreshing` decides what is shown.
 */
import { useEffect, useRef, useState } from 'react';
import { ActivityIndicator, type RefreshControlProps } from 'react-native';
import { useEffectEvent } from '../useEffectEvent';

const PULL_TO_REFRESH = 72;

/**
 * Pull to refresh by touch or mouse drag. A scroll view renders this as its first child, so the scrolling
 * element is its parent.
 */
export function RefreshControl({
  refreshing,
  onRefresh,
  enabled = true,
  colors,
  tintColor,
}: RefreshControlProps) {
  const marker = useRef<HTMLDivElement>(null);
  const [pulled, setPulled] = useState(0);
  const refresh = useEffectEvent(() => void onRefresh?.());
  const isIdle = enabled && !refreshing;

  useEffect(() => {
    const scroller = marker.current?.parentElement;
    // During a refresh nothing listens, so a second pull can't start another.
    if (!scroller || !isIdle) return;
    return trackPullGesture(scroller, setPulled, () => refresh());
  }, [isIdle]);

  // A refresh holds the spinner at top 72 / 2 - 20 = 16 with opacity 1. A pull of 36 gives top -2
  // and opacity 0.5.
  const depth = refreshing ? PULL_TO_REFRESH : pulled;
  return (
    <div ref={marker} style={MARKER_STYLE}>
      {depth > 0 && (
        <div
          style={{ ...INDICATOR_STYLE, top: depth / 2 - 20, opacity: Math.min(1, depth / PULL_TO_REFRESH) }}
        >
          <ActivityIndicator
            accessibilityLabel="Refreshing"
            animating={refreshing}
            hidesWhenStopped={false}
            color={colors?.[0] ?? tintColor}
          />
        </div>
      )}
    </div>
  );
}

/** Calls back while the list is pulled down from the top, and once on release past the threshold. */
function trackPullGesture(
  scroller: HTMLElement,
  onPull: (depth: number) => void,
  onRelease: () => void,
): () => void {
  // Where the press began. Undefined means that no pull is under way, as after a press further
  // down the list.
  let from: number | undefined;
  let depth = 0;

  const begin = (event: Event) => {
    from = scroller.scrollTop <= 0 ? heightOf(event) : undefined;
  };
  const move = (event: Event) => {
    if (from === undefined) return;
    // From 100 to 190 is a depth of 90; to 300, it is capped at 144. Moving up, or a list that has
    // scrolled, gives 0.
    depth = scroller.scrollTop > 0 ? 0 : Math.min(2 * PULL_TO_REFRESH, Math.max(0, heightOf(event) - from));
    onPull(depth);
  };
  const end = () => {
    if (from === undefined) return;
    const isFarEnough = depth >= PULL_TO_REFRESH;
    // Cleared here, so that a `mouseleave` after the `mouseup` doesn't count as a second release.
    from = undefined;
    depth = 0;
    onPull(0);
    if (isFarEnough) onRelease();
  };

  const listeners = [
    ['touchstart', begin],
    ['mousedown', begin],
    ['touchmove', move],
    ['mousemove', move],
    ['touchend', end],
    ['touchcancel', end],
    ['mouseup', end],
    ['mouseleave', end],
  ] as const;
  for (const [name, listener] of listeners) scroller.addEventListener(name, listener, { passive: true });
  return () => {
    for (const [name, listener] of listeners) scroller.removeEventListener(name, listener);
  };
}

function heightOf(event: Event): number {
  if (event instanceof MouseEvent) return event.clientY;
  // Some desktop browsers don't define `TouchEvent`; testing for `touches` first keeps the name
  // from throwing there.
  return 'touches' in event && event instanceof TouchEvent ? (event.touches[0]?.clientY ?? 0) : 0;
}

const MARKER_STYLE = { position: 'sticky', top: 0, height: 0, zIndex: 1 } as const;

const INDICATOR_STYLE = {
  position: 'absolute',
  left: 'calc(50% - 20px)',
  display: 'flex',
  alignItems: 'center',
  justifyContent: 'center',
  width: 40,
  height: 40,
  borderRadius: 20,
  background: '#ffffff',
  boxShadow: '0 1px 4px rgba(0, 0, 0, 0.3)',
  pointerEvents: 'none',
} as const;
