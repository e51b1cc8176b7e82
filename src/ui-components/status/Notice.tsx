import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { Picture, type PictureName } from '../pictures/Picture';
import { KvView, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';
import { H1, P } from '../primitives/texts';

export interface NoticeProps {
  readonly picture: PictureName;
  readonly title: string;
  readonly subTitle?: string;
  readonly pictureSize?: number;
}

/** A picture and a message, centred in the free space. */
export const Notice = ({ picture, title, subTitle, pictureSize = 154 }: NoticeProps) => (
  <KvView style={styles.notice}>
    <Picture name={picture} size={scaledSize(pictureSize)} />
    <H1 text={title} style={[styles.centred, styles.title]} />
    {subTitle ? <P text={subTitle} style={styles.centred} /> : null}
  </KvView>
);

const styles = {
  notice: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: T.SPACING_TINY,
    padding: T.SPACING_LARGE,
  },
  centred: { textAlign: 'center' },
  title: { fontSize: T.fontSize20 },
} as const;
