import type { StreakStatus } from '@kovani/app/models/rewards/StreakStatus';
import { HeaderIcon } from '@kovani/app/screen-frame/headers/HeaderIcon';
import type { TaskHistory } from '@kovani/app/store/slices/profile';
import { CheckedDay } from '@kovani/app/ui-components/composite/sheets/milestoneParts';
import { circle } from '@kovani/app/ui-components/primitives/circle';
import {
  KvImage,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, H3, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { ProgressRing } from '@kovani/app/ui-components/status/ProgressRing';
import { readDate, WEEKDAYS } from '@kovani/app/utils/calendar';
import { minutesDone } from '@kovani/app/utils/durations';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { readStreakDay, streakToday } from '@kovani/app/utils/streakCalendar';
import { getImageUrl } from '@kovani/platform/network/imageUrl';
import { useMemo } from 'react';
import { LearnerStreakBlockType as BLOCKS } from '../constants';
import { type MarkedDay, streakWeeks, THIS_WEEK, weekLabel } from './streakDays';

interface Props {
  readonly dailyTaskHistory: TaskHistory;
  readonly streakStatus: StreakStatus;
  readonly userDateJoined: string;
  readonly onStreakPress: (blockType: string) => void;
  readonly onInfoPress: () => void;
}

export function minutesToday({ todayWatchedSec, todayThresholdSec }: StreakStatus) {
  const minutes = minutesDone(todayWatchedSec);
  if (minutes === undefined) return undefined;
  if (todayThresholdSec === undefined) return `${formatUtils.pluralize(minutes, 'minute')} today`;
  return `${minutes} / ${formatUtils.pluralize(Math.round(todayThresholdSec / 60), 'minute')} today`;
}

export function LearnerStreakBlock({
  dailyTaskHistory,
  streakStatus,
  userDateJoined,
  onStreakPress,
  onInfoPress,
}: Props) {
  const styles = sheets(useKvTheme());
  const { currentDays, longestDays, tasks } = dailyTaskHistory;
  return (
    <KvView style={styles.block}>
      <KvView style={styles.row}>
        <KvView>
          <H3 text="Learning streak" />
          <P color="secondary" text={minutesToday(streakStatus)} />
        </KvView>
        <HeaderIcon
          iconName="info"
          iconColor="heading"
          label="About streaks"
          onPress={onInfoPress}
          style={styles.info}
        />
      </KvView>
      <KvView style={styles.row}>
        <StreakCard
          label="Current streak"
          days={currentDays}
          image="profile/streak-fire-green.png"
          onPress={() => onStreakPress(BLOCKS.CURRENT_STREAK)}
        />
        <StreakCard
          label="Longest streak"
          days={longestDays}
          image="profile/streak-fire-yellow.png"
          onPress={() => onStreakPress(BLOCKS.LONGEST_STREAK)}
        />
      </KvView>
      <LearnerStreakHistory
        dailyTasks={tasks}
        currentDayInWeek={(readStreakDay(streakStatus.date) ?? streakToday()).getDay()}
        userDateJoined={userDateJoined}
        onPress={() => onStreakPress(BLOCKS.WEEKLY_STREAK)}
      />
    </KvView>
  );
}

interface HistoryProps {
  readonly dailyTasks: TaskHistory['tasks'];
  /** Sunday is 0. */
  readonly currentDayInWeek: number;
  readonly userDateJoined: string;
  readonly onPress: () => void;
}

function LearnerStreakHistory({ dailyTasks, currentDayInWeek, userDateJoined, onPress }: HistoryProps) {
  const styles = sheets(useKvTheme());
  const weeks = useMemo(
    () => streakWeeks(dailyTasks, readDate(userDateJoined)),
    [dailyTasks, userDateJoined],
  );
  return (
    <KvTouchable accessibilityLabel="Streak history" onPress={onPress} style={styles.history}>
      <WeekDayLabels currentDayInWeek={currentDayInWeek} />
      {weeks.map(({ sunday, days }) => {
        const label = weekLabel(sunday);
        return (
          <KvView key={label} style={styles.row}>
            {label === THIS_WEEK ? <H3 text={label} /> : <Span color="v2" text={label} numberOfLines={1} />}
            <KvView style={styles.days}>
              {WEEKDAYS.map((name, position) => (
                <StreakDayCell key={name} day={days[position]} position={position} />
              ))}
            </KvView>
          </KvView>
        );
      })}
    </KvTouchable>
  );
}

function WeekDayLabels({ currentDayInWeek }: Pick<HistoryProps, 'currentDayInWeek'>) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={[styles.days, styles.initials]}>
      {WEEKDAYS.map((name, index) => (
        <Span
          key={name}
          bold={index === currentDayInWeek}
          color={index === currentDayInWeek ? 'primary' : 'v2'}
          text={name[0]}
          style={styles.initial}
        />
      ))}
    </KvView>
  );
}

