import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { ASYNC_STORAGE_KEYS, hasItem, setItem } from '@kovani/class-player/storage/playerStorage';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { DOUBTS } from './strings';

const SHOWN_FOR = 3000;

/** Points at the raise-hand button of a doubt, once per device. */
export function DoubtTooltipBubble() {
  const { BLUE } = usePlayerTheme();
  const [isShown, setShown] = useState(() => !hasItem(ASYNC_STORAGE_KEYS.RAH_DOUBT_TOOLTIP_SHOWN));
  useEffect(() => {
    if (!isShown) return undefined;
    setItem(ASYNC_STORAGE_KEYS.RAH_DOUBT_TOOLTIP_SHOWN, true).catch(() => {});
    const timer = setTimeout(() => setShown(false), SHOWN_FOR);
    return () => clearTimeout(timer);
  }, [isShown]);
  if (!isShown) return null;
  return (
    <View style={[STYLES.bubble, { backgroundColor: BLUE }]}>
      <View style={[STYLES.pointer, { backgroundColor: BLUE }]} />
      <ThemedText size={14} weight="bold" color="BG_MAIN" centered allowFontScaling={false}>
        {DOUBTS.RAH_DOUBT_TOOLTIP}
      </ThemedText>
    </View>
  );
}

const STYLES = StyleSheet.create({
  bubble: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: '100%',
    marginBottom: 16,
    padding: 8,
    borderRadius: 8,
    pointerEvents: 'none',
  },
  pointer: {
    position: 'absolute',
    bottom: -7,
    alignSelf: 'center',
    width: 16,
    height: 16,
    borderRadius: 4,
    transform: [{ rotate: '45deg' }],
  },
});
