/*
 * Renders the questions of a subjective test, either while it is running or after evaluation, and
 * the titles of its sections. Both cards put their buttons into the same `Frame`, which draws the
 * number, marks, menu, passage and question text. The cards don't change a question themselves:
 * taps go to the handlers of the parent, which get the question as argument. The one piece of
 * local state is whether a solution is unfolded.
 */
import { ComprehensionPassageCard } from '@kovani/app/components/questions/ComprehensionPassageCard';
import { ReportIssueLink } from '@kovani/app/components/questions/ReportIssueLink';
import type { QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';
import { useMarked } from '@kovani/app/store/hooks';
import { OverflowMenu } from '@kovani/app/ui-components/controls/OverflowMenu';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, H3, H3Bold, Span } from '@kovani/app/ui-components/primitives/texts';
import { HtmlContent } from '@kovani/app/ui-components/richText/HtmlContent';
import { textIn } from '@kovani/app/utils/pickLanguage';
import { readOptionalNumber } from '@kovani/platform/read';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import { memo, type ReactNode, useState } from 'react';
import { isAttempted, offeredMarks, scoredMarks } from './questionRows';

type Handler = (question: QuizQuestion) => void;

/**
 * What both cards share and pass on to `Frame` by spreading their props.
 */
interface CardProps {
  readonly question: QuizQuestion;
  /** 0 if the server didn't send it. */
  readonly questionNumber: number;
  /**
   * Selects the passage from `question.comprehension` and is passed to `textIn` for the question
   * and its solution.
   */
  readonly language: number;
  /** Without it the menu offers no other language. */
  readonly onLanguageChanged?: Handler;
  /**
   * Reached from the menu of either card, and also from the link under an open solution.
   */
  readonly onReported: Handler;
}

/**
 * Serves both as the label in the menu and as the name that the press handler compares, so the two
 * can't drift apart.
 */
const CHANGE_LANGUAGE = 'Change Language';

/**
 * Draws everything the two cards have in common, with their own buttons as `children` below the
 * question. Without `marks` the line for them is left out, and without `marksColor` they keep the
 * default colour of the text.
 */
function Frame(
  props: CardProps & { readonly marks?: string; readonly marksColor?: string; readonly children: ReactNode },
) {
  const { question, questionNumber, language, marks, marksColor, onLanguageChanged } = props;
  const theme = useKvTheme();
  const styles = sheets(theme);
  // Undefined if the question has no passage in this language, and then no passage card is drawn.
  const passage = question.comprehension[language];
  return (
    <KvView style={styles.card}>
      <KvView style={styles.row}>
        <KvView style={styles.heading}>
          <H3Bold
            isTitle
            text={questionNumber > 0 ? `Question ${questionNumber}` : 'Question'}
            testId={`sub_test_question_number_${questionNumber}`}
          />
          {marks ? (
            <Span
              bold
              text={marks}
              style={marksColor ? { color: marksColor } : undefined}
              testId="sub_test_question_marks"
            />
          ) : null}
        </KvView>
        <OverflowMenu
          labels={[...(onLanguageChanged ? [CHANGE_LANGUAGE] : []), 'Report question']}
          testId="sub_test_question_item_dropdown"
          onPress={({ name }) =>
            (name === CHANGE_LANGUAGE ? onLanguageChanged : props.onReported)?.(question)
          }
        />
      </KvView>
      {passage ? <ComprehensionPassageCard comprehension={passage} /> : null}
      <HtmlContent
        html={textIn(question.content, language)}
        customFontColor={theme.colors.heading}
        parentBgMode="cardBg"
      />
      {props.children}
    </KvView>
  );
}

/**
 * Describes a button that can look switched on. It keeps no state, so the caller passes a new
 * label, icon and tone when something changes.
 */
interface ToggleProps {
  readonly label: string;
  /**
   * Left out for a button that shows its label alone, such as "Mark as attempted".
   */
  readonly icon?: KvGlyph;
  /** Set while it is on. */
  readonly tone?: 'green' | 'orange' | false;
  readonly onPress: () => void;
  readonly testId?: string;
}

/**
 * The tone does two jobs: it picks the colour of icon and label here, and it is the key of the
 * style for border and background. A new tone needs an entry in both places.
 */
function Toggle({ label, icon, tone, onPress, testId }: ToggleProps) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  // Green maps to `success` and orange to `orangeVariant`. An absent or false tone gives the
  // ordinary heading colour, which lets callers write `isDone && 'green'`.
  const color = tone ? theme.colors[tone === 'green' ? 'success' : 'orangeVariant'] : theme.colors.heading;
  return (
    <KvTouchable style={[styles.toggle, tone && styles[tone]]} onPress={onPress} testId={testId}>
      {icon && <Icon kvIcon name={icon} size="mid" color={color} />}
      <H3 text={label} style={[styles.label, { color }]} />
    </KvTouchable>
  );
}

