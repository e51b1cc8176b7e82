/*
 * Offers the inputs for single choice, multiple choice and integer questions. The two choice
 * inputs are one list that differs only by `isMultiple`. The parent holds the answer: every press
 * or edit works out a complete new answer and hands it to `onSubmitAnswer`, or to
 * `removeSubmittedAnswer` once nothing is left of it. Only the integer input also keeps a local
 * copy, which protects the text being typed.
 */
import type { AnswerRecord, QuizAnswer } from '@kovani/app/models/quiz/QuizQuestion';
import { isSame } from '@kovani/app/store/slices/quiz/pendingAnswer';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  AnalyticsComponent,
  KvTextInput,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  themedSheets,
  useKvTheme,
  withKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { HtmlContent } from '@kovani/app/ui-components/richText/HtmlContent';
import { DEFAULT_LANGUAGE_ID, textIn } from '@kovani/app/utils/pickLanguage';
import { withPlainDigits } from '@kovani/platform/text/digits';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { useState } from 'react';

export type AnswerFields = Pick<AnswerRecord, 'attempt_list' | 'answer_rank'>;

interface InputProps {
  readonly submittedAnswer?: AnswerFields;
  readonly onSubmitAnswer: (fields: AnswerFields) => void;
  readonly removeSubmittedAnswer: (fields: AnswerFields) => void;
}

interface OptionProps extends InputProps {
  readonly answers: readonly QuizAnswer[];
  readonly language?: number;
  readonly goToImage?: (url: string) => void;
}

/**
 * Stands for "no answer" in both kinds of input. The object is shared, so it must not be changed
 * in place.
 */
const CLEARED: AnswerFields = { attempt_list: [], answer_rank: 0 };

/**
 * Worked out once, when the module loads, so a later change of the screen's width doesn't reach
 * it.
 */
export const IMAGE_WIDTH = T.SCREEN_WIDTH - scaledSize(64);

/**
 * Keeps no selection itself: a pressed row looks chosen only after the parent has passed back a
 * new `submittedAnswer`.
 */
class OptionListView extends AnalyticsComponent<
  OptionProps & ThemedProps & { readonly isMultiple?: boolean }
> {
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'test_series_scq', 'Component Name': 'TestSeriesSCQ' };
  }

  /**
   * Builds the whole new list instead of reporting the one change. With multiple choice, pressing
   * b while a and b are chosen leaves [a], and pressing c then gives [a, c]. With single choice
   * `others` is empty, so pressing b replaces a, while pressing a chosen a again leaves an empty
   * list and removes the answer.
   */
  #toggle({ uid, rank }: QuizAnswer) {
    const { submittedAnswer, isMultiple, onSubmitAnswer, removeSubmittedAnswer } = this.props;
    const chosen = submittedAnswer?.attempt_list ?? [];
    const others = isMultiple ? chosen.filter((each) => each !== uid) : [];
    const attempt_list = chosen.includes(uid) ? others : [...others, uid];
    if (attempt_list.length > 0) onSubmitAnswer({ attempt_list, answer_rank: rank });
    else removeSubmittedAnswer(CLEARED);
  }

  /**
   * Because the rows are reused from one question to the next, whatever they show has to come from
   * the props. A `language` of 0 falls back to the default just as a missing one does.
   */
  override render() {
    const { theme, answers, language, submittedAnswer, isMultiple, goToImage } = this.props;
    const styles = sheets(theme);
    return answers.map((option, index) => {
      // Comparing with true turns the undefined of a question without an answer into false, so
      // `aria-checked` gets a real boolean.
      const isChosen = submittedAnswer?.attempt_list.includes(option.uid) === true;
      return (
        <KvTouchable
          // biome-ignore lint/suspicious/noArrayIndexKey: reusing the rows makes the next question appear sooner.
          key={index}
          role={isMultiple ? 'checkbox' : 'radio'}
          aria-checked={isChosen}
          testId={`test_answer_${isMultiple ? 'mcq_' : ''}${index}`}
          style={[styles.row, index > 0 && styles.divided]}
          onPress={() => this.#toggle(option)}
        >
          <KvView style={[styles.marker, isChosen && isMultiple && styles.filled]}>
            {isChosen && isMultiple && <Icon kvIcon name="check" size="mid" color="white" />}
            {isChosen && !isMultiple && <KvView style={styles.dot} />}
          </KvView>
          <HtmlContent
            html={textIn(option.content, language || DEFAULT_LANGUAGE_ID)}
            customFontColor={theme.colors.black}
            imagesMaxWidth={IMAGE_WIDTH}
            onImageClicked={goToImage}
            namesRow
            style={styles.content}
          />
        </KvTouchable>
      );
    });
  }
}

const OptionList = withKvTheme(OptionListView);

export const SingleChoiceAnswerInput = (props: OptionProps) => <OptionList {...props} />;
export const MultipleChoiceAnswerInput = (props: OptionProps) => <OptionList {...props} isMultiple />;

/** Keeps the number as it was typed, so give it the question's uid as its key. */
export function IntegerAnswerInput({ submittedAnswer, onSubmitAnswer, removeSubmittedAnswer }: InputProps) {
  // Stays undefined until the first edit. A new key remounts the input and so empties this state;
  // otherwise text typed for one question could reappear in another with an equal answer.
  const [typed, setTyped] = useState<AnswerFields>();
  // The server may write the same number in another way, which mustn't change it while the learner types.
  const [text = ''] = (isSame(typed, submittedAnswer) ? typed : submittedAnswer)?.attempt_list ?? [];
  const theme = useKvTheme();

  // Digits are converted before anything is stored, so the field, the local copy and the submitted
  // answer hold the same text. Typing 42 submits ['42'] without a rank; deleting the last
  // character makes the text empty and takes the removing branch instead.
  function change(input: string) {
    const text = withPlainDigits(input);
    const answer = text ? { attempt_list: [text] } : CLEARED;
    setTyped(answer);
    if (text) onSubmitAnswer(answer);
    else removeSubmittedAnswer(answer);
  }

  return (
    <KvTextInput
      accessible
      accessibilityLabel="Your answer"
      testID="test_series_integer_text_box"
      keyboardType="numeric"
      placeholder="Type in your answer"
      placeholderTextColor={theme.colors.grey}
      underlineColorAndroid="transparent"
      value={text}
      onChangeText={change}
      style={sheets(theme).field}
    />
  );
}

/**
 * Also used as the corner radius of the marker and its dot: a radius of at least half the side
 * makes a square round.
 */
const MARKER_SIZE = scaledSize(22);

const sheets = themedSheets((colors) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    paddingVertical: T.SPACING_SMALL,
  },
  divided: { borderTopWidth: T.BORDER_WIDTH, borderColor: colors.dividerLight },
  content: { flex: 1 },
  marker: {
    width: MARKER_SIZE,
    height: MARKER_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: T.BORDER_WIDTH_COMPENSATION,
    borderRadius: MARKER_SIZE,
    borderColor: colors.heading,
  },
  filled: { backgroundColor: colors.heading },
  dot: {
    width: T.SPACING_XSMALL,
    height: T.SPACING_XSMALL,
    borderRadius: MARKER_SIZE,
    backgroundColor: colors.heading,
  },
  field: {
    marginTop: T.SPACING_TINY,
    paddingVertical: T.SPACING_XSMALL,
    borderBottomWidth: T.BORDER_WIDTH_MID,
    borderColor: colors.success,
    outlineStyle: 'solid',
    outlineWidth: 0,
    color: colors.black,
    fontFamily: T.AVERTA_FONT_NORMAL,
    fontSize: T.H2_SIZE,
  },
}));
