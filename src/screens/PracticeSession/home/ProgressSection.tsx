import { type LevelDetails, levelPercent } from '@kovani/app/models/practice/level';
import { getFullWeekStreaksArray, getTodayStreakDetails } from '@kovani/app/models/practice/streaks';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { useTimed } from '@kovani/app/ui-components/layout/useTimed';
import { Picture } from '@kovani/app/ui-components/pictures/Picture';
import {
  type EventProps,
  type EventRedirection,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3Bold, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { streakToday } from '@kovani/app/utils/streakCalendar';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { memo } from 'react';
import { DayMarker } from '../DayMarker';
import { LevelProgressV2 } from './LevelProgressV2';

type CardProps = EventProps & { readonly onPress: () => void };

function PracticeStreakCard({ details, ...touch }: CardProps & { readonly details: LevelDetails }) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  // At midnight in India, another day is today.
  useTimed(() => streakToday().getTime());
  const { questionsAttemptedToday, streak } = getTodayStreakDetails(details.daily_streaks);
  const color = streak > 0 ? theme.colors.orangeVariant : theme.colors.iconInactive;
  return (
    <KvTouchable {...touch} style={styles.card} testId="practice_streak_card">
      <KvView style={styles.row}>
        <KvView style={styles.count}>
          <H3Bold text={questionsAttemptedToday} />
          <P text={`/${details.streak_threshold} questions today`} />
        </KvView>
        <Icon kvIcon name="streak" size="mid" color={color} />
        <H3Bold text={`${formatUtils.pluralize(streak, 'day')} streak`} style={{ color }} />
      </KvView>
      <KvView style={styles.row}>
        {getFullWeekStreaksArray(details.daily_streaks).map(({ weekday, isToday, record }) => (
          <KvView key={weekday} style={styles.day}>
            <DayMarker day={record} />
            <Span text={weekday[0]} bold={isToday} color={isToday ? 'primary' : undefined} />
          </KvView>
        ))}
      </KvView>
    </KvTouchable>
  );
}

function SetDailyGoalCard(touch: CardProps) {
  const styles = sheets(useKvTheme());
  return (
    <KvTouchable {...touch} style={[styles.card, styles.row]} testId="practice_set_daily_goal_card">
      <KvView style={styles.texts}>
        <H3Bold text="Set your daily goal" />
        <Span text="Selecting a daily goal can help you stay motivated while practicing" />
      </KvView>
      <Picture name="addToPlan" size={scaledSize(84)} />
    </KvTouchable>
  );
}

interface Props {
  readonly details: LevelDetails;
  readonly onLeaderboardPress: () => void;
  readonly onStreakPress: () => void;
  readonly onDailyGoalPress: () => void;
  readonly eventRedirection: EventRedirection;
}

/** The level, the leaderboard standing, and today's goal or the invitation to set one. */
export const ProgressSection = memo(function ProgressSection({ details, eventRedirection, ...on }: Props) {
  const styles = sheets(useKvTheme());
  const { xp, level, streak_threshold, dataKey } = details;
  const percentile = Math.round(details.weekPercentile);
  const event = { eventData: dataKey, eventRedirection };
  return (
    <KvView style={styles.section}>
      <KvView style={styles.row}>
        <LevelProgressV2
          level={level.index || 1}
          percentCompleted={levelPercent(details)}
          color={level.color_code}
          xp={xp}
        />
        <KvTouchable style={styles.leaderboard} onPress={on.onLeaderboardPress} testId="practice_leaderboard">
          <KvView style={styles.badge}>
            <Icon kvIcon name="trophy" size="mid_save" color="highlight" />
          </KvView>
          <KvView>
            <Span text="Leaderboard" />
            <H3Bold text={percentile ? `${percentile}th percentile` : 'View'} style={styles.standing} />
          </KvView>
        </KvTouchable>
      </KvView>
      {xp !== 0 &&
        (streak_threshold > 0 ? (
          <PracticeStreakCard
            {...event}
            details={details}
            uiKey="practice_streak_card"
            onPress={on.onStreakPress}
          />
        ) : (
          <SetDailyGoalCard {...event} uiKey="set_daily_goal_card" onPress={on.onDailyGoalPress} />
        ))}
    </KvView>
  );
});

const sheets = themedSheets((colors) => ({
  section: { gap: T.SPACING_SMALL, padding: T.SPACING_SMALL },
  row: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_MINIMUM },
  leaderboard: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY },
  badge: {
    width: 44,
    height: 44,
    borderRadius: 22,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.cardBgV5,
  },
  standing: { lineHeight: T.P_LINE_HEIGHT },
  card: {
    gap: T.SPACING_SMALL,
    padding: T.SPACING_SMALL,
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.border,
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: colors.cardBg,
  },
  count: { flex: 1, flexDirection: 'row', alignItems: 'baseline' },
  day: { flex: 1, alignItems: 'center', gap: T.SPACING_MINIMUM },
  texts: { flex: 1, gap: T.SPACING_TINY },
}));
