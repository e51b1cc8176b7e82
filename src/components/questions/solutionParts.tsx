/*
 * Supplies the pieces from which a solved question is put together: its text, the pills with its
 * marks, the option rows and a solution that folds. An option row receives a state that was
 * decided elsewhere and derives its colours and marker from it; given a press handler, the same
 * row works as a radio button in a running quiz. Only the folding solution has state of its own,
 * and it reuses the question's text component for its content.
 */
import type { QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';
import { marksText } from '@kovani/app/models/quiz/testReport';
import { Pills } from '@kovani/app/ui-components/controls/Pills';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, Span } from '@kovani/app/ui-components/primitives/texts';
import { HtmlContent } from '@kovani/app/ui-components/richText/HtmlContent';
import { useState } from 'react';
import { OPTION_COLORS, type OptionState } from './optionState';

export function QuestionText({ html }: { readonly html: string }) {
  const theme = useKvTheme();
  return (
    <HtmlContent
      html={html}
      imagesMaxWidth={T.SCREEN_WIDTH - 64}
      customFontColor={theme.colors.heading}
      style={sheets(theme).text}
    />
  );
}

/** The marks for a right and for a wrong answer; the one that the learner got is coloured. */
export function MarksPills({ question }: { readonly question: QuizQuestion }) {
  const { positiveScore, negativeScore, isCorrectAnswer, userAttemptList } = question;
  // The strict comparison leaves out an unknown verdict, and the length check a skipped question,
  // so in both cases the penalty pill keeps its neutral colours.
  const isWrong = userAttemptList.length > 0 && isCorrectAnswer === false;
  // Only an undefined score leaves out its pill; a score of 0 still gets one. The signs are added
  // here, so a penalty is expected as a positive number.
  return (
    <>
      {positiveScore !== undefined && (
        <MarksPill label={`+${marksText(positiveScore)}`} outcome={isCorrectAnswer && 'gained'} />
      )}
      {negativeScore !== undefined && (
        <MarksPill label={`-${marksText(negativeScore)}`} outcome={isWrong && 'lost'} />
      )}
    </>
  );
}

interface MarksPillProps {
  readonly label: string;
  /**
   * Accepts false so that callers can write `condition && 'lost'`; false and undefined both end up
   * in the neutral colours.
   */
  readonly outcome?: 'gained' | 'lost' | false;
}

export function MarksPill({ label, outcome }: MarksPillProps) {
  const { colors } = useKvTheme();
  const { text, background, border } = {
    gained: { text: colors.success, background: colors.lightGreen, border: colors.lightGreen },
    lost: { text: colors.error, background: colors.lightFailed, border: colors.lightFailed },
    none: { text: colors.textSecondary, background: colors.cardBg, border: colors.divider },
  }[outcome || 'none'];
  return (
    <Pills
      clickable={false}
      label={label}
      pillTextColor={text}
      pillBackgroundColor={background}
      borderWidth={T.BORDER_WIDTH}
      borderColor={border}
    />
  );
}

interface OptionProps {
  readonly html: string;
  /**
   * Picks the text and background colours, and decides whether the marker is filled.
   */
  readonly state: OptionState;
  /**
   * An empty string draws nothing, so the empty label of a plain option adds no blank line.
   */
  readonly label?: string;
  /** For a running quiz: the row is a radio button. */
  readonly isSelected?: boolean;
  /**
   * Its presence makes the row touchable and gives it the radio role; without it the row is a
   * static view.
   */
  readonly onPress?: () => void;
}

export function OptionRow({ html, state, label, isSelected, onPress }: OptionProps) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  const { text, background } = OPTION_COLORS[state];
  const color = theme.colors[text];
  const isRight = state === 'right';
  // A missed option is left out on purpose of the marker: its label and background are green like
  // those of a right one, but its marker stays empty because the learner didn't choose it.
  const isJudged = isRight || state === 'wrong';
  const style = [styles.option, { backgroundColor: theme.colors[background] }];
  // Built once for both wrappers below, so a row looks the same whether or not it can be pressed.
  const content = (
    <>
      <KvView style={[styles.marker, isJudged && { backgroundColor: color, borderColor: color }]}>
        {isJudged && <Icon kvIcon size="mid" color="white" name={isRight ? 'check' : 'close'} />}
        {isSelected && <KvView style={styles.dot} />}
      </KvView>
      <KvView style={styles.fill}>
        <HtmlContent
          html={html}
          imagesMaxWidth={T.SCREEN_WIDTH - 104}
          customFontColor={theme.colors.heading}
        />
        {label ? <Span text={label} style={{ color }} /> : null}
      </KvView>
    </>
  );
  // `Boolean` turns a missing `isSelected` into false, so the radio button always states whether
  // it is checked.
  return onPress ? (
    <KvTouchable role="radio" aria-checked={Boolean(isSelected)} style={style} onPress={onPress}>
      {content}
    </KvTouchable>
  ) : (
    <KvView accessible style={style}>
      {content}
    </KvView>
  );
}

/**
 * The solution is mounted only while it is open, so a folded one costs no rendering of its HTML.
 * The fold belongs to the mounted component: passing other `html` leaves it open unless the key
 * changes too.
 */
export function FoldedSolution({ html }: { readonly html: string }) {
  const styles = sheets(useKvTheme());
  const [isSolutionOpen, setSolutionOpen] = useState(false);
  return (
    <>
      <KvTouchable
        aria-expanded={isSolutionOpen}
        style={styles.bar}
        onPress={() => setSolutionOpen(!isSolutionOpen)}
      >
        <H3 text={isSolutionOpen ? 'Hide solution' : 'Show solution'} style={styles.link} />
        <Icon kvIcon color="success" name={isSolutionOpen ? 'keyboard-arrow-up' : 'keyboard-arrow-down'} />
      </KvTouchable>
      {isSolutionOpen && <QuestionText html={html} />}
    </>
  );
}

const sheets = themedSheets((colors) => ({
  fill: { flex: 1 },
  text: { paddingHorizontal: T.SPACING_SMALL, paddingBottom: T.SPACING_SMALL },
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_SMALL,
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_XSMALL,
    borderTopWidth: T.BORDER_WIDTH,
    borderColor: colors.dividerLight,
  },
  marker: {
    width: T.SPACING_MEDIUM,
    height: T.SPACING_MEDIUM,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.SPACING_MEDIUM,
    borderColor: colors.heading,
  },
  dot: {
    width: T.SPACING_XSMALL,
    height: T.SPACING_XSMALL,
    borderRadius: T.SPACING_XSMALL,
    backgroundColor: colors.heading,
  },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: T.ICON_SIZE_LARGE,
    paddingHorizontal: T.SPACING_SMALL,
    borderTopWidth: T.BORDER_WIDTH,
    borderColor: colors.dividerLight,
  },
  link: { color: colors.success },
}));
