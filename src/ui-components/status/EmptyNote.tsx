import { Picture, type PictureName } from '../pictures/Picture';
import { KvView, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';
import { H2, P } from '../primitives/texts';

interface Props {
  readonly picture: PictureName;
  readonly title?: string;
  readonly text: string;
  /** Centres the note in the free space. Without it, the note keeps its own margins, as in a list. */
  readonly fills?: boolean;
}

export const EmptyNote = ({ picture, title, text, fills }: Props) => (
  <KvView style={[STYLES.note, fills ? STYLES.filling : STYLES.inList]}>
    <Picture name={picture} />
    {title ? <H2 text={title} style={STYLES.centred} /> : null}
    <P color="secondary" text={text} style={STYLES.centred} />
  </KvView>
);

const STYLES = {
  note: { alignItems: 'center', gap: T.SPACING_TINY },
  filling: { flex: 1, justifyContent: 'center', padding: T.SPACING_MEDIUM },
  inList: { paddingHorizontal: T.SPACING_LARGE, paddingVertical: T.SPACING_XXXXLARGE },
  centred: { textAlign: 'center' },
} as const;
