import { EmptyStateView } from '@kovani/class-player/kit/EmptyStateView';
import { useIntroducedRef } from '@kovani/class-player/kit/hooks/useIntroduction';
import { Illustration } from '@kovani/class-player/kit/Illustration';
import { LoadFailure } from '@kovani/class-player/kit/LoadFailure';
import { PlayerLoader } from '@kovani/class-player/kit/PlayerLoader';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { isClassReady, isWatchingOnMultipleScreens } from '@kovani/class-player/session/classKind';
import { useClass } from '@kovani/class-player/session/useClass';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { type LearnerNoteRecord, shownNotes } from '@kovani/class-player/store/models/learnerNote';
import { setActiveOverlayUid } from '@kovani/class-player/store/slices/learnerNotes';
import { ClassStates } from '@kovani/class-player/store/slices/screen';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { PlayerEventBus } from '@kovani/class-player/utils/PlayerEventBus';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { memo, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { CaptureAwarenessCard } from './capture/CaptureAwarenessCard';
import { GrowingRow } from './GrowingRow';
import { LearnerNoteItem } from './LearnerNoteItem';
import { hydrateLearnerNote } from './learnerNotesActions';
import { openDraft } from './noteEditing';
import { NOTEBOOK } from './notesPictures';
import { LEARNER_NOTES, TEST_IDS } from './notesTexts';

const BUTTONS_TIME = 3000;
/** Long enough for the list to draw the rows around a new offset. */
const SCROLL_RETRY_DELAY = 200;

type Note = LearnerNoteRecord;

const keyOf = ({ uid }: Note) => uid;

/** The learner's notes of this class. The list follows the class time. */
export const LearnerNotesPanel = memo(function LearnerNotesPanel() {
  const isLive = useClassSelector(({ classData }) => classData.isLive);
  const notes = useClassSelector(({ learnerNotes }) => learnerNotes.learnerNotes);
  const hasAwarenessCard = useClassSelector(({ learnerNotes }) => learnerNotes.isScreenshotAwarenessEnabled);
  const hasLoadFailed = useClassSelector(({ learnerNotes }) => learnerNotes.hasNotesLoadFailed);
  const rows = useMemo(() => (isLive ? shownNotes(notes) : shownNotes(notes).toReversed()), [notes, isLive]);
  const newUid = useNewRow(rows);
  const { scrollTo, listProps } = useScrollToNote(rows);
  const reachedOrderId = useClassTime(notes, scrollTo);
  const showButtons = useRowButtons();

  return (
    <>
      <CreateNoteCta />
      {notes.length === 0 && !hasLoadFailed ? (
        <NoNotes />
      ) : (
        <FlatList
          {...listProps}
          data={rows}
          keyExtractor={keyOf}
          windowSize={5}
          renderItem={({ item }) => (
            <GrowingRow isNew={item.uid === newUid}>
              <LearnerNoteItem
                item={item}
                isReached={item.ordering_id === reachedOrderId}
                onPress={showButtons}
              />
            </GrowingRow>
          )}
          ListHeaderComponent={hasLoadFailed ? NotesLoadFailure : undefined}
          ListFooterComponent={hasAwarenessCard && notes.length > 0 ? CaptureAwarenessCard : undefined}
        />
      )}
    </>
  );
});

/** The note that the last change added. Those that are loaded don't count. */
function useNewRow(rows: readonly Note[]): string | undefined {
  const isLoaded = useClassSelector(({ learnerNotes }) => learnerNotes.areNotesLoaded);
  const [last, setLast] = useState<{ readonly rows: readonly Note[]; readonly newUid?: string }>({ rows });
  if (last.rows === rows) return last.newUid;
  const known = new Set(last.rows.map(keyOf));
  const added = rows.filter(({ uid }) => !known.has(uid));
  // A saved note gets another uid, but isn't new.
  const isNew = isLoaded && added.length === 1 && rows.length > last.rows.length;
  const newUid = isNew ? added[0]?.uid : undefined;
  setLast({ rows, newUid });
  return newUid;
}

function useScrollToNote(rows: readonly Note[]) {
  const list = useRef<FlatList<Note>>(null);
  const retry = useRef<ReturnType<typeof setTimeout>>(undefined);
  const latestRows = useRef(rows);
  const target = useRef<string>(undefined);
  useEffect(() => {
    latestRows.current = rows;
  }, [rows]);
  useEffect(() => () => clearTimeout(retry.current), []);

  const scrollToTarget = () => {
    clearTimeout(retry.current);
    const index = latestRows.current.findIndex(({ uid }) => uid === target.current);
    if (index >= 0) list.current?.scrollToIndex({ index, animated: true });
  };
  const scrollTo = (note: Pick<Note, 'uid'> | undefined) => {
    target.current = note?.uid;
    scrollToTarget();
  };
  /** The row hasn't been measured yet: go to where it probably lies, then try again. */
  const onScrollToIndexFailed = ({
    index,
    averageItemLength,
  }: {
    index: number;
    averageItemLength: number;
  }) => {
    if (averageItemLength === 0) return;
    list.current?.scrollToOffset({ offset: index * averageItemLength, animated: false });
    retry.current = setTimeout(scrollToTarget, SCROLL_RETRY_DELAY);
  };
  return {
    scrollTo,
    listProps: { ref: list, onScrollToIndexFailed, onScrollBeginDrag: () => scrollTo(undefined) },
  };
}

/** Scrolls with the class, and returns the sync point that it reached last. */
function useClassTime(notes: readonly Note[], scrollTo: (note: Pick<Note, 'uid'> | undefined) => void) {
  const session = useClass();
  const inFocusNoteUid = useClassSelector(({ learnerNotes }) => learnerNotes.inFocusNoteUid);
  const [reachedOrderId, setReachedOrderId] = useState<number>();
  const show = useEffectEvent(scrollTo);

  const onSync = useEffectEvent(({ latestOrderId }: { readonly latestOrderId: number }) => {
    const note = notes.find(({ ordering_id }) => ordering_id === latestOrderId);
    setReachedOrderId(note?.ordering_id);
    if (note && !inFocusNoteUid) scrollTo(note);
  });
  const onSeek = useEffectEvent(() => {
    const { latestOrderId } = session.orderIds;
    if (latestOrderId) scrollTo(notes.find(({ ordering_id }) => ordering_id <= latestOrderId));
  });

  useEffect(() => {
    if (inFocusNoteUid) show({ uid: inFocusNoteUid });
  }, [inFocusNoteUid]);
  useEffect(() => {
    const stops = [
      PlayerEventBus.registerListener((data) => onSync(data), 'TimeSyncEvent'),
      PlayerEventBus.registerListener(() => onSeek(), 'OnSeek'),
      PlayerEventBus.registerListener((note) => show(note), 'LearnerNoteCreated'),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, []);
  return reachedOrderId;
}

/** Shows one row's buttons until three seconds after its last tap. */
function useRowButtons(): (uid: string) => void {
  const { store, scope } = useClass();
  const stopTimer = useRef<() => void>(undefined);
  return useCallback(
    (uid) => {
      stopTimer.current?.();
      store.dispatch(setActiveOverlayUid(uid));
      stopTimer.current = scope.after(BUTTONS_TIME, () => store.dispatch(setActiveOverlayUid('')));
    },
    [store, scope],
  );
}

function NoNotes() {
  const isLoaded = useClassSelector(({ learnerNotes }) => learnerNotes.areNotesLoaded);
  // A live class that hasn't begun, or ended or moved elsewhere before it loaded, requests no notes.
  const isOffAir = useClassSelector(
    (state) => !state.screen.hasClassLoaded && (isClassReady(state) || isWatchingOnMultipleScreens(state)),
  );
  const isOver = useClassSelector(({ screen }) => screen.classState === ClassStates.ENDED) && !isLoaded;
  return isLoaded || isOffAir ? (
    <EmptyStateView
      icon={<Illustration drawing={NOTEBOOK} height={40} />}
      title={isOver ? LEARNER_NOTES.CLASS_OVER_TITLE : LEARNER_NOTES.EMPTY_MESSAGE_TITLE}
      description={isOver ? LEARNER_NOTES.CLASS_OVER_DESC : LEARNER_NOTES.EMPTY_MESSAGE_DESC}
    />
  ) : (
    <View style={STYLES.loading}>
      <PlayerLoader size={24} />
    </View>
  );
}

function NotesLoadFailure() {
  const session = useClass();
  return <LoadFailure message={LEARNER_NOTES.LOAD_FAILED} onRetry={() => hydrateLearnerNote(session)} />;
}

function CreateNoteCta() {
  const session = useClass();
  const { BORDER, TEXT_PRIMARY } = usePlayerTheme();
  const title = useClassSelector(({ learnerNotes }) => learnerNotes.draftNote.title);
  const entry = useIntroducedRef();
  return (
    <View style={[STYLES.header, { borderColor: BORDER }]}>
      <Pressable
        ref={entry}
        role="button"
        testID={TEST_IDS.CREATE_NOTE_CTA}
        onPress={() => openDraft(session)}
        style={[STYLES.entry, { borderColor: title ? TEXT_PRIMARY : BORDER }]}
      >
        <ThemedText
          numberOfLines={1}
          weight={title ? 'semibold' : 'normal'}
          color={title ? 'TEXT_PRIMARY' : 'TEXT_SECONDARY'}
        >
          {title || LEARNER_NOTES.INPUT_HINT}
        </ThemedText>
      </Pressable>
    </View>
  );
}

const STYLES = StyleSheet.create({
  loading: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  header: { padding: 8, borderBottomWidth: 1 },
  entry: { minHeight: 34, justifyContent: 'center', paddingHorizontal: 10, borderWidth: 1, borderRadius: 6 },
});
