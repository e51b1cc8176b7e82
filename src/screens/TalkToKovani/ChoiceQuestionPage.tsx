import type { TalkQuestion } from '@kovani/app/store/slices/user';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P } from '@kovani/app/ui-components/primitives/texts';
import { useState } from 'react';
import { ActivityIndicator } from 'react-native';
import { TalkToKovaniCard } from './pieces';

interface Props {
  readonly question: TalkQuestion;
  readonly isSubmitting: boolean;
  readonly isSubmitted: boolean;
  readonly onOptionSelect: (optionUid: string) => void;
}

export function ChoiceQuestionPage({ question, isSubmitting, isSubmitted, onOptionSelect }: Props) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  const [selectedUid, setSelectedUid] = useState<string>();

  function select(uid: string) {
    setSelectedUid(uid);
    onOptionSelect(uid);
  }

  return (
    <TalkToKovaniCard>
      <H2 text={question.content} />
      {question.options.map(({ uid, content }) => {
        const isSelected = uid === selectedUid;
        const isFilled = isSelected && !isSubmitting;
        return (
          <KvTouchable
            key={uid}
            accessibilityRole="radio"
            aria-checked={isSelected}
            disabled={isSubmitting || isSubmitted}
            onPress={() => select(uid)}
            style={[styles.option, isFilled && styles.filled]}
          >
            <KvView style={[styles.mark, !isSelected && styles.empty, isFilled && styles.checked]}>
              {isFilled && <Icon kvIcon name="check" size="mid" color="success" />}
              {isSelected && isSubmitting && <ActivityIndicator color={theme.colors.heading} />}
            </KvView>
            <P color="primary" text={content} style={[styles.text, isFilled && styles.onFilled]} />
          </KvTouchable>
        );
      })}
    </TalkToKovaniCard>
  );
}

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
  text: { flex: 1 },
  onFilled: { color: colors.onAccent },
}));
