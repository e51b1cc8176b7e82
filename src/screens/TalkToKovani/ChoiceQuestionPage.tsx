/*
 * Shows a question with its options as radio rows and sends the answer on the first tap, with no
 * separate submit button. The page remembers which option was tapped, while the parent owns the
 * request and reports it through isSubmitting and isSubmitted. Together they decide how a row
 * looks: outlined mark, spinner, or filled with a check.
 */
import type { TalkQuestion } from '@kovani/app/store/slices/user';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvAnimated,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P } from '@kovani/app/ui-components/primitives/texts';
import { useTween } from '@kovani/platform/ui/useTween';
import { useState } from 'react';
import { Easing } from 'react-native';
import { TalkToKovaniCard } from './talkParts';

interface Props {
  readonly question: TalkQuestion;
  readonly isSubmitting: boolean;
  readonly isSubmitted: boolean;
  readonly onOptionSelect: (optionUid: string) => void;
}

export function ChoiceQuestionPage({ question, isSubmitting, isSubmitted, onOptionSelect }: Props) {
  // Undefined until the first tap, so no option starts out as selected.
  const [selectedUid, setSelectedUid] = useState<string>();

  // Marks the option before reporting it, so that the spinner appears on the right row when
  // isSubmitting turns true.
  function select(uid: string) {
    setSelectedUid(uid);
    onOptionSelect(uid);
  }

  return (
    <TalkToKovaniCard>
      <H2 isPageTitle text={question.content} />
      {question.options.map(({ uid, content }) => (
        <Option
          key={uid}
          text={content}
          selected={uid === selectedUid}
          loading={isSubmitting}
          onPress={isSubmitting || isSubmitted ? undefined : () => select(uid)}
        />
      ))}
    </TalkToKovaniCard>
  );
}

interface OptionProps {
  readonly text: string;
  readonly selected: boolean;
  /** An answer is being sent. */
  readonly loading: boolean;
  /**
   * Left out while an answer is being sent and after it was accepted; the row is disabled without
   * it. If sending fails, both flags are false and the learner can choose again.
   */
  readonly onPress?: () => void;
}

function Option({ text, selected, loading, onPress }: OptionProps) {
  const styles = sheets(useKvTheme());
  // While the answer is being sent, the chosen row keeps its plain background and shows the
  // spinner. The success colour and the check wait until loading ends. The other rows keep their
  // outlined mark throughout.
  const isFilled = selected && !loading;
  return (
    <KvTouchable
      accessibilityRole="radio"
      aria-checked={selected}
      disabled={!onPress}
      onPress={onPress}
      style={[styles.option, isFilled && styles.filled]}
    >
      <KvView style={[styles.mark, !selected && styles.empty, isFilled && styles.checked]}>
        {isFilled && <Icon kvIcon name="check" size="mid" color="success" />}
        {selected && loading && <CustomActivityIndicator />}
      </KvView>
      <P color="primary" text={text} style={[styles.text, isFilled && styles.onFilled]} />
    </KvTouchable>
  );
}

/** Three quarters of a ring, as large as an option's mark, turning once a second. */
function CustomActivityIndicator() {
  const styles = sheets(useKvTheme());
  // Linear easing keeps the speed even, and 0 and 360 degrees look the same, so the repeat has no
  // visible jump. A quarter of the way through, after 250 ms, the ring stands at 90 degrees.
  const turn = useTween(1, 1000, { from: 0, easing: Easing.linear, repeats: true });
  const rotate = turn.interpolate({ inputRange: [0, 1], outputRange: ['0deg', '360deg'] });
  return (
    <KvAnimated.View role="progressbar" style={[styles.mark, styles.spinner, { transform: [{ rotate }] }]} />
  );
}

/**
 * Entries such as filled, empty and onFilled are partial styles. They are placed after their base
 * style in the arrays above, so their values override it. The spinner's transparent bottom border
 * is what leaves three quarters of the ring.
 */
const sheets = themedSheets((colors) => ({
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    padding: T.SPACING_SMALL,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS_BIG,
    borderColor: colors.borderColorV4,
    backgroundColor: colors.cardBg,
  },
  filled: { borderColor: colors.success, backgroundColor: colors.success },
  mark: {
    width: T.ICON_SIZE_MID_SAVE,
    height: T.ICON_SIZE_MID_SAVE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: T.ICON_SIZE_MID_SAVE,
  },
  empty: { borderWidth: T.BORDER_WIDTH, borderColor: colors.textSecondary },
  checked: { backgroundColor: colors.whitePure },
  spinner: { borderWidth: 1.5, borderColor: colors.heading, borderBottomColor: 'transparent' },
  text: { flex: 1 },
  onFilled: { color: colors.onAccent },
}));
