/*
 * Invites the learner to predict a rank from the test score, with a picture beside the text and a
 * full-width button below. It keeps no state and passes a press straight to the owner's callback.
 */
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { Picture } from '@kovani/app/ui-components/pictures/Picture';
import {
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2 } from '@kovani/app/ui-components/primitives/texts';
import { scaledSize } from '@kovani/platform/ui/scaledSize';

export interface RankPredictorProps {
  readonly goalName?: string;
  readonly onRankPredictorPress?: () => void;
}

/**
 * Without the default for goalName, a missing name would print 'undefined' in the sentence.
 */
export function TestSeriesRankPredictor({ goalName = '', onRankPredictorPress }: RankPredictorProps) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.card}>
      <KvView style={styles.row}>
        <H2 text={`Predict your ${goalName} rank based on the test score`} style={styles.title} />
        <Picture name="test" size={scaledSize(64)} />
      </KvView>
      <ButtonRow>
        <Button size="fullWidth" label="Predict Now" onPress={onRankPredictorPress} />
      </ButtonRow>
    </KvView>
  );
}

/**
 * The 60% width makes a long title wrap and leaves room for the picture, which space-between moves
 * to the far edge.
 */
const sheets = themedSheets((colors) => ({
  card: {
    gap: T.SPACING_SMALL,
    padding: T.SPACING_SMALL,
    borderTopWidth: T.BORDER_WIDTH,
    borderColor: colors.dividerLight,
  },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  title: { width: '60%' },
}));
