/*
 * Shows the test series around a test as a card with a cover, a name, a line of facts and a button
 * to open the series. Everything comes from the programme in the quiz's collection, and parts of
 * it may be missing: the card drops or replaces what isn't there.
 */
import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { LoadableImage } from '@kovani/app/ui-components/images/LoadableImage';
import { Picture } from '@kovani/app/ui-components/pictures/Picture';
import {
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H4, Span } from '@kovani/app/ui-components/primitives/texts';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { scaledSize } from '@kovani/platform/ui/scaledSize';

interface Props {
  readonly quizDetails: Quiz;
  readonly onPress: (seriesUid: string) => void;
}

/** The series that a test belongs to. */
export function TestSeriesResultsTestSeriesCard({ quizDetails, onPress }: Props) {
  const styles = sheets(useKvTheme());
  const { uid, name, cover_photo, item_count, starts_at, ends_at } = quizDetails.collection.programme;
  // Without a uid the button would have nothing to open, so the card isn't drawn. After this check
  // uid is a plain string inside the press handler too.
  if (!uid) return null;
  // Missing dates are removed before formatting, so a series with one date shows it without a
  // dash. The line of facts is joined the same way: 12 tests with both dates reads as the count, a
  // bullet and the date range, while a count of 0 leaves the dates alone with no bullet.
  const dates = [starts_at, ends_at].filter(Boolean).map((date) => DateTimeUtils.formatDateMonth(date, true));
  return (
    <KvView style={styles.card}>
      <KvView style={styles.cover}>
        {cover_photo ? (
          <LoadableImage source={{ uri: cover_photo }} style={styles.picture} />
        ) : (
          <Picture name="test" size={scaledSize(46)} />
        )}
      </KvView>
      <KvView style={styles.texts}>
        <H4 text={name} numberOfLines={2} />
        <Span
          text={[item_count > 0 && `${item_count} tests`, dates.join(' - ')].filter(Boolean).join(' • ')}
        />
        <Button
          type="hollow"
          size="small"
          label="View details"
          style={styles.button}
          onPress={() => onPress(uid)}
        />
      </KvView>
    </KvView>
  );
}

/**
 * The hidden overflow clips the cover image to the rounded corners. The texts take the width left
 * beside the cover, and the button sets its own width and alignment so as not to stretch across
 * it.
 */
const sheets = themedSheets((colors) => ({
  card: {
    flexDirection: 'row',
    gap: T.SPACING_SMALL,
    padding: T.SPACING_SMALL,
    borderTopWidth: T.SPACING_TINY,
    borderColor: colors.bgV3,
  },
  cover: {
    width: scaledSize(80),
    height: scaledSize(46),
    alignItems: 'center',
    borderRadius: T.BORDER_RADIUS,
    overflow: 'hidden',
    backgroundColor: colors.cardBgV1,
  },
  button: { alignSelf: 'flex-start', width: 'auto', paddingHorizontal: T.SPACING_XSMALL },
  picture: { width: '100%', height: '100%' },
  texts: { flex: 1, alignItems: 'flex-start', gap: T.SPACING_TINY },
}));
