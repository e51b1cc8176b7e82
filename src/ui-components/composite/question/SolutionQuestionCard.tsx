import {
  INTEGER_ANSWER,
  MULTIPLE_CHOICE,
  type QuizQuestion,
  SINGLE_CHOICE,
} from '@kovani/app/models/quiz/QuizQuestion';
import { getMinutesSecondsFromSeconds } from '@kovani/app/utils/durations';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { textIn } from '@kovani/app/utils/pickLanguage';
import { readNumber, readRecords, readText } from '@kovani/platform/read';
import { memo, useState } from 'react';
import { Button } from '../../controls/Button';
import { ButtonRow } from '../../controls/ButtonRow';
import { KvView, THEME_CONSTANTS as T, themedSheets, useKvTheme } from '../../primitives/KvPrimitives';
import { H2, H3Bold, H4 } from '../../primitives/texts';
import { HtmlContent } from '../../richText/HtmlContent';
import { AnswerTags } from './AnswerTags';
import { ComprehensionPassageCard } from './ComprehensionPassageCard';

interface Props {
  readonly question: QuizQuestion;
  readonly selectedLanguageId: number;
  /** Called with whether the solution is now shown. */
  readonly onViewSolutionClick?: (question: QuizQuestion, isShown: boolean) => void;
}

const marks = (count: number) => formatUtils.pluralize(count, 'MARK', 'S');

/** What the question earned and, for partial marks, out of how many. */
export function earnedMarks(question: QuizQuestion): readonly [string, string?] {
  const { type, positiveScore, negativeScore, userAttemptList, isCorrectAnswer } = question;
  if (userAttemptList.length === 0) return ["YOU DIDN'T ATTEMPT"];
  if (!isCorrectAnswer) return [`${negativeScore > 0 ? '-' : ''}${marks(negativeScore)}`];
  const earned =
    type === MULTIPLE_CHOICE ? readNumber(question.record.question_score, positiveScore) : positiveScore;
  return [
    `+${marks(earned)}`,
    earned > 0 && earned < positiveScore ? `OF ${marks(positiveScore)}` : undefined,
  ];
}

function tagsOf({ record, topology }: QuizQuestion): readonly string[] {
  const figures = readRecords(record.analytics).map(({ type, name, value }) => {
    if (type === 'time') return `${readText(name)}: ${getMinutesSecondsFromSeconds(readNumber(value))}`;
    return type === 'percentage' ? `${readText(name)}: ${readText(value)}%` : '';
  });
  return [...figures, topology?.name ?? ''].filter(Boolean);
}

function SolvedAnswers({ question, selectedLanguageId: language }: Props) {
  const { type, answers, userAttemptList, correctAnswersList } = question;
  if (type === INTEGER_ANSWER) {
    return (
      <>
        {userAttemptList.length > 0 && (
          <AnswerTags userAnswer text={userAttemptList[0]} correct={question.isCorrectAnswer} />
        )}
        <AnswerTags correct text={textIn(question.singleSolution, language) || correctAnswersList[0]} />
      </>
    );
  }
  if (type !== SINGLE_CHOICE && type !== MULTIPLE_CHOICE) return null;
  return answers.map(({ uid, content }) => {
    const [correct, marked] = [correctAnswersList.includes(uid), userAttemptList.includes(uid)];
    return (
      <AnswerTags
        key={uid}
        htmlContent={textIn(content, language)}
        correct={correct}
        marked={marked}
        userAnswer={type === MULTIPLE_CHOICE && correct && marked}
      />
    );
  });
}

/** A question of a finished attempt with its verdict and its solution. */
export const SolutionQuestionCard = memo(function SolutionQuestionCard(props: Props) {
  const { question, selectedLanguageId: language, onViewSolutionClick } = props;
  const theme = useKvTheme();
  const styles = sheets(theme);
  const [solutionVisible, setSolutionVisible] = useState(false);
  const [earned, outOf] = earnedMarks(question);
  const passage = textIn(question.comprehension, language);
  const solution = textIn(question.solution, language);
  const text = { customFontColor: theme.colors.heading, imagesMaxWidth: T.SCREEN_WIDTH - T.SPACING_LARGE };
  return (
    <KvView style={styles.card}>
      <H2 text={`Question ${question.questionRank}`} />
      <KvView style={styles.row}>
        <H4 text={earned} style={question.isCorrectAnswer ? styles.right : styles.wrong} />
        {outOf && <H4 text={outOf} style={styles.faint} />}
      </KvView>
      {passage ? <ComprehensionPassageCard comprehension={passage} /> : null}
      <KvView style={styles.row}>
        {tagsOf(question).map((tag) => (
          <H4 key={tag} text={tag} style={[styles.chip, styles.faint]} />
        ))}
      </KvView>
      <HtmlContent {...text} html={textIn(question.content, language)} />
      <SolvedAnswers {...props} />
      {solution ? (
        <ButtonRow>
          <Button
            kvIcon
            size="fullWidth"
            type="hollow"
            label={solutionVisible ? 'Hide Solution' : 'View solution'}
            rightIcon={solutionVisible ? 'keyboard-arrow-up' : 'keyboard-arrow-down'}
            iconColor="success"
            testId="test_solution_question_view_solution_button"
            onPress={() => {
              setSolutionVisible(!solutionVisible);
              onViewSolutionClick?.(question, !solutionVisible);
            }}
          />
        </ButtonRow>
      ) : null}
      {solutionVisible && (
        <>
          <H3Bold text="Solution" testId="test_solution_question_answer_title" />
          <HtmlContent {...text} html={solution} />
        </>
      )}
    </KvView>
  );
});

const sheets = themedSheets((colors) => ({
  card: { padding: T.SPACING_SMALL, gap: T.SPACING_XSMALL, backgroundColor: colors.bg },
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: T.SPACING_TINY },
  right: { color: colors.success },
  wrong: { color: colors.error },
  faint: { color: colors.textSecondary },
  chip: {
    paddingHorizontal: T.SPACING_TINY,
    paddingVertical: T.SPACING_MINIMUM,
    borderRadius: T.BORDER_RADIUS,
    backgroundColor: colors.cardBgV1,
  },
}));
