import type { StreakStatus } from '@kovani/app/models/rewards/StreakStatus';
import { goalPercentage, numberSlots } from '@kovani/app/models/rewards/streakWeek';
import type { LatestStreak } from '@kovani/app/store/slices/creditStreak';
import { CheckedDay } from '@kovani/app/ui-components/composite/sheets/milestoneParts';
import { circle } from '@kovani/app/ui-components/primitives/circle';
import {
  KvImage,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, Span } from '@kovani/app/ui-components/primitives/texts';
import { ProgressRing } from '@kovani/app/ui-components/status/ProgressRing';
import { Shimmer } from '@kovani/app/ui-components/status/Shimmer';
import { WEEKDAYS } from '@kovani/app/utils/calendar';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { getImageUrl } from '@kovani/platform/network/imageUrl';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { LearnerStreakBlockType as BLOCKS } from '../constants';
import { minutesToday } from './LearnerStreakBlock';

interface WeekProps {
  readonly latestStreak: LatestStreak;
  readonly streakStatus: StreakStatus;
  readonly onStreakPress: (blockType: string) => void;
}

interface Props extends WeekProps {
  readonly credits: number;
  readonly onCreditsPress: () => void;
}

/** The running streak's week, for when the four-week history is missing. */
export function LatestStreakBlock({ credits, onCreditsPress, ...week }: Props) {
  const { streakStatus, onStreakPress } = week;
  const cells = [
    {
      label: 'Current streak',
      value: formatUtils.pluralize(streakStatus.completedDays, 'day'),
      image: 'streak.png',
      onPress: () => onStreakPress(BLOCKS.CURRENT_STREAK),
    },
    {
      label: 'Credits',
      value: formatUtils.commas(credits),
      image: 'ttk/credits-v2.png',
      onPress: onCreditsPress,
    },
  ];
  return (
    <KvView style={STYLES.block}>
      <KvView style={STYLES.row}>
        <H3 text="Learning streak" />
        <Span text={minutesToday(streakStatus)} />
      </KvView>
      <WeeklyStreakCard {...week} />
      <KvView style={STYLES.row}>
        {cells.map(({ label, value, image, onPress }) => (
          <KvTouchable key={label} onPress={onPress} style={STYLES.cell}>
            <KvImage source={{ uri: getImageUrl(image) }} resizeMode="contain" style={STYLES.picture} />
            <KvView>
              <Span text={label} />
              <H3 text={value} />
            </KvView>
          </KvTouchable>
        ))}
      </KvView>
    </KvView>
  );
}

function WeeklyStreakCard({ latestStreak: { daily_tasks }, streakStatus, onStreakPress }: WeekProps) {
  const { colors } = useKvTheme();
  const percentage = goalPercentage(streakStatus.todayWatchedSec ?? 0, streakStatus.todayThresholdSec);
  return (
    <KvTouchable
      accessibilityLabel="Streak history"
      onPress={() => onStreakPress(BLOCKS.WEEKLY_STREAK)}
      style={STYLES.row}
    >
      {numberSlots(daily_tasks).map(({ number, isCurrent }, index) => {
        const weekday = streakStatus.streakDayArray[index];
        return (
          <KvView key={number} style={STYLES.day}>
            {daily_tasks[index]?.is_completed ? (
              <CheckedDay color={T.COLOR_HIGHLIGHT} />
            ) : (
              <ProgressRing
                size={T.ICON_SIZE_SMALL}
                strokeWidth={T.BORDER_WIDTH_MID}
                fillPercentage={weekday === streakStatus.weekDay ? percentage : 0}
                fillColor={colors.orange}
                backgroundColor={colors.halfGreyVariant}
              />
            )}
            <Span bold={isCurrent} color={isCurrent ? 'primary' : undefined} text={weekday?.[0]} />
          </KvView>
        );
      })}
    </KvTouchable>
  );
}

export const StreakPlaceholder = () => (
  <KvView style={STYLES.block}>
    <Shimmer style={STYLES.bar} />
    <KvView style={STYLES.row}>
      {WEEKDAYS.map((name) => (
        <Shimmer key={name} style={circle(T.ICON_SIZE_SMALL)} />
      ))}
    </KvView>
    <KvView style={STYLES.row}>
      <Shimmer style={STYLES.card} />
      <Shimmer style={STYLES.card} />
    </KvView>
  </KvView>
);

const STYLES = {
  block: { gap: T.SPACING_SMALL, padding: T.SPACING_SMALL },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  cell: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    height: scaledSize(71),
  },
  picture: { width: T.ICON_SIZE_MEDIUM, height: T.ICON_SIZE_MEDIUM },
  day: { alignItems: 'center', gap: T.SPACING_MINIMUM },
  bar: { width: '40%', height: T.SPACING_SMALL, borderRadius: T.BORDER_RADIUS },
  card: { width: '48%', height: scaledSize(71), borderRadius: T.BORDER_RADIUS_BIG },
} as const;
