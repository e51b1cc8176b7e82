/*
 * Shows the open-house room as a panel that slides over a dimmed backdrop, and ties the session's
 * lifetime to the mounted screen. One set of controls is created per mount, started in an effect
 * and passed down through a context, so nested views reach the session without props. A single
 * animated value moves the panel and fades the backdrop together. The back key and the header's
 * close button both slide the panel away and then leave the app; the host's Maximize event slides
 * it back and remounts the member list.
 */
import { CallSounds } from '@kovani/class-player/kit/CallSounds';
import { useSize } from '@kovani/class-player/kit/hooks/useSize';
import { ReconnectingNotice } from '@kovani/class-player/kit/ReconnectingNotice';
import { RoomState } from '@kovani/class-player/store/models/openHouse';
import { useRoomSelector, useRoomStore } from '@kovani/class-player/store/openHouseState';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { leaveApp } from '@kovani/platform/device/backKey';
import { useBackKey } from '@kovani/platform/device/useBackKey';
import { onHostEvent } from '@kovani/platform/host';
import { hasNativeDriver } from '@kovani/platform/ui/nativeDriver';
import { useCallback, useEffect, useState } from 'react';
import { Animated, StyleSheet, useWindowDimensions, View } from 'react-native';
import { FullScreenLoader } from '../kit/FullScreenLoader';
import type { RouteProps } from '../navigation';
import { getOwnHandState, isMediaReady } from '../selectors';
import { OpenHouseSession } from '../session/OpenHouseSession';
import { RoomControls } from '../session/RoomControls';
import { OPEN_HOUSE } from '../texts';
import { OpenHouseCoachmarks } from './OpenHouseCoachmarks';
import { OpenHouseControlBar } from './OpenHouseControlBar';
import { OpenHouseHeader } from './OpenHouseHeader';
import { OpenHouseMemberList } from './OpenHouseMemberList';
import { ControlsContext } from './useControls';

const SLIDE_MS = 250;

function OpenHouseRoomLayout({ listKey }: { readonly listKey: number }) {
  const showsHints = useRoomSelector(
    ({ openHouse }) => openHouse.state === RoomState.LIVE && openHouse.isAsyncStorageDataFetched,
  );
  // A notice needs both conditions: media is ready and the socket isn't subscribed. Returning a
  // text or undefined, not an object, also means that this view re-renders only when the notice
  // itself changes.
  const missing = useRoomSelector((root) => {
    if (root.openHouse.isSocketSubscribed || !isMediaReady(root)) return undefined;
    // Without a connection, the wait for the educator looks the same.
    return root.openHouse.sessionState === 'CONNECTED'
      ? OPEN_HOUSE.RECONNECTING
      : OPEN_HOUSE.ROOM_RECONNECTING;
  });
  // The control bar lies in an absolute layer and takes no space in the layout. Its measured
  // height becomes the list's bottom margin, so that the last members don't end up behind the
  // buttons.
  const [bar, onBarLayout] = useSize();
  return (
    <View style={STYLES.fill}>
      {/* Begins above the members and is taller than their list, so that screen readers get to the buttons first. */}
      <View collapsable={false} style={STYLES.controls}>
        <View onLayout={onBarLayout}>
          <OpenHouseControlBar />
        </View>
      </View>
      <View style={[STYLES.fill, { marginBottom: bar.height }]}>
        <OpenHouseMemberList key={listKey} />
        {missing && <ReconnectingNotice text={missing} />}
      </View>
      {showsHints && <OpenHouseCoachmarks />}
    </View>
  );
}

/**
 * Kept as a component of its own so that a change of the user's hand state re-renders only this,
 * not the whole screen.
 */
function OwnCallSounds() {
  return <CallSounds state={useRoomSelector(getOwnHandState)} playInBackground />;
}

/** The room as a sheet. Collapsing it hands the screen to the host app, and the session goes on. */
export function OpenHouseRoomScreen({ navigation, screenProps }: RouteProps<'Home'>) {
  const store = useRoomStore();
  const { BG_MAIN } = usePlayerTheme();
  const { height } = useWindowDimensions();
  // The lazy initializer creates the session once, with the navigation and screen props of the
  // first render; later values of those props don't reach it.
  const [controls] = useState(() => new RoomControls(new OpenHouseSession(store, navigation, screenProps)));
  /** 0 is open, 1 is collapsed. */
  const [position] = useState(() => new Animated.Value(0));
  // Serves as the React key of the member list. A new number makes React discard the list and
  // mount a fresh one.
  const [listKey, setListKey] = useState(0);

  // Returns the animation without starting it, so that a caller can pass its own completion
  // callback. The identity has to stay stable, because the effect below depends on it.
  const slide = useCallback(
    (toValue: 0 | 1) =>
      Animated.timing(position, { toValue, duration: SLIDE_MS, useNativeDriver: hasNativeDriver }),
    [position],
  );
  // When a Maximize event starts the opposite slide midway, this one ends with finished false, and
  // the app isn't left.
  const collapse = () => slide(1).start(({ finished }) => finished && leaveApp());
  useBackKey(collapse);

  // The dependencies keep their identity while the screen is mounted, so this runs once per mount.
  // If one of them changed, the cleanup would dispose the running session in the middle of a call.
  useEffect(() => {
    controls.session.start();
    controls.listenToHost();
    const maximize = onHostEvent('Maximize', () => {
      setListKey((key) => key + 1);
      slide(0).start();
    });
    // Stopping the animation ends a running collapse as unfinished, so an unmounted screen doesn't
    // call leaveApp.
    return () => {
      maximize.remove();
      position.stopAnimation();
      controls.session.dispose();
    };
  }, [controls, position, slide]);

  // With a height of 800, position 0.5 gives a backdrop opacity of 0.25 and a panel moved down by
  // 400.
  const opacity = position.interpolate({ inputRange: [0, 1], outputRange: [0.5, 0] });
  const translateY = position.interpolate({ inputRange: [0, 1], outputRange: [0, height] });
  return (
    <ControlsContext value={controls}>
      <View style={STYLES.frame}>
        <Animated.View style={[StyleSheet.absoluteFill, STYLES.backdrop, { opacity }]} />
        <Animated.View style={[STYLES.fill, { backgroundColor: BG_MAIN, transform: [{ translateY }] }]}>
          <OpenHouseHeader onClose={collapse} />
          <OpenHouseRoomLayout listKey={listKey} />
        </Animated.View>
        <FullScreenLoader />
        <OwnCallSounds />
      </View>
    </ControlsContext>
  );
}

/**
 * The frame clips the panel as it moves out at the bottom. The controls layer covers the list, and
 * box-none lets touches outside its buttons pass through to the members.
 */
const STYLES = StyleSheet.create({
  frame: { flex: 1, overflow: 'hidden' },
  fill: { flex: 1 },
  controls: { ...StyleSheet.absoluteFill, justifyContent: 'flex-end', pointerEvents: 'box-none' },
  backdrop: { backgroundColor: '#000000' },
});
