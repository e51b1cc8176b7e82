import { type Answers, isAnswered, type QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvStyleSheet,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { getTestIdProperties } from '@kovani/app/ui-components/primitives/testIds';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { Text } from 'react-native';

export interface TileProps {
  readonly submittedAnswers: Answers;
  readonly markedQuestions: ReadonlySet<string>;
  readonly currentQuestionUid: string;
  readonly goToQuestion: (uid: string) => void;
}

/** A tile is a single text unless it carries an icon, because a test can have hundreds. */
export function QuestionTileGrid(props: TileProps & { readonly questions: readonly QuizQuestion[] }) {
  const { questions, submittedAnswers, markedQuestions, currentQuestionUid, goToQuestion } = props;
  const styles = sheets(useKvTheme());

  function renderTile({ uid, questionRank }: QuizQuestion) {
    const [isShown, isMarked] = [uid === currentQuestionUid, markedQuestions.has(uid)];
    const hasAnswer = isAnswered(submittedAnswers[uid]);
    const tile = (
      <Text
        key={uid}
        role="button"
        accessibilityLabel={`Question ${questionRank}${hasAnswer ? ', answered' : ''}${isMarked ? ', marked' : ''}${isShown ? ', current question' : ''}`}
        {...getTestIdProperties(`test_section_overview_question_${questionRank}`)}
        allowFontScaling={false}
        style={[styles.tile, hasAnswer && styles.answered, isShown && styles.shown]}
        onPress={() => goToQuestion(uid)}
      >
        {questionRank}
      </Text>
    );
    if (!isShown && !isMarked) return tile;
    return (
      <KvView key={uid}>
        {tile}
        <KvView style={styles.icons}>
          {isShown && <Icon kvIcon name="arrow-drop-down" color="heading" style={styles.arrow} />}
          {isMarked && <Icon kvIcon name="save" size="mid" color="highlight" style={styles.mark} />}
        </KvView>
      </KvView>
    );
  }

  return <KvView style={styles.grid}>{questions.map(renderTile)}</KvView>;
}

const SIZE = scaledSize(42);

const sheets = themedSheets((colors) => ({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: scaledSize(14), paddingTop: T.SPACING_MID },
  tile: {
    width: SIZE,
    height: SIZE,
    lineHeight: SIZE - 2 * T.BORDER_WIDTH,
    textAlign: 'center',
    fontFamily: T.AVERTA_FONT_SEMI_BOLD,
    fontSize: T.P_SIZE,
    color: colors.heading,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS_BIG,
    borderColor: colors.halfGrey,
  },
  answered: { backgroundColor: colors.colorBaseFill, borderColor: colors.colorBaseFill, color: colors.bg },
  shown: { borderColor: colors.heading },
  // Android ignores `pointerEvents` on a text.
  icons: { ...KvStyleSheet.absoluteFill, pointerEvents: 'none' },
  arrow: { position: 'absolute', top: -T.SPACING_MID, alignSelf: 'center' },
  mark: { position: 'absolute', right: -T.SPACING_MINIMUM, bottom: -T.SPACING_MINIMUM },
}));
