/*
 * Lays out choices as a horizontally scrolling row of bordered chips, each with a bold label and
 * an optional note. It keeps no selection of its own: a tap just calls that choice's onPress. The
 * actions sheet uses it for slide files and the download section for video formats.
 */
import {
  KvScrollView,
  KvTouchable,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P, Span } from '@kovani/app/ui-components/primitives/texts';

interface Props {
  readonly choices: readonly {
    /**
     * Also the chip's React key, so the labels within a row must differ.
     */
    readonly label: string;
    /**
     * An undefined or empty note is left out.
     */
    readonly note?: string;
    readonly onPress: () => void;
  }[];
  /** Each chip's index is appended to it. */
  readonly testId: string;
}

/** A row of selectable chips. */
export function ChoiceChips({ choices, testId }: Props) {
  const styles = sheets(useKvTheme());
  return (
    <KvScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.row}>
      {choices.map(({ label, note, onPress }, index) => (
        <KvTouchable key={label} testId={`${testId}_${index}`} onPress={onPress} style={styles.chip}>
          <P bold color="primary" text={label} />
          {note && <Span text={note} />}
        </KvTouchable>
      ))}
    </KvScrollView>
  );
}

/**
 * Built from the theme's colours, so the border follows a change of theme.
 */
const sheets = themedSheets((colors) => ({
  row: {
    gap: T.SPACING_TINY,
    paddingHorizontal: T.SPACING_SMALL,
    paddingBottom: T.SPACING_TINY,
  },
  chip: {
    minHeight: T.BUTTON_HEIGHT_DEFAULT,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_MINIMUM,
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.borderColorV4,
    borderRadius: T.BORDER_RADIUS_BIG,
  },
}));
