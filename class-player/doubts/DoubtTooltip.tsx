/*
 * Shows a hint in place of its children for three seconds, then the children again. Device storage
 * remembers that the hint was shown, and the store holds it back until the walkthrough is done.
 */
import { useIntroduction } from '@kovani/class-player/kit/hooks/useIntroduction';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { ASYNC_STORAGE_KEYS, hasItem, setItem } from '@kovani/class-player/storage/playerStorage';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { useTimeout } from '@kovani/platform/useTimeout';
import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { DOUBTS } from './strings';

const SHOWN_FOR = 3000;

/** Points at the raise-hand button of a doubt, once per device. Until then it replaces the text above the button. */
export function DoubtTooltipBubble({ children }: { readonly children: ReactNode }) {
  const { BLUE } = usePlayerTheme();
  // Read once per mount, so storing the flag below doesn't cut short the bubble on screen.
  const [isNew, setNew] = useState(() => !hasItem(ASYNC_STORAGE_KEYS.RAH_DOUBT_TOOLTIP_SHOWN));
  // The walkthrough covers the doubts until it has been read.
  const isShown = useClassSelector(({ doubts }) => doubts.isDoubtsWalkThroughDone) && isNew;
  useIntroduction(isShown);
  // Stored as soon as the bubble appears, so leaving early still counts. A failed write is
  // ignored, and the hint may then return on a later mount.
  useEffect(() => {
    if (isShown) setItem(ASYNC_STORAGE_KEYS.RAH_DOUBT_TOOLTIP_SHOWN, true).catch(() => {});
  }, [isShown]);
  // The delay is undefined while hidden, so waiting for the walkthrough uses up none of the time.
  useTimeout(() => setNew(false), isShown ? SHOWN_FOR : undefined);
  if (!isShown) return children;
  return (
    <View style={[STYLES.bubble, { backgroundColor: BLUE }]}>
      <View style={[STYLES.pointer, { backgroundColor: BLUE }]} />
      <ThemedText weight="bold" color="BG_MAIN" centered allowFontScaling={false}>
        {DOUBTS.RAH_DOUBT_TOOLTIP}
      </ThemedText>
    </View>
  );
}

const STYLES = StyleSheet.create({
  bubble: { marginBottom: 4, padding: 6, borderRadius: 8, pointerEvents: 'none' },
  pointer: {
    position: 'absolute',
    bottom: -6,
    alignSelf: 'center',
    width: 14,
    height: 14,
    borderRadius: 4,
    transform: [{ rotate: '45deg' }],
  },
});