/** A question of a running test. */
export const SubjectiveQuestionCard = memo(function SubjectiveQuestionCard(
  props: CardProps & { readonly onAttemptedClicked: Handler; readonly onBookMarkClicked: Handler },
) {
  // `memo` skips the card while its props are identical, so a changed attempt or bookmark should
  // arrive as a new question object to be sure of showing.
  const { question } = props;
  const styles = sheets(useKvTheme());
  // The attempt is worked out by `isAttempted`, while the bookmark is read directly from the
  // question.
  const [isDone, { isMarked }] = [isAttempted(question), question];
  return (
    <Frame {...props} marks={offeredMarks(question)}>
      <KvView style={styles.row}>
        <Toggle
          label={isDone ? 'Attempted' : 'Mark as attempted'}
          icon={isDone ? 'check-circle' : undefined}
          tone={isDone && 'green'}
          onPress={() => props.onAttemptedClicked(question)}
          testId="sub_test_question_attempted_button"
        />
        <Toggle
          label={isMarked ? 'Bookmarked' : 'Bookmark'}
          icon={isMarked ? 'save' : 'save-outline'}
          tone={isMarked && 'orange'}
          onPress={() => props.onBookMarkClicked(question)}
          testId="sub_test_question_bookmark_button"
        />
      </KvView>
    </Frame>
  );
});

/**
 * Adds what is needed after evaluation: marks that can be hidden, saving, and a handler for the
 * opening of the solution.
 */
interface SolutionProps extends CardProps {
  /**
   * Hides the whole line, including the words for a question that wasn't attempted.
   */
  readonly hideMarks: boolean;
  /** Without it the question can't be saved. */
  readonly onSaveClick?: Handler;
  /**
   * Called when the solution is unfolded, not when it is folded again.
   */
  readonly onViewSolutionClick: Handler;
}

/** A question of an evaluated attempt, with its model solution. */
export const SubjectiveSolutionCard = memo(function SubjectiveSolutionCard(props: SolutionProps) {
  // Held in a constant so that TypeScript still knows it is defined inside the press handler
  // below.
  const { onSaveClick } = props;
  // Combines the question with its marks from the store, so `isSaved` is current here. `Frame`
  // still gets the question from the props, so its menu hands back that one.
  const question = useMarked(props.question);
  const theme = useKvTheme();
  const styles = sheets(theme);
  const [isSolutionShown, setSolutionShown] = useState(false);
  // A missing score and a score of 0 are different. Undefined means not attempted, while 0 is an
  // evaluated answer and is shown as marks.
  const marksScored = readOptionalNumber(question.record.question_score);
  const marks = marksScored === undefined ? "YOU DIDN'T ATTEMPT" : scoredMarks(marksScored, question);
  // A score of 2 is shown in the success colour, 0 or a negative score in the error colour, and a
  // missing score in no special colour.
  const marksColor =
    marksScored === undefined ? undefined : theme.colors[marksScored > 0 ? 'success' : 'error'];
  return (
    <Frame {...props} marks={props.hideMarks ? undefined : marks} marksColor={marksColor}>
      <KvView style={styles.row}>
        {onSaveClick && (
          <Toggle
            label={question.isSaved ? 'Saved' : 'Save'}
            icon={question.isSaved ? 'save' : 'save-outline'}
            tone={question.isSaved && 'orange'}
            onPress={() => onSaveClick(question)}
          />
        )}
        <Toggle
          label="Solution"
          icon={isSolutionShown ? 'keyboard-arrow-up' : 'keyboard-arrow-down'}
          testId="sub_test_question_solution_button"
          onPress={() => {
            setSolutionShown(!isSolutionShown);
            // `isSolutionShown` still has its value from before the tap here, so false means that
            // the solution is being opened.
            if (!isSolutionShown) props.onViewSolutionClick(question);
          }}
        />
      </KvView>
      {isSolutionShown && (
        <>
          <H3Bold text="Solution" testId="sub_test_question_desc_sol_title" />
          <HtmlContent
            html={textIn(question.solution, props.language)}
            customFontColor={theme.colors.heading}
            parentBgMode="cardBg"
          />
          <ReportIssueLink onPress={() => props.onReported(question)} />
        </>
      )}
    </Frame>
  );
});

/**
 * Uses the singular for exactly one question, so a count of 0 reads "0 QUESTIONS".
 */
export function SectionTitle({ title, count }: { readonly title: string; readonly count: number }) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.section}>
      <H2 text={title} style={styles.purple} />
      <Span bold text={`${count} ${count === 1 ? 'QUESTION' : 'QUESTIONS'}`} />
    </KvView>
  );
}

/**
 * The keys `green` and `orange` must match the tones of `Toggle`, which looks its style up by the
 * tone.
 */
const sheets = themedSheets((colors) => ({
  card: {
    gap: T.SPACING_XSMALL,
    marginBottom: T.SPACING_TINY,
    padding: T.SPACING_SMALL,
    backgroundColor: colors.cardBg,
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY },
  heading: { flex: 1, gap: T.SPACING_MINIMUM },
  toggle: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: T.SPACING_MINIMUM,
    minHeight: T.SPACING_XLARGE,
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.borderColorV4,
    borderRadius: T.BORDER_RADIUS,
  },
  label: { fontSize: T.fontSize12 },
  green: { borderColor: colors.lightGreen, backgroundColor: colors.lightGreen },
  orange: { borderColor: colors.cardBgV5, backgroundColor: colors.cardBgV5 },
  section: {
    marginVertical: T.SPACING_XSMALL,
    paddingLeft: T.SPACING_XSMALL,
    borderLeftWidth: 4,
    borderLeftColor: colors.purpleDark,
  },
  purple: { color: colors.purpleDark },
}));
