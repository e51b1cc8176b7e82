import { KvInput } from '@kovani/class-player/kit/KvInput';
import { KvTextUnscaled } from '@kovani/class-player/kit/KvText';
import { useClassDispatch } from '@kovani/class-player/store/hooks';
import { LearnerNotesUtil, NotesCategory } from '@kovani/class-player/store/models/learnerNote';
import { setIsAnyInputFocused } from '@kovani/class-player/store/slices/app';
import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { PlayerEventBus } from '@kovani/class-player/utils/PlayerEventBus';
import { onKeyboardChange } from '@kovani/platform/device/keyboard';
import { useBackKey } from '@kovani/platform/device/useBackKey';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { type ComponentRef, useEffect, useRef, useState } from 'react';
import { type PressableProps, StyleSheet, type TextInput, View } from 'react-native';

interface Props {
  readonly text: string;
  readonly category: NotesCategory;
  readonly testIds: Readonly<Record<'field' | 'bookmark' | 'important' | 'save', string>>;
  readonly onChangeText: (text: string) => void;
  readonly onChangeCategory: (category: NotesCategory) => void;
  readonly onSave: () => void;
  /** The learner left the editor in any other way. */
  readonly onLeave: () => void;
}

/** Covers the notes panel with a text field, the category choice and a save button. */
export function NoteEditor({
  text,
  category,
  testIds,
  onChangeText,
  onChangeCategory,
  onSave,
  onLeave,
}: Props) {
  const { BASE_1, BORDER, BLUE, ORANGE, GREEN } = usePlayerTheme();
  const field = useRef<ComponentRef<typeof TextInput>>(null);
  const { keyboardHeight, focusProps } = useEditorFocus(onLeave);

  const choiceProps = (value: NotesCategory) => ({
    ...focusProps,
    isSelected: value === category,
    onPress() {
      onChangeCategory(value);
      field.current?.focus();
    },
  });

  return (
    <View style={[StyleSheet.absoluteFill, { backgroundColor: BASE_1, paddingBottom: keyboardHeight }]}>
      <View
        style={[
          STYLES.block,
          { borderColor: BORDER },
          keyboardHeight > 0 ? STYLES.aboveKeyboard : STYLES.short,
        ]}
      >
        <KvInput
          ref={field}
          autoFocus
          multiline
          disableFullscreenUI
          allowFontScaling={false}
          weight="semibold"
          aria-label="Note"
          testID={testIds.field}
          value={text}
          placeholder={LearnerNotesUtil.getNoteNameFromType(category)}
          onChangeText={onChangeText}
          style={STYLES.field}
          {...focusProps}
        />
        <View style={STYLES.row}>
          <NoteCategoryRadioButton
            label="BOOKMARK"
            color={BLUE}
            testID={testIds.bookmark}
            {...choiceProps(NotesCategory.BOOKMARK)}
          />
          <NoteCategoryRadioButton
            label="IMPORTANT"
            color={ORANGE}
            testID={testIds.important}
            {...choiceProps(NotesCategory.IMPORTANT)}
          />
          <Pressable
            role="button"
            testID={testIds.save}
            hitSlop={8}
            onPress={onSave}
            style={STYLES.save}
            {...focusProps}
          >
            <KvTextUnscaled weight="bold" style={[STYLES.label, { color: GREEN }]}>
              SAVE
            </KvTextUnscaled>
          </Pressable>
        </View>
      </View>
    </View>
  );
}

interface RadioProps extends PressableProps {
  readonly label: string;
  readonly color: string;
  readonly isSelected: boolean;
}

function NoteCategoryRadioButton({ label, color, isSelected, ...button }: RadioProps) {
  const { TEXT_SECONDARY } = usePlayerTheme();
  const tint = isSelected ? color : TEXT_SECONDARY;
  return (
    <Pressable {...button} role="radio" aria-checked={isSelected} style={STYLES.choice}>
      <View style={[STYLES.ring, { borderColor: tint, borderWidth: isSelected ? 4.5 : 2 }]} />
      <KvTextUnscaled weight="bold" style={[STYLES.label, { color: tint }]}>
        {label}
      </KvTextUnscaled>
    </Pressable>
  );
}

/** Calls `onLeave` when the focus or the keyboard goes, on the back key, and when a call is answered. */
function useEditorFocus(onLeave: () => void) {
  const dispatch = useClassDispatch();
  const [keyboardHeight, setKeyboardHeight] = useState(0);
  const blurTimer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const leave = useEffectEvent(onLeave);
  useBackKey(onLeave);

  useEffect(() => {
    dispatch(setIsAnyInputFocused(true));
    const keyboard = onKeyboardChange(({ visible, height }) =>
      visible ? setKeyboardHeight(height) : leave(),
    );
    const stopListening = PlayerEventBus.registerListener(() => leave(), 'RAHCallAction');
    return () => {
      keyboard.remove();
      stopListening();
      clearTimeout(blurTimer.current);
      dispatch(setIsAnyInputFocused(false));
    };
  }, [dispatch]);

  // In a browser, pressing one of the editor's buttons first moves the focus to it.
  const focusProps = {
    onFocus: () => clearTimeout(blurTimer.current),
    onBlur() {
      blurTimer.current = setTimeout(onLeave);
    },
  };
  return { keyboardHeight, focusProps };
}

const STYLES = StyleSheet.create({
  block: { borderBottomWidth: 1 },
  short: { height: '30%', minHeight: 140, maxHeight: '100%' },
  aboveKeyboard: { flex: 1 },
  field: {
    flex: 1,
    padding: 10,
    fontSize: moderateScale(13),
    textAlignVertical: 'top',
    outlineWidth: 0,
    outlineStyle: 'solid',
  },
  // In a small phone's sidebar the save button takes a second line.
  row: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 6, paddingHorizontal: 8 },
  choice: { minHeight: 32, flexDirection: 'row', alignItems: 'center', gap: 3 },
  ring: { width: 14, height: 14, borderRadius: 7 },
  label: { fontSize: 10 },
  save: { minHeight: 32, marginLeft: 'auto', justifyContent: 'center' },
});
