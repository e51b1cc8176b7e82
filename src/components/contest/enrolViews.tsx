/*
 * Offers the ways to enrol for a learner without a subscription. `enrolMethod` picks the way from
 * the contest and the credits, and there are views for entering a code, paying with credits and
 * having too few of them. The views send no requests: progress and errors come in as props, and
 * presses go out through callbacks. The code view alone keeps state, namely the typed text and the
 * focus.
 */
import { Coin } from '@kovani/app/components/liveQuiz/Coin';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import {
  KvTextInput,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, H2, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { withPlainDigits } from '@kovani/platform/text/digits';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { useState } from 'react';
import { ROW } from './contestParts';

interface EnrolFacts {
  readonly isFirstContest: boolean;
  readonly credits: number;
  readonly price?: number;
}

/** How a learner without a subscription can enrol. */
export function enrolMethod({ isFirstContest, credits, price }: EnrolFacts) {
  // Tested first, so a learner's first contest asks for a code even if its price is 0.
  if (isFirstContest) return 'code';
  if (price === 0) return 'free';
  // With a price of 50, 50 credits are enough and 49 are not. An unknown price compares as 0 and
  // so gives 'credits', not 'free', for any balance that isn't negative.
  return credits >= (price ?? 0) ? 'credits' : 'tooFewCredits';
}

interface ButtonProps {
  readonly isEnrolling: boolean;
  readonly isReady?: boolean;
  readonly onEnrol: () => void;
}

/**
 * The label follows `isEnrolling` alone, so a button that isn't ready yet looks disabled but still
 * reads "Enroll now".
 */
function EnrolButton({ isEnrolling, isReady = true, onEnrol }: ButtonProps) {
  const disabled = isEnrolling || !isReady;
  return (
    <ButtonRow>
      <Button
        size="fullWidth"
        label={isEnrolling ? 'Enrolling' : 'Enroll now'}
        type={disabled ? 'disabledVariant' : 'fill'}
        disabled={disabled}
        onPress={onEnrol}
      />
    </ButtonRow>
  );
}

/**
 * Counted after trimming: a single letter between spaces has length 1 and keeps the button
 * disabled.
 */
const MIN_CODE_LENGTH = 2;

interface CodeProps {
  readonly isEnrolling: boolean;
  /**
   * Shown for as long as the owner passes it, since typing doesn't clear it here. An empty text
   * counts as no error.
   */
  readonly error?: string;
  readonly onEnrol: (code: string) => void;
}

export function InviteCodeEnrollView({ isEnrolling, error, onEnrol }: CodeProps) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  const [text, setText] = useState('');
  const [isFocused, setFocused] = useState(false);
  // The trimmed code is what gets checked and sent, while the field keeps the text with its
  // spaces, so that it doesn't change under the learner's cursor.
  const code = text.trim();
  // In the input's style list the error border follows the focus border and therefore wins while
  // the learner corrects the code. The limit of 20 characters applies to the typed text, spaces
  // included.
  return (
    <KvView style={styles.view}>
      <H2 text="Enter an invite code to enroll in this vantor" style={styles.title} />
      <KvView style={styles.field}>
        <KvTextInput
          placeholder="Enter invite code"
          placeholderTextColor={theme.colors.textSecondary}
          maxLength={20}
          autoCorrect={false}
          autoCapitalize="characters"
          value={text}
          onChangeText={(typed) => setText(withPlainDigits(typed))}
          onFocus={() => setFocused(true)}
          onBlur={() => setFocused(false)}
          style={[styles.input, isFocused && styles.focused, error ? styles.wrong : null]}
        />
        {error ? <Span text={error} style={styles.error} /> : null}
      </KvView>
      <EnrolButton
        isEnrolling={isEnrolling}
        isReady={code.length >= MIN_CODE_LENGTH}
        onEnrol={() => onEnrol(code)}
      />
    </KvView>
  );
}

/**
 * Doesn't compare the two numbers, so the caller must have found the credits sufficient. The
 * remaining props go to the button unchanged.
 */
export function CreditsEnrollView({
  price,
  credits,
  ...button
}: ButtonProps & Record<'price' | 'credits', number>) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.view}>
      <H2 text="Enroll using" style={styles.title} />
      <KvView style={styles.field}>
        <KvView style={styles.line}>
          <Coin size={T.ICON_SIZE_MEDIUM} />
          <H1 text={price} style={styles.price} />
        </KvView>
        <KvView style={styles.line}>
          <P text="You have" />
          <Coin />
          <P text={credits} />
        </KvView>
      </KvView>
      <EnrolButton {...button} />
    </KvView>
  );
}

interface TooFewProps {
  readonly price: number;
  readonly onSubscribe: () => void;
  readonly onGetCredits: () => void;
}

/**
 * Names the full price, not the shortfall: with 20 credits and a price of 50 it still says 50.
 * Both ways out are left to the owner.
 */
export function NotEnoughCreditsView({ price, onSubscribe, onGetCredits }: TooFewProps) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.view}>
      <H2 text="Not enough credits" style={styles.title} />
      <KvView style={styles.line}>
        <P text="You need" />
        <Coin />
        <P text={`${price} to enroll in this vantor`} />
      </KvView>
      <KvView style={styles.field}>
        <ButtonRow>
          <Button size="fullWidth" type="fill" label="Enroll with subscription" onPress={onSubscribe} />
        </ButtonRow>
        <ButtonRow>
          <Button
            size="fullWidth"
            type="hollow"
            label="Get more credits"
            style={styles.quiet}
            onPress={onGetCredits}
          />
        </ButtonRow>
      </KvView>
    </KvView>
  );
}

/**
 * `paddingTop` replaces the general padding at the top of each view, and `line` extends the shared
 * `ROW` by centring its content.
 */
const sheets = themedSheets((colors) => ({
  view: { padding: T.SPACING_SMALL, paddingTop: T.SPACING_LARGE, gap: T.SPACING_MEDIUM },
  title: { marginHorizontal: T.SPACING_XLARGE, textAlign: 'center', fontFamily: T.AVERTA_FONT_SEMI_BOLD },
  line: { ...ROW, justifyContent: 'center' },
  price: { fontSize: T.fontSize40, lineHeight: scaledSize(52) },
  field: { gap: T.SPACING_XSMALL },
  input: {
    padding: T.SPACING_XSMALL,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS_BIG,
    borderColor: colors.divider,
    color: colors.heading,
    fontFamily: T.AVERTA_FONT_NORMAL,
    fontSize: T.H2_SIZE,
  },
  focused: { borderColor: colors.heading },
  wrong: { borderColor: colors.red },
  error: { color: colors.red },
  quiet: { borderColor: colors.halfGrey },
}));
