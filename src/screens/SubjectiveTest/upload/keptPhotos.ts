import { storage } from '@kovani/app/services/storage';
import { deleteFile, fileExists } from '@kovani/platform/files/localFiles';

// A phone with little memory ends the app while the camera is open, so the list of photos is stored.

const keyOf = (sessionUid: string) => `answer_photos/${sessionUid}`;

export const storedPhotos = async (sessionUid: string) =>
  (await storage.get(keyOf(sessionUid)))?.split('\n').filter(Boolean) ?? [];

export const keepPhotos = (sessionUid: string, uris: readonly string[]) =>
  storage.set(keyOf(sessionUid), uris.join('\n'));

/** The session's photos that were neither handed in nor discarded, in order. */
export async function keptPhotos(sessionUid: string): Promise<readonly string[]> {
  const uris = await storedPhotos(sessionUid);
  const exists = await Promise.all(uris.map(fileExists));
  return uris.filter((_, index) => exists[index]);
}

export async function deletePhotos(sessionUid: string): Promise<void> {
  const [uris] = await Promise.all([storedPhotos(sessionUid), storage.remove(keyOf(sessionUid))]);
  uris.forEach(deleteFile);
}
