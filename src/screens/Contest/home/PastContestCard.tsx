/*
 * Shows one finished contest as a pressable card: name and start time on top, then a body chosen
 * from the contest's state. Until results are available the card can't be pressed and the body
 * holds only a notice. After that, a learner who took part sees rating, rank and badges, and
 * others see the quiz's size and its educators. The whole props object travels down from the card
 * through the body to the results, and a press hands the contest back to the parent.
 */
import {
  ContestEducators,
  cardFrame,
  countsText,
  ROW,
  SquareImage,
} from '@kovani/app/components/contest/contestParts';
import type { PastContest } from '@kovani/app/models/contest/contest';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { circle } from '@kovani/app/ui-components/primitives/circle';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { memo } from 'react';

interface Props {
  readonly data: PastContest;
  readonly onPress: (contest: PastContest) => void;
}

/**
 * The rest are summed up in text: six badges give four pictures and "+2 more", while exactly four
 * give no text.
 */
const BADGES_SHOWN = 4;

function Results({ data: { rating, rank, badges } }: Props) {
  // A rating of 0 is still shown because only null and undefined become "-", whereas a rank of 0
  // also becomes "-". Rank 12 reads "#12".
  const styles = sheets(useKvTheme());
  return (
    <>
      <KvView style={ROW}>
        <KvView style={styles.fill}>
          <Span text="Rating" />
          <H1 text={rating ?? '-'} style={styles.figure} />
        </KvView>
        <KvView style={styles.fill}>
          <Span text="Rank" />
          <H1 text={rank ? `#${rank}` : '-'} style={styles.figure} />
        </KvView>
      </KvView>
      {badges.length > 0 && (
        <>
          <Span text="Badges" />
          <KvView style={ROW}>
            {badges.slice(0, BADGES_SHOWN).map(({ icon, count }, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: badges can share a picture, and hold no state.
              <KvView key={index}>
                <SquareImage uri={icon} size={T.SPACING_XLARGE} />
                {count > 1 && (
                  <KvView style={styles.count}>
                    <Span bold color="white" text={count} style={styles.countText} />
                  </KvView>
                )}
              </KvView>
            ))}
            {badges.length > BADGES_SHOWN && <Span text={`+${badges.length - BADGES_SHOWN} more`} />}
          </KvView>
        </>
      )}
    </>
  );
}

function Body(props: Props) {
  const { is_result_available, has_attempted, quiz_details, authorAvatars } = props.data;
  // This check has to come first: a learner who took part would otherwise get the results layout
  // before there are results to fill it.
  if (!is_result_available) return <P text="Solutions will be available soon" />;
  if (has_attempted) return <Results {...props} />;
  return (
    <>
      <P text={countsText({ Round: quiz_details.section, Question: quiz_details.questions })} />
      <ContestEducators avatars={authorAvatars} />
    </>
  );
}

export const PastContestCard = memo(function PastContestCard(props: Props) {
  const { data, onPress } = props;
  const styles = sheets(useKvTheme());
  // The press lock and the chevron hang on the same flag, so the arrow appears only on a card that
  // opens. In the date text only the first comma is swapped: "5 May, 10:30" becomes "5 May ·
  // 10:30".
  return (
    <KvTouchable disabled={!data.is_result_available} style={styles.card} onPress={() => onPress(data)}>
      <KvView style={styles.header}>
        <KvView style={styles.fill}>
          <P bold color="primary" numberOfLines={1} text={data.name || '-'} />
          <Span text={DateTimeUtils.formatDateTimeString(data.starts_at).replace(', ', ' · ')} />
        </KvView>
        {data.is_result_available && <Icon kvIcon name="chevron-right" color="heading" />}
      </KvView>
      <Divider />
      <KvView style={styles.body}>
        <Body {...props} />
      </KvView>
    </KvTouchable>
  );
});

const sheets = themedSheets((colors) => ({
  card: { ...cardFrame(colors), marginBottom: T.SPACING_SMALL },
  header: { ...ROW, padding: T.SPACING_SMALL },
  body: { padding: T.SPACING_SMALL, gap: T.SPACING_TINY },
  fill: { flex: 1, gap: T.SPACING_DWARF },
  figure: { fontSize: T.fontSize28 },
  count: {
    ...circle(T.SPACING_SMALL),
    position: 'absolute',
    right: 0,
    bottom: 0,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.heading,
  },
  countText: { fontSize: T.fontSize10 },
}));
