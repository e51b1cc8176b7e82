/*
 * Shows an attached document as one bordered row with a notes icon, the name and a download icon.
 * The whole row is a single link, so both icons lead to the same `onPress`.
 */
import { Icon } from '../../icons/Icon';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '../../primitives/KvPrimitives';
import { P, Span } from '../../primitives/texts';

export function StoryDocument({ name, onPress }: { readonly name: string; readonly onPress: () => void }) {
  const styles = sheets(useKvTheme());
  return (
    <KvTouchable accessibilityRole="link" onPress={onPress} style={styles.row}>
      <Icon kvIcon name="notes" color="heading" />
      <KvView style={styles.texts}>
        <P bold color="primary" text={name} numberOfLines={2} />
        <Span text="PDF" />
      </KvView>
      <Icon kvIcon name="download" color="secondary" />
    </KvTouchable>
  );
}

/**
 * `flex: 1` gives the texts the width left between the icons, so a long name wraps within its two
 * lines instead of pushing the download icon out.
 */
const sheets = themedSheets((colors) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    padding: T.SPACING_XSMALL,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS,
    borderColor: colors.halfGrey,
  },
  texts: { flex: 1 },
}));
