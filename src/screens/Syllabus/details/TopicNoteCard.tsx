/*
 * Draws one note as a pressable row with its name and file type. A press hands the note to the
 * parent, which decides what to do with it. Name and type appear only if the note has both a name
 * and a URL; otherwise the row stays, and stays pressable, without them.
 */
import type { TopicNote } from '@kovani/app/store/slices/syllabus';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { Picture } from '@kovani/app/ui-components/pictures/Picture';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P, Span } from '@kovani/app/ui-components/primitives/texts';
import { fileType } from './noteTexts';

interface Props {
  readonly note: TopicNote;
  readonly onNotePress: (note: TopicNote) => void;
}

export function TopicNoteCard({ note, onNotePress }: Props) {
  const styles = sheets(useKvTheme());
  return (
    <KvTouchable onPress={() => onNotePress(note)} style={styles.card}>
      <Picture name="notes" size={T.ICON_SIZE_MEDIUM} />
      <KvView style={styles.texts}>
        {note.name && note.url && (
          <>
            <P bold color="primary" text={note.name} />
            <Span color="primary" text={fileType(note)} style={styles.type} />
          </>
        )}
      </KvView>
      <Icon kvIcon name="chevron2_right" size="mid" color="secondary_v1" />
    </KvTouchable>
  );
}

/**
 * The texts take all the width left over, which keeps the arrow at the right edge even when there
 * is no text to show.
 */
const sheets = themedSheets((colors) => ({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    padding: T.SPACING_SMALL,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS_BIG,
    borderColor: colors.border,
    backgroundColor: colors.cardBg,
  },
  texts: { flex: 1 },
  type: { opacity: 0.6 },
}));
