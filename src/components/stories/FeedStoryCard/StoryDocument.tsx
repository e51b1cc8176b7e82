/*
 * Draws a document attachment as a bordered row with its name, a PDF caption and a download icon.
 * The entire row is one link, so the download icon has no press handler of its own and a tap
 * anywhere calls `onPress`.
 */
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  type EventProps,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P, Span } from '@kovani/app/ui-components/primitives/texts';

interface Props {
  readonly name: string;
  /**
   * Spread onto the row as they are, so the caller must already have scoped them to this part.
   */
  readonly events: EventProps;
  readonly onPress: () => void;
}

export function StoryDocument({ name, events, onPress }: Props) {
  const styles = sheets(useKvTheme());
  return (
    <KvTouchable {...events} accessibilityRole="link" onPress={onPress} style={styles.row}>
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
 * Built from the theme's colours, so the border follows the active theme.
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
