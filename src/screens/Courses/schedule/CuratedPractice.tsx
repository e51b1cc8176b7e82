/*
 * Shows a picture beside a heading and one button, whose look and label depend on whether the
 * practice is done. It holds no state and does no navigation; the parent decides what a press
 * opens.
 */
import { Button } from '@kovani/app/ui-components/controls/Button';
import { Picture } from '@kovani/app/ui-components/pictures/Picture';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3 } from '@kovani/app/ui-components/primitives/texts';

interface Props {
  /**
   * Changes only the button's look and wording. The same onPress runs in both cases, so the parent
   * must tell them apart if they lead to different places.
   */
  readonly isCompleted: boolean;
  readonly onPress: () => void;
}

/** Links to the practice questions that the educator chose for a class. */
export const CuratedPractice = ({ isCompleted, onPress }: Props) => (
  <KvView style={STYLES.row}>
    <Picture name="practice" size={72} />
    <KvView style={STYLES.texts}>
      <H3 text="Practice curated by educator" />
      <Button
        size="wrapText"
        type={isCompleted ? 'hollow' : 'fill'}
        label={isCompleted ? 'View completed practice' : 'Start practice'}
        onPress={onPress}
        style={STYLES.button}
      />
    </KvView>
  </KvView>
);

const STYLES = {
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_SMALL,
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_TINY,
  },
  texts: { flex: 1, gap: T.SPACING_TINY },
  button: { alignSelf: 'flex-start', paddingHorizontal: T.SPACING_SMALL },
} as const;
