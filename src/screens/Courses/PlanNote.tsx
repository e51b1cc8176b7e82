import { Button } from '@kovani/app/ui-components/controls/Button';
import {
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';

interface Props {
  readonly text: string;
  readonly label: string;
  readonly onPress: () => void;
}

/** Explains what the learner's plan doesn't cover, with a link to the plans. */
export function PlanNote({ text, label, onPress }: Props) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.note}>
      <P color="primary" text={text} style={styles.text} />
      <Button type="hollow" size="wrapText" label={label} onPress={onPress} style={styles.button} />
    </KvView>
  );
}

const sheets = themedSheets((colors) => ({
  note: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_SMALL,
    marginHorizontal: T.SPACING_SMALL,
    marginBottom: T.SPACING_SMALL,
    padding: T.SPACING_SMALL,
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: colors.cardBgV1,
  },
  text: { flex: 1 },
  button: { paddingHorizontal: T.SPACING_SMALL },
}));
