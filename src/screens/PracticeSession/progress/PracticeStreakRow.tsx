import type { PracticeDay, StreakRun } from '@kovani/app/models/practice/streaks';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, H3, Span } from '@kovani/app/ui-components/primitives/texts';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { streakDayName } from '@kovani/app/utils/streakCalendar';
import { DayMarker } from '../DayMarker';

const daySummary = ({ is_completed, attempted, threshold, xp }: PracticeDay) =>
  is_completed
    ? `${attempted} questions ● ${xp} XP`
    : `${Math.max(0, threshold - attempted)} questions remaining`;

export function PracticeStreakRow({
  streakHistory,
  isLast,
}: {
  readonly streakHistory: StreakRun;
  readonly isLast: boolean;
}) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  const { days, daily_tasks } = streakHistory;
  return (
    <KvView style={styles.run}>
      <KvView style={styles.row}>
        <KvView style={styles.rail}>
          <Icon kvIcon name="streak" size="medium" color={theme.colors.orangeVariant} />
        </KvView>
        <H2 text={`${formatUtils.pluralize(days, 'day')} streak`} />
      </KvView>
      {daily_tasks.map((day, index) => (
        <KvView key={day.start_date} style={styles.row}>
          <KvView style={styles.rail}>
            <KvView style={styles.connector} />
            <DayMarker day={day} />
            <KvView style={[styles.connector, isLast && index === daily_tasks.length - 1 && styles.hidden]} />
          </KvView>
          <KvView style={styles.texts}>
            <H3 text={streakDayName(day.start_date)} />
            <Span text={daySummary(day)} />
          </KvView>
        </KvView>
      ))}
      {!isLast && (
        <KvView style={styles.rail}>
          {[1, 2, 3].map((dot) => (
            <KvView key={dot} style={styles.dot} />
          ))}
        </KvView>
      )}
    </KvView>
  );
}

const sheets = themedSheets((colors) => ({
  run: { paddingHorizontal: T.SPACING_SMALL, paddingTop: T.SPACING_SMALL },
  row: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_XSMALL },
  rail: { width: T.ICON_SIZE_MEDIUM, alignItems: 'center' },
  connector: { width: 2, height: T.SPACING_MID, backgroundColor: colors.orangeVariant },
  hidden: { opacity: 0 },
  texts: { flex: 1, gap: T.SPACING_MINIMUM },
  dot: { width: 4, height: 4, borderRadius: 2, marginTop: 6, backgroundColor: colors.halfGrey },
}));
