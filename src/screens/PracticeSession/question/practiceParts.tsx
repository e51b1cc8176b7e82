/*
 * Provides the building blocks for showing a practice question: its header, an answer option and a
 * numeric input. The same option component serves both for answering, where it shows the
 * selection, and for the solution, where it shows the verdict. All of them are controlled by their
 * props and share one set of themed styles, in which later entries of a style list override
 * earlier ones.
 */
import { OPTION_LABELS, optionState } from '@kovani/app/components/questions/optionState';
import { SaveIcon } from '@kovani/app/components/questions/SaveIcon';
import { MULTIPLE_CHOICE } from '@kovani/app/models/quiz/QuizQuestion';
import { ThemedTextInput } from '@kovani/app/ui-components/controls/ThemedTextInput';
import { TickBox } from '@kovani/app/ui-components/controls/TickBox';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  type EventProps,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, H3Bold, Span } from '@kovani/app/ui-components/primitives/texts';
import { HtmlContent } from '@kovani/app/ui-components/richText/HtmlContent';
import { withPlainDigits } from '@kovani/platform/text/digits';
import { Beginning } from '@kovani/platform/ui/Beginning';
import { memo } from 'react';

/**
 * Marks a selected answer when the caller gives no colour; verdicts use the theme's success and
 * error colours instead.
 */
const DEFAULT_COLOR = '#15B4BB';

interface HeaderProps extends Pick<EventProps, 'eventData' | 'eventRedirection'> {
  readonly questionNumber?: number;
  readonly content: string;
  readonly showQuestionNumber?: boolean;
  readonly isHintAvailable?: boolean;
  readonly onPressHint?: () => void;
  readonly isSaved?: boolean;
  /** Called with the current state. */
  readonly onSaveClick?: (isSaved: boolean) => void;
  /** Hides the save toggle. */
  readonly isFreeUser?: boolean;
  readonly withoutBorder?: boolean;
  /**
   * Lowers the minimum height from 150 to 80 and, in the dark theme outside solution mode, puts
   * the header on the page's background.
   */
  readonly isComprehensionQuestion?: boolean;
  readonly isSolutionMode?: boolean;
  readonly goToImage?: (url: string) => void;
}

/**
 * The order of the styles matters: the frame sets a background too, so the page background has to
 * come last to win. The hint needs both isHintAvailable and a handler before it is drawn.
 */
export const PracticeQuestionHeader = memo(function PracticeQuestionHeader(props: HeaderProps) {
  // The number is shown unless it is switched off explicitly. The save toggle sits in the same
  // row, so hiding the number hides the toggle too.
  const { showQuestionNumber = true, isSaved = false, isComprehensionQuestion, onPressHint } = props;
  const theme = useKvTheme();
  const styles = sheets(theme);
  return (
    <KvView
      style={[
        styles.question,
        !props.withoutBorder && styles.framed,
        isComprehensionQuestion && styles.short,
        isComprehensionQuestion && theme.dark && !props.isSolutionMode && styles.onPage,
      ]}
    >
      {showQuestionNumber && (
        <KvView style={styles.row}>
          <Beginning
            label={`Question ${props.questionNumber ?? ''}`}
            of={props.questionNumber}
            style={styles.fill}
          >
            <H3Bold text={`Question ${props.questionNumber ?? ''}`} />
          </Beginning>
          {!props.isFreeUser && (
            <KvTouchable
              uiKey="save_button"
              testId="practice_question_save_button"
              eventData={props.eventData}
              eventRedirection={props.eventRedirection}
              hitSlop={T.SPACING_XSMALL}
              style={styles.link}
              onPress={() => props.onSaveClick?.(isSaved)}
            >
              <SaveIcon isSaved={isSaved} />
              <Span color="primary" text={isSaved ? 'Saved' : 'Save'} />
            </KvTouchable>
          )}
        </KvView>
      )}
      <HtmlContent
        html={props.content}
        customFontColor={theme.colors.heading}
        imagesMaxWidth={T.SCREEN_WIDTH - 4 * T.SPACING_SMALL}
        onImageClicked={props.goToImage}
      />
      {props.isHintAvailable && onPressHint && (
        <KvTouchable hitSlop={T.SPACING_XSMALL} style={styles.link} onPress={onPressHint}>
          <Icon name="highlight" size="mid" color="highlight" />
          <H3 text="Stuck? Use a hint" style={styles.hint} />
        </KvTouchable>
      )}
    </KvView>
  );
});

