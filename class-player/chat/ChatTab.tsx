import { chatEvents } from '@kovani/class-player/analytics/names/chatNames';
import { sourceTypes } from '@kovani/class-player/analytics/names/segmentNames';
import { SegmentEventManager } from '@kovani/class-player/analytics/SegmentEventManager';
import { KvText } from '@kovani/class-player/kit/KvText';
import { PlayerButton } from '@kovani/class-player/kit/PlayerButton';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { useClass } from '@kovani/class-player/session/useClass';
import type { ClassState } from '@kovani/class-player/store/classState';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { Spoken } from '@kovani/platform/ui/Spoken';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ChatMessageList } from './ChatMessageList';
import { getOrStartChat } from './classChat';
import { ActiveEmojiGroupsBar } from './Emojis';
import { LinkedText } from './LinkedText';
import { CHAT_STRINGS } from './strings';

export function ChatTab() {
  const isTyping = useClassSelector(({ app }) => app.isAnyInputFocused);
  return (
    <View style={STYLES.tab}>
      {!isTyping && <PinnedMessage />}
      <ChatMessageList />
      {!isTyping && <ActiveEmojiGroupsBar />}
      <LoadMoreButton />
      <ChatNews />
    </View>
  );
}

/** Says what the eye sees in passing: that the room has the learner's message, and what has just been pinned. */
function ChatNews() {
  const session = useClass();
  const [news, setNews] = useState('');
  useEffect(() => {
    const subscriptions = [
      // Only a changed text is said, and the next one may read the same.
      session.watch(
        ({ chat }) => chat.unsentMessages,
        () => setNews(''),
      ),
      session.watch(
        ({ chat }) => chat.sentCount,
        () => setNews(CHAT_STRINGS.SENT),
      ),
      session.watch(selectPinnedText, (text) => setNews(text ? `${CHAT_STRINGS.PINNED}: ${text}` : '')),
    ];
    return () => {
      for (const subscription of subscriptions) subscription.remove();
      setNews('');
    };
  }, [session]);
  return <Spoken text={news} />;
}

const selectPinnedText = ({ chat, screen }: ClassState) =>
  screen.isChatEnabled ? chat.pinnedMessage?.text : undefined;

/** One line, until it is tapped. */
function PinnedMessage() {
  const { CHAT_EDUCATOR, BLUE } = usePlayerTheme();
  const text = useClassSelector(selectPinnedText);
  const [isExpanded, setExpanded] = useState(false);
  if (!text) return null;
  const toggle = () => {
    setExpanded(!isExpanded);
    SegmentEventManager.sendEvent(chatEvents.CHAT_PINNED_MESSAGE_CLICKED, {}, [
      sourceTypes.LIVE,
      sourceTypes.REPLAY,
    ]);
  };
  return (
    <Pressable
      aria-expanded={isExpanded}
      onPress={toggle}
      style={[STYLES.pin, { backgroundColor: CHAT_EDUCATOR }]}
    >
      <ThemedText size={11} numberOfLines={isExpanded ? 8 : 1}>
        <KvText weight="bold" style={{ color: BLUE }}>{`${CHAT_STRINGS.PINNED}  `}</KvText>
        <LinkedText text={text} />
      </ThemedText>
    </Pressable>
  );
}

function LoadMoreButton() {
  const session = useClass();
  const isShown = useClassSelector(({ chat }) => chat.showLoadMore);
  const loading = useClassSelector(({ chat }) => chat.isLoadingMore);
  if (!isShown) return null;
  return (
    <View style={STYLES.more}>
      <PlayerButton
        type="SECONDARY"
        size="PILL"
        text="Load more"
        loading={loading}
        onPress={getOrStartChat(session).history.handleLoadMore}
      />
    </View>
  );
}

const STYLES = StyleSheet.create({
  tab: { flex: 1, overflow: 'hidden' },
  pin: { paddingHorizontal: 10, paddingVertical: 5 },
  more: { paddingHorizontal: 8, paddingBottom: 4 },
});
