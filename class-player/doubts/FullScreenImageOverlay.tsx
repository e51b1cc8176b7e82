/*
 * Shows the doubt image that the store names over the whole screen. The backdrop, the close button
 * and the back key all empty that URI, which takes the overlay away.
 */
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { useClassDispatch, useClassSelector } from '@kovani/class-player/store/hooks';
import { setFullScreenImage } from '@kovani/class-player/store/slices/doubts';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { useBackKey } from '@kovani/platform/device/useBackKey';
import { Beginning } from '@kovani/platform/ui/Beginning';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { Image, StyleSheet, View } from 'react-native';

export function FullScreenImageOverlay() {
  const uri = useClassSelector((state) => state.doubts.fullScreenImage);
  // An empty URI means no image. The key mounts a fresh overlay for another URI, so no state of
  // the previous one is kept.
  return uri ? <Overlay key={uri} uri={uri} /> : null;
}

function Overlay({ uri }: { readonly uri: string }) {
  const { BODY_BG, WHITE } = usePlayerTheme();
  const dispatch = useClassDispatch();
  const close = () => void dispatch(setFullScreenImage(''));
  // Registered here and not in the parent, which stays mounted without an image.
  useBackKey(close);
  // The backdrop comes first, so that the panel and the button lie above it. Keyboard focus skips
  // it, as the button does the same.
  return (
    <View style={STYLES.overlay}>
      <Pressable accessible={false} tabIndex={-1} style={StyleSheet.absoluteFill} onPress={close} />
      <Beginning label="Doubt image" of={uri} style={[STYLES.panel, { backgroundColor: BODY_BG }]}>
        <Image source={{ uri }} resizeMode="contain" style={STYLES.image} />
      </Beginning>
      <Pressable role="button" aria-label="Close image" hitSlop={12} style={STYLES.close} onPress={close}>
        <KvIcon name="close" size={24} color={WHITE} />
      </Pressable>
    </View>
  );
}

const STYLES = StyleSheet.create({
  overlay: {
    position: 'absolute',
    inset: 0,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#000000B3',
  },
  panel: { width: '75%', height: '80%', marginLeft: 36, borderRadius: 8, overflow: 'hidden' },
  image: { flex: 1 },
  close: { height: '80%', marginLeft: 12 },
});
