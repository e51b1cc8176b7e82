/*
 * Shows the doubts of a class newest first, or the reason why there are none. Doubts come from the
 * store; a live class shows them all, a recording only those placed on its slides. Scrolling
 * towards the oldest end requests more through the socket route, while NoDoubts fetches them for a
 * replay without a socket. The store also names a doubt to scroll to and an unseen new one, and
 * this list clears each once it is dealt with.
 */
import { useThrottle } from '@kovani/class-player/kit/hooks/useThrottle';
import { InvertedList } from '@kovani/class-player/kit/InvertedList';
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { PlayerButton } from '@kovani/class-player/kit/PlayerButton';
import { PlayerLoader } from '@kovani/class-player/kit/PlayerLoader';
import { RoomConnecting } from '@kovani/class-player/kit/RoomConnecting';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { isClassOver, isJoiningRoom } from '@kovani/class-player/session/classKind';
import { useClass } from '@kovani/class-player/session/useClass';
import { useClassDispatch, useClassSelector } from '@kovani/class-player/store/hooks';
import type { DoubtModel } from '@kovani/class-player/store/models/doubt';
import { NOT_PLACED } from '@kovani/class-player/store/models/learnerNote';
import { doubtsAutoScrollToId, doubtsUnseenNewDoubtReset } from '@kovani/class-player/store/slices/doubts';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { ListStop } from '@kovani/platform/ui/ListStop';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { type FlatList, StyleSheet, View } from 'react-native';
import { DoubtCard } from './DoubtCard';
import { fetchAllDoubts } from './doubtRequests';
import { requestDoubts } from './doubtsRouter';
import { DoubtIcon } from './icons';
import { DOUBTS, TEST_IDS } from './strings';
import { UnsentDoubts } from './UnsentDoubts';

/** Within this distance of the newest end, new doubts count as seen. */
const NEAR_END = 20;
/**
 * Limits how often a scroll position reaches the state and the store.
 */
const SCROLL_REPORT_MS = 500;

const keyOf = ({ id }: DoubtModel) => id;
/**
 * Index 0 is the newest doubt, since the list is inverted. Like keyOf and Gap, it is defined
 * outside the component, so the list gets the same function on each render and needn't redraw its
 * rows.
 */
const renderDoubt = ({ item, index }: { readonly item: DoubtModel; readonly index: number }) => (
  <DoubtCard item={item} isNewest={index === 0} />
);
const Gap = () => <View style={[STYLES.gap, { backgroundColor: usePlayerTheme().BODY_BG }]} />;
/**
 * Scrolling to a row that hasn't been measured yet makes FlatList throw unless it has a failure
 * handler.
 */
const ignore = () => {};

/** A replay shows only the doubts that were solved on one of its slides. */
function useShownDoubts(): readonly DoubtModel[] {
  const { orderIds } = useClass();
  const isLive = useClassSelector((state) => state.classData.isLive);
  const questions = useClassSelector((state) => state.doubts.questions);
  const hasSlides = useClassSelector((state) => state.replay.isReplayDataProcessed);
  // In a recording, nothing can be placed until the slides are processed, so the list stays empty
  // until hasSlides turns true and the filter runs. The memo keeps the array's identity, on which
  // the scrolling effect below depends.
  return useMemo(() => {
    if (isLive) return questions;
    return hasSlides
      ? questions.filter(({ slideUid }) => orderIds.getTimeStampFromSlideUid(slideUid) !== NOT_PLACED)
      : [];
  }, [isLive, questions, hasSlides, orderIds]);
}

export function DoubtsList() {
  const { store } = useClass();
  const { dispatch } = store;
  const doubts = useShownDoubts();
  const scrollTarget = useClassSelector((state) => state.doubts.autoScrollToDoubt);
  const unseen = useClassSelector((state) => state.doubts.unSeenNewDoubt);
  const list = useRef<FlatList<DoubtModel>>(null);
  const [isAtNewest, setAtNewest] = useState(true);

  // Asks for doubts from the lowest score loaded, so scores 90, 70 and 80 request from 70. It uses
  // all loaded questions, including those a recording filters out. The check for an empty list
  // matters because Math.min of nothing is Infinity, and the isFetching check stops repeated
  // requests while scrolling.
  const loadMore = useCallback(() => {
    const { questions, isFetching, hasAllQuestions } = store.getState().doubts;
    if (questions.length === 0 || isFetching || hasAllQuestions) return;
    requestDoubts(store, Math.min(...questions.map(({ score }) => score)));
  }, [store]);

  // If the target isn't loaded yet, more doubts are requested and the target is kept, so the
  // effect tries again when `doubts` changes. Once it is found, the target is cleared, or each
  // later change of the list would scroll back to it.
  useEffect(() => {
    if (!scrollTarget) return;
    const index = doubts.findIndex(({ id }) => id === scrollTarget);
    if (index < 0) return loadMore();
    list.current?.scrollToIndex({ index, animated: true });
    dispatch(doubtsAutoScrollToId(null));
  }, [scrollTarget, doubts, loadMore, dispatch]);

  // A new doubt that arrives while the learner is at the newest end counts as seen straight away,
  // without a scroll event.
  const isNewDoubtInView = isAtNewest && doubts.some(({ id }) => id === unseen);
  useEffect(() => {
    if (isNewDoubtInView) dispatch(doubtsUnseenNewDoubtReset());
  }, [isNewDoubtInView, dispatch]);

  // The offset grows from the newest end, so 19 counts as being there and 20 doesn't.
  const noteOffset = useCallback(
    (offset: number) => {
      setAtNewest(offset < NEAR_END);
      if (offset < NEAR_END) dispatch(doubtsUnseenNewDoubtReset());
    },
    [dispatch],
  );
  const onScroll = useThrottle(noteOffset, SCROLL_REPORT_MS);

  // Resets the unseen doubt at once instead of waiting for the scroll to arrive, so the pill goes
  // with the press.
  function showNewest() {
    list.current?.scrollToOffset({ offset: 0, animated: true });
    dispatch(doubtsUnseenNewDoubtReset());
  }

  return (
    <ListStop label="Doubts" style={STYLES.fill}>
      {doubts.length === 0 ? (
        <NoDoubts />
      ) : (
        <InvertedList
          ref={list}
          data={doubts}
          keyExtractor={keyOf}
          renderItem={renderDoubt}
          ItemSeparatorComponent={Gap}
          maxToRenderPerBatch={20}
          updateCellsBatchingPeriod={100}
          windowSize={5}
          onEndReachedThreshold={2}
          onEndReached={loadMore}
          onScrollToIndexFailed={ignore}
          keyboardShouldPersistTaps="handled"
          scrollEventThrottle={100}
          onScroll={({ nativeEvent }) => onScroll(nativeEvent.contentOffset.y)}
        />
      )}
      <UnsentDoubts />
      {unseen !== null && !isNewDoubtInView && doubts.length > 0 && <NewDoubtsPill onPress={showNewest} />}
    </ListStop>
  );
}

