import {
  INTEGER_ANSWER,
  MULTIPLE_CHOICE,
  type QuizQuestion,
  SINGLE_CHOICE,
} from '@kovani/app/models/quiz/QuizQuestion';
import { useMarked } from '@kovani/app/store/hooks';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { OverflowMenu } from '@kovani/app/ui-components/controls/OverflowMenu';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  type EventProps,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3Bold, H4 } from '@kovani/app/ui-components/primitives/texts';
import { getMinutesSecondsFromSeconds } from '@kovani/app/utils/durations';
import { textIn } from '@kovani/app/utils/pickLanguage';
import { activity } from '@kovani/platform/host';
import { readNumber, readRecords, readText } from '@kovani/platform/read';
import { memo, useState } from 'react';
import { AnswerTags } from './AnswerTags';
import { answerAnalysisTexts } from './answerAnalysis';
import { ComprehensionPassageCard } from './ComprehensionPassageCard';
import { earnedMarks } from './earnedMarks';
import { ReportIssueLink } from './ReportIssueLink';
import { SaveIcon } from './SaveIcon';
import { SaveButton, SolutionCard, SolutionText, TypedAnswer } from './SolutionCard';

/** A control shows only if its callback is given. */
interface Props extends Pick<EventProps, 'eventData' | 'eventRedirection'> {
  readonly question: QuizQuestion;
  readonly selectedLanguageId: number;
  /** Shows the question without the learner's attempt, and with its solution open. */
  readonly savedQuestion?: boolean;
  /** The test wasn't attempted at all. */
  readonly isDummyAttempt?: boolean;
  /** Leaves Save out of the button row. */
  readonly isScholarshipTest?: boolean;
  readonly isAiMentorEnabled?: boolean;
  /** Saves the question, or removes it from the saved ones. */
  readonly onSaveClick?: (question: QuizQuestion) => void;
  /** Called with whether the solution is now shown. */
  readonly onViewSolutionClick?: (question: QuizQuestion, isShown: boolean) => void;
  readonly onSolutionThumbnailClick?: (question: QuizQuestion) => void;
  readonly onReportQuestionClicked?: (questionUid: string) => void;
  readonly dropDownMenuLabels?: readonly string[];
  readonly onPressDropdownMenuAction?: (label: string, question: QuizQuestion) => void;
}

function tagsOf({ record, topology }: QuizQuestion): readonly string[] {
  const figures = readRecords(record.analytics).map(({ type, name, value }) => {
    if (type === 'time') return `${readText(name)}: ${getMinutesSecondsFromSeconds(readNumber(value))}`;
    return type === 'percentage' ? `${readText(name)}: ${readText(value)}%` : '';
  });
  return [...figures, topology?.name ?? ''].filter(Boolean);
}

function SolvedAnswers({ question, selectedLanguageId: language, savedQuestion }: Props) {
  const { type, answers, userAttemptList, correctAnswersList } = question;
  if (type === INTEGER_ANSWER) {
    return (
      <TypedAnswer
        typed={userAttemptList[0]}
        isCorrect={question.isCorrectAnswer}
        solution={textIn(question.singleSolution, language) || correctAnswersList[0]}
      />
    );
  }
  if (type !== SINGLE_CHOICE && type !== MULTIPLE_CHOICE) return null;
  return answers.map(({ uid, content }) => {
    const [correct, marked] = [question.isCorrectOption(uid), userAttemptList.includes(uid)];
    return (
      <AnswerTags
        key={uid}
        htmlContent={textIn(content, language)}
        correct={correct}
        marked={marked}
        isSavedQuestion={savedQuestion}
        userAnswer={marked && (correct === undefined || (correct && type === MULTIPLE_CHOICE))}
      />
    );
  });
}

/** A question of a finished attempt with its verdict and its solution. */
export const SolutionQuestionCard = memo(function SolutionQuestionCard(props: Props) {
  const { selectedLanguageId: language, savedQuestion = false, dropDownMenuLabels: labels } = props;
  const question = useMarked(props.question);
  const { onSaveClick, onReportQuestionClicked } = props;
  const styles = sheets(useKvTheme());
  const [solutionVisible, setSolutionVisible] = useState(savedQuestion);
  const [earned, outOf] = earnedMarks(question);
  const hasMarks = !savedQuestion && !(props.isDummyAttempt && question.userAttemptList.length === 0);
  const passage = textIn(question.comprehension, language);
  const solution = textIn(question.solution, language);
  const thumbnail = question.thumbnail[language];
  const hasSaveButton = onSaveClick && !props.isScholarshipTest;
  const save = {
    uiKey: 'save_button',
    testId: 'test_solution_question_save_button',
    eventData: props.eventData,
    eventRedirection: props.eventRedirection,
    onPress: () => onSaveClick?.(question),
  };
  const controls = (
    <>
      {props.isAiMentorEnabled && (
        <KvTouchable
          aria-label="Analyse answer"
          hitSlop={T.SPACING_TINY}
          onPress={() => activity.gotoAskKova?.(...answerAnalysisTexts(question))}
        >
          <Icon name="auto-awesome" size="mid_save" color="verified" />
        </KvTouchable>
      )}
      {thumbnail && onSaveClick && (
        <KvTouchable {...save} aria-label={question.isSaved ? 'Saved' : 'Save'} hitSlop={T.SPACING_TINY}>
          <SaveIcon isSaved={question.isSaved} />
        </KvTouchable>
      )}
      {labels && (
        <OverflowMenu
          labels={labels}
          testId="test_solution_question_report_dropdown"
          onPress={({ name }) => props.onPressDropdownMenuAction?.(name, question)}
        />
      )}
    </>
  );
  return (
    <SolutionCard
      video={thumbnail ? { thumbnail, onPlay: () => props.onSolutionThumbnailClick?.(question) } : undefined}
      title={savedQuestion ? 'Question' : question.title}
      controls={controls}
      verdict={
        hasMarks && earned ? { text: earned, detail: outOf, isCorrect: question.isCorrectAnswer } : undefined
      }
    >
      {passage ? <ComprehensionPassageCard comprehension={passage} /> : null}
      <KvView style={styles.tags}>
        {tagsOf(question).map((tag) => (
          <H4 key={tag} text={tag} style={styles.chip} />
        ))}
      </KvView>
      <SolutionText html={textIn(question.content, language)} />
      <SolvedAnswers {...props} />
      {!savedQuestion && !thumbnail && (hasSaveButton || solution !== '') && (
        <ButtonRow>
          {hasSaveButton && <SaveButton {...save} isSaved={question.isSaved} />}
          {solution ? (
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
                props.onViewSolutionClick?.(question, !solutionVisible);
              }}
            />
          ) : null}
        </ButtonRow>
      )}
      {solutionVisible && solution !== '' && (
        <>
          <H3Bold isTitle text="Solution" testId="test_solution_question_answer_title" />
          <SolutionText html={solution} />
          {onReportQuestionClicked && (
            <ReportIssueLink onPress={() => onReportQuestionClicked(question.uid)} />
          )}
        </>
      )}
    </SolutionCard>
  );
});

const sheets = themedSheets((colors) => ({
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: T.SPACING_TINY },
  chip: {
    paddingHorizontal: T.SPACING_TINY,
    paddingVertical: T.SPACING_MINIMUM,
    borderRadius: T.BORDER_RADIUS,
    backgroundColor: colors.cardBgV1,
    color: colors.textSecondary,
  },
}));
