import { scaledSize } from '@kovani/platform/scaledSize';
import type { TopicNote } from '../../../store/slices/syllabus';
import { Icon } from '../../../ui-components/icons/Icon';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '../../../ui-components/KvPrimitives';
import { LoadableImage } from '../../../ui-components/LoadableImage';
import { Picture } from '../../../ui-components/pictures/Picture';
import { P, Span } from '../../../ui-components/texts';
import { formatUtils } from '../../../utils/formatUtils';
import { fileType } from './noteTexts';

interface Props {
  readonly note: TopicNote;
  readonly onNotePress: (note: TopicNote) => void;
}

/** One of several notes on a topic. */
export function TopicNoteCard({ note, onNotePress }: Props) {
  const styles = sheets(useKvTheme());
  return (
    <KvTouchable onPress={() => onNotePress(note)} style={styles.card}>
      <LoadableImage
        source={{ uri: formatUtils.getImageUrl('notes_2.png') }}
        defaultSource={<Picture name="notes" size={PICTURE.height} />}
        resizeMode="contain"
        style={PICTURE}
      />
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

const PICTURE = { width: scaledSize(25), height: scaledSize(32) };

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
