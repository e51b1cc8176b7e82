/*
 * Draws the card of an upcoming contest and a skeleton with the same layout for the time before
 * the data is there. The card starts nothing itself: presses go to the owner through two
 * callbacks. Texts that depend on the clock are computed in `useTimed` callbacks, and the
 * countdown and the button are components of their own that receive all props of the card. Both
 * timing helpers take the same contest and time difference, so they judge the same moment.
 */
import type { UpcomingContest } from '@kovani/app/models/contest/contest';
import {
  contestActionLabel,
  contestCountdown,
  isContestStartedOrAboutToStart,
} from '@kovani/app/models/contest/contestTiming';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { useTimed } from '@kovani/app/ui-components/layout/useTimed';
import {
  KvImage,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { Shimmer, useShimmerPosition } from '@kovani/app/ui-components/status/Shimmer';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { memo } from 'react';
import {
  bar,
  CARD_WIDTH,
  ContestEducators,
  cardFrame,
  contestImage,
  countsText,
  ROW,
  SEPARATOR,
  SquareImage,
} from './contestParts';

interface Props {
  readonly data: UpcomingContest;
  readonly timeDiffServer: number;
  /**
   * Called for a press on the card and for one on "Learn more".
   */
  readonly onPress: () => void;
  /**
   * One callback for all labels of the button, so the owner must decide from the contest's state
   * what a press means.
   */
  readonly onActionPress: () => void;
}

/**
 * Shows nothing when there is no countdown text. Otherwise a text X reads "LIVE  ·  X" once the
 * contest has started or is about to, which is the same test that `NextContest` uses to allow
 * joining.
 */
function Countdown({ data, timeDiffServer }: Props) {
  const styles = sheets(useKvTheme());
  const text = useTimed(() => contestCountdown(data, timeDiffServer));
  const isLive = useTimed(() => isContestStartedOrAboutToStart(data, timeDiffServer));
  // Comes after all hooks, because React needs them to run in the same order on each render.
  if (!text) return null;
  return (
    <KvView style={styles.countdown}>
      {isLive && <Span bold text="LIVE" style={styles.live} />}
      <Span color="primary" text={isLive ? SEPARATOR + text : text} style={styles.digits} />
    </KvView>
  );
}

function ActionButton({ data, timeDiffServer, onActionPress }: Props) {
  const styles = sheets(useKvTheme());
  const label = useTimed(() => contestActionLabel(data, timeDiffServer));
  if (!label) return null;
  // Keyed by the exact label, so a new or reworded label from `contestActionLabel` needs an entry
  // here too. The 'Enrolling' look passes no `disabled`, which is why the press handler has to
  // ignore presses during an enrolment itself.
  const looks = {
    Enrolling: { type: 'disabledVariant' },
    Start: { type: 'fill', kvIcon: true, leftIcon: 'updates', iconSize: 'mid', iconColor: 'white_pure' },
    Enrolled: { type: 'hollow', style: styles.enrolled, textStyle: styles.enrolledLabel },
    'Enroll now': { type: 'fill' },
  } as const;
  return <Button size="wrapText" label={label} {...looks[label]} onPress={onActionPress} />;
}

/**
 * `memo` compares props by identity, so a contest changed in place would not be drawn again;
 * changes have to arrive as a new object, as the enrolling copy in `NextContest` does.
 */
export const UpcomingContestCard = memo(function UpcomingContestCard(props: Props) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  const { name, starts_at, quiz_details, authorAvatars } = props.data;
  // Gives "Today, " and the time for a start on the current day, and the date with the time
  // otherwise. The answer changes with the day, so it is computed like the other timed texts.
  const start = useTimed(() =>
    DateTimeUtils.checkIfToday(starts_at)
      ? `Today, ${DateTimeUtils.formatTime(starts_at)}`
      : DateTimeUtils.formatDateTimeString(starts_at),
  );
  // The card holds touchables of its own. An accessible parent would be read out as a single
  // element and hide them from screen readers, so the outer one is marked as not accessible.
  return (
    <KvTouchable
      accessible={false}
      accessibilityRole="none"
      activeOpacity={0.9}
      style={styles.card}
      onPress={props.onPress}
    >
      <KvView style={styles.cover}>
        <KvImage
          source={{ uri: contestImage(`contest-card-cover${theme.dark ? '-dark' : ''}`) }}
          style={styles.coverImage}
        />
        <H2 text={name} numberOfLines={2} style={styles.title} />
        <Countdown {...props} />
      </KvView>
      <KvView style={styles.body}>
        <KvView style={styles.facts}>
          <P bold color="primary" text={start} />
          <Span text={countsText({ Round: quiz_details.section, min: quiz_details.duration })} />
          <ContestEducators avatars={authorAvatars} />
        </KvView>
        <ActionButton {...props} />
      </KvView>
      <Divider />
      <KvView style={styles.footer}>
        <SquareImage uri={contestImage('gift-new')} size={T.ICON_SIZE_MID} />
        <KvView style={styles.reward}>
          <Span text="Top learners can win exciting rewards! " />
          <KvTouchable onPress={props.onPress}>
            <Span bold text="Learn more" style={styles.link} />
          </KvTouchable>
        </KvView>
      </KvView>
    </KvTouchable>
  );
});

/**
 * Reuses the styles of the real card, so the frame, cover and footer keep their places when the
 * data arrives. All blocks share one shimmer position and therefore move together.
 */
export function UpcomingContestSkeleton() {
  const styles = sheets(useKvTheme());
  const position = useShimmerPosition();
  const block = (width: number, height: number) => (
    <Shimmer shimmerPosition={position} style={bar(width, height)} />
  );
  return (
    <KvView style={styles.card}>
      <KvView style={styles.cover}>
        {block(170, 20)}
        {block(110, 20)}
      </KvView>
      <KvView style={styles.body}>
        <KvView style={styles.facts}>
          {block(120, 18)}
          {block(140, 14)}
          {block(100, 24)}
        </KvView>
        {block(100, 40)}
      </KvView>
      <Divider />
      <KvView style={styles.footer}>{block(250, 14)}</KvView>
    </KvView>
  );
}

/**
 * The cover image is absolute and drawn first, so it lies behind the title and countdown; its size
 * repeats that of the cover, 0.4 of the card's width in height. In `body`, `alignItems` has to
 * follow the spread of `ROW` to replace its centring. Tabular digits have equal widths, which
 * keeps the countdown from shifting as it runs.
 */
const sheets = themedSheets((colors) => ({
  card: cardFrame(colors),
  cover: {
    height: 0.4 * CARD_WIDTH,
    justifyContent: 'center',
    gap: T.SPACING_TINY,
    padding: T.SPACING_SMALL,
    backgroundColor: colors.cardBgV4,
  },
  coverImage: { position: 'absolute', top: 0, left: 0, width: CARD_WIDTH, height: 0.4 * CARD_WIDTH },
  title: { width: 0.6 * CARD_WIDTH, fontFamily: T.AVERTA_FONT_SEMI_BOLD },
  countdown: { flexDirection: 'row' },
  live: { color: colors.red },
  digits: { fontVariant: ['tabular-nums'] },
  body: { ...ROW, alignItems: 'flex-end', padding: T.SPACING_SMALL },
  facts: { flex: 1, gap: T.SPACING_TINY },
  enrolled: { borderColor: colors.divider },
  enrolledLabel: { color: colors.textSecondary },
  footer: { ...ROW, paddingHorizontal: T.SPACING_SMALL, paddingVertical: T.SPACING_XSMALL },
  reward: { flex: 1, flexDirection: 'row', flexWrap: 'wrap' },
  link: { color: colors.green },
}));
