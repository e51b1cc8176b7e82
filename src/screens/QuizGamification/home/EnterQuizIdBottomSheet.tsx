import { Coin } from '@kovani/app/components/liveQuiz/Coin';
import { QuizButton } from '@kovani/app/components/liveQuiz/QuizButton';
import { QuizSheet, SHEET_TITLE } from '@kovani/app/components/liveQuiz/QuizSheet';
import { FILL_PARENT } from '@kovani/app/components/liveQuiz/quizStyles';
import {
  KvTextInput,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, H2, Span } from '@kovani/app/ui-components/primitives/texts';
import { withPlainDigits } from '@kovani/platform/text/digits';
import { LiveRegion } from '@kovani/platform/ui/LiveRegion';
import { GROWS } from '../BluePage';

const LENGTH = T.QUIZ_GAMIFICATION_ID_LIMIT;
const PLACES = Array.from({ length: LENGTH }, (_, index) => index);

interface Props {
  readonly quizId: string;
  /** Why the last join failed. */
  readonly joinQuizMessage?: string;
  readonly showIndicator: boolean;
  readonly onChange: (quizId: string) => void;
  readonly onJoinQuizClick: () => void;
  readonly onClose: () => void;
}

export function EnterQuizIdBottomSheet({
  quizId,
  joinQuizMessage,
  showIndicator,
  onChange,
  onJoinQuizClick,
  onClose,
}: Props) {
  const styles = sheets(useKvTheme());
  const isComplete = quizId.length === LENGTH;
  return (
    <QuizSheet onClose={onClose}>
      <KvView style={styles.tip}>
        <Coin size={T.ICON_SIZE_MID_SAVE} />
        <Span
          text="Start earning credits by choosing the right option faster"
          style={[GROWS, styles.tipText]}
        />
      </KvView>
      <LiveRegion>
        <H2
          text={joinQuizMessage ? `😔 ${joinQuizMessage}` : '⌨️ Enter a Quiz ID to join quiz'}
          style={SHEET_TITLE}
        />
      </LiveRegion>
      <KvView style={styles.boxes}>
        {PLACES.map((place) => (
          <KvView key={place} aria-hidden style={[styles.box, place === quizId.length && styles.next]}>
            <H1 text={quizId[place] ?? '-'} style={!quizId[place] && styles.blank} />
          </KvView>
        ))}
        {/* One invisible field over the boxes takes the typing and pasting. */}
        <KvTextInput
          aria-label="Quiz ID"
          autoCapitalize="characters"
          autoCorrect={false}
          caretHidden
          readOnly={showIndicator}
          value={quizId}
          onChangeText={(text) => onChange(withPlainDigits(text).replace(/\s/g, '').slice(0, LENGTH))}
          onSubmitEditing={isComplete ? onJoinQuizClick : undefined}
          style={[FILL_PARENT, styles.field]}
        />
      </KvView>
      <QuizButton
        label={joinQuizMessage ? 'Try again' : 'Join quiz'}
        look={joinQuizMessage ? 'danger' : 'filled'}
        disabled={!isComplete}
        busy={showIndicator}
        onPress={onJoinQuizClick}
      />
    </QuizSheet>
  );
}

const sheets = themedSheets((colors) => ({
  tip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_TINY,
    padding: T.SPACING_XSMALL,
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: 'rgba(255, 173, 59, 0.1)',
  },
  tipText: { color: colors.heading },
  boxes: { flexDirection: 'row', gap: T.SPACING_TINY },
  box: {
    flex: 1,
    height: T.SPACING_XXLARGE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: T.BORDER_RADIUS_BIG,
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
    backgroundColor: colors.cardBgV2,
  },
  next: { borderColor: colors.blue },
  blank: { color: colors.textSecondary },
  field: { opacity: 0.01, color: 'transparent' },
}));
