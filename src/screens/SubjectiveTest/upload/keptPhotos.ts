import { storage } from '@kovani/app/services/storage';
import { forgetAwaitedAnswers } from '@kovani/app/store/awaitedAnswers';
import { deleteFile, fileExists } from '@kovani/platform/files/localFiles';
import { endPick } from '@kovani/platform/media/imagePicker';
import { parseJson, readNumber, readRecord } from '@kovani/platform/read';

// A phone with little memory ends the app while the camera is open, so the list of photos is stored.

const keyOf = (sessionUid: string) => `answer_photos/${sessionUid}`;

/** JSON: session uid to the time at which its photos last changed. */
const LAST_CHANGES = 'answer_photo_changes';
/** Far longer than any time allowed for a hand-in. */
const ABANDONED_AFTER_MS = 30 * 86_400_000;

export const storedPhotos = async (sessionUid: string) =>
  (await storage.get(keyOf(sessionUid)))?.split('\n').filter(Boolean) ?? [];

/** For `pickImage`. */
export const pickPurpose = (sessionUid: string) => `answers/${sessionUid}`;

export async function keepPhotos(sessionUid: string, uris: readonly string[]): Promise<void> {
  await Promise.all([storage.set(keyOf(sessionUid), uris.join('\n')), deleteAbandonedPhotos(sessionUid)]);
}

/** Stamps the session in use, and deletes the photos of those that were left without a hand-in long ago. */
async function deleteAbandonedPhotos(sessionInUse: string): Promise<void> {
  const now = Date.now();
  const abandoned: string[] = [];
  await storage.change(LAST_CHANGES, (stored) => {
    const times: Record<string, unknown> = { ...readRecord(parseJson(stored)), [sessionInUse]: now };
    for (const [uid, time] of Object.entries(times)) {
      if (now - readNumber(time, now) <= ABANDONED_AFTER_MS) continue;
      abandoned.push(uid);
      delete times[uid];
    }
    return JSON.stringify(times);
  });
  await Promise.all(abandoned.map(deletePhotos));
}

/** The session's photos that were neither handed in nor discarded, in order. */
export async function keptPhotos(sessionUid: string): Promise<readonly string[]> {
  const uris = await storedPhotos(sessionUid);
  const exists = await Promise.all(uris.map(fileExists));
  return uris.filter((_, index) => exists[index]);
}

/** The session's answers are handed in, declined or abandoned. */
export async function deletePhotos(sessionUid: string): Promise<void> {
  const [uris] = await Promise.all([
    storedPhotos(sessionUid),
    storage.remove(keyOf(sessionUid)),
    endPick(pickPurpose(sessionUid)),
    forgetAwaitedAnswers(sessionUid),
  ]);
  uris.forEach(deleteFile);
}
