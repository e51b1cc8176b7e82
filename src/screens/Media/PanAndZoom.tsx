/*
 * Lets the learner enlarge and move its children by touch. Each touch event becomes a grip,
 * moveGrip in zoom.ts works out the new zoom from it, and show writes the result to animated
 * values, so a gesture moves the picture without a React render.
 */
import { KvAnimated, KvAnimatedView, KvView } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { windowSize } from '@kovani/platform/device/device';
import { type ReactNode, useState } from 'react';
import { type GestureResponderEvent, PanResponder } from 'react-native';
import { gripOf, moveGrip, NO_ZOOM, type Size } from './zoom';

const DOUBLE_TAP_TIME = 300;
const DOUBLE_TAP_SCALE = 2.5;

/** How far a finger may move and still count as a tap. */
const TAP_REACH = 10;

interface Props extends Size {
  readonly children: ReactNode;
}

/** Pinch or double-tap to zoom; drag to pan. */
export function PanAndZoom({ width, height, children }: Props) {
  // The initializer runs once per mount, so the zoom survives later renders.
  const [{ panHandlers, transform }] = useState(() => createGestures({ width, height }));
  return (
    <KvView {...panHandlers} style={STYLES.area}>
      <KvAnimatedView style={{ width, height, transform }}>{children}</KvAnimatedView>
    </KvView>
  );
}

function createGestures(frame: Size) {
  const scale = new KvAnimated.Value(1);
  const translateX = new KvAnimated.Value(0);
  const translateY = new KvAnimated.Value(0);
  let zoom = NO_ZOOM;
  let start = { zoom, grip: gripOf([]), fingers: 0 };
  let lastTap = 0;

  function show(next: typeof zoom) {
    zoom = next;
    scale.setValue(next.scale);
    translateX.setValue(next.x);
    translateY.setValue(next.y);
  }

  function follow({ nativeEvent: { touches } }: GestureResponderEvent) {
    const middle = windowSize();
    const fingers = touches.map(({ pageX, pageY }) => ({
      x: pageX - middle.width / 2,
      y: pageY - middle.height / 2,
    }));
    const grip = gripOf(fingers);
    // When a finger lands or lifts, the grip's midpoint and span jump. Starting afresh from the
    // current zoom keeps the picture from jumping too.
    if (fingers.length !== start.fingers) start = { zoom, grip, fingers: fingers.length };
    show(moveGrip(start.zoom, start.grip, grip, frame));
  }

  function tap() {
    const isSecond = Date.now() - lastTap < DOUBLE_TAP_TIME;
    // Clearing the time after a double tap keeps a third quick tap from counting as another.
    lastTap = isSecond ? 0 : Date.now();
    if (!isSecond) return;
    const { grip } = start;
    // A double tap at x 40 on an unzoomed picture 300 wide gives scale 2.5 and x = 40 − 40 × 2.5 =
    // −60, so the tapped point stays under the finger.
    show(
      zoom.scale > 1 ? NO_ZOOM : moveGrip(zoom, grip, { ...grip, span: DOUBLE_TAP_SCALE * grip.span }, frame),
    );
  }

  const { panHandlers } = PanResponder.create({
    onStartShouldSetPanResponder: () => true,
    onPanResponderGrant(event) {
      // Zero never matches a real touch count, so follow must take a new start.
      start = { ...start, fingers: 0 };
      follow(event);
    },
    onPanResponderMove: follow,
    onPanResponderRelease: (_event, { dx, dy }) => {
      if (Math.hypot(dx, dy) < TAP_REACH) tap();
    },
  });
  // Translation comes before scale, so the offsets are not multiplied by it.
  return { panHandlers, transform: [{ translateX }, { translateY }, { scale }] };
}

const STYLES = { area: { flex: 1, width: '100%', alignItems: 'center', justifyContent: 'center' } } as const;