interface CardProps {
  readonly label: string;
  readonly days: number | undefined;
  readonly image: string;
  readonly onPress: () => void;
}

function StreakCard({ label, days, image, onPress }: CardProps) {
  const styles = sheets(useKvTheme());
  return (
    <KvTouchable onPress={onPress} style={styles.card}>
      <KvImage source={{ uri: getImageUrl(image) }} resizeMode="contain" style={styles.flame} />
      <P color="secondary" text={label} />
      <H2 isTitle={false} text={days === undefined ? '-' : formatUtils.pluralize(days, 'day')} />
    </KvTouchable>
  );
}

function StreakDayCell({
  day,
  position,
}: {
  readonly day: MarkedDay | undefined;
  readonly position: number;
}) {
  const theme = useKvTheme();
  const { colors } = theme;
  const styles = sheets(theme);
  if (!day) return <KvView style={styles.cell} />;
  if (!day.isCompleted) {
    const color = day.isToday ? colors.heading : colors.halfGreyVariant;
    return (
      <KvView style={[styles.ring, { borderColor: color }]}>
        {/* A stroke as wide as the radius makes the ring a pie. */}
        {day.percentage > 0 && (
          <ProgressRing
            size={PIE}
            strokeWidth={PIE / 2}
            fillPercentage={day.percentage}
            fillColor={color}
            backgroundColor="transparent"
            hasRoundEnds={false}
          />
        )}
      </KvView>
    );
  }
  const backgroundColor = day.isOngoing ? colors.streakOngoing : colors.streakPrevious;
  const chainColor = day.isOngoing ? colors.orange : colors.iconInactive;
  return (
    <KvView style={styles.cell}>
      {!day.start && (
        <KvView
          style={[styles.bar, { backgroundColor, left: position > 0 ? -T.SPACING_TINY : 0, right: DAY / 2 }]}
        />
      )}
      {!day.end && <KvView style={[styles.bar, { backgroundColor, left: DAY / 2, right: 0 }]} />}
      <CheckedDay color={day.isToday ? colors.green : chainColor} size={DAY} />
    </KvView>
  );
}

const DAY = T.SPACING_MEDIUM;
const PIE = DAY - 2 * T.BORDER_WIDTH_MID;
const CARD_WIDTH = (T.SCREEN_WIDTH - 2 * T.SPACING_SMALL - T.SPACING_TINY) / 2;
const CARD_HEIGHT = 0.43 * CARD_WIDTH;

const sheets = themedSheets((colors) => ({
  block: { gap: T.SPACING_SMALL, padding: T.SPACING_SMALL },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  info: { marginRight: -T.SPACING_SMALL },
  card: {
    width: CARD_WIDTH,
    height: CARD_HEIGHT,
    justifyContent: 'center',
    paddingHorizontal: T.SPACING_XSMALL,
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
    borderRadius: T.BORDER_RADIUS_BIG,
    overflow: 'hidden',
  },
  flame: {
    position: 'absolute',
    right: T.SPACING_MINIMUM,
    bottom: 0,
    height: 0.64 * CARD_HEIGHT,
    width: 0.8 * 0.64 * CARD_HEIGHT,
  },
  history: { gap: T.SPACING_XSMALL },
  days: { flexDirection: 'row', gap: T.SPACING_TINY },
  initials: { alignSelf: 'flex-end' },
  initial: { width: DAY, textAlign: 'center' },
  cell: { width: DAY, height: DAY },
  ring: { ...circle(DAY), borderWidth: T.BORDER_WIDTH_MID, alignItems: 'center', justifyContent: 'center' },
  bar: { position: 'absolute', top: 0, bottom: 0 },
}));
