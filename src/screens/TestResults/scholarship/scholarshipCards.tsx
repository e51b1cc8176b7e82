/*
 * Draws the scholarship cards of a test's results: one saying when results come, one for a late
 * result, and one that shows a code. The three share a private banner for texts and picture, and
 * take their colours from the current theme. In the code card, the result's state splits the flow:
 * a won code is shown with its expiry, while an offer to retake the test reports its viewing and
 * can show two buttons. Copying the code and opening the retake go to the host; the other presses
 * go to the caller's callbacks.
 */
import { SCHOLAR_REATTEMPT, type ScholarshipResult } from '@kovani/app/models/quiz/scholarshipResult';
import { openInHost } from '@kovani/app/navigation/operations/opens';
import { lightTheme } from '@kovani/app/theme/KvTheme';
import { CountdownTimerText } from '@kovani/app/ui-components/composite/CountdownTimerText';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import type { PictureName } from '@kovani/app/ui-components/pictures/Picture';
import { Picture } from '@kovani/app/ui-components/pictures/Picture';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, H4, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { activity } from '@kovani/platform/host';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { useEffect, useState } from 'react';

interface BannerProps {
  readonly eyebrow?: string;
  readonly heading: string;
  readonly text: string;
  readonly picture: PictureName;
}

/**
 * The text column takes the width that the picture leaves, so long texts wrap beside the picture
 * instead of pushing it off the card.
 */
function Banner({ eyebrow, heading, text, picture }: BannerProps) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.row}>
      <KvView style={styles.texts}>
        {eyebrow && <H4 text={eyebrow} style={styles.eyebrow} />}
        <H2 text={heading} />
        <P text={text} />
      </KvView>
      <Picture name={picture} size={scaledSize(88)} />
    </KvView>
  );
}

/**
 * The time ends the sentence as it stands, so it must bring its own preposition where it needs
 * one, as in "on Monday" or "tomorrow".
 */
export const ScholarshipResultCard = ({ resultTime }: { readonly resultTime: string }) => (
  <KvView style={sheets(useKvTheme()).card}>
    <Banner
      heading="Did you win a scholarship?"
      text={`Test & scholarship results will be available ${resultTime}`}
      picture="gift"
    />
  </KvView>
);

/**
 * An empty string falls back to the default text just as a missing one does, because the choice is
 * made with `||`.
 */
export const DstTakingLongerCard = ({ heading, subHeading }: Partial<ScholarshipResult>) => (
  <KvView style={sheets(useKvTheme()).card}>
    <Banner
      heading={heading || "It's taking longer than usual to generate your result"}
      text={subHeading || "We'll notify you once the result is generated"}
      picture="test"
    />
  </KvView>
);

function stripColor({ state, discountPercent }: Pick<ScholarshipResult, 'state' | 'discountPercent'>) {
  // The state is tested before the percentage, so an offer is grey even if it carries a discount
  // of 50.
  if (state === SCHOLAR_REATTEMPT) return T.SCHOLARSHIP_GREY_BANNER_COLOR;
  // Percentages outside 15 to 100 share one colour: 14 and 101 are brown. Of the rest, 39 is
  // purple, and 40 and 100 are gold.
  if (discountPercent < 15 || discountPercent > 100) return T.SCHOLARSHIP_BROWN_BANNER_COLOR;
  return discountPercent < 40 ? T.SCHOLARSHIP_PURPLE_BANNER_COLOR : T.SCHOLARSHIP_GOLD_BANNER_COLOR;
}

interface Props {
  readonly result: ScholarshipResult;
  readonly onClick: () => void;
  /**
   * Passed on to the countdown, so it plays no part for a code with a day or more left. The card
   * doesn't hide itself when the countdown ends, since its own count of seconds stays as it was at
   * mount.
   */
  readonly onTimerEnd: () => void;
  /** Keep it stable: it is called again when it changes. */
  readonly viewEvent: () => void;
  readonly reattemptEvent: () => void;
}

