import type { QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';
import type { TestLeaderboardEntry } from '@kovani/app/models/quiz/TestLeaderboardEntry';
import { Avatar } from '@kovani/app/ui-components/images/Avatar';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, H3, H4, Span } from '@kovani/app/ui-components/primitives/texts';
import { getMinutesValueFromSeconds } from '@kovani/app/utils/durations';

export const LeaderboardHeading = () => (
  <KvView style={sheets(useKvTheme()).group}>
    <H2 text="Leaderboard" />
    <Span text="Top learners who attempted this Quiz live" />
  </KvView>
);

interface RowProps {
  readonly leader: TestLeaderboardEntry;
  readonly position: number;
  readonly isOwn: boolean;
  readonly questionCount: number | undefined;
  readonly word: 'correct' | 'scored';
}

export function LeaderRow({ leader, position, isOwn, questionCount, word }: RowProps) {
  const styles = sheets(useKvTheme());
  if (!leader.uid) return null;
  return (
    <KvView style={styles.row}>
      <H3 text={position} style={[styles.position, isOwn && styles.own]} />
      <Avatar uri={leader.avatar} size="medium" />
      <KvView style={styles.fill}>
        <H3 text={leader.fullName} numberOfLines={1} style={isOwn && styles.own} />
        <Span
          text={`${leader.correctCount}${questionCount ? `/${questionCount}` : ''} ${word}, ${getMinutesValueFromSeconds(leader.timeTaken)}`}
        />
      </KvView>
    </KvView>
  );
}

interface GridProps {
  readonly heading: string;
  readonly color?: string;
  readonly questions: readonly QuizQuestion[];
  readonly markOf?: (question: QuizQuestion) => 'current' | 'answered' | 'skipped' | undefined;
  readonly onPress?: (question: QuizQuestion) => void;
}

export function QuestionGrid({ heading, color, questions, markOf, onPress }: GridProps) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.group}>
      <H4 text={heading} style={color ? { color } : undefined} />
      <KvView style={styles.squares}>
        {questions.map((question) => {
          const mark = markOf?.(question);
          return (
            <KvTouchable
              key={question.uid}
              disabled={!onPress}
              aria-label={`Go to question ${question.questionRank}`}
              style={[styles.square, mark && styles[mark]]}
              onPress={() => onPress?.(question)}
            >
              <Span color={mark === 'current' ? 'white' : 'primary'} text={question.questionRank} />
            </KvTouchable>
          );
        })}
      </KvView>
    </KvView>
  );
}

const sheets = themedSheets((colors) => ({
  fill: { flex: 1 },
  group: { gap: T.SPACING_TINY, paddingHorizontal: T.SPACING_SMALL, paddingVertical: T.SPACING_XSMALL },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_TINY,
    borderTopWidth: T.BORDER_WIDTH,
    borderColor: colors.dividerLight,
  },
  position: { minWidth: T.SPACING_MEDIUM },
  own: { color: colors.success },
  squares: { flexDirection: 'row', flexWrap: 'wrap', gap: T.SPACING_TINY },
  square: {
    width: 30,
    height: 30,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: T.BORDER_RADIUS,
    backgroundColor: colors.dividerLight,
  },
  current: { backgroundColor: colors.blue },
  answered: { borderWidth: 1, borderColor: colors.blue },
  skipped: { borderWidth: 1, borderColor: colors.inactive },
}));
