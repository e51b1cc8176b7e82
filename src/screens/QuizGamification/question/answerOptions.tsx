import { ON_BLUE } from '@kovani/app/components/liveQuiz/quizStyles';
import { contentIn, type LiveQuestion } from '@kovani/app/models/liveQuiz';
import { darkTheme } from '@kovani/app/theme/KvTheme';
import { ThemeProvider } from '@kovani/app/theme/ThemeContext';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvTextInput,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, Span } from '@kovani/app/ui-components/primitives/texts';
import { HtmlContent } from '@kovani/app/ui-components/richText/HtmlContent';
import { deviceUtils } from '@kovani/platform/device/deviceUtils';
import { withPlainDigits } from '@kovani/platform/text/digits';
import { scaledSize } from '@kovani/platform/ui/scaledSize';

interface OptionsProps {
  readonly question: LiveQuestion;
  readonly language?: number;
  /** The chosen options' uids, or the typed number. */
  readonly answer: readonly string[];
  readonly isLocked: boolean;
  readonly isHost: boolean;
  readonly onChange: (answer: readonly string[]) => void;
}

const LETTERS = 'ABCDEF';

/** The options of a single-choice or multiple-choice question. */
export function ChoiceOptions({ question, language, answer, isLocked, isHost, onChange }: OptionsProps) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  const isMultiple = question.type === 'MULTI_CHOICE';
  const toggled = (uid: string) =>
    question.choices.map((choice) => choice.uid).filter((each) => answer.includes(each) !== (each === uid));
  return (
    <>
      {isMultiple && <Span bold text="SELECT 1 OR MORE OPTIONS" color="secondary" style={styles.heading} />}
      {question.choices.map(({ uid, content }, index) => {
        const isChosen = answer.includes(uid);
        const color = isChosen ? T.COLOR_WHITE : theme.colors.heading;
        return (
          <KvTouchable
            key={uid}
            role={isMultiple ? 'checkbox' : 'radio'}
            aria-checked={isChosen}
            disabled={isLocked || isHost}
            onPress={() => onChange(isMultiple ? toggled(uid) : [uid])}
          >
            <KvView style={[styles.row, isLocked && !isChosen && styles.faded]}>
              {!isHost && (
                <KvView style={[styles.mark, isMultiple && styles.box, isChosen && styles.chosen]}>
                  {isChosen &&
                    (isMultiple ? (
                      <Icon name="check" size="mid" color="white_pure" />
                    ) : (
                      <KvView style={styles.dot} />
                    ))}
                </KvView>
              )}
              <KvView style={[styles.card, isChosen && styles.chosen]}>
                <H3 text={LETTERS[index] ?? ''} style={[styles.letter, { color }]} />
                {/* The dark theme draws formula images in white, which the blue card needs too. */}
                <ThemeProvider value={isChosen ? darkTheme : theme}>
                  <HtmlContent
                    html={contentIn(content, language)}
                    customFontColor={color}
                    imagesMaxWidth={deviceUtils.getScreenWidth() - 134}
                    style={styles.text}
                  />
                </ThemeProvider>
              </KvView>
            </KvView>
          </KvTouchable>
        );
      })}
    </>
  );
}

export function NumericAnswerInput({ answer: [text = ''], isLocked, isHost, onChange }: OptionsProps) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  return (
    <KvTextInput
      aria-label="Your answer"
      keyboardType="numeric"
      placeholder="Type your answer here"
      placeholderTextColor={theme.colors.textSecondaryV8}
      readOnly={isLocked || isHost}
      value={text}
      onChangeText={(typed) => {
        const number = withPlainDigits(typed.trim());
        onChange(number ? [number] : []);
      }}
      style={[styles.field, text !== '' && styles.filled, isLocked && [styles.chosen, ON_BLUE]]}
    />
  );
}

const MARK = scaledSize(20);

const sheets = themedSheets((colors) => ({
  heading: { textAlign: 'center' },
  row: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_XSMALL },
  faded: { opacity: 0.4 },
  mark: {
    width: MARK,
    height: MARK,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: MARK / 2,
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.textSecondaryV1,
    backgroundColor: colors.bgV2,
  },
  box: { borderRadius: T.BORDER_RADIUS },
  dot: { width: MARK * 0.4, height: MARK * 0.4, borderRadius: MARK, backgroundColor: T.COLOR_WHITE },
  card: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    minHeight: T.SPACING_XXLARGE,
    padding: T.SPACING_XSMALL,
    borderRadius: T.BORDER_RADIUS_BIG,
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
    backgroundColor: colors.cardBgV2,
  },
  chosen: { borderColor: colors.liveQuizBlue, backgroundColor: colors.liveQuizBlue },
  letter: { minWidth: T.SPACING_SMALL, fontSize: T.fontSize16 },
  text: { flex: 1 },
  field: {
    height: T.SPACING_XXLARGE,
    paddingHorizontal: T.SPACING_SMALL,
    borderRadius: T.BORDER_RADIUS_BIG,
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
    fontFamily: T.AVERTA_FONT_NORMAL,
    fontSize: T.fontSize16,
    color: colors.heading,
  },
  filled: { fontFamily: T.AVERTA_FONT_BOLD, borderColor: colors.heading },
}));
