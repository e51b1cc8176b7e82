import { BaseUrlUtil } from '@kovani/class-player/requests/serverUrls';
import { afterTyping } from '@kovani/class-player/session/afterTyping';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { isReplayClass } from '@kovani/class-player/session/classKind';
import { keepDraft } from '@kovani/class-player/session/keepDraft';
import { ASYNC_STORAGE_KEYS, getItem } from '@kovani/class-player/storage/playerStorage';
import type { ClassState } from '@kovani/class-player/store/classState';
import { NOT_PLACED } from '@kovani/class-player/store/models/learnerNote';
import {
  addDraftNote,
  reprocessLearnerNotes,
  setIsScreenshotTooltipShown,
  setLearnerNotesData,
  setShouldResetDraftTimestamp,
  updateDraftNote,
} from '@kovani/class-player/store/slices/learnerNotes';
import { setSidebarActiveView, ViewOptions } from '@kovani/class-player/store/slices/sidebar';
import { PlayerEventBus } from '@kovani/class-player/utils/PlayerEventBus';
import { readNumber, readRecord, readRecords, readText } from '@kovani/platform/read';
import {
  goOnSaving,
  hasTimeline,
  hydrateLearnerNote,
  readNote,
  saveUnsavedNotes,
  takeOverNotes,
} from './learnerNotesActions';
import { readEdited } from './noteEditing';

const hasNotesAccess = ({ classData }: ClassState) =>
  classData.isNotesEnabledForUser === true && Boolean(classData.noteAccessToken) && !classData.isDoubtMode;

const isTimelineKnown = ({ classData, replay, screen }: ClassState) =>
  classData.isLive ? screen.hasClassLoaded : replay.isReplayDataProcessed;

/** Loads the learner's notes of this class and keeps them placed on its timeline. */
export function startNotes(session: ClassSession): void {
  const { dispatch } = session.store;
  session.when(hasNotesAccess, () => {
    const { noteAccessToken = '', lessonData, lessonId } = session.state.classData;
    dispatch(
      setLearnerNotesData({
        endpoint: BaseUrlUtil.getURLs().NOTES_URL,
        notesToken: noteAccessToken,
        parentUid: readText(lessonData.uid, lessonId),
        isLearnerNotesEnabled: true,
      }),
    );
    if (isReplayClass(session.state))
      afterTyping(session, () => dispatch(setSidebarActiveView(ViewOptions.LEARNER_NOTES)));
    takeOverNotes(session);
    session.onLeave(() => goOnSaving(session));
    session.when(isTimelineKnown, () => loadNotes(session));
    keepUnsavedNotes(session);
    keepNotesPlaced(session);
    followMarkers(session);
  });
  session.when(
    ({ classData }) => classData.isAsyncStorageDataFetched === true,
    () =>
      dispatch(setIsScreenshotTooltipShown(getItem(ASYNC_STORAGE_KEYS.SCREENSHOT_TOOLTIP_STATUS) === true)),
  );
  session.watch(
    ({ sidebar }) => sidebar.sidebarActiveView,
    () => dispatch(setShouldResetDraftTimestamp(true)),
  );
}

/** The note being written, and what the service doesn't have yet, such as the changes of an open editor. */
function keepUnsavedNotes(session: ClassSession): void {
  const { dispatch } = session.store;
  keepDraft(session, {
    kind: 'NOTE',
    read(state) {
      const { draftNote, learnerNotes } = state.learnerNotes;
      const edited = readEdited(state);
      const others = learnerNotes.filter(({ unsaved, uid }) => unsaved && uid !== edited?.uid);
      const unsaved = edited ? [...others, edited] : others;
      return draftNote.title || unsaved.length > 0 ? { draftNote, unsaved } : null;
    },
    restore({ draftNote, unsaved }) {
      const { title, category, ordering_id } = readRecord(draftNote);
      dispatch(
        updateDraftNote({
          title: readText(title),
          category: readNumber(category),
          ordering_id: readNumber(ordering_id),
        }),
      );
      // It keeps the time at which it was begun.
      dispatch(setShouldResetDraftTimestamp(false));
      for (const note of readRecords(unsaved))
        dispatch(addDraftNote({ ...readNote(session, note), unsaved: 'FAILED' }));
      saveUnsavedNotes(session);
    },
  });
}

/** What couldn't be loaded or saved is tried again when the network returns, and when the learner opens the notes. */
function loadNotes(session: ClassSession): void {
  const retry = (isWanted: boolean) => {
    if (!isWanted) return;
    if (session.state.learnerNotes.hasNotesLoadFailed) hydrateLearnerNote(session);
    saveUnsavedNotes(session);
  };
  session.watch(({ screen }) => screen.hasInternet, retry);
  session.watch(({ learnerNotes }) => learnerNotes.isLearnerNotesVisible, retry);
  session.when(
    ({ learnerNotes }) => learnerNotes.areNotesLoaded,
    () => saveUnsavedNotes(session),
  );
  hydrateLearnerNote(session);
}

/** The seek bar's markers also show while the sidebar, and with it the notes panel, is closed. */
function followMarkers(session: ClassSession): void {
  session.scope.add(
    PlayerEventBus.registerListener(({ uid, timestamp }) => {
      const { inFocusNoteUid, learnerNotes } = session.state.learnerNotes;
      if (!inFocusNoteUid && learnerNotes.some((note) => note.uid === uid)) session.seek(timestamp / 1000);
    }, 'SeekBarNoteClicked'),
  );
}

function keepNotesPlaced(session: ClassSession): void {
  const { scope, orderIds } = session;
  const place = (notes = session.state.learnerNotes.learnerNotes) => {
    if (notes.length === 0 || !hasTimeline(session.state)) return;
    const times = notes.map(({ ordering_id: id }) => [id, orderIds.getTimeStampFromOrderId(id)]);
    session.store.dispatch(reprocessLearnerNotes(Object.fromEntries(times)));
  };
  const placeMissing = () =>
    place(session.state.learnerNotes.learnerNotes.filter(({ timestamp }) => timestamp === NOT_PLACED));
  scope.add(session.timeline.onReplace(() => place()));
  scope.add(PlayerEventBus.registerListener(placeMissing, 'TimeSyncEvent'));
}
