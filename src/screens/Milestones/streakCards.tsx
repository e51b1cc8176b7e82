import type { StreakStatus } from '@kovani/app/models/rewards/StreakStatus';
import { goalPercentage, numberSlots } from '@kovani/app/models/rewards/streakWeek';
import type { LatestStreak, StreakDay } from '@kovani/app/store/slices/creditStreak';
import { CheckedDay } from '@kovani/app/ui-components/composite/sheets/milestoneParts';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { circle } from '@kovani/app/ui-components/primitives/circle';
import {
  KvImage,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { ProgressRing } from '@kovani/app/ui-components/status/ProgressRing';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { streakDayName } from '@kovani/app/utils/streakCalendar';
import { getImageUrl } from '@kovani/platform/network/imageUrl';
import { dayResult, todaysProgress } from './streakTexts';

interface HistoryProps {
  readonly streak: { readonly days?: number; readonly daily_tasks: readonly StreakDay[] };
  readonly isLast: boolean;
}

export function StreakHistoryCard({ streak: { days, daily_tasks }, isLast }: HistoryProps) {
  const theme = useKvTheme();
  const { orange, halfGreyVariant } = theme.colors;
  const styles = sheets(theme);
  return (
    <KvView style={styles.history}>
      {days !== undefined && (
        <KvView style={[styles.row, styles.title]}>
          <Icon kvIcon name="streak" color="highlight" />
          <H3 text={`${days} day streak`} />
        </KvView>
      )}
      {daily_tasks.map((day, index) => (
        <KvView key={day.date} style={styles.row}>
          <KvView style={styles.rail}>
            <KvView style={styles.bar} />
            {day.is_completed ? (
              <CheckedDay color={orange} />
            ) : (
              <ProgressRing
                size={T.ICON_SIZE_SMALL}
                strokeWidth={T.BORDER_WIDTH_MID}
                fillPercentage={goalPercentage(day.duration ?? 0, day.threshold)}
                fillColor={orange}
                backgroundColor={halfGreyVariant}
              />
            )}
            <KvView style={[styles.bar, isLast && index === daily_tasks.length - 1 && styles.hidden]} />
          </KvView>
          <KvView>
            <P bold color="primary" text={streakDayName(day.date)} />
            <Span text={dayResult(day)} />
          </KvView>
        </KvView>
      ))}
      {!isLast && (
        <KvView style={styles.rail}>
          {[1, 2, 3].map((key) => (
            <KvView key={key} style={styles.dot} />
          ))}
        </KvView>
      )}
    </KvView>
  );
}

interface WeekProps {
  readonly latestStreak: LatestStreak;
  readonly streakStatus: StreakStatus;
  /** Seconds watched today. */
  readonly currentTime: number | undefined;
}

/** Today's progress and the credits of the running streak's week. */
export function WeeklyStreakCard({ latestStreak: { daily_tasks }, streakStatus, currentTime }: WeekProps) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  const { minutes, isComplete, title, note } = todaysProgress(currentTime, streakStatus);
  const check = (
    <KvView style={styles.corner}>
      <CheckedDay color={theme.colors.green} size={T.ICON_SIZE_MID} />
    </KvView>
  );
  return (
    <KvView style={styles.week}>
      <KvView style={styles.row}>
        <KvView>
          <ProgressRing
            size={T.SPACING_XLARGE}
            strokeWidth={isComplete ? 2 : 4}
            fillPercentage={streakStatus.completedPercentage}
          >
            <Span bold color="primary" text={minutes} />
          </ProgressRing>
          {isComplete && check}
        </KvView>
        <KvView style={styles.fill}>
          <P bold color="primary" text={title} />
          <Span text={note} />
        </KvView>
        <KvView style={styles.slot}>
          <Icon kvIcon name="streak" size="mid_save" color="highlight" />
          <Span bold color="primary" text={formatUtils.pluralize(streakStatus.totalDays, 'day')} />
        </KvView>
      </KvView>
      <KvView style={styles.slots}>
        {numberSlots(daily_tasks).map(({ number, isCurrent }, index) => {
          const day = daily_tasks[index];
          return (
            <KvView key={number} style={styles.slot}>
              {day ? (
                <KvView style={styles.coin}>
                  <KvImage source={{ uri: getImageUrl('empty-credit.png') }} style={styles.face} />
                  <Span bold text={day.credits} style={styles.credits} />
                  {day.is_completed && check}
                </KvView>
              ) : (
                <KvView style={[styles.coin, styles.empty]}>
                  <Icon kvIcon name="lock" size="mid" color="inactive" />
                  {index === daily_tasks.length - 1 && (
                    <KvImage source={{ uri: getImageUrl('gift-bonus.png') }} style={styles.corner} />
                  )}
                </KvView>
              )}
              <Span bold={isCurrent} color={isCurrent ? 'primary' : undefined} text={`Day ${number}`} />
            </KvView>
          );
        })}
      </KvView>
    </KvView>
  );
}

const sheets = themedSheets((colors) => ({
  history: { paddingHorizontal: T.SPACING_SMALL },
  row: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_XSMALL },
  title: { paddingTop: T.SPACING_SMALL, paddingBottom: T.SPACING_TINY },
  fill: { flex: 1 },
  rail: { width: T.ICON_SIZE_SMALL, alignItems: 'center' },
  bar: { width: T.SPACING_DWARF, height: T.SPACING_SMALL, backgroundColor: colors.orange },
  hidden: { opacity: 0 },
  dot: { ...circle(T.SPACING_MINIMUM), marginTop: T.SPACING_MINIMUM, backgroundColor: colors.orange },
  week: {
    gap: T.SPACING_SMALL,
    margin: T.SPACING_SMALL,
    padding: T.SPACING_XSMALL,
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: colors.cardBg,
  },
  slots: { flexDirection: 'row', justifyContent: 'space-between' },
  slot: { alignItems: 'center', gap: T.SPACING_MINIMUM },
  coin: { ...circle(T.ICON_SIZE_MEDIUM), alignItems: 'center', justifyContent: 'center' },
  face: { ...circle(T.ICON_SIZE_MEDIUM), position: 'absolute' },
  credits: { color: '#7a4b00' },
  empty: { borderWidth: T.BORDER_WIDTH, borderColor: colors.halfGreyVariant },
  corner: {
    position: 'absolute',
    right: -T.SPACING_MINIMUM,
    bottom: -T.SPACING_DWARF,
    width: T.ICON_SIZE_MID,
    height: T.ICON_SIZE_MID,
  },
}));
