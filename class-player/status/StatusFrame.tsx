/*
 * Fills the status area with a frame in the board's shape and centres the status view in it. While
 * it is mounted, isBoardHidden is set in the store, so the flag follows the frame's life and
 * callers needn't reset it.
 */
import { AspectRatioBox } from '@kovani/class-player/kit/AspectRatioBox';
import { hasUprightBoard } from '@kovani/class-player/session/classKind';
import { useClass } from '@kovani/class-player/session/useClass';
import { useClassDispatch, useClassSelector } from '@kovani/class-player/store/hooks';
import { updateScreen } from '@kovani/class-player/store/slices/screen';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { BackArrow } from './BackArrow';

/** Hides the board behind a status view. The way out stays visible, where the controls have it too. */
export function StatusFrame({ children }: { readonly children: ReactNode }) {
  const { close } = useClass();
  const { BG_MAIN, BODY_BG } = usePlayerTheme();
  // Used for the frame's required shape and as the area's first ratio, so until the layout is
  // measured the area counts as a perfect fit. An area of 800 by 400 then gives 2 against 16 / 9,
  // about 1.78. A height of 0 is ignored, as dividing by it gives no usable ratio.
  const boardRatio = useClassSelector(hasUprightBoard) ? 9 / 16 : 16 / 9;
  const [aspectRatio, setAspectRatio] = useState(boardRatio);
  const dispatch = useClassDispatch();
  // When one frame replaces another, React runs the old cleanup before the new effect, so the flag
  // ends up true. It is a plain flag and not a count, so it expects one frame at a time.
  useEffect(() => {
    dispatch(updateScreen({ isBoardHidden: true }));
    return () => void dispatch(updateScreen({ isBoardHidden: false }));
  }, [dispatch]);
  return (
    <View
      // The bars beside the frame hide a black video, too, on which the back arrow would be lost.
      style={[STYLES.area, { backgroundColor: BODY_BG }]}
      onLayout={({ nativeEvent: { layout } }) =>
        layout.height > 0 && setAspectRatio(layout.width / layout.height)
      }
    >
      <AspectRatioBox
        currentAspectRatio={aspectRatio}
        requiredAspectRatio={boardRatio}
        backgroundColor={BG_MAIN}
      >
        <View style={STYLES.content}>{children}</View>
      </AspectRatioBox>
      <View style={STYLES.back}>
        <BackArrow onPress={() => close()} />
      </View>
    </View>
  );
}

const STYLES = StyleSheet.create({
  area: { flex: 1, justifyContent: 'center' },
  back: { position: 'absolute', top: 12, left: 12 },
  content: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
