/*
 * Draws one slide as a pressable 16:9 thumbnail with its number, and marks it when selected. It
 * keeps no state: a press reports the index to the parent, which passes the selection back in.
 * THUMBNAIL_STEP lets the parent's list work out positions without measuring.
 */
import { SlidePreview } from '@kovani/class-player/canvas/SlidePreview';
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { ModalBackdrop } from '@kovani/class-player/kit/ModalBackdrop';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import type { Slide } from '@kovani/class-player/timeline/slides';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { StyleSheet, View } from 'react-native';

/**
 * With half the gap on each side, a thumbnail takes up 8 + 177 + 8 = 193, which is THUMBNAIL_STEP.
 */
const WIDTH = 177;
const GAP = 16;

/** From one thumbnail to the next. */
export const THUMBNAIL_STEP = WIDTH + GAP;

interface Props {
  readonly slide: Slide;
  /**
   * Counts from zero; the label and the badge add one.
   */
  readonly index: number;
  readonly isSelected: boolean;
  readonly onSlideSelected: (index: number) => void;
}

export function SlideThumbnail({ slide, index, isSelected, onSlideSelected }: Props) {
  const { WHITE } = usePlayerTheme();
  // The order of the children matters: the backdrop dims the preview, and the tick and the number
  // come after it so that they stay bright.
  return (
    <Pressable
      role="button"
      aria-label={`Slide ${index + 1}`}
      aria-selected={isSelected}
      onPress={() => onSlideSelected(index)}
      style={[STYLES.frame, { borderColor: WHITE, borderWidth: isSelected ? 2 : 1, backgroundColor: WHITE }]}
    >
      <SlidePreview slide={slide} />
      {isSelected && <ModalBackdrop />}
      {isSelected && <KvIcon name="check-circle" size={40} color={WHITE} style={STYLES.tick} />}
      <View style={STYLES.badge}>
        <ThemedText color="WHITE">{index + 1}</ThemedText>
      </View>
    </Pressable>
  );
}

const STYLES = StyleSheet.create({
  frame: {
    width: WIDTH,
    aspectRatio: 16 / 9,
    marginHorizontal: GAP / 2,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 4,
    overflow: 'hidden',
  },
  tick: { position: 'absolute' },
  badge: {
    position: 'absolute',
    right: 4,
    bottom: 4,
    paddingHorizontal: 6,
    borderRadius: 4,
    backgroundColor: '#00000080',
  },
});