interface OptionProps {
  readonly uid: string;
  /** The option's letter. */
  readonly optionHeading?: string;
  readonly content: string;
  /**
   * Compared only with MULTIPLE_CHOICE, which gives a checkbox and a tick box; other values, or
   * none, give a radio role and an icon.
   */
  readonly type?: number;
  readonly isSelected?: boolean;
  /**
   * If left out, the option ignores presses and doesn't fade when touched.
   */
  readonly onOptionSelect?: (uid: string) => void;
  readonly color?: string;
  /** Shows the verdict in place of the selection. */
  readonly showResponse?: boolean;
  readonly isCorrectOption?: boolean;
  readonly isUserResponse?: boolean;
  /** Shows the accepted range under a correct numeric answer. */
  readonly showLimits?: boolean;
  /**
   * Drawn as given, and only when showLimits and isCorrectOption are both set.
   */
  readonly lowerLimit?: string;
  readonly upperLimit?: string;
  readonly goToImage?: (url: string) => void;
}

/**
 * What is left of the screen's width for an image once the spacings and the icon beside the text
 * are taken off. It is worked out once, when the module loads, so a change to the paddings around
 * an option has to be repeated here.
 */
const OPTION_IMAGE_WIDTH = T.SCREEN_WIDTH - 5 * T.SPACING_SMALL - T.ICON_SIZE_MID - 15 - T.SPACING_MEDIUM;

/**
 * Has two modes, chosen by showResponse. While answering, the frame and icon follow isSelected; in
 * a solution they follow isCorrectOption and isUserResponse, and isSelected no longer counts. A
 * solution option that is neither correct nor chosen comes without showResponse and so looks like
 * an unselected one.
 */
export const PracticeAnswerOption = memo(function PracticeAnswerOption(props: OptionProps) {
  const {
    uid,
    optionHeading = '',
    isSelected = false,
    color = DEFAULT_COLOR,
    showResponse,
    onOptionSelect,
  } = props;
  const { isCorrectOption = false, isUserResponse = false } = props;
  const theme = useKvTheme();
  const styles = sheets(theme);
  const isMultiple = props.type === MULTIPLE_CHOICE;
  const verdict = { color: isCorrectOption ? theme.colors.success : theme.colors.error };
  // The verdict is tested first and so overrides a selection. With neither, the value is false,
  // which React Native skips in a style list, and the plain frame remains.
  const frame = showResponse
    ? [isCorrectOption ? styles.right : styles.wrong]
    : isSelected && [styles.selected, { borderColor: color }];
  // An unmarked option keeps its icon but makes it transparent, so the text has the same width
  // before and after selecting. In a solution the icon marks the user's own choice, with a cross
  // if it was wrong; a correct option that wasn't chosen is shown by its frame and label alone.
  // The label falls back to 'Incorrectly marked' if OPTION_LABELS gives nothing for the state.
  return (
    <KvView style={[styles.framed, frame]}>
      <KvTouchable
        role={isMultiple ? 'checkbox' : 'radio'}
        aria-checked={showResponse ? isUserResponse : isSelected}
        testId={`practice_answer_${optionHeading}`}
        activeOpacity={onOptionSelect ? 0.7 : 1}
        style={[styles.row, styles.option]}
        onPress={() => onOptionSelect?.(uid)}
      >
        {optionHeading ? <H3Bold text={optionHeading} /> : null}
        <KvView style={styles.fill}>
          <HtmlContent
            html={props.content}
            customFontColor={theme.colors.heading}
            imagesMaxWidth={OPTION_IMAGE_WIDTH - (showResponse ? T.SPACING_MEDIUM : 0)}
            onImageClicked={props.goToImage}
            namesRow
          />
          {showResponse && (
            <Span
              text={OPTION_LABELS[optionState(isCorrectOption, isUserResponse)] || 'Incorrectly marked'}
              style={verdict}
            />
          )}
        </KvView>
        {isMultiple && !showResponse ? (
          <TickBox checked={isSelected} color={color} />
        ) : (
          <KvView style={!(showResponse ? isUserResponse : isSelected) && styles.invisible}>
            <Icon
              kvIcon
              name={showResponse && !isCorrectOption ? 'close-circle' : 'check-circle'}
              color={showResponse ? verdict.color : color}
            />
          </KvView>
        )}
      </KvTouchable>
      {props.showLimits && isCorrectOption && (
        <KvView style={styles.row}>
          {[
            ['Lower limit', props.lowerLimit],
            ['Upper limit', props.upperLimit],
          ].map(([label, limit]) => (
            <KvView key={label} style={styles.limit}>
              <H3 text={limit} />
              <Span text={label} style={verdict} />
            </KvView>
          ))}
        </KvView>
      )}
    </KvView>
  );
});

