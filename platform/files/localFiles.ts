import { readNumber, readRecord } from '../read';
import { type KeptFile, type PickedDocument, type SentFile, StorageFullError } from './fileTypes';
import { fileSize, fileSystem, pathOf } from './phoneFiles';

/** Android counts what it keeps for itself as free, too. */
const MIN_FREE_BYTES = 200_000_000;

/** Passes the result on. If a file could not be written for lack of room, rejects with a `StorageFullError`. */
export async function explainWriteFailure<Result>(work: Promise<Result>): Promise<Result> {
  try {
    return await work;
  } catch (failure) {
    const space = await fileSystem()
      .then((fs) => fs.df())
      .catch(() => undefined);
    // The library's types are those of iOS.
    const free = readNumber(readRecord(space).internal_free, Number.POSITIVE_INFINITY);
    throw free < MIN_FREE_BYTES ? new StorageFullError() : failure;
  }
}

/** Resolves with undefined if the learner cancels; rejects if the picker fails. */
export async function pickPdf(): Promise<PickedDocument | undefined> {
  const { pick, keepLocalCopy, types, isErrorWithCode, errorCodes } = await import(
    '@react-native-documents/picker'
  );
  try {
    const [{ uri, name, type, size }] = await pick({ type: [types.pdf] });
    // The provider's name is only shown; it must not choose the path.
    const copying = keepLocalCopy({
      files: [{ uri, fileName: 'answers.pdf' }],
      destination: 'cachesDirectory',
    }).then(([copy]) => {
      if (copy.status === 'success') return copy.localUri;
      throw new Error(copy.copyError);
    });
    return {
      uri: await explainWriteFailure(copying),
      name: name ?? 'answers.pdf',
      type: type ?? undefined,
      size: size ?? undefined,
    };
  } catch (error) {
    if (isErrorWithCode(error) && error.code === errorCodes.OPERATION_CANCELED) return undefined;
    throw error;
  }
}

/** Moves a file out of the cache, which the system may empty at any time, and returns its new URL. */
export async function keepInDocuments({ uri, name }: KeptFile): Promise<string> {
  const fs = await fileSystem();
  const path = `${fs.dirs.DocumentDir}/${name}`;
  await fs.mv(pathOf(uri), path);
  return `file://${path}`;
}

/** Never rejects: a leftover file is harmless. */
export async function deleteFile(uri: string): Promise<void> {
  await fileSystem()
    .then((fs) => fs.unlink(pathOf(uri)))
    .catch(() => {});
}

/** Also true if the check fails. */
export const fileExists = (uri: string): Promise<boolean> =>
  fileSystem()
    .then((fs) => fs.exists(pathOf(uri)))
    .catch(() => true);

/**
 * The body of a request that sends a file. React Native reads a body with a `uri` from the file while it sends it, and
 * announces its length, which signed URLs require. A blob would hold the whole file in memory.
 */
export async function fileBody(file: SentFile) {
  const uri = file.uri.startsWith('/') ? `file://${file.uri}` : file.uri;
  if ((await fileSize(uri)) === 0) throw new Error('The file is empty');
  return { ...file, uri };
}
