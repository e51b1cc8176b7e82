/*
 * Plays a badge with flying sparks over a tile for as long as the store lists its member as
 * reacting. Adding a uid to reactingUsers mounts the animation; a timer then removes the uid,
 * which unmounts it. The store entry is thus both the trigger and the thing to clear, and no other
 * component has to end a reaction.
 */
import { useRoomSelector, useRoomStore } from '@kovani/class-player/store/openHouseState';
import { removeReactingUser } from '@kovani/class-player/store/slices/openHouse';
import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { hasNativeDriver } from '@kovani/platform/ui/nativeDriver';
import { useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { Disc, ReactionIcon } from '../kit/icons';

/**
 * Counts from the end of the wait, so a reaction of somebody else can stay in the store for almost
 * 2700 ms.
 */
const REACTION_MS = 1200;
/** Reactions arrive in batches; the members of one react at different moments. */
const MAX_WAIT_MS = 1500;

/** A badge that covers the picture, and where its sparks fly to. */
const VARIANTS = {
  AUDIENCE: {
    size: 40,
    sparks: [
      [-24, -14],
      [24, -14],
    ],
  },
  HANDS_RAISED: {
    size: 48,
    sparks: [
      [-36, -2],
      [-20, -26],
      [20, -26],
      [36, -2],
    ],
  },
  BUTTON: {
    size: 48,
    sparks: [
      [-16, -44],
      [0, -64],
      [16, -52],
    ],
  },
} as const;

interface Props {
  readonly uid: string;
  readonly reactionType: keyof typeof VARIANTS;
  readonly isSelf: boolean;
}

function Reaction({ uid, reactionType, isSelf }: Props) {
  const store = useRoomStore();
  const { RED, WHITE } = usePlayerTheme();
  const [progress] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const delay = isSelf ? 0 : Math.random() * MAX_WAIT_MS;
    const animation = Animated.timing(progress, {
      toValue: 1,
      delay,
      duration: REACTION_MS,
      useNativeDriver: hasNativeDriver,
    });
    animation.start();
    const end = () => store.dispatch(removeReactingUser(uid));
    // The timer runs as long as the wait and the animation together: a wait of 750 ms gives 1950
    // ms.
    const timer = setTimeout(end, delay + REACTION_MS);
    // A tile can disappear midway, for example when its member moves to another section. Removing
    // the uid here as well keeps the reaction from staying in the store and playing again on a
    // later mount. After a normal end the removal is simply dispatched a second time.
    return () => {
      animation.stop();
      clearTimeout(timer);
      end();
    };
  }, [progress, store, uid, isSelf]);
  // Takes the four values for the start, the end of the pop-in at 15% of progress, the start of
  // the fade at 80%, and the end.
  const along = (outputRange: number[]) =>
    progress.interpolate({ inputRange: [0, 0.15, 0.8, 1], outputRange });
  // The x offsets double as React keys, so they must differ within a variant. A negative y points
  // up: a spark with y = -14 rises to -14 by 80% and to 1.2 × -14 = -16.8 during the fade, before
  // scaling.
  const { size, sparks } = VARIANTS[reactionType];
  const opacity = along([0, 1, 1, 0]);
  return (
    <View testID="open_house_reaction" style={STYLES.tile}>
      {sparks.map(([x, y]) => (
        <Animated.View
          key={x}
          style={[
            STYLES.spark,
            {
              opacity,
              transform: [
                { translateX: along([0, 0, moderateScale(x), moderateScale(x)]) },
                { translateY: along([0, 0, moderateScale(y), moderateScale(1.2 * y)]) },
              ],
            },
          ]}
        >
          <Disc size={16} color={RED}>
            <ReactionIcon size={10} color={WHITE} />
          </Disc>
        </Animated.View>
      ))}
      <Animated.View style={{ opacity, transform: [{ scale: along([0.3, 1, 1, 1.2]) }] }}>
        <Disc size={size} color={RED}>
          <ReactionIcon size={0.6 * size} color={WHITE} />
        </Disc>
      </Animated.View>
    </View>
  );
}

/** Plays over its parent when the member reacts. */
export function ReactionsAnimation(props: Props) {
  return useRoomSelector(({ openHouse }) => openHouse.reactingUsers.has(props.uid)) ? (
    <Reaction {...props} />
  ) : null;
}

/**
 * The layer fills the parent without catching touches, so the tile below stays usable.
 */
const STYLES = StyleSheet.create({
  tile: { ...StyleSheet.absoluteFill, alignItems: 'center', pointerEvents: 'none' },
  spark: { position: 'absolute', top: moderateScale(12) },
});