interface InputProps {
  readonly value: string;
  readonly onInputChange: (text: string) => void;
  readonly color?: string;
  readonly isSelected?: boolean;
}

/**
 * The field is controlled: typed text passes through withPlainDigits before it reaches the caller,
 * and what is shown is the value that comes back. The numeric keyboard doesn't validate anything,
 * as pasted text can hold other characters. The frame is marked by isSelected, not by whether the
 * value is empty.
 */
export function PracticeNumericAnswerInput({
  value,
  onInputChange,
  color = DEFAULT_COLOR,
  isSelected,
}: InputProps) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={[styles.framed, isSelected && [styles.selected, { borderColor: color }]]}>
      <ThemedTextInput
        value={value}
        keyboardType="numeric"
        placeholder="Type your answer here..."
        style={styles.option}
        onChangeText={(text) => onInputChange(withPlainDigits(text))}
      />
    </KvView>
  );
}

/**
 * The option style is shared by the answer options and the numeric input, which keeps their height
 * and padding equal. Both selected and the two verdict styles rely on framed coming before them:
 * selected changes only the border's width and the margin, and right and wrong replace just the
 * colours.
 */
const sheets = themedSheets((colors) => ({
  fill: { flex: 1 },
  row: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_XSMALL },
  link: { flexDirection: 'row', alignItems: 'center', alignSelf: 'center', gap: T.SPACING_MINIMUM },
  question: {
    minHeight: 150,
    padding: T.SPACING_SMALL,
    gap: T.SPACING_XSMALL,
    backgroundColor: colors.cardBg,
  },
  short: { minHeight: 80 },
  onPage: { backgroundColor: colors.bg },
  framed: {
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS_BIG,
    borderColor: colors.divider,
    backgroundColor: colors.cardBg,
  },
  // The margin makes up for the thicker border, so that the text doesn't move.
  selected: { borderWidth: 2 * T.BORDER_WIDTH, margin: -T.BORDER_WIDTH },
  right: { borderColor: colors.success, backgroundColor: colors.lightGreen },
  wrong: { borderColor: colors.error, backgroundColor: colors.lightFailed },
  option: {
    minHeight: T.SPACING_XXLARGE,
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_XSMALL,
  },
  limit: { flex: 1, paddingHorizontal: T.SPACING_SMALL, paddingBottom: T.SPACING_XSMALL },
  invisible: { opacity: 0 },
  hint: { color: colors.orangeVariant },
}));
