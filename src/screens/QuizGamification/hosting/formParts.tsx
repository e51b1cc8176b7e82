import { QuizButton } from '@kovani/app/components/liveQuiz/QuizButton';
import { QuizSheet } from '@kovani/app/components/liveQuiz/QuizSheet';
import { ON_BLUE } from '@kovani/app/components/liveQuiz/quizStyles';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvScrollView,
  KvTextInput,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { useState } from 'react';
import { GROWS } from '../BluePage';

interface FieldProps {
  readonly title: string;
  readonly value: string;
  /** Makes the field a text input. */
  readonly handleTitleChange?: (text: string) => void;
  readonly placeholder?: string;
  /** Makes the field a drop-down. */
  readonly onPress?: () => void;
}

export function CreateQuizField({ title, value, handleTitleChange, placeholder, onPress }: FieldProps) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  return (
    <KvView style={onPress && GROWS}>
      <Span text={title} color="secondary" />
      {handleTitleChange && (
        <KvTextInput
          autoFocus
          aria-label={title}
          value={value}
          placeholder={placeholder}
          placeholderTextColor={theme.colors.textSecondary}
          onChangeText={handleTitleChange}
          style={[styles.line, styles.input, value !== '' && styles.filled]}
        />
      )}
      {onPress && (
        <KvTouchable
          role="button"
          aria-label={`${title}: ${value}`}
          style={[styles.line, styles.choice]}
          onPress={onPress}
        >
          <H3 text={value} />
          <Icon name="keyboard-arrow-down" />
        </KvTouchable>
      )}
      {!handleTitleChange && !onPress && <H3 text={value} style={styles.fixed} />}
    </KvView>
  );
}

interface SheetProps {
  readonly title: string;
  readonly items: readonly number[];
  readonly selected: number;
  readonly unit?: string;
  readonly note?: string;
  readonly onSavePressed: (value: number) => void;
  readonly handleBSClose: () => void;
}

export function QuizOptionBottomSheet({
  title,
  items,
  selected,
  unit = '',
  note,
  onSavePressed,
  handleBSClose,
}: SheetProps) {
  const [picked, setPicked] = useState(selected);
  const styles = sheets(useKvTheme());
  return (
    <QuizSheet title={title} onClose={handleBSClose}>
      <KvScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.chips}>
        {items.map((value) => (
          <KvTouchable
            key={value}
            role="radio"
            aria-checked={value === picked}
            style={[styles.chip, value === picked && styles.picked]}
            onPress={() => setPicked(value)}
          >
            <H3 text={`${value}${unit}`} style={value === picked && ON_BLUE} />
          </KvTouchable>
        ))}
      </KvScrollView>
      {note && <P text={note} style={styles.note} />}
      <QuizButton label="Save" onPress={() => onSavePressed(picked)} />
    </QuizSheet>
  );
}

const sheets = themedSheets((colors) => ({
  line: { height: T.BUTTON_HEIGHT_DEFAULT, borderBottomWidth: T.BORDER_WIDTH, borderColor: colors.divider },
  input: {
    padding: 0,
    outlineStyle: 'solid',
    outlineWidth: 0,
    fontFamily: T.AVERTA_FONT_NORMAL,
    fontSize: T.fontSize16,
    color: colors.heading,
  },
  filled: { fontFamily: T.AVERTA_FONT_SEMI_BOLD },
  choice: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  fixed: { marginTop: T.SPACING_TINY, color: colors.textSecondary },
  note: { textAlign: 'center' },
  chips: { flexGrow: 1, justifyContent: 'center', gap: T.SPACING_TINY },
  chip: {
    minWidth: T.SPACING_XXLARGE,
    height: T.BUTTON_HEIGHT_DEFAULT,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: T.BORDER_RADIUS_BIG,
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
  },
  picked: { borderColor: colors.liveQuizBlue, backgroundColor: colors.liveQuizBlue },
}));
