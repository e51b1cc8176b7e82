import type { KeptFile, PickedDocument } from './fileTypes';

const fileSystem = async () => (await import('react-native-blob-util')).default.fs;

const pathOf = (uri: string) => decodeURIComponent(uri.replace(/^file:\/\//, ''));

/** Resolves with undefined if the learner cancels; rejects if the picker fails. */
export async function pickPdf(): Promise<PickedDocument | undefined> {
  const { pick, keepLocalCopy, types, isErrorWithCode, errorCodes } = await import(
    '@react-native-documents/picker'
  );
  try {
    const [{ uri, name, type, size }] = await pick({ type: [types.pdf] });
    // The provider's name is only shown; it must not choose the path.
    const [copy] = await keepLocalCopy({
      files: [{ uri, fileName: 'answers.pdf' }],
      destination: 'cachesDirectory',
    });
    if (copy.status !== 'success') throw new Error(copy.copyError);
    return {
      uri: copy.localUri,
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
