import {
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, H4 } from '@kovani/app/ui-components/primitives/texts';
import { HtmlContent } from '@kovani/app/ui-components/richText/HtmlContent';
import { scaledSize } from '@kovani/platform/ui/scaledSize';

interface AnswerFacts {
  /** Undefined for an answer that nobody has judged. */
  readonly correct?: boolean;
  /** The learner chose this option. */
  readonly marked?: boolean;
  /** Tags it as the learner's answer, right or wrong. */
  readonly userAnswer?: boolean;
  readonly isSavedQuestion?: boolean;
  readonly showCorrect?: boolean;
}

function answerTag({ correct, marked, userAnswer, isSavedQuestion, showCorrect = true }: AnswerFacts) {
  if (userAnswer) return isSavedQuestion ? undefined : 'YOUR ANSWER';
  if (correct) return showCorrect ? 'CORRECT ANSWER' : undefined;
  return marked && !isSavedQuestion ? 'INCORRECT' : undefined;
}

interface Props extends AnswerFacts {
  readonly htmlContent?: string;
  readonly text?: string;
  readonly imagesMaxWidth?: number;
}

/** An option or typed answer of a solved question, with its verdict. */
export function AnswerTags({
  htmlContent,
  text,
  imagesMaxWidth = T.SCREEN_WIDTH - scaledSize(96),
  ...facts
}: Props) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  const tag = answerTag(facts);
  const isJudged = facts.correct !== undefined || !facts.userAnswer;
  const color = theme.colors[facts.correct ? 'success' : isJudged ? 'error' : 'textSecondary'];
  return (
    <KvView accessible style={[styles.box, tag && { borderColor: color }]}>
      {htmlContent ? (
        <HtmlContent
          html={htmlContent}
          imagesMaxWidth={imagesMaxWidth}
          customFontColor={theme.colors.heading}
        />
      ) : null}
      {text ? <H3 text={text} /> : null}
      {tag && <H4 text={tag} style={{ color }} />}
    </KvView>
  );
}

const sheets = themedSheets((colors) => ({
  box: {
    padding: T.SPACING_XSMALL,
    gap: T.SPACING_TINY,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS_BIG,
    borderColor: colors.dividerLight,
    backgroundColor: colors.cardBgV2,
  },
}));
