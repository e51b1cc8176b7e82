import { doubtEvents, doubtProperties as KEYS } from '@kovani/class-player/analytics/names/doubtNames';
import { sourceTypes } from '@kovani/class-player/analytics/names/segmentNames';
import { SegmentEventManager } from '@kovani/class-player/analytics/SegmentEventManager';
import { getLessonWatchDataForSegment } from '@kovani/class-player/analytics/watchData';
import {
  pickImageFromCamera,
  pickImageFromGallery,
  processLocalImage,
} from '@kovani/class-player/requests/doubtImageUpload';
import type { ClassState, ClassThunk } from '@kovani/class-player/store/classState';
import { DEFAULT_DOUBT_TEXT, DoubtSource, QUESTION_MODAL } from '@kovani/class-player/store/models/doubt';
import {
  type DoubtsState,
  setCaptureDoubtNoteUid,
  setDoubtDelivery,
  setDoubtSource,
  setDraftText,
  setHasAskedDoubt,
  setImageUrl,
  setIsImageUploadDialogOpen,
  setIsSendingDoubt,
  setIsUploadingImage,
  setLocalImageUrl,
  type UnsentDoubt,
} from '@kovani/class-player/store/slices/doubts';
import { failureText } from '@kovani/platform/files/fileTypes';
import { endPick, interruptedPick } from '@kovani/platform/media/imagePicker';
import {
  readNumber,
  readOptionalText,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { showToast } from '@kovani/platform/ui/toast';
import { checkDoubtProfanity } from './doubtRequests';
import { DOUBTS } from './strings';

/** The error text; empty for a draft that may be sent. */
export function validateDraft({ draftText, imageUrl }: Pick<DoubtsState, 'draftText' | 'imageUrl'>): string {
  const { length } = draftText.trim();
  if (imageUrl || length >= QUESTION_MODAL.TEXT_LENGTH.MIN) return '';
  return length === 0 ? DOUBTS.ERROR_TEXT_REQUIRED : DOUBTS.ERROR_TEXT_LENGTH_MIN;
}

export const removeDraftImage = (): ClassThunk => (dispatch) => {
  dispatch(setImageUrl(null));
  dispatch(setLocalImageUrl(null));
  dispatch(setDoubtSource('TEXT'));
  dispatch(setCaptureDoubtNoteUid(''));
};

/**
 * For `keepDraft`. The copy of the image on the device is gone by the next start, so its public URL has to do.
 * Doubts that the room hasn't confirmed come back as not delivered.
 */
export function readDraft({ doubts }: ClassState) {
  const { draftText, imageUrl, doubtSource, captureDoubtNoteUid } = doubts;
  const undelivered = [...doubts.lostDoubts, ...doubts.unsentDoubts].map(({ token: _, ...doubt }) => doubt);
  return draftText || imageUrl || undelivered.length > 0
    ? { draftText, imageUrl, doubtSource, captureDoubtNoteUid, undelivered }
    : null;
}

export const restoreDraft =
  ({ draftText, imageUrl, doubtSource, captureDoubtNoteUid, undelivered }: UnknownRecord): ClassThunk =>
  (dispatch) => {
    dispatch(setDraftText(readText(draftText)));
    dispatch(setImageUrl(readOptionalText(imageUrl) ?? null));
    dispatch(setDoubtSource(Object.values(DoubtSource).find((source) => source === doubtSource) ?? 'TEXT'));
    dispatch(setCaptureDoubtNoteUid(readText(captureDoubtNoteUid)));
    for (const { id, text, imageLink } of readRecords(undelivered)) {
      const doubt = { id: readNumber(id), text: readText(text), imageLink: readOptionalText(imageLink) };
      dispatch(setDoubtDelivery(doubt, 'lost'));
    }
  };

/** For `pickImage`. */
const pickPurpose = ({ classData: { userId, lessonId, lessonData } }: ClassState) =>
  `doubt/${userId}/${readText(lessonData.uid, lessonId)}`;

/** Uploads the image that `pick` resolves with, if any, and attaches it to the draft. */
const attach =
  (pick: (purpose: string) => Promise<string | undefined>): ClassThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const purpose = pickPurpose(getState());
    dispatch(setIsUploadingImage(true));
    try {
      const uri = await pick(purpose);
      if (!uri) return dispatch(removeDraftImage());
      dispatch(setIsImageUploadDialogOpen(false));
      const { imageUrl, localImageUrl } = await processLocalImage(uri);
      dispatch(setImageUrl(imageUrl));
      dispatch(setLocalImageUrl(localImageUrl));
    } catch (error) {
      dispatch(removeDraftImage());
      showToast(failureText(error, DOUBTS.ERROR_UPLOAD));
    } finally {
      await endPick(purpose);
      dispatch(setIsUploadingImage(false));
    }
  };

