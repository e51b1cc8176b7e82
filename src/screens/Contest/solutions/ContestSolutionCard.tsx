/*
 * Draws one contest question with the learner's result, the answers and, where there is one, the
 * video. The language comes from the parent, and every text and link is looked up in it. Taps are
 * handed back through the handlers together with the question, so the card itself neither saves,
 * reports nor navigates.
 */
import { AnswerTags } from '@kovani/app/components/questions/AnswerTags';
import {
  SaveButton,
  SolutionCard,
  SolutionText,
  TypedAnswer,
} from '@kovani/app/components/questions/SolutionCard';
import { contentIn, linkIn, type QuizSolution, type UserAnswer } from '@kovani/app/models/liveQuiz';
import { useMarked } from '@kovani/app/store/hooks';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { OverflowMenu } from '@kovani/app/ui-components/controls/OverflowMenu';
import {
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { memo } from 'react';

/**
 * The labels also identify the menu entries: the press handler compares the pressed name with this
 * constant.
 */
const REPORT_ISSUE_LABEL = 'Report an issue';
const CHANGE_LANGUAGE_LABEL = 'Change language';

/**
 * The language goes along so that the receiver can pick the title or video link matching what the
 * learner was seeing.
 */
export type SolutionHandler = (question: QuizSolution, shownLanguage: number) => void;

interface Props {
  readonly question: QuizSolution;
  /** Absent if the learner missed the question. */
  readonly userAnswer?: UserAnswer;
  readonly selectedLanguage: number;
  readonly onPlayVideo: SolutionHandler;
  readonly onReport: (questionUid: string) => void;
  /** These two controls show only if they have a handler. */
  readonly onChangeLanguage?: (question: QuizSolution) => void;
  readonly onToggleSaved?: SolutionHandler;
}

/**
 * No answer record and an empty answer list both count as not attempted. This is tested first, so
 * an empty list never reads as wrong, whatever isCorrect says.
 */
function resultBanner(userAnswer?: UserAnswer): string {
  if (!userAnswer?.answer.length) return "YOU DIDN'T ATTEMPT";
  return userAnswer.isCorrect ? 'YOU GOT IT RIGHT' : 'YOU GOT IT WRONG';
}

function Answers({ question: { type, choices, correctAnswer }, userAnswer, selectedLanguage }: Props) {
  // A numeric question has no choices to mark: the typed value and the solution are each the first
  // entry of their list.
  if (type === 'NUMERIC')
    return (
      <TypedAnswer
        typed={userAnswer?.answer[0]}
        isCorrect={userAnswer?.isCorrect}
        solution={correctAnswer[0]}
      />
    );
  // For other types both lists hold choice uids. With the correct answer ["b"] and the learner's
  // ["a"], "a" is tagged as marked and "b" as correct.
  return choices.map(({ uid, content }) => (
    <AnswerTags
      key={uid}
      htmlContent={contentIn(content, selectedLanguage)}
      correct={correctAnswer.includes(uid)}
      marked={userAnswer?.answer.includes(uid)}
    />
  ));
}

/**
 * Because of memo, a parent's render redraws the card only if a prop has changed, so handlers
 * should keep their identity between renders.
 */
export const ContestSolutionCard = memo(function ContestSolutionCard(props: Props) {
  const { userAnswer, selectedLanguage, onPlayVideo, onReport, onChangeLanguage, onToggleSaved } = props;
  // The handlers get this question and not the prop, so the isSaved that the button shows is also
  // the one the save handler reverses.
  const question = useMarked(props.question);
  const styles = sheets(useKvTheme());
  // Passed to the card only if the question has a plain video link; otherwise the card gets no
  // video.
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
        verdict={{ text: resultBanner(userAnswer), isCorrect: userAnswer?.isCorrect }}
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