/** Loads the doubts of a replay without a socket. Returns a retry after a failure. */
function useRecordedDoubts(): (() => void) | undefined {
  const dispatch = useClassDispatch();
  // Waits for both the user and the class id, and stops once all questions are loaded.
  const isWanted = useClassSelector(
    ({ screen, classData, doubts }) =>
      !screen.socketEnabledForChat &&
      Boolean(classData.userId && classData.classId) &&
      !doubts.hasAllQuestions,
  );
  const isPaginated = useClassSelector((state) => state.screen.isPaginatedChatReplayEnabled);
  const [hasFailed, setFailed] = useState(false);
  // A failure sets hasFailed, which keeps the effect from fetching again by itself. The returned
  // retry only clears the flag, and that change runs the effect anew.
  useEffect(() => {
    if (isWanted && !hasFailed) dispatch(fetchAllDoubts(isPaginated)).then((isOk) => setFailed(!isOk));
  }, [isWanted, hasFailed, isPaginated, dispatch]);
  return hasFailed ? () => setFailed(false) : undefined;
}

/**
 * Fixed pairs of text and test id, so the selector in NoDoubts returns the same reference for the
 * same case and causes no extra render.
 */
const EMPTY_TEXTS = {
  enabled: [DOUBTS.EMPTY_MESSAGE, TEST_IDS.DOUBTS_EMPTY_MESSAGE],
  disabled: [DOUBTS.DISABLED_MESSAGE, TEST_IDS.DOUBTS_DISABLED_MESSAGE],
  ended: [DOUBTS.EMPTY_MESSAGE_ENDED, TEST_IDS.DOUBTS_EMPTY_MESSAGE],
  replay: [DOUBTS.EMPTY_MESSAGE_REPLAY, TEST_IDS.DOUBTS_EMPTY_MESSAGE_REPLAY],
} as const;

function NoDoubts() {
  const { TEXT_TERTIARY } = usePlayerTheme();
  // NoDoubts is mounted only while the list is empty, so this fetch starts only then.
  const retry = useRecordedDoubts();
  // A replay whose slides aren't processed yet counts as loading, because its list is empty for
  // that reason alone and 'no doubts' could be wrong.
  const isFetching = useClassSelector(
    ({ doubts, classData, replay }) =>
      doubts.isFetching || (classData.isReplay && !replay.isReplayDataProcessed),
  );
  // The live check comes first, so the ended text is used only for a live class that is over.
  const [text, testID] = useClassSelector((state) => {
    if (!state.classData.isLive) return EMPTY_TEXTS.replay;
    if (isClassOver(state)) return EMPTY_TEXTS.ended;
    return state.doubts.isDoubtsEnabled ? EMPTY_TEXTS.enabled : EMPTY_TEXTS.disabled;
  });
  // Returns after the fetching hook has run, so loading isn't held up while the room is being
  // joined.
  if (useClassSelector(isJoiningRoom)) return <RoomConnecting />;
  return (
    <View style={STYLES.empty}>
      {isFetching ? (
        <PlayerLoader size={24} />
      ) : (
        <>
          <DoubtIcon size={56} color={TEXT_TERTIARY} />
          <ThemedText color="TEXT_SECONDARY" centered testID={testID}>
            {retry ? DOUBTS.LOAD_FAILED : text}
          </ThemedText>
          {retry && <PlayerButton type="SECONDARY" size="PILL" text={DOUBTS.RETRY} onPress={retry} />}
        </>
      )}
    </View>
  );
}

function NewDoubtsPill({ onPress }: { readonly onPress: () => void }) {
  const { BLUE, BG_MAIN } = usePlayerTheme();
  return (
    <Pressable role="button" hitSlop={8} style={[STYLES.pill, { backgroundColor: BLUE }]} onPress={onPress}>
      <KvIcon name="arrow-down" size={14} color={BG_MAIN} />
      <ThemedText weight="bold" color="BG_MAIN">
        {DOUBTS.NEW_DOUBTS_ASKED}
      </ThemedText>
    </Pressable>
  );
}

/**
 * The pill is positioned absolutely, so it floats over the list and its coming and going doesn't
 * shift the rows.
 */
const STYLES = StyleSheet.create({
  fill: { flex: 1 },
  gap: { height: 2 },
  empty: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 12, padding: 16 },
  pill: {
    position: 'absolute',
    bottom: 8,
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderRadius: 16,
  },
});
