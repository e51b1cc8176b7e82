import { KvTextUnscaled } from '@kovani/class-player/kit/KvText';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { useSize } from '@kovani/class-player/kit/useSize';
import { useTween } from '@kovani/class-player/kit/useTween';
import { useClass } from '@kovani/class-player/session/useClass';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { type Emoji, pictureOf } from '@kovani/class-player/store/models/emoji';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { type ComponentRef, useEffect, useRef, useState } from 'react';
import { Animated, Image, Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { chatOf } from './classChat';
import { CHAT_TEST_IDS } from './strings';

/** The room that the closed picker takes beside the input. */
export const EMOJI_SLOT = 44;

const PICKER_TIME = 3000;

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

/** Lies over the input bar. Closed, it shows its first emoji; a tap opens it, and further taps send. */
export function EmojiPicker() {
  const session = useClass();
  const { BASE_1 } = usePlayerTheme();
  const emojis = useClassSelector(({ chat }) => chat.emojis);
  const [taps, setTaps] = useState(0);
  const [{ width }, onLayout] = useSize();
  const strip = useRef<ComponentRef<typeof ScrollView>>(null);
  const isOpen = taps > 0;
  const openness = useTween(Number(isOpen), 250);
  const translateX = openness.interpolate({ inputRange: [0, 1], outputRange: [width - EMOJI_SLOT, 0] });

  useEffect(() => {
    if (taps === 0) return undefined;
    const timer = setTimeout(() => {
      setTaps(0);
      strip.current?.scrollTo({ x: 0 });
    }, PICKER_TIME);
    return () => clearTimeout(timer);
  }, [taps]);

  function press(emoji: Emoji) {
    if (isOpen) chatOf(session).sender.handleEmojiClick(emoji);
    setTaps(taps + 1);
  }

  return (
    <View style={STYLES.picker} onLayout={onLayout}>
      <Animated.View
        style={[
          STYLES.strip,
          { backgroundColor: BASE_1, opacity: width > 0 ? 1 : 0, transform: [{ translateX }] },
        ]}
      >
        <ScrollView ref={strip} horizontal scrollEnabled={isOpen} showsHorizontalScrollIndicator={false}>
          {emojis.map((emoji, order) => (
            <Pressable
              key={emoji.url || emoji.name}
              accessibilityRole="button"
              accessibilityLabel={isOpen ? emoji.name : 'Reactions'}
              aria-hidden={!isOpen && order > 0}
              testID={`${CHAT_TEST_IDS.SEND_EMOJI_BTN}_${order + 1}`}
              onPress={() => press(emoji)}
              style={({ pressed }) => [STYLES.emoji, pressed && STYLES.pressed]}
            >
              <EmojiFace emoji={emoji} size={26} />
            </Pressable>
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
  const canSend = useClassSelector(
    ({ chat, classData }) => classData.isLive && classData.canUserInteract && !chat.areEmojisDisabled,
  );
  const opacity = useTween(Number(groups.length > 0), 250);
  if (groups.length === 0) return null;
  return (
    <Animated.View style={[STYLES.bar, { borderColor: NEW_DIVIDER, opacity }]}>
      <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={STYLES.pills}>
        {groups.map(({ emoji, count, shouldHighlight }) => (
          <Pressable
            key={emoji.url || emoji.name}
            accessibilityRole="button"
            accessibilityLabel={`${emoji.name}: ${count}`}
            disabled={!canSend}
            onPress={() => chatOf(session).sender.handleEmojiClick(emoji)}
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
    height: 26,
    paddingHorizontal: 8,
    borderWidth: 1,
    borderRadius: 13,
  },
});
