import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3 } from '@kovani/app/ui-components/primitives/texts';
import { HtmlContent } from '@kovani/app/ui-components/richText/HtmlContent';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { StyleProp, ViewStyle } from 'react-native';

interface Props {
  readonly html: string;
  readonly color: string;
  readonly onOpen?: (html: string) => void;
  readonly style?: StyleProp<ViewStyle>;
}

/** The first lines of a comprehension passage; a tap opens it in full. */
export function PassagePreview({ html, color, onOpen, style }: Props) {
  const styles = sheets(useKvTheme());
  return (
    <KvTouchable style={[styles.box, style]} onPress={() => onOpen?.(html)}>
      <KvView style={styles.preview}>
        <HtmlContent html={html} customFontColor={color} />
      </KvView>
      <H3 text="Read comprehension passage" style={styles.link} />
    </KvTouchable>
  );
}

const sheets = themedSheets((colors) => ({
  box: {
    padding: T.SPACING_XSMALL,
    gap: T.SPACING_XSMALL,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS_BIG,
    borderColor: colors.divider,
  },
  preview: { maxHeight: scaledSize(160), overflow: 'hidden', opacity: 0.8, pointerEvents: 'none' },
  link: { color: colors.success },
}));
