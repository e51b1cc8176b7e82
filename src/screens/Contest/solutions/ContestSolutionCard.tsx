import { AnswerTags } from '@kovani/app/components/questions/AnswerTags';
import {
  SaveButton,
  SolutionCard,
  SolutionText,
  TypedAnswer,
} from '@kovani/app/components/questions/SolutionCard';
import { contentIn } from '@kovani/app/models/liveQuiz';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { OverflowMenu } from '@kovani/app/ui-components/controls/OverflowMenu';
import {
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { memo } from 'react';
import { type ContestSolution, linkIn, resultBanner } from './solutionRecords';

const REPORT_ISSUE_LABEL = 'Report an issue';
const CHANGE_LANGUAGE_LABEL = 'Change language';

export type SolutionHandler = (question: ContestSolution, shownLanguage: number) => void;

interface Props {
  readonly question: ContestSolution;
  readonly selectedLanguage: number;
  readonly onPlayVideo: SolutionHandler;
  readonly onReport: (questionUid: string) => void;
  /** These two controls show only if they have a handler. */
  readonly onChangeLanguage?: (question: ContestSolution) => void;
  readonly onToggleSaved?: SolutionHandler;
}

function Answers({ question: { type, choices, correctAnswer, answer }, selectedLanguage }: Props) {
  if (type === 'NUMERIC')
    return (
      <TypedAnswer typed={answer?.answer[0]} isCorrect={answer?.isCorrect} solution={correctAnswer[0]} />
    );
  return choices.map(({ uid, content }) => (
    <AnswerTags
      key={uid}
      htmlContent={contentIn(content, selectedLanguage)}
      correct={correctAnswer.includes(uid)}
      marked={answer?.answer.includes(uid)}
    />
  ));
}

export const ContestSolutionCard = memo(function ContestSolutionCard(props: Props) {
  const { question, selectedLanguage, onPlayVideo, onReport, onChangeLanguage, onToggleSaved } = props;
  const styles = sheets(useKvTheme());
  const video = {
    thumbnail: linkIn(question.thumbnail, selectedLanguage),
    onPlay: () => onPlayVideo(question, selectedLanguage),
  };
  return (
    <KvView style={styles.card}>
      <SolutionCard
        video={question.video.plain ? video : undefined}
        title="Question"
        controls={
          <OverflowMenu
            labels={onChangeLanguage ? [CHANGE_LANGUAGE_LABEL, REPORT_ISSUE_LABEL] : [REPORT_ISSUE_LABEL]}
            onPress={({ name }) =>
              name === REPORT_ISSUE_LABEL ? onReport(question.uid) : onChangeLanguage?.(question)
            }
          />
        }
        verdict={{ text: resultBanner(question.answer), isCorrect: question.answer?.isCorrect }}
      >
        <SolutionText html={contentIn(question.content, selectedLanguage)} />
        <Answers {...props} />
        {onToggleSaved && (
          <ButtonRow>
            <SaveButton
              isSaved={question.isSaved}
              onPress={() => onToggleSaved(question, selectedLanguage)}
            />
          </ButtonRow>
        )}
      </SolutionCard>
    </KvView>
  );
});

const sheets = themedSheets((colors) => ({
  card: { borderBottomWidth: T.SPACING_TINY, borderColor: colors.bgV3 },
}));
