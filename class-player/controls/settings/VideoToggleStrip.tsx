/*
 * Shows a camera button along the bottom edge of a live class while the educator's video is off,
 * with a tooltip that explains it once. The exported component decides from the store whether the
 * strip is mounted at all, so the tooltip timers live and end with the inner one. A stored flag
 * carries the fact that the tooltip was shown over to later mounts, and a press on the button
 * opens the video settings sheet.
 */
import { useFade } from '@kovani/class-player/kit/hooks/useFade';
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { openSheet } from '@kovani/class-player/session/sheets';
import { ASYNC_STORAGE_KEYS, hasItem, setItem } from '@kovani/class-player/storage/playerStorage';
import type { ClassState } from '@kovani/class-player/store/classState';
import { useClassDispatch, useClassSelector } from '@kovani/class-player/store/hooks';
import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { Scope } from '@kovani/class-player/utils/Scope';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { canSwitchVideo } from '../controlRules';
import { Tooltip } from '../Tooltip';

const DESCRIPTION = {
  TITLE: 'The educator’s video is off. Tap to change it',
  DELAY: 1000,
  DISPLAY_TIME: 4000,
};
const SHOWN_KEY = ASYNC_STORAGE_KEYS.ZRN_EDUCATOR_VIDEO_DISABLED_DESCRIPTION_SHOWN;

/**
 * canSwitchVideo is part of the test because the button leads to a sheet whose video switch
 * depends on the same rule.
 */
const isShown = (state: ClassState) =>
  state.classData.isLive && !state.video.isVideoEnabled && canSwitchVideo(state);

/** A reminder in the corner of a live class that the educator's video is off. */
export function VideoToggleStrip() {
  return useClassSelector(isShown) ? <Strip /> : null;
}

function Strip() {
  const dispatch = useClassDispatch();
  const { WHITE } = usePlayerTheme();
  // Both offsets must be above zero to move the strip's content to the right. A box at l 0 and t
  // 50 keeps it on the left.
  const isRight = useClassSelector(({ screen: { educatorBoxAlign: box } }) => box.l > 0 && box.t > 0);
  const [isExplaining, setExplaining] = useState(false);
  const { opacity, isDrawn } = useFade(isExplaining, 250);
  useEffect(() => {
    if (hasItem(SHOWN_KEY)) return undefined;
    const scope = new Scope();
    // The second timer starts inside the first, so the times add up: the tooltip appears 1000 ms
    // after mounting and starts to go at 5000 ms.
    scope.after(DESCRIPTION.DELAY, () => {
      setExplaining(true);
      // The flag is written when the tooltip appears and not on mount, so leaving within the first
      // second does not use it up. A failed write is ignored; it costs no more than a repeated
      // tooltip.
      setItem(SHOWN_KEY, true).catch(() => {});
      scope.after(DESCRIPTION.DISPLAY_TIME, () => setExplaining(false));
    });
    return () => scope.dispose();
  }, []);
  return (
    <View style={[STYLES.strip, { flexDirection: isRight ? 'row-reverse' : 'row' }]}>
      <Pressable
        role="button"
        aria-label="Educator video is off"
        onPress={() => dispatch(openSheet('VIDEO_SETTINGS'))}
        style={[STYLES.button, isRight ? { borderTopLeftRadius: 8 } : { borderTopRightRadius: 8 }]}
      >
        <KvIcon name="camera-off" size={20} color={WHITE} />
      </Pressable>
      {isDrawn && (
        <Animated.View style={[STYLES.tooltip, { opacity }]}>
          <Tooltip text={DESCRIPTION.TITLE} pointsTo={isRight ? 'right' : 'left'} />
        </Animated.View>
      )}
    </View>
  );
}

/**
 * The strip spans the full width, and box-none lets touches beside the button reach what lies
 * beneath.
 */
const STYLES = StyleSheet.create({
  strip: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: moderateScale(40),
    gap: 12,
    pointerEvents: 'box-none',
  },
  button: { width: 48, alignItems: 'center', justifyContent: 'center', backgroundColor: '#00000080' },
  tooltip: { alignSelf: 'center', pointerEvents: 'none' },
});
