/*
 * Lays a sliding goal panel over a home and keeps the two in step with `isOpen`. Closing runs in a
 * loop through the store: the scrim, the back key and a swipe just dispatch the action, and the
 * slide begins once `isOpen` comes back as false. One animated value drives the panel's position,
 * the scrim's opacity and the swipe.
 */
import { CLOSE_DRAWER } from '@kovani/app/router/actions';
import {
  KvAnimated,
  KvAnimatedView,
  KvEasing,
  KvStyleSheet,
  KvView,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { useBackKey } from '@kovani/platform/device/useBackKey';
import { Covered } from '@kovani/platform/ui/Covered';
import { hasNativeDriver } from '@kovani/platform/ui/nativeDriver';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { TapGuard } from '@kovani/platform/ui/TapGuard';
import { type ReactNode, useCallback, useEffect, useMemo, useState } from 'react';
import { PanResponder, useWindowDimensions } from 'react-native';
import { useDispatch } from 'react-redux';
import { GoalPanel } from './GoalPanel';
import { InHome } from './InHome';

interface Props {
  readonly isOpen: boolean;
  readonly children: ReactNode;
}

/** A home with the goal drawer, which slides in from the left. */
export function DrawerFrame({ isOpen, children }: Props) {
  const dispatch = useDispatch();
  const close = useCallback(() => void dispatch({ type: CLOSE_DRAWER }), [dispatch]);
  const { openness, isVisible } = useOpenness(isOpen);
  useBackKey(close, isOpen);
  return (
    <KvView style={styles.fill}>
      <Covered isCovered={isOpen} style={styles.fill}>
        <InHome value>{children}</InHome>
      </Covered>
      {isVisible && <Drawer openness={openness} onClose={close} />}
    </KvView>
  );
}

/** How far the drawer is open, from 0 to 1, and whether any of it is visible. */
function useOpenness(isOpen: boolean) {
  const [openness] = useState(() => new KvAnimated.Value(0));
  const [isVisible, setVisible] = useState(isOpen);
  // Set during rendering, so the drawer is mounted before the effect starts to slide it in.
  if (isOpen && !isVisible) setVisible(true);
  useEffect(() => {
    if (!isVisible) return undefined;
    const slide = slideTo(openness, isOpen ? 1 : 0);
    // A slide that is stopped reports `finished` as false. Reopening halfway through closing
    // therefore does not unmount the drawer.
    slide.start(({ finished }) => finished && setVisible(isOpen));
    return () => slide.stop();
  }, [isOpen, isVisible, openness]);
  return { openness, isVisible };
}

const slideTo = (openness: KvAnimated.Value, toValue: number) =>
  KvAnimated.timing(openness, {
    toValue,
    duration: 220,
    easing: KvEasing.out(KvEasing.cubic),
    useNativeDriver: hasNativeDriver,
  });

interface DrawerProps {
  readonly openness: KvAnimated.Value;
  readonly onClose: () => void;
}

function Drawer({ openness, onClose }: DrawerProps) {
  const { colors } = useKvTheme();
  // A window 360 wide gives 302.4; one 400 wide would give 336 and is held at 320.
  const width = Math.min(useWindowDimensions().width * 0.84, 320);
  const swipe = useMemo(() => closingSwipe(openness, width, onClose), [openness, width, onClose]);

  const translateX = openness.interpolate({ inputRange: [0, 1], outputRange: [-width, 0] });
  return (
    <KvView style={KvStyleSheet.absoluteFill} {...swipe.panHandlers}>
      <KvAnimatedView style={[KvStyleSheet.absoluteFill, styles.scrim, { opacity: openness }]}>
        <Pressable
          accessibilityRole="button"
          aria-label="Close"
          onPress={onClose}
          style={[styles.fill, { marginLeft: width }]}
        />
      </KvAnimatedView>
      <KvAnimatedView
        style={[styles.panel, { width, backgroundColor: colors.bg, transform: [{ translateX }] }]}
      >
        <GoalPanel />
      </KvAnimatedView>
      <TapGuard />
    </KvView>
  );
}

/** The drawer follows the finger to the left, and stays open after a short or slow swipe. */
function closingSwipe(openness: KvAnimated.Value, width: number, onClose: () => void) {
  return PanResponder.create({
    // Claims the gesture after more than 10 to the left and only if it is mainly horizontal, which
    // leaves vertical scrolling to the panel.
    onMoveShouldSetPanResponder: (_, { dx, dy }) => dx < -10 && -dx > Math.abs(dy),
    // At a width of 320, a `dx` of -80 gives 0.75. The clamp stops the panel from moving past its
    // open position.
    onPanResponderMove: (_, { dx }) => openness.setValue(Math.min(Math.max(1 + dx / width, 0), 1)),
    onPanResponderRelease: (_, { dx, vx }) => {
      // At a width of 300, it closes beyond 100 to the left, or on a faster flick. The slide goes
      // on from where the finger left the panel.
      if (dx < -width / 3 || vx < -0.5) onClose();
      else slideTo(openness, 1).start();
    },
    // If another responder takes over, no release follows, so the panel is returned to open here.
    onPanResponderTerminate: () => slideTo(openness, 1).start(),
  });
}

const styles = KvStyleSheet.create({
  fill: { flex: 1 },
  scrim: { backgroundColor: 'rgba(0, 0, 0, 0.5)' },
  panel: { position: 'absolute', top: 0, bottom: 0, left: 0 },
});
