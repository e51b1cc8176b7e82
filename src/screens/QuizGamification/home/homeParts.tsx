import type { QuizGoal } from '@kovani/app/analytics/liveQuizEvents';
import { QuizButton } from '@kovani/app/components/liveQuiz/QuizButton';
import { QuizSheet } from '@kovani/app/components/liveQuiz/QuizSheet';
import type { ScreenPollResult } from '@kovani/app/models/liveQuiz';
import { DashedLink } from '@kovani/app/ui-components/composite/DashedLink';
import { StatTile } from '@kovani/app/ui-components/composite/StatTile';
import { KvView, THEME_CONSTANTS as T, useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { getImageUrl } from '@kovani/platform/network/imageUrl';
import { GROWS } from '../BluePage';
import { InviteLearnersQuizCard, useCopy } from '../lobby/InviteLearnersQuizCard';

interface StatsProps {
  readonly creditsEarned?: number;
  readonly quizzesAttempted?: number;
  readonly onSeeAllPress: () => void;
}

export function LiveQuizStatsCard({ creditsEarned, quizzesAttempted, onSeeAllPress }: StatsProps) {
  const { green } = useKvTheme().colors;
  const tile = (label: string, value: number | undefined, image: string) => (
    <StatTile data={{ label, value: value ?? '-', imageUrl: getImageUrl(image) }} style={GROWS} />
  );
  return (
    <KvView>
      <KvView style={STYLES.tiles}>
        {tile('Credits earned', creditsEarned, 'contest/stat-coins.png')}
        {tile('Attempted', quizzesAttempted, 'contest/live-quiz-attempted.png')}
      </KvView>
      <DashedLink text="See all quizzes" color={green} onPress={onSeeAllPress} />
    </KvView>
  );
}

interface ResumeProps {
  readonly quizId: string;
  readonly poll?: ScreenPollResult;
  readonly goal: QuizGoal;
  readonly otherLabel: string;
  readonly isResuming?: boolean;
  readonly onResume: () => void;
  readonly onOther: () => void;
  readonly onClose: () => void;
}

export function ResumeQuizSheet({
  quizId,
  poll,
  goal,
  otherLabel,
  isResuming,
  onResume,
  onOther,
  onClose,
}: ResumeProps) {
  const { liveQuizBlue, blue } = useKvTheme().colors;
  const copier = useCopy(quizId);
  return (
    <QuizSheet title="🕒 You’ve an ongoing quiz" onClose={onClose}>
      <InviteLearnersQuizCard
        quizId={quizId}
        poll={poll}
        goal={goal}
        copier={copier}
        cardBackground={liveQuizBlue}
      />
      <KvView>
        <QuizButton label="Resume quiz" busy={isResuming} onPress={onResume} />
        <DashedLink text={otherLabel} color={blue} onPress={onOther} />
      </KvView>
    </QuizSheet>
  );
}

const STYLES = {
  tiles: { flexDirection: 'row', gap: T.SPACING_XSMALL, marginBottom: T.SPACING_TINY },
} as const;
