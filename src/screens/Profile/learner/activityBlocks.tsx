import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { useRootSelector } from '@kovani/app/store/hooks';
import type { ProgressData } from '@kovani/app/store/slices/profile';
import { SectionHeading } from '@kovani/app/ui-components/composite/SectionHeading';
import { StatTile } from '@kovani/app/ui-components/composite/StatTile';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { CardCarousel } from '@kovani/app/ui-components/lists/CardCarousel';
import { PagerDots } from '@kovani/app/ui-components/lists/PagerDots';
import { ConfirmModal } from '@kovani/app/ui-components/overlays/ConfirmModal';
import {
  KvImage,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { getImageUrl } from '@kovani/platform/network/imageUrl';
import { useState } from 'react';
import { useReactionMark } from '../ProfileLayout';

const { commas, getPluralSuffix, nFormatter } = formatUtils;

const figure = (count: number | undefined) => (count === undefined ? '-' : commas(count));

interface GridProps {
  /** Locks the figures that only a subscription produces. */
  readonly isLocked: boolean;
  readonly onCreditsPress: () => void;
}

export function LearnerStatsGrid({ isLocked, onCreditsPress }: GridProps) {
  const styles = sheets(useKvTheme());
  const stats = useRootSelector((state) => state.profile.gamificationUserStats);
  if (!stats) return null;
  const tile = (image: string, label: string, value: string, today = 0) => ({
    imageUrl: getImageUrl(`${image}.png`),
    label,
    value,
    additionalText: today > 0 ? `+${today} today` : undefined,
  });
  return (
    <>
      <Divider />
      <SectionHeading text="Activity" />
      <KvView style={styles.grid}>
        <StatTile
          data={tile(
            'profile/stat-watch-mins',
            'Total watch minutes',
            `${figure(stats.minutes)} min${getPluralSuffix(stats.minutes ?? 0)}`,
          )}
        />
        <StatTile
          data={tile('contest/stat-coins', 'Credits', figure(stats.credits))}
          onPress={onCreditsPress}
        />
        <StatTile
          data={tile('profile/stat-lessons', 'Lessons completed', figure(stats.lessons), stats.lessonsToday)}
        />
        <StatTile
          data={tile('profile/stat-tests', 'Tests completed', figure(stats.tests))}
          isLocked={isLocked}
        />
        <StatTile
          data={tile('profile/stat-polls', 'Polls answered', figure(stats.polls), stats.pollsToday)}
          isLocked={isLocked}
        />
        <StatTile
          data={tile('profile/stat-questions', 'Questions attempted', figure(stats.questions))}
          isLocked={isLocked}
        />
      </KvView>
    </>
  );
}

const SECTIONS = [
  { key: 'watchtime', title: 'Total watch minutes' },
  { key: 'polls', title: 'Polls answered' },
  { key: 'questions', title: 'Questions attempted' },
] as const;

export function ProgressCarousel({ isLocked }: Pick<GridProps, 'isLocked'>) {
  const styles = sheets(useKvTheme());
  const progress = useRootSelector((state) => state.profile.progress);
  const [activeProgressSlideIndex, setActiveProgressSlideIndex] = useState(0);
  const [showProgressCardInfoModal, setShowProgressCardInfoModal] = useState(false);
  useReactionMark(SCREEN_LOAD_NAMES.PROGRESS_CARD_INFO_MODEL_RESOLVED, showProgressCardInfoModal, {
    isVisible: showProgressCardInfoModal,
  });
  if (Object.keys(progress).length === 0) return null;

  function renderCard({ key, title }: (typeof SECTIONS)[number]) {
    const data = progress[key];
    if (data && (key === 'watchtime' || !isLocked)) return <ProgressCard title={title} data={data} />;
    return <LockedProgressCard onPressLockedContent={() => setShowProgressCardInfoModal(true)} />;
  }
  const close = () => setShowProgressCardInfoModal(false);
  return (
    <>
      <Divider />
      <SectionHeading text="Progress" />
      <CardCarousel
        data={SECTIONS}
        keyOf={({ key }) => key}
        renderItem={renderCard}
        itemWidth={CARD_WIDTH}
        activeSlideAlignment="center"
        onSnapToItem={setActiveProgressSlideIndex}
      />
      <PagerDots noOfDots={SECTIONS.length} activeDot={activeProgressSlideIndex} style={styles.dots} />
      {showProgressCardInfoModal && (
        <ConfirmModal
          headerMessage="About Polls and Questions Card"
          message="You can only access these cards if you are a Zelra learner"
          buttonText="Got it"
          actionConfirmation={close}
          setModalVisible={close}
        />
      )}
    </>
  );
}

function LockedProgressCard({ onPressLockedContent }: { readonly onPressLockedContent: () => void }) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  const uri = getImageUrl(theme.dark ? 'progress-locked-dark.png' : 'ttk/progess-locked.png');
  return (
    <KvTouchable accessibilityLabel="Locked progress card" onPress={onPressLockedContent} style={styles.card}>
      <KvImage source={{ uri }} style={styles.fill} />
    </KvTouchable>
  );
}

