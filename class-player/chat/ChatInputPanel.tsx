import { MAX_MESSAGE_LENGTH } from '@kovani/class-player/constants/limits';
import { ChatSendIcon } from '@kovani/class-player/kit/ChatSendIcon';
import { useKeyboard } from '@kovani/class-player/kit/hooks/useKeyboard';
import { KvInput } from '@kovani/class-player/kit/KvInput';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { useClass } from '@kovani/class-player/session/useClass';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { setIsAnyInputFocused } from '@kovani/class-player/store/slices/app';
import { setShowMessageSuggestions } from '@kovani/class-player/store/slices/chat';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { onKeyboardChange } from '@kovani/platform/device/keyboard';
import { useBackKey } from '@kovani/platform/device/useBackKey';
import { cutText } from '@kovani/platform/text/characters';
import { keepFocus } from '@kovani/platform/ui/keepFocus';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { useSecondsLeft } from '@kovani/platform/ui/useSecondsLeft';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { useTimeout } from '@kovani/platform/useTimeout';
import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { getOrStartChat } from './classChat';
import { CHAT_STRINGS, CHAT_TEST_IDS } from './strings';

/** The focus leaves the input before it reaches one of the panel's buttons. */
const BLUR_GRACE = 200;

interface Props {
  readonly draft: string;
  readonly onChange: (draft: string) => void;
  readonly onClose: () => void;
  readonly onSent: () => void;
}

export function ChatInputPanel({ draft, onChange, onClose, onSent }: Props) {
  const session = useClass();
  const { TEXT_PRIMARY, RED_TEXT, NEW_DIVIDER } = usePlayerTheme();
  const blockedUntil = useClassSelector(({ chat }) => chat.blockedUntil);
  const suggestions = useClassSelector(({ chat }) => chat.messageSuggestions);
  const keyboardHeight = useKeyboard().height;
  const [isBlurred, setBlurred] = useState(false);
  const isBlocked = useClassSelector(({ chat }) => chat.isMessagesSendLimitExceeded);
  const showSuggestions = useClassSelector(({ chat }) => chat.showMessageSuggestions);
  const color = isBlocked ? RED_TEXT : TEXT_PRIMARY;
  const { onSendPress } = getOrStartChat(session).sender;
  const close = useEffectEvent(onClose);

  useBackKey(onClose);
  useEffect(() => {
    const keyboard = onKeyboardChange(({ visible }) => visible || close());
    session.store.dispatch(setIsAnyInputFocused(true));
    session.store.dispatch(setShowMessageSuggestions(true));
    return () => {
      keyboard.remove();
      session.store.dispatch(setShowMessageSuggestions(false));
      session.store.dispatch(setIsAnyInputFocused(false));
    };
  }, [session]);
  useTimeout(onClose, isBlurred ? BLUR_GRACE : undefined);

  function send() {
    const written = draft.trim();
    const text = cutText(written, MAX_MESSAGE_LENGTH);
    onSendPress(text);
    const rest = written.slice(text.length).trim();
    onChange(rest);
    if (!rest) onSent();
  }

  return (
    <View
      // Also for its buttons, which the Tab key reaches.
      onFocus={() => setBlurred(false)}
      onBlur={() => setBlurred(true)}
      style={[STYLES.panel, { borderColor: NEW_DIVIDER, marginBottom: keyboardHeight }]}
    >
      <View style={[STYLES.box, { borderColor: color }]}>
        <KvInput
          autoFocus
          multiline
          autoCorrect={false}
          autoComplete="off"
          allowFontScaling={false}
          disableFullscreenUI
          // Several messages that weren't delivered can be in the field. Android would cut them.
          maxLength={Math.max(MAX_MESSAGE_LENGTH, draft.length)}
          placeholder={CHAT_STRINGS.TYPE_MESSAGE}
          value={draft}
          onChangeText={onChange}
          style={[STYLES.input, { color }]}
        />
        {!isBlocked && draft.trim() !== '' && (
          <Pressable
            accessibilityRole="button"
            accessibilityLabel="Send"
            testID={CHAT_TEST_IDS.CHAT_SEND_BTN}
            hitSlop={10}
            {...keepFocus}
            onPress={send}
            style={STYLES.send}
          >
            <ChatSendIcon size={28} />
          </Pressable>
        )}
      </View>
      {isBlocked && <BlockNotice until={blockedUntil} />}
      {showSuggestions && !isBlocked && draft === '' && suggestions.length > 0 && (
        <ScrollView
          horizontal
          keyboardShouldPersistTaps="always"
          showsHorizontalScrollIndicator={false}
          contentContainerStyle={STYLES.chips}
        >
          {suggestions.map((text) => (
            <Pressable
              key={text}
              accessibilityRole="button"
              {...keepFocus}
              onPress={() => onSendPress(text)}
              style={[STYLES.chip, { borderColor: NEW_DIVIDER }]}
            >
              <ThemedText>{text}</ThemedText>
            </Pressable>
          ))}
        </ScrollView>
      )}
    </View>
  );
}

function BlockNotice({ until }: { readonly until: number }) {
  const tempBlockedTimeRemaining = useSecondsLeft(until);
  return (
    <View>
      <ThemedText size={11} color="TEXT_SECONDARY">
        {CHAT_STRINGS.MAX_MESSAGE_COUNT_REACHED_MESSAGE}
      </ThemedText>
      <ThemedText size={11} weight="semibold">
        {CHAT_STRINGS.SEND_MESSAGE}
        <ThemedText size={11} weight="semibold" color="BLUE">
          {CHAT_STRINGS.SECONDS_LEFT(tempBlockedTimeRemaining)}
        </ThemedText>
      </ThemedText>
    </View>
  );
}

const STYLES = StyleSheet.create({
  panel: { gap: 6, padding: 8, borderTopWidth: 1 },
  box: { height: 64, flexDirection: 'row', borderWidth: 1, borderRadius: 8 },
  input: {
    flex: 1,
    padding: 8,
    fontSize: 13,
    textAlignVertical: 'top',
    outlineWidth: 0,
    outlineStyle: 'solid',
  },
  send: { alignSelf: 'flex-end', margin: 6 },
  chips: { gap: 6 },
  chip: { minHeight: 28, justifyContent: 'center', paddingHorizontal: 10, borderWidth: 1, borderRadius: 14 },
});
