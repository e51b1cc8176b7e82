/*
 * Shows one question with the learner's answer, its marks and its solution in a single language.
 * The language's code picks the texts through `textIn`, and the card keeps no state of its own:
 * taps on the language, the flag and the passage go to callbacks. An `OptionState` decides the
 * colour and label of an option. A numeric question has no options to mark, so `numericBoxes`
 * builds boxes that use the same states.
 */
import {
  OPTION_COLORS,
  OPTION_LABELS,
  type OptionState,
  stateOfOption,
} from '@kovani/app/components/questions/optionState';
import { PassagePreview } from '@kovani/app/components/questions/PassagePreview';
import {
  FoldedSolution,
  MarksPills,
  OptionRow,
  QuestionText,
} from '@kovani/app/components/questions/solutionParts';
import { INTEGER_ANSWER, type QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvScrollView,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, H4, Span } from '@kovani/app/ui-components/primitives/texts';
import { getHoursMinutesSeconds } from '@kovani/app/utils/durations';
import { type TestLanguage, textIn } from '@kovani/app/utils/pickLanguage';
import { cutText } from '@kovani/platform/text/characters';
import { memo } from 'react';

interface Props {
  readonly question: QuizQuestion;
  /**
   * Its `code` selects the texts; `display_name` serves the language pill alone.
   */
  readonly languageSelected: TestLanguage;
  /** Shows the language pill. */
  readonly onLanguageOptionClick?: (question: QuizQuestion) => void;
  readonly goToComprehensionScreen: (passage: string) => void;
  readonly onReportQuestionClicked: (questionUid: string) => void;
  /**
   * Leaves the solution out even if the question has one.
   */
  readonly hideSolution?: boolean;
}

/** The boxes of a numeric question: value, state and label. */
function numericBoxes(question: QuizQuestion, language: number): readonly [string, OptionState, string][] {
  // The single solution in the chosen language comes first, then the first listed answer. With
  // neither, `correct` is empty and no box for it is made.
  const correct = textIn(question.singleSolution, language) || (question.correctAnswersList[0] ?? '');
  // Takes the first entry; an empty list leaves `typed` undefined, which shows as a dash.
  const [typed] = question.userAttemptList;
  // A right answer needs one box, and it shows the solution's form of the number: "5" typed
  // against a solution of "5.0" gives "5.0" as the learner's answer.
  if (question.isCorrectAnswer && typed !== undefined) return [[correct || typed, 'right', 'Your answer']];
  // The comparison with false matters: an answer without a verdict is 'chosen', not 'wrong'. If
  // "7" was typed, judged wrong, and "5" is correct, the result is a 'wrong' box with "7" followed
  // by a 'missed' box with "5".
  const own: [string, OptionState, string] =
    typed === undefined
      ? ['-', 'plain', 'Your answer']
      : [typed, question.isCorrectAnswer === false ? 'wrong' : 'chosen', 'Your answer'];
  // The labels of the two boxes have to differ, because the card uses them as keys.
  return correct ? [own, [correct, 'missed', 'Correct answer']] : [own];
}

/** An answered question in a list of results. */
export const QuizResultCard = memo(function QuizResultCard(props: Props) {
  const { question, languageSelected, onLanguageOptionClick } = props;
  const { code } = languageSelected;
  const { topology, timeTaken, record } = question;
  const theme = useKvTheme();
  const styles = sheets(theme);
  const passage = textIn(question.comprehension, code);
  const solution = textIn(question.solution, code);
  // A missing topology or time leaves a falsy entry, which the row of tags skips. The test is for
  // null and undefined rather than for a falsy value, so a recorded time of 0 still gets its tag.
  const tags = [
    topology && `${topology.parent?.name || 'Concept'}: ${topology.name}`,
    (record.time_taken ?? null) !== null && `Your time taken:${getHoursMinutesSeconds(timeTaken)}`,
  ];
  return (
    <KvView style={styles.card}>
      <KvView style={styles.header}>
        <H4 text={question.title} style={styles.number} />
        {onLanguageOptionClick && (
          <KvTouchable
            aria-label="Change language"
            style={styles.language}
            onPress={() => onLanguageOptionClick(question)}
          >
            <H4 text={cutText(languageSelected.display_name, 2)} />
            <Icon kvIcon name="arrow-drop-down" size="mid" color="heading" />
          </KvTouchable>
        )}
        <MarksPills question={question} />
        <KvTouchable
          aria-label="Report question"
          style={styles.flag}
          onPress={() => props.onReportQuestionClicked(question.uid)}
        >
          <Icon kvIcon name="flag-outline" size="mid_save" color="heading" />
        </KvTouchable>
      </KvView>
      <KvScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.tags}>
        {tags.map((tag) => (tag ? <Span key={tag} text={tag} style={styles.tag} /> : null))}
      </KvScrollView>
      {passage ? (
        <PassagePreview
          html={passage}
          color={theme.colors.heading}
          style={styles.passage}
          onOpen={props.goToComprehensionScreen}
        />
      ) : null}
      <QuestionText html={textIn(question.content, code)} />
      {question.type === INTEGER_ANSWER
        ? numericBoxes(question, code).map(([value, state, label]) => (
            <KvView
              key={label}
              accessible
              style={[styles.box, { backgroundColor: theme.colors[OPTION_COLORS[state].background] }]}
            >
              <H3 text={value} />
              <Span text={label} style={{ color: theme.colors[OPTION_COLORS[state].text] }} />
            </KvView>
          ))
        : question.answers.map(({ uid, content }) => {
            // One state feeds both the row and its label, so the two can't disagree.
            const state = stateOfOption(question, uid);
            return (
              <OptionRow key={uid} html={textIn(content, code)} state={state} label={OPTION_LABELS[state]} />
            );
          })}
      {!props.hideSolution && solution ? <FoldedSolution html={solution} /> : null}
    </KvView>
  );
});

/**
 * The thick bottom border of the card serves as the gap to the next question.
 */
const sheets = themedSheets((colors) => ({
  card: { backgroundColor: colors.bg, borderBottomWidth: T.SPACING_TINY, borderColor: colors.bgV3 },
  header: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY, paddingLeft: T.SPACING_SMALL },
  number: { flex: 1, color: colors.textSecondary },
  language: {
    flexDirection: 'row',
    alignItems: 'center',
    padding: T.SPACING_MINIMUM,
    paddingLeft: T.SPACING_TINY,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS,
    borderColor: colors.divider,
  },
  flag: { padding: T.SPACING_SMALL, paddingLeft: T.SPACING_TINY },
  tags: { gap: T.SPACING_TINY, paddingHorizontal: T.SPACING_SMALL, paddingBottom: T.SPACING_XSMALL },
  tag: {
    paddingHorizontal: T.SPACING_TINY,
    paddingVertical: T.SPACING_MINIMUM,
    borderRadius: T.BORDER_RADIUS,
    backgroundColor: colors.skyBlue,
    color: colors.headingV1,
  },
  passage: { margin: T.SPACING_SMALL, marginTop: 0 },
  box: {
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_XSMALL,
    borderTopWidth: T.BORDER_WIDTH,
    borderColor: colors.dividerLight,
  },
}));
