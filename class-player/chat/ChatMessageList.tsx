import { EmptyStateView } from '@kovani/class-player/kit/EmptyStateView';
import { useSize } from '@kovani/class-player/kit/hooks/useSize';
import { Illustration } from '@kovani/class-player/kit/Illustration';
import { InvertedList } from '@kovani/class-player/kit/InvertedList';
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { RoomConnecting } from '@kovani/class-player/kit/RoomConnecting';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { isClassOver, isJoiningRoom, isLiveClass } from '@kovani/class-player/session/classKind';
import { openSheet } from '@kovani/class-player/session/sheets';
import { useClass } from '@kovani/class-player/session/useClass';
import type { ClassState } from '@kovani/class-player/store/classState';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import type { ChatMessageRecord } from '@kovani/class-player/store/models/chatMessage';
import { updateChat } from '@kovani/class-player/store/slices/chat';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { PlayerEventBus } from '@kovani/class-player/utils/PlayerEventBus';
import { ListStop } from '@kovani/platform/ui/ListStop';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { memo, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { Animated, type FlatList, StyleSheet } from 'react-native';
import { type AggregatedMessage, aggregateMessages, countNewMessages } from './aggregateMessages';
import { ChatMessageRow, TIME_WIDTH } from './ChatMessageRow';
import { CHAT_OFF, EMPTY_CHAT } from './chatIllustrations';
import { getOrStartChat } from './classChat';
import { CHAT_EMPTY_STATES } from './strings';
import { useSwipeToReveal } from './useSwipeToReveal';

const keyOf = ({ id }: AggregatedMessage) => id;

function useAggregatedMessages() {
  const messages = useClassSelector(({ chat }) => chat.messages);
  const unsent = useClassSelector(({ chat }) => chat.unsentMessages);
  const until = useClassSelector(({ chat }) => chat.syncedUntil);
  const previous = useRef<readonly AggregatedMessage[]>([]);
  return useMemo(() => {
    const syncedMessages =
      until === undefined ? messages : messages.filter(({ timetoken }) => timetoken <= until);
    previous.current = aggregateMessages([...syncedMessages, ...unsent], previous.current);
    return previous.current;
  }, [messages, unsent, until]);
}

const isAwaitingMessages = (state: ClassState) =>
  isJoiningRoom(state) ||
  (isLiveClass(state) &&
    !isClassOver(state) &&
    state.sidebar.isSocketSubscribed &&
    !state.chat.isHistoryKnown &&
    !state.chat.chatDisabledByEducator);

export const ChatMessageList = memo(function ChatMessageList() {
  const groups = useAggregatedMessages();
  const isChatEnabled = useClassSelector(({ screen }) => screen.isChatEnabled);
  const isDisabled = useClassSelector(({ chat }) => chat.chatDisabledByEducator);
  const isLoading = useClassSelector(isAwaitingMessages);
  if (isChatEnabled && groups.length > 0) return <ChatMessageListView aggMessages={groups} />;
  if (isLoading) return <RoomConnecting />;

  const { NO_MESSAGES, CHAT_DISABLED } = CHAT_EMPTY_STATES;
  if (isChatEnabled && !isDisabled) {
    return (
      <EmptyStateView
        icon={<Illustration drawing={EMPTY_CHAT} />}
        title={NO_MESSAGES.TITLE}
        description={NO_MESSAGES.DESCRIPTION}
      />
    );
  }
  const description = isDisabled ? CHAT_DISABLED.DESCRIPTION : CHAT_DISABLED.DESCRIPTION_LIVE_CLASS;
  return (
    <EmptyStateView
      icon={<Illustration drawing={CHAT_OFF} />}
      title={CHAT_DISABLED.TITLE}
      description={description}
    />
  );
});

function ChatMessageListView({ aggMessages }: { readonly aggMessages: readonly AggregatedMessage[] }) {
  const session = useClass();
  const isLive = useClassSelector(isLiveClass);
  const list = useRef<FlatList<AggregatedMessage>>(null);
  const [{ height }, onLayout] = useSize();
  const { translateX, isSwiping, panHandlers } = useSwipeToReveal(TIME_WIDTH);
  /** The newest message's time when the learner scrolled away from it. */
  const [awaySince, setAwaySince] = useState<number>();
  const offset = useRef(0);

  // Runs again when the sidebar shows the chat again: Android then starts with a new scroll view.
  useEffect(() => {
    if (offset.current > 0) list.current?.scrollToOffset({ offset: offset.current, animated: false });
  }, []);
  const jumpToLatest = useCallback(() => list.current?.scrollToOffset({ offset: 0, animated: true }), []);
  useEffect(() => PlayerEventBus.registerListener(jumpToLatest, 'SelfTextMessageSent'), [jumpToLatest]);

  const renderItem = useMemo(() => {
    const report = (messageBeingReported: ChatMessageRecord) => {
      session.store.dispatch(updateChat({ messageBeingReported }));
      session.store.dispatch(openSheet('REPORT_MESSAGE'));
    };
    return ({ item, index }: { readonly item: AggregatedMessage; readonly index: number }) => (
      <ChatMessageRow message={item} isNewest={index === 0} onReport={isLive ? report : undefined} />
    );
  }, [session, isLive]);

  return (
    <ListStop label="Messages" style={STYLES.frame} onLayout={onLayout} {...(isLive && panHandlers)}>
      <Animated.View style={[STYLES.slider, { transform: [{ translateX }] }]}>
        <InvertedList
          ref={list}
          testID="chat-list"
          data={aggMessages}
          keyExtractor={keyOf}
          renderItem={renderItem}
          scrollEnabled={!isSwiping}
          contentContainerStyle={STYLES.content}
          // New messages must not move what a learner is reading.
          maintainVisibleContentPosition={awaySince === undefined ? undefined : KEEP_PLACE}
          // At the newest end each batch replaces the rows, so few are kept beyond the visible ones.
          windowSize={awaySince === undefined ? 3 : 10}
          updateCellsBatchingPeriod={100}
          onEndReachedThreshold={3}
          onEndReached={getOrStartChat(session).history.readOlder}
          scrollEventThrottle={100}
          onScroll={({ nativeEvent }) => {
            offset.current = nativeEvent.contentOffset.y;
            const newest = aggMessages[0]?.messages.at(-1)?.timetoken;
            setAwaySince(offset.current > height ? (awaySince ?? newest) : undefined);
          }}
        />
      </Animated.View>
      {awaySince !== undefined && (
        <JumpToLatestPill
          newMessagesCount={countNewMessages(aggMessages, awaySince)}
          onPress={jumpToLatest}
        />
      )}
    </ListStop>
  );
}

const KEEP_PLACE = { minIndexForVisible: 0 };

function JumpToLatestPill({
  newMessagesCount,
  onPress,
}: {
  readonly newMessagesCount: number;
  readonly onPress: () => void;
}) {
  const { INVERSE_BASE_FILL, BG_MAIN } = usePlayerTheme();
  return (
    <Pressable
      accessibilityRole="button"
      hitSlop={8}
      onPress={onPress}
      style={[STYLES.pill, { backgroundColor: INVERSE_BASE_FILL }]}
    >
      <KvIcon name="arrow-down" size={12} color={BG_MAIN} />
      <ThemedText size={10} weight="bold" color="BG_MAIN">
        {newMessagesCount > 0 ? `${newMessagesCount} NEW MESSAGE` : 'JUMP TO LATEST'}
      </ThemedText>
    </Pressable>
  );
}

const STYLES = StyleSheet.create({
  // In a browser, selecting text would end the swipe.
  frame: { flex: 1, overflow: 'hidden', userSelect: 'none' },
  slider: { position: 'absolute', top: 0, bottom: 0, left: 0, right: -TIME_WIDTH },
  content: { paddingVertical: 4 },
  pill: {
    position: 'absolute',
    bottom: 8,
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    minHeight: 26,
    paddingHorizontal: 12,
    borderRadius: 13,
  },
});