export const attachImage =
  (source: 'CAMERA' | 'PHONE_GALLERY'): ClassThunk<Promise<void>> =>
  async (dispatch, getState) => {
    if (getState().doubts.isUploadingImage) return;
    dispatch(setDoubtSource(source));
    await dispatch(attach(source === 'CAMERA' ? pickImageFromCamera : pickImageFromGallery));
  };

/** Attaches the photo that the learner was taking when Android ended the app. */
export const resumeAttaching = (): ClassThunk<Promise<void>> => async (dispatch, getState) => {
  const photo = await interruptedPick(pickPurpose(getState()));
  const { imageUrl, isUploadingImage } = getState().doubts;
  if (!photo || imageUrl || isUploadingImage) return;
  dispatch(setDoubtSource('CAMERA'));
  await dispatch(attach(async () => photo.uri));
};

function reportPosted({ doubts, classData }: ClassState, text: string) {
  const properties = {
    [KEYS.DOUBTS_IS_IMAGE_PRESENT]: doubts.imageUrl ? 1 : 0,
    [KEYS.DOUBT_TEXT_TYPE]: doubts.draftText.trim() ? 'Custom' : 'Default',
    [KEYS.DOUBT_CHAR_COUNT]: text.length,
    [KEYS.DOUBT_SOURCE]: doubts.doubtSource,
    [KEYS.LEARNER_NOTES_NOTE_UID]: doubts.captureDoubtNoteUid,
    ...getLessonWatchDataForSegment(classData.lessonData, classData.isDownloaded, classData.isLive),
  };
  SegmentEventManager.sendEvent(doubtEvents.DOUBTS_DOUBT_POSTED, properties, [sourceTypes.LIVE]);
}

/** Has a doubt checked. Resolves with the doubt for the room, or with undefined if there was no response. */
async function checkDoubt(
  { id, text, imageLink }: UnsentDoubt,
  userId = '',
): Promise<UnsentDoubt | undefined> {
  try {
    const response = await checkDoubtProfanity(userId, text, imageLink);
    // Whether a doubt without a token is published is up to the room, also if the check is out of order.
    const { token } = response.ok ? readRecord(await response.json()) : {};
    return { id, text, imageLink, token: readOptionalText(token) };
  } catch {
    return undefined;
  }
}

/** Checks the draft and queues it for the room. Resolves with an error text if it failed; the draft is then kept. */
export const sendDraft = (): ClassThunk<Promise<string>> => async (dispatch, getState) => {
  const { doubts, classData } = getState();
  const error = validateDraft(doubts);
  if (error || doubts.isSendingDoubt) return error;
  const text = doubts.draftText.trim() || DEFAULT_DOUBT_TEXT;
  const imageLink = doubts.imageUrl ?? undefined;
  reportPosted(getState(), text);
  dispatch(setIsSendingDoubt(true));
  const checked = await checkDoubt({ id: Date.now(), text, imageLink }, classData.userId);
  if (checked) {
    dispatch(setDoubtDelivery(checked, 'unsent'));
    dispatch(setHasAskedDoubt(true));
    dispatch(setDraftText(''));
    dispatch(removeDraftImage());
  }
  dispatch(setIsSendingDoubt(false));
  return checked ? '' : DOUBTS.ERROR_GENERIC;
};

/** An undelivered doubt is checked like a new one: its token may be missing or too old. */
export const resendDoubt =
  (doubt: UnsentDoubt): ClassThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const checked = await checkDoubt(doubt, getState().classData.userId);
    // Meanwhile it may have been discarded, or have turned out to be delivered.
    if (!getState().doubts.lostDoubts.includes(doubt)) return;
    if (!checked) return showToast(DOUBTS.ERROR_GENERIC);
    dispatch(setDoubtDelivery(checked, 'unsent'));
    dispatch(setHasAskedDoubt(true));
  };
