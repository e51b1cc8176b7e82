// Only for the phone's versions of modules: a browser has no files.

export const fileSystem = async () => (await import('react-native-blob-util')).default.fs;

export const pathOf = (uri: string) => decodeURIComponent(uri.replace(/^file:\/\//, ''));

/** The URLs of the files in the cache. */
export async function cachedFiles(): Promise<readonly string[]> {
  const fs = await fileSystem();
  const names = await fs.ls(fs.dirs.CacheDir);
  return names.map((name) => `file://${fs.dirs.CacheDir}/${encodeURIComponent(name)}`);
}

/** Undefined if there is no such file, or if the check fails. */
export const fileSize = (uri: string): Promise<number | undefined> =>
  fileSystem()
    .then((fs) => fs.stat(pathOf(uri)))
    .then(
      ({ size }) => size,
      () => undefined,
    );