/** The code that the learner won, or else the offer to try again, with a discount code. */
export function DstScholarShipCard({ result, onClick, onTimerEnd, viewEvent, reattemptEvent }: Props) {
  const { code, validTill, ctaList } = result;
  const styles = sheets(useKvTheme());
  const isOffer = result.state === SCHOLAR_REATTEMPT;
  // The initialiser runs at mount alone, so later renders keep the same number. The countdown thus
  // gets a steady starting value, and a card doesn't vanish or change its form in the middle of a
  // visit. A new `validTill` is taken up only by a fresh mount.
  const [secondsLeft] = useState(() => (validTill ? DateTimeUtils.getTimeLeft(validTill) : undefined));

  useEffect(() => {
    // Reports the offer after mount, and again if the callback's identity changes. A won code
    // isn't reported here.
    if (isOffer) viewEvent();
  }, [isOffer, viewEvent]);

  function reattempt() {
    reattemptEvent();
    // The preference comes from the second entry of the list. The button that leads here is drawn
    // only when there are exactly two entries.
    openInHost('reattemptScholarshipTest', ctaList[1]?.classPreference ?? '', true);
  }

  // A won code with less than one second left shows no card; an offer is kept whatever its expiry.
  // This return has to stay below the hooks, which must run in the same order on every render.
  if (!isOffer && secondsLeft !== undefined && secondsLeft < 1) return null;
  // No expiry gives no text, less than a day gives a countdown, and anything longer gives the
  // date. With exactly one day left, the date is shown.
  const validity =
    secondsLeft === undefined ? null : secondsLeft < DateTimeUtils.SECONDS_PER_DAY ? (
      <CountdownTimerText
        hideIcon
        prefixText="Expires in "
        remainingTime={secondsLeft}
        containerStyle={styles.timer}
        textStyle={styles.urgent}
        onTimerEnds={onTimerEnd}
      />
    ) : (
      <Span text={`Valid till ${DateTimeUtils.formatDateMonth(validTill)}`} />
    );
  // One entry in the list gives a single button, with a default label if its own is empty; two
  // entries give the pair, for an offer alone. Other counts leave the card without buttons.
  // Pressing the code does nothing on a host that lacks the copy function.
  return (
    <KvView style={styles.card}>
      <Banner
        eyebrow={isOffer ? undefined : 'CONGRATULATIONS'}
        heading={result.heading}
        text={result.subHeading}
        picture={isOffer ? 'test' : 'celebration'}
      />
      <KvView style={styles.box}>
        <KvView style={styles.row}>
          <Span
            color="primary"
            text={isOffer ? 'Your discount code' : 'Your scholarship code'}
            style={styles.texts}
          />
          {!isOffer && validity}
        </KvView>
        <KvTouchable
          aria-label={`Copy code ${code}`}
          style={[styles.strip, { backgroundColor: stripColor(result) }]}
          onPress={() => activity.copyScholarshipCodeToClipboard?.(code)}
        >
          <KvView style={styles.notch} />
          <P bold text={code} style={styles.code} />
          <KvView style={styles.notch} />
        </KvTouchable>
      </KvView>
      {ctaList.length === 1 && (
        <ButtonRow>
          <Button
            size="fullWidth"
            label={ctaList[0]?.label || 'Get your scholarship now'}
            onPress={onClick}
          />
        </ButtonRow>
      )}
      {isOffer && ctaList.length === 2 && (
        <ButtonRow>
          <Button size="fullWidth" type="hollow" label="Get discount" onPress={onClick} />
          <Button size="fullWidth" label="Reattempt test" onPress={reattempt} />
        </ButtonRow>
      )}
    </KvView>
  );
}

/**
 * Each notch is pulled outwards by half its width and painted like the box behind the strip, so
 * the strip's two ends look punched out. Changing the box's background means changing the notch's
 * too.
 */
const sheets = themedSheets((colors) => ({
  card: { gap: T.SPACING_SMALL, padding: T.SPACING_SMALL, backgroundColor: colors.cardBgV2 },
  row: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY },
  texts: { flex: 1, gap: T.SPACING_MINIMUM },
  eyebrow: { color: colors.orangeVariant },
  box: {
    gap: T.SPACING_XSMALL,
    padding: T.SPACING_XSMALL,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS_BIG,
    borderColor: colors.divider,
    backgroundColor: colors.bg,
  },
  timer: { padding: 0, backgroundColor: 'transparent' },
  urgent: { color: colors.error, fontSize: T.SPAN_SIZE },
  strip: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    height: T.ICON_SIZE_LARGE,
    borderRadius: T.BORDER_RADIUS,
  },
  notch: {
    width: T.SPACING_XSMALL,
    height: T.SPACING_XSMALL,
    marginHorizontal: -T.SPACING_XSMALL / 2,
    borderRadius: T.SPACING_XSMALL,
    backgroundColor: colors.bg,
  },
  // The strip is light in both themes.
  code: { color: lightTheme.colors.heading, letterSpacing: 1 },
}));