function ProgressCard({ title, data }: { readonly title: string; readonly data: ProgressData }) {
  const styles = sheets(useKvTheme());
  const highest = Math.max(1, ...data.weekData);
  const bars = data.weekData.map((value, day) => ({
    day,
    height: T.SPACING_MINIMUM + (BAR_HEIGHT * value) / highest,
  }));
  const periods = { Today: data.today, 'Last 7 days': data.lastWeek, 'Last 30 days': data.lastMonth };
  return (
    <KvView style={styles.card}>
      <KvView style={styles.top}>
        <KvView style={styles.fill}>
          <Span color="primary" text={title} />
          <H1 text={figure(data.total)} numberOfLines={1} />
        </KvView>
        <KvView style={styles.chart}>
          {bars.map(({ day, height }) => (
            <KvView key={day} style={[styles.bar, { height }]} />
          ))}
        </KvView>
      </KvView>
      <KvView style={styles.bottom}>
        {Object.entries(periods).map(([label, value], index) => (
          <KvView key={label} style={[styles.period, index > 0 && styles.divided]}>
            <Span color="primary" text={label} />
            <P bold color="primary" text={nFormatter(value) ?? '-'} />
          </KvView>
        ))}
      </KvView>
    </KvView>
  );
}

const CARD_WIDTH = T.SCREEN_WIDTH - 2 * T.SPACING_XSMALL;
const CARD_HEIGHT = (T.SCREEN_WIDTH - 2 * T.SPACING_MID) / 2;
const BAR_HEIGHT = CARD_HEIGHT / 3;

const sheets = themedSheets((colors) => ({
  grid: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: T.SPACING_SMALL,
    paddingLeft: T.SPACING_SMALL,
    paddingBottom: T.SPACING_MEDIUM,
  },
  dots: { alignSelf: 'center', marginVertical: T.SPACING_SMALL },
  card: {
    height: CARD_HEIGHT,
    marginHorizontal: T.SPACING_MINIMUM,
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: colors.cardBg,
    overflow: 'hidden',
  },
  fill: { flex: 1 },
  top: { flex: 7.2, flexDirection: 'row', alignItems: 'center', paddingHorizontal: T.SPACING_SMALL },
  chart: {
    width: '42%',
    flexDirection: 'row',
    alignItems: 'flex-end',
    gap: T.SPACING_DWARF,
    borderBottomWidth: T.SPACING_DWARF,
    borderBottomColor: colors.dividerLight,
  },
  bar: { flex: 1, backgroundColor: colors.textSecondary },
  bottom: { flex: 3.8, flexDirection: 'row', borderTopWidth: T.BORDER_WIDTH, borderTopColor: colors.divider },
  period: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  divided: { borderLeftWidth: T.BORDER_WIDTH, borderLeftColor: colors.divider },
}));
