import { EventSender } from '@kovani/class-player/analytics/EventSender';
import {
  notesEvents as EVENTS,
  notesProperties as KEYS,
  notesMetrics,
} from '@kovani/class-player/analytics/names/notesNames';
import { NATIVE_ID } from '@kovani/class-player/constants/codes';
import { processScreenshotImage } from '@kovani/class-player/requests/doubtImageUpload';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { isLowLatencyClass } from '@kovani/class-player/session/classKind';
import { sendLessonEvent } from '@kovani/class-player/session/sendLessonEvent';
import type { ClassState } from '@kovani/class-player/store/classState';
import { NotesCategory } from '@kovani/class-player/store/models/learnerNote';
import {
  setScreenshotButtonStatus,
  setShowScreenshotFrame,
} from '@kovani/class-player/store/slices/learnerNotes';
import { byName } from '@kovani/class-player/utils/byName';
import { platformVersion } from '@kovani/platform/device/device';
import { screenshotCapture } from '@kovani/platform/host';
import { cleanText } from '@kovani/platform/telemetry/withoutSecrets';
import { showToast } from '@kovani/platform/ui/toast';
import { createLearnerNote } from '../learnerNotesActions';
import { getMedium, kindOf } from '../notesAnalytics';
import { getScreenshotBlockedReason, SCREENSHOT_BLOCKED_MESSAGE } from './screenshotBlock';

const SCREENSHOT_VIEW_TYPE = byName('NORMAL_VIEW', 'SURFACE_VIEW');
const FRAME_TIME = 500;

function send({ state }: ClassSession, name: string, properties = {}): void {
  const medium = state.classData.isReplay && state.classData.isDownloaded ? 'Offline' : getMedium(state);
  sendLessonEvent(state, name, { [KEYS.LEARNER_NOTES_NOTE_CREATED_MEDIUM]: medium, ...properties });
}

/** Saves what the class shows as a note. Returns false if it can't now, or a capture is still running. */
export function captureToNotebook(session: ClassSession): boolean {
  const { state, store, scope } = session;
  const reason = getScreenshotBlockedReason(state, platformVersion());
  if (reason) {
    send(session, EVENTS.LEARNER_NOTES_SCREENSHOT_BLOCKED, {
      [KEYS.LEARNER_NOTES_SCREENSHOT_BLOCKED_CASE]: reason,
    });
    showToast(SCREENSHOT_BLOCKED_MESSAGE[reason], { gravity: 'bottom' });
    return false;
  }
  if (state.learnerNotes.screenshotButtonStatus !== 'NORMAL') return false;

  store.dispatch(setScreenshotButtonStatus('LOADING'));
  store.dispatch(setShowScreenshotFrame(true));
  scope.after(FRAME_TIME, () => store.dispatch(setShowScreenshotFrame(false)));
  send(session, EVENTS.LEARNER_NOTES_SCREENSHOT_CLICKED);
  send(session, EVENTS.LEARNER_NOTES_CREATED, kindOf(NotesCategory.SCREENSHOT));
  capture(session);
  return true;
}

/** The view that shows what is being taught. */
function getNativeIdToCapture(state: ClassState): string {
  const { isScreenShared, isCanvasModeDisabled, isCanvasStreaming } = state.screen;
  const isAtCentre = state.classData.sessionType === 'LIVE_OFFLINE_CENTRE_CLASS';
  if (isScreenShared || isCanvasModeDisabled || isAtCentre || isLowLatencyClass(state))
    return NATIVE_ID.RN_VIDEO;
  return isCanvasStreaming ? NATIVE_ID.CANVAS_VIDEO : NATIVE_ID.SKETCH_CANVAS;
}

async function capture(session: ClassSession): Promise<void> {
  const nativeId = getNativeIdToCapture(session.state);
  const viewType =
    SCREENSHOT_VIEW_TYPE[nativeId === NATIVE_ID.SKETCH_CANVAS ? 'NORMAL_VIEW' : 'SURFACE_VIEW'];
  // Read before the upload, which can take many seconds.
  const ordering_id = session.orderIds.latestOrderId;
  let failureCase = 'CAPTURE';
  try {
    const path = await screenshotCapture.takeScreenshot?.(nativeId, viewType);
    if (!path) throw new Error('The host made no picture');

    failureCase = 'SIGNED_URL';
    const upload = await processScreenshotImage(path).finally(() => void deleteFile(path));
    if (upload.error) {
      failureCase = upload.error;
      throw new Error(upload.errorInfo);
    }

    failureCase = 'CREATE_NOTE';
    const description = { title: '', x: '', y: '', imageUrl: upload.public_url } as const;
    const { uid } = await createLearnerNote(session, {
      category: NotesCategory.SCREENSHOT,
      ordering_id,
      description,
    });
    session.store.dispatch(setScreenshotButtonStatus('SUCCESS'));
    send(session, EVENTS.LEARNER_NOTES_SCREENSHOT_SAVED_TO_NOTEBOOK, { [KEYS.LEARNER_NOTES_NOTE_UID]: uid });
  } catch (error) {
    session.store.dispatch(setScreenshotButtonStatus('FAILURE'));
    send(session, EVENTS.LEARNER_NOTES_SCREENSHOT_FAILED);
    EventSender.sendData(notesMetrics.SCREENSHOT_FAILURE, {
      screenshotViewType: failureCase === 'CREATE_NOTE' ? 'Unknown' : viewType,
      failureCase,
      failureDetails: cleanText(error instanceof Error ? error.message : String(error)),
    });
  }
}

async function deleteFile(path: string): Promise<void> {
  try {
    await screenshotCapture.deleteFile?.(path);
  } catch {
    // A leftover file doesn't affect the note.
  }
}
