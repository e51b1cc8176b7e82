/*
 * Draws the top of a dialog sheet: a small centred bar, then a row with the texts and a picture
 * beside them. The text column has flex 1 and takes the width that the picture leaves, so long
 * texts wrap instead of pushing it out. Sizes are fixed in the styles, while colours are read from
 * the theme during rendering.
 */
import { KvText } from '@kovani/class-player/kit/KvText';
import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { Beginning } from '@kovani/platform/ui/Beginning';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { DialogContent } from './dialogTypes';

/**
 * Pass either children or an IllustrationComponent: the two are drawn independently, so both would
 * appear side by side and narrow the texts.
 */
type Props = Pick<DialogContent, 'title' | 'description' | 'IllustrationComponent'> & {
  /** Takes the illustration's place. */
  readonly children?: ReactNode;
};

/** The sheet's handle, the title and an illustration on the right. */
export function DialogHeader({ title, description, IllustrationComponent, children }: Props) {
  const { NEW_DIVIDER, NEW_TEXT_PRIMARY, NEW_TEXT_SECONDARY } = usePlayerTheme();
  return (
    <>
      <View style={[STYLES.bar, { backgroundColor: NEW_DIVIDER }]} />
      <View style={STYLES.row}>
        <View style={STYLES.texts}>
          <Beginning label={title ?? ''} of="dialog">
            <KvText weight="semibold" style={[STYLES.title, { color: NEW_TEXT_PRIMARY }]}>
              {title}
            </KvText>
          </Beginning>
          <KvText style={[STYLES.description, { color: NEW_TEXT_SECONDARY }]}>{description}</KvText>
        </View>
        {children}
        {IllustrationComponent && (
          <View style={STYLES.illustration}>
            <IllustrationComponent />
          </View>
        )}
      </View>
    </>
  );
}

/**
 * The bar's radius is half its height, 2 of 4 before scaling, which gives it round ends.
 */
const STYLES = StyleSheet.create({
  bar: {
    alignSelf: 'center',
    width: moderateScale(32),
    height: moderateScale(4),
    marginVertical: moderateScale(8),
    borderRadius: moderateScale(2),
  },
  row: { flexDirection: 'row', gap: moderateScale(16), padding: moderateScale(16) },
  texts: { flex: 1, gap: moderateScale(8) },
  title: { fontSize: moderateScale(18), lineHeight: moderateScale(24) },
  description: { fontSize: moderateScale(14), lineHeight: moderateScale(20) },
  illustration: { width: moderateScale(80), height: moderateScale(80) },
});
