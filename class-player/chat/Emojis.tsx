import { useSize } from '@kovani/class-player/kit/hooks/useSize';
import { KvTextUnscaled } from '@kovani/class-player/kit/KvText';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { isUserBanned } from '@kovani/class-player/session/classKind';
import { useClass } from '@kovani/class-player/session/useClass';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { type Emoji, pictureOf } from '@kovani/class-player/store/models/emoji';
import { setIsEmojiViewActive } from '@kovani/class-player/store/slices/chat';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import type { Stop } from '@kovani/class-player/utils/Listeners';
import { isScreenReaderOn } from '@kovani/platform/device/screenReader';
import { isKeyFocus } from '@kovani/platform/ui/isKeyFocus';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { useTween } from '@kovani/platform/ui/useTween';
import { type ComponentRef, useEffect, useRef } from 'react';
import { Animated, Image, ScrollView, StyleSheet, View } from 'react-native';
import { getOrStartChat } from './classChat';
import { CHAT_TEST_IDS } from './strings';

/** The width of the closed picker, beside the input. */
export const EMOJI_SLOT = 44;

const PICKER_TIME = 3000;
/** For screen readers, which don't report where they are. */
const SPOKEN_PICKER_TIME = 20_000;

function EmojiFace({ emoji, size }: { readonly emoji: Emoji; readonly size: number }) {
  const { TEXT_PRIMARY } = usePlayerTheme();
  const uri = pictureOf(emoji);
  return uri ? (
    <Image source={{ uri }} style={{ width: size, height: size }} />
  ) : (
    <KvTextUnscaled style={{ fontSize: size * 0.7, lineHeight: size, color: TEXT_PRIMARY }}>
      {emoji.text}
    </KvTextUnscaled>
  );
}

interface ButtonProps {
  readonly data: Emoji;
  readonly emojiOrder: number;
  /** Whether the picker is open; closed, only the first button can be reached. */
  readonly isOpen: boolean;
  readonly handleEmoji: (emoji: Emoji) => void;
}

function EmojiButton({ data, emojiOrder, isOpen, handleEmoji }: ButtonProps) {
  if (!pictureOf(data) && !data.text) return null;
  const isBehind = !isOpen && emojiOrder > 0;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={isOpen ? data.name : 'Reactions'}
      aria-hidden={isBehind}
      tabIndex={isBehind ? -1 : 0}
      testID={`${CHAT_TEST_IDS.SEND_EMOJI_BTN}_${emojiOrder + 1}`}
      onPress={() => handleEmoji(data)}
      style={({ pressed }) => [STYLES.emoji, pressed && STYLES.pressed]}
    >
      <EmojiFace emoji={data} size={26} />
    </Pressable>
  );
}

/** Lies over the input bar. Closed, it shows its first emoji; a tap opens it, and further taps send. */
export function EmojiPicker() {
  const session = useClass();
  const { BASE_1 } = usePlayerTheme();
  const emojis = useClassSelector(({ chat }) => chat.emojis);
  const isOpen = useClassSelector(({ chat }) => chat.isEmojiViewActive);
  const stopCloseTimer = useRef<Stop>(undefined);
  const [{ width }, onLayout] = useSize();
  const hasKeyFocus = useRef(false);
  const strip = useRef<ComponentRef<typeof ScrollView>>(null);
  const openness = useTween(Number(isOpen), 250);
  const translateX = openness.interpolate({ inputRange: [0, 1], outputRange: [width - EMOJI_SLOT, 0] });

  useEffect(
    () => () => {
      stopCloseTimer.current?.();
      session.store.dispatch(setIsEmojiViewActive(false));
    },
    [session],
  );

  function press(emoji: Emoji) {
    if (isOpen) getOrStartChat(session).sender.handleEmojiClick(emoji);
    session.store.dispatch(setIsEmojiViewActive(true));
    closeLater();
  }

  function closeLater() {
    stopCloseTimer.current?.();
    stopCloseTimer.current = session.scope.after(
      isScreenReaderOn() ? SPOKEN_PICKER_TIME : PICKER_TIME,
      () => {
        if (hasKeyFocus.current) return closeLater();
        session.store.dispatch(setIsEmojiViewActive(false));
        strip.current?.scrollTo({ x: 0 });
      },
    );
  }

  return (
    <View
      style={STYLES.picker}
      onLayout={onLayout}
      onFocus={(event) => {
        hasKeyFocus.current = isKeyFocus(event);
      }}
      onBlur={() => {
        hasKeyFocus.current = false;
      }}
    >
      <Animated.View
        style={[
          STYLES.strip,
          { backgroundColor: BASE_1, opacity: width > 0 ? 1 : 0, transform: [{ translateX }] },
        ]}
      >
        <ScrollView ref={strip} horizontal scrollEnabled={isOpen} showsHorizontalScrollIndicator={false}>
          {emojis.map((emoji, order) => (
            <EmojiButton
              key={emoji.url || emoji.name}
              data={emoji}
              emojiOrder={order}
              isOpen={isOpen}
              handleEmoji={press}
            />
          ))}
        </ScrollView>
      </Animated.View>
    </View>
  );
}

/** What the class has sent in the last few seconds. */
export function ActiveEmojiGroupsBar() {
  const session = useClass();
  const { NEW_DIVIDER, INVERSE_BASE_FILL } = usePlayerTheme();
  const groups = useClassSelector(({ chat }) => chat.activeGroups).filter(({ count }) => count > 0);
  // As the picker, also for those who may not write yet.
  const canSend = useClassSelector(
    (state) => state.classData.isLive && !state.chat.areEmojisDisabled && !isUserBanned(state),
  );
  const isVisible = useClassSelector(({ chat }) => chat.isEmojisActiveViewVisible);
  const opacity = useTween(Number(isVisible), 250);
  if (!isVisible) return null;
  return (
    <Animated.View style={[STYLES.bar, { borderColor: NEW_DIVIDER, opacity }]}>
      <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={STYLES.pills}>
        {groups.map(({ emoji, count, shouldHighlight }) => (
          <Pressable
            key={emoji.url || emoji.name}
            accessibilityRole="button"
            accessibilityLabel={`${emoji.name}: ${count}`}
            disabled={!canSend}
            onPress={() => getOrStartChat(session).sender.handleEmojiClick(emoji)}
            style={[STYLES.pill, { borderColor: shouldHighlight ? INVERSE_BASE_FILL : NEW_DIVIDER }]}
          >
            <EmojiFace emoji={emoji} size={20} />
            <ThemedText
              weight={shouldHighlight ? 'semibold' : 'normal'}
              color={shouldHighlight ? 'TEXT_PRIMARY' : 'TEXT_SECONDARY'}
            >
              {count}
            </ThemedText>
          </Pressable>
        ))}
      </ScrollView>
    </Animated.View>
  );
}

const STYLES = StyleSheet.create({
  picker: {
    position: 'absolute',
    top: 0,
    right: 0,
    bottom: 0,
    left: 0,
    overflow: 'hidden',
    pointerEvents: 'box-none',
  },
  strip: { flex: 1 },
  emoji: { width: EMOJI_SLOT, alignItems: 'center', justifyContent: 'center' },
  pressed: { transform: [{ scale: 1.25 }] },
  bar: { borderTopWidth: 1 },
  pills: { flexGrow: 1, justifyContent: 'center', gap: 6, padding: 4 },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 3,
    minHeight: 26,
    paddingHorizontal: 8,
    borderWidth: 1,
    borderRadius: 13,
  },
});
