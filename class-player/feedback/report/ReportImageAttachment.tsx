/*
 * Shows a button to attach a picture, or the picture with a button to remove it, depending on
 * whether `uri` is empty. The parent owns the picture and its upload state; the only state here is
 * whether the gallery is open. A picked picture and a removal both go out through `onChange`.
 */
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { PlayerLoader } from '@kovani/class-player/kit/PlayerLoader';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { pickImageFromGallery } from '@kovani/class-player/requests/doubtImageUpload';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';

interface Props {
  readonly testID?: string;
  /** The picture on the device; empty without one. */
  readonly uri: string;
  readonly isUploading: boolean;
  /**
   * Gets the picked picture, or an empty text when the learner removes it.
   */
  readonly onChange: (uri: string) => void;
  readonly onError: (failure: unknown) => void;
}

export function ReportImageAttachment({ testID, uri, isUploading, onChange, onError }: Props) {
  const { TEXT_PRIMARY, TEXT_SECONDARY, BORDER, BG_MAIN, WHITE } = usePlayerTheme();
  // Disables the button until the gallery answers, so a second tap can't start another selection.
  const [isSelecting, setSelecting] = useState(false);

  async function onAttach() {
    setSelecting(true);
    // A rejection goes to `onError` and leaves `picked` undefined. The code then carries on, so
    // the button works again after a failure.
    const picked = await pickImageFromGallery().catch(onError);
    setSelecting(false);
    // Without a result the report stays as it was.
    if (picked) onChange(picked);
  }

  if (!uri) {
    return (
      <Pressable
        role="button"
        testID={testID}
        disabled={isSelecting}
        onPress={onAttach}
        style={[STYLES.row, isSelecting && STYLES.faded]}
      >
        <KvIcon name="attachment" size={20} color={TEXT_SECONDARY} />
        <ThemedText size={14} color="TEXT_SECONDARY">
          Attach an Image
        </ThemedText>
      </Pressable>
    );
  }
  // The remove button comes after the loading cover, so it lies on top and the picture can be
  // removed during the upload.
  return (
    <View style={STYLES.row}>
      <View style={STYLES.picture}>
        <Image source={{ uri }} style={[STYLES.thumbnail, { borderColor: BORDER }]} />
        {isUploading && (
          <View style={[StyleSheet.absoluteFill, STYLES.cover]}>
            <PlayerLoader size={30} color={WHITE} />
          </View>
        )}
        <Pressable
          role="button"
          aria-label="Remove image"
          hitSlop={12}
          onPress={() => onChange('')}
          style={[STYLES.remove, { backgroundColor: TEXT_PRIMARY }]}
        >
          <KvIcon name="close" size={12} color={BG_MAIN} />
        </Pressable>
      </View>
      {isUploading && (
        <ThemedText weight="semibold" size={14}>
          Uploading...
        </ThemedText>
      )}
    </View>
  );
}

/**
 * Both states use the same row, 48 high, so the form doesn't jump when the 44 high thumbnail
 * replaces the button.
 */
const STYLES = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8, height: 48 },
  faded: { opacity: 0.5 },
  picture: { marginRight: 8 },
  thumbnail: { width: 44, height: 44, borderRadius: 5, borderWidth: 1 },
  cover: { alignItems: 'center', justifyContent: 'center', borderRadius: 5, backgroundColor: '#00000080' },
  remove: { position: 'absolute', top: -6, right: -6, padding: 2, borderRadius: 8 },
});
