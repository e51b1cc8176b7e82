import { CAN_CHAT_STATES, Persona } from '@kovani/class-player/constants/wire';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { openInteractionSheet, openSheet } from '@kovani/class-player/session/sheets';
import { useClass } from '@kovani/class-player/session/useClass';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { updateChat } from '@kovani/class-player/store/slices/chat';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { leadFocus } from '@kovani/platform/ui/leadFocus';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { type ComponentRef, useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ChatInputPanel } from './ChatInputPanel';
import { EMOJI_SLOT, EmojiPicker } from './Emojis';
import { shouldShowChatGuidelines } from './guidelines';
import { CHAT_STRINGS } from './strings';

/** The one-line bar under the chat, which opens into the input panel. */
export function ChatInputToolbar() {
  const { store } = useClass();
  const { BASE_0, NEW_DIVIDER } = usePlayerTheme();
  const isDisabled = useClassSelector(({ chat }) => chat.chatDisabledByEducator);
  const hasEmojis = useClassSelector(
    ({ chat, classData }) => !chat.areEmojisDisabled && classData.persona !== Persona.TEACHING_ASSISTANT,
  );
  const draft = useClassSelector(({ chat }) => chat.draftText);
  const [isOpen, setOpen] = useState(false);
  const [hasSent, setSent] = useState(false);
  const field = useRef<ComponentRef<typeof View>>(null);
  useEffect(() => {
    if (!hasSent || !field.current) return;
    // The button that had the focus is gone.
    leadFocus(field.current, false);
    setSent(false);
  }, [hasSent]);
  if (isOpen && isDisabled) setOpen(false);

  function open() {
    const state = store.getState();
    const { canUserInteract, canUserInteractState } = state.classData;
    if (shouldShowChatGuidelines(state)) store.dispatch(openSheet('CHAT_GUIDELINES'));
    else if (canUserInteract || canUserInteractState === CAN_CHAT_STATES.DEFAULT) setOpen(true);
    else store.dispatch(openInteractionSheet());
  }

  if (isOpen) {
    return (
      <ChatInputPanel
        draft={draft}
        onChange={(draftText) => store.dispatch(updateChat({ draftText }))}
        onClose={() => setOpen(false)}
        onSent={() => {
          setOpen(false);
          setSent(true);
        }}
      />
    );
  }
  return (
    <View style={[STYLES.bar, { borderColor: NEW_DIVIDER }]}>
      <Pressable
        ref={field}
        accessibilityRole="button"
        disabled={isDisabled}
        hitSlop={6}
        onPress={open}
        style={[STYLES.field, { backgroundColor: BASE_0, marginRight: hasEmojis ? EMOJI_SLOT : 8 }]}
      >
        <ThemedText
          numberOfLines={1}
          allowFontScaling={false}
          centered={isDisabled && !hasEmojis}
          color={draft && !isDisabled ? 'TEXT_PRIMARY' : 'TEXT_TERTIARY'}
        >
          {isDisabled ? CHAT_STRINGS.EDUCATOR_DISABLED_CHAT : draft || CHAT_STRINGS.TYPE_MESSAGE}
        </ThemedText>
      </Pressable>
      {hasEmojis && <EmojiPicker />}
    </View>
  );
}

const STYLES = StyleSheet.create({
  bar: { paddingVertical: 6, borderTopWidth: 1 },
  field: { minHeight: 32, justifyContent: 'center', marginLeft: 8, paddingHorizontal: 12, borderRadius: 16 },
});
