import { darkTheme } from '@kovani/app/theme/KvTheme';
import {
  KvText,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';

/** Announces that the host app has downloaded an update. */
export function UpdateBar({ onInstall }: { readonly onInstall: () => void }) {
  return (
    <KvView style={styles.bar}>
      <KvText style={[styles.text, styles.message]}>Your update is ready to be installed</KvText>
      <KvTouchable onPress={onInstall} hitSlop={T.SPACING_SMALL}>
        <KvText style={[styles.text, styles.action]}>INSTALL</KvText>
      </KvTouchable>
    </KvView>
  );
}

const styles = {
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: T.SPACING_MEDIUM,
    paddingVertical: T.SPACING_SMALL,
    backgroundColor: T.COLOR_TEXT_HEADING,
  },
  text: { fontFamily: T.AVERTA_FONT_BOLD, fontSize: T.H3_SIZE, lineHeight: 21 },
  message: { flex: 1, color: T.COLOR_WHITE },
  // Bright enough for the dark bar in both themes.
  action: { color: darkTheme.colors.success },
} as const;
