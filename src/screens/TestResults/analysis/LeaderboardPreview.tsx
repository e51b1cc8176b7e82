/*
 * Draws a short leaderboard inside the results, with a link to the full one. The learner's own row
 * isn't taken from the leaders: it is built from the report and the user, then added after the top
 * rows if it has a score and isn't there already. The same entry's uid also marks which row is the
 * learner's.
 */
import { ReportBlock } from '@kovani/app/components/testReports/ReportBlock';
import { TestLeaderboardCard } from '@kovani/app/components/testReports/TestLeaderboardCard';
import { goalAccess } from '@kovani/app/models/goalAccess';
import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import { TestLeaderboardEntry } from '@kovani/app/models/quiz/TestLeaderboardEntry';
import { planGoalOf } from '@kovani/app/models/quiz/testAccess';
import type { TestReport } from '@kovani/app/models/quiz/testReport';
import type User from '@kovani/app/models/User';
import {
  KvTouchable,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3 } from '@kovani/app/ui-components/primitives/texts';

const TIE_NOTE =
  'Ranking is based on marks. Time taken to answer the test is used to break the tie, in case marks are same for learners.';

interface Props {
  readonly leaders: readonly TestLeaderboardEntry[];
  readonly quiz: Quiz;
  readonly report: TestReport;
  readonly user: User | null | undefined;
  readonly isLocked: boolean;
  readonly onSeeAll: () => void;
}

/** The first three and, unless among them, the learner. */
export function LeaderboardPreview({ leaders, quiz, report, user, isLocked, onSeeAll }: Props) {
  const styles = sheets(useKvTheme());
  const top = leaders.slice(0, 3);
  // An empty list, as before the leaders have loaded, draws nothing, not even the title. Past this
  // point top[0] exists.
  if (top.length === 0) return null;
  // Built as the same class as the leaders, so one card component can draw both kinds of row.
  const own = new TestLeaderboardEntry({
    rank: report.rank,
    score: report.learner.score,
    user: {
      uid: user?.uid,
      avatar: user?.avatar,
      has_zelra_subscription: goalAccess(user, planGoalOf(quiz)).hasPlan,
    },
  });
  // Without a score there is nothing to show for the learner, and a uid match means the row is
  // already present. A learner ranked 57 with a score becomes a fourth row after ranks 1, 2 and 3;
  // one ranked 2 leaves the three rows as they are.
  const isOwnKnown = report.learner.score !== undefined && !top.some(({ uid }) => uid === own.uid);
  const rows = isOwnKnown ? [...top, own] : top;
  // The tie note depends on the first leader alone: if that entry has no time, or a time of 0, the
  // block shows no explanatory text.
  return (
    <ReportBlock
      title="Leaderboard"
      text={top[0]?.timeTakenInMs ? TIE_NOTE : undefined}
      testId="test_result_leaderboard_title"
    >
      {rows.map((leader) => (
        <TestLeaderboardCard
          key={`${leader.rank}_${leader.uid}`}
          leader={leader}
          isMyRank={leader.uid === own.uid}
          shouldLockTestResult={isLocked}
        />
      ))}
      <KvTouchable onPress={onSeeAll}>
        <H3 text="See full leaderboard" style={styles.link} />
      </KvTouchable>
    </ReportBlock>
  );
}

const sheets = themedSheets((colors) => ({ link: { padding: T.SPACING_SMALL, color: colors.success } }));
