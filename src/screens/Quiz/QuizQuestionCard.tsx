import { stateOfOption } from '@kovani/app/components/questions/optionState';
import {
  FoldedSolution,
  MarksPills,
  OptionRow,
  QuestionText,
} from '@kovani/app/components/questions/solutionParts';
import { INTEGER_ANSWER, type QuizAnswer, type QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';
import {
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, H4 } from '@kovani/app/ui-components/primitives/texts';
import { textIn } from '@kovani/app/utils/pickLanguage';
import { Beginning } from '@kovani/platform/ui/Beginning';
import { memo } from 'react';

interface Props {
  readonly question: QuizQuestion;
  readonly language?: number;
  /** Given while the quiz runs: the options can be tapped, and nothing gives the answer away. */
  readonly onSelectAnswer?: (answer: QuizAnswer) => void;
  /** The option chosen in a running quiz. */
  readonly chosenUid?: string;
  readonly hideSolution?: boolean;
}

const LABELS = {
  right: 'Correctly marked',
  wrong: 'Incorrectly marked',
  chosen: 'Your answer',
  missed: 'Not marked',
  plain: '',
};

export const QuizQuestionCard = memo(function QuizQuestionCard(props: Props) {
  const { question, language, onSelectAnswer, chosenUid } = props;
  const styles = sheets(useKvTheme());
  const solution = textIn(question.solution, language);
  const isFinished = !onSelectAnswer;
  return (
    <KvView style={styles.card}>
      {isFinished ? (
        <KvView accessible style={styles.header}>
          <H4 text={question.title} style={styles.number} />
          <MarksPills question={question} />
        </KvView>
      ) : (
        <Beginning label={question.title} of={question.uid} style={styles.header}>
          <H4 text={question.title} style={styles.number} />
        </Beginning>
      )}
      <QuestionText html={textIn(question.content, language)} />
      {question.type === INTEGER_ANSWER
        ? isFinished && <H1 text={textIn(question.singleSolution, language)} style={styles.value} />
        : question.answers.map((answer) => {
            const state = isFinished ? stateOfOption(question, answer.uid) : 'plain';
            return (
              <OptionRow
                key={answer.uid}
                html={textIn(answer.content, language)}
                state={state}
                label={LABELS[state]}
                isSelected={!isFinished && answer.uid === chosenUid}
                onPress={onSelectAnswer && (() => onSelectAnswer(answer))}
              />
            );
          })}
      {isFinished && !props.hideSolution && solution ? <FoldedSolution html={solution} /> : null}
    </KvView>
  );
});

const sheets = themedSheets((colors) => ({
  card: { backgroundColor: colors.bg, borderBottomWidth: T.BORDER_WIDTH, borderColor: colors.divider },
  header: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY, padding: T.SPACING_SMALL },
  number: { flex: 1, color: colors.textSecondary },
  value: { color: colors.success, padding: T.SPACING_SMALL, paddingTop: 0 },
}));
