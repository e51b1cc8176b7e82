import { AspectRatioBox } from '@kovani/class-player/kit/AspectRatioBox';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';

/** Hides the board behind a status view. */
export function StatusFrame({ children }: { readonly children: ReactNode }) {
  const { BG_MAIN } = usePlayerTheme();
  const [aspectRatio, setAspectRatio] = useState(16 / 9);
  return (
    <View
      style={STYLES.area}
      onLayout={({ nativeEvent: { layout } }) =>
        layout.height > 0 && setAspectRatio(layout.width / layout.height)
      }
    >
      <AspectRatioBox currentAspectRatio={aspectRatio} backgroundColor={BG_MAIN}>
        <View style={STYLES.content}>{children}</View>
      </AspectRatioBox>
    </View>
  );
}

const STYLES = StyleSheet.create({
  area: { flex: 1, justifyContent: 'center' },
  content: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
