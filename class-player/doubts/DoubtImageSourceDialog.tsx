/*
 * Asks whether a doubt's image should come from the camera or the gallery, as rows at the bottom
 * of a dimmed layer. The store's doubts slice holds whether it is open, and the composer's image
 * slot sets that flag. Choosing a row dispatches attachImage with the source and doesn't clear the
 * flag here, while the close button and the back key do clear it.
 */
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { useClassDispatch, useClassSelector } from '@kovani/class-player/store/hooks';
import { setIsImageUploadDialogOpen } from '@kovani/class-player/store/slices/doubts';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { useBackKey } from '@kovani/platform/device/useBackKey';
import { Beginning } from '@kovani/platform/ui/Beginning';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { TapGuard } from '@kovani/platform/ui/TapGuard';
import { StyleSheet, View } from 'react-native';
import { attachImage } from './draft';
import { CameraIcon, ImageIcon } from './icons';
import { DOUBTS, TEST_IDS } from './strings';

/**
 * The first item of each tuple is both the React key and the argument of attachImage, so `as
 * const` has to keep it a literal type. The order here is the order on screen.
 */
const SOURCES = [
  ['CAMERA', CameraIcon, DOUBTS.CAMERA_BUTTON, TEST_IDS.DOUBTS_CAMERA_BUTTON],
  ['PHONE_GALLERY', ImageIcon, DOUBTS.GALLERY_BUTTON, TEST_IDS.DOUBTS_GALLERY_BUTTON],
] as const;

export function DoubtImageSourceDialog() {
  const { BASE_1, TEXT_PRIMARY, WHITE } = usePlayerTheme();
  const dispatch = useClassDispatch();
  const isOpen = useClassSelector((state) => state.doubts.isImageUploadDialogOpen);
  // `void` discards what dispatch returns, so the handlers receive a function without a result.
  const close = () => void dispatch(setIsImageUploadDialogOpen(false));
  // Must stay above the early return, because hooks have to run in the same order on each render;
  // isOpen tells it when the key matters.
  useBackKey(close, isOpen);
  if (!isOpen) return null;
  return (
    <View style={[StyleSheet.absoluteFill, STYLES.backdrop]}>
      <Beginning label={DOUBTS.ADD_IMAGE} of="sources">
        <ThemedText size={14} weight="semibold" color="WHITE">
          {DOUBTS.ADD_IMAGE}
        </ThemedText>
      </Beginning>
      {SOURCES.map(([source, Icon, text, testID]) => (
        <Pressable
          key={source}
          role="button"
          testID={testID}
          style={[STYLES.row, { backgroundColor: BASE_1 }]}
          onPress={() => dispatch(attachImage(source))}
        >
          <Icon size={20} color={TEXT_PRIMARY} />
          <ThemedText weight="semibold" style={STYLES.label}>
            {text}
          </ThemedText>
        </Pressable>
      ))}
      <Pressable
        role="button"
        aria-label="Close"
        testID={TEST_IDS.DOUBTS_CLOSE_BUTTON}
        style={STYLES.close}
        onPress={close}
      >
        <KvIcon name="close" size={24} color={WHITE} />
      </Pressable>
      <TapGuard />
    </View>
  );
}

/**
 * The backdrop's alpha B3 is 179/255, so about 70% black lies over the content.
 */
const STYLES = StyleSheet.create({
  backdrop: { justifyContent: 'flex-end', gap: 8, paddingHorizontal: 12, backgroundColor: '#000000B3' },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8, padding: 12, borderRadius: 8 },
  label: { flex: 1 },
  close: { alignSelf: 'center', padding: 12, paddingTop: 4 },
});
