import { useRoomSelector, useRoomStore } from '@kovani/class-player/store/openHouseState';
import { removeReactingUser } from '@kovani/class-player/store/slices/openHouse';
import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { hasNativeDriver } from '@kovani/platform/ui/nativeDriver';
import { useEffect, useState } from 'react';
import { Animated, StyleSheet } from 'react-native';
import { Disc, ReactionIcon } from '../kit/icons';

const REACTION_MS = 1200;

function Reaction({ uid }: { readonly uid: string }) {
  const store = useRoomStore();
  const { RED, WHITE } = usePlayerTheme();
  const [progress] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const animation = Animated.timing(progress, {
      toValue: 1,
      duration: REACTION_MS,
      useNativeDriver: hasNativeDriver,
    });
    animation.start();
    const end = () => store.dispatch(removeReactingUser(uid));
    const timer = setTimeout(end, REACTION_MS);
    return () => {
      animation.stop();
      clearTimeout(timer);
      end();
    };
  }, [progress, store, uid]);
  const along = (outputRange: number[]) =>
    progress.interpolate({ inputRange: [0, 0.15, 0.8, 1], outputRange });
  const transform = [{ translateY: along([0, 0, -6, -24]) }, { scale: along([0.3, 1, 1, 1]) }];
  return (
    <Animated.View
      testID="open_house_reaction"
      style={[STYLES.reaction, { opacity: along([0, 1, 1, 0]), transform }]}
    >
      <Disc size={36} color={RED}>
        <ReactionIcon size={22} color={WHITE} />
      </Disc>
    </Animated.View>
  );
}

/** Plays over its parent while the member reacts. */
export function ReactionsAnimation({ uid }: { readonly uid: string }) {
  return useRoomSelector(({ openHouse }) => openHouse.reactingUsers.has(uid)) ? <Reaction uid={uid} /> : null;
}

const STYLES = StyleSheet.create({
  reaction: { position: 'absolute', top: moderateScale(2), alignSelf: 'center', pointerEvents: 'none' },
});
