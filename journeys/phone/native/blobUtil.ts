/*
 * Serves file operations and downloads from the phone's shared map of files. The map has no
 * folders, so a folder exists only as the beginning of some path. Results go to callbacks, except
 * that ls returns a promise. Downloads pass through phone.fetch and so depend on the phone's
 * connection; their text ends up in the map or in the callback.
 */
import { type Phone, pathOf } from './Phone';

type Done = (...result: unknown[]) => void;

interface FetchOptions {
  readonly path?: string;
  readonly trusty?: boolean;
}

/** Below react-native-blob-util. Errors are texts, and come first. */
export function createBlobUtil(phone: Phone) {
  const { files } = phone;
  return {
    getConstants: () => ({ DocumentDir: '/data/files', CacheDir: '/data/cache' }),
    addListener() {},
    removeListeners() {},
    enableProgressReport() {},
    enableUploadProgressReport() {},
    cancelRequest: (_task: string, done: Done) => done(null, _task),

    // Map.delete tells whether the file was there, so unlinking the same file twice reports a
    // failure the second time.
    unlink: (path: string, done: Done) =>
      files.delete(pathOf(path)) ? done(null, true) : done(`Failed to delete '${path}'`, false),
    df: (done: Done) =>
      // What Android keeps for itself counts as free.
      done(null, {
        internal_free: phone.isStorageFull ? '134217728' : '9000000000',
        internal_total: '64000000000',
      }),
    async ls(path: string) {
      // The path must come without a slash at its end, because one is added before comparing.
      const names = [...files.keys()]
        .filter((file) => file.startsWith(`${path}/`))
        .map((file) => file.slice(path.length + 1).split('/')[0]);
      // Files in one subfolder share its name, so duplicates are dropped: /data/files/a/1 and
      // /data/files/a/2 give a single "a" for /data/files.
      return [...new Set(names)];
    },
    exists: (path: string, done: Done) => done(files.has(pathOf(path)), false),
    mv(from: string, to: string, done: Done) {
      const content = files.get(pathOf(from));
      if (content === undefined) return done(`Source file at path \`${from}\` does not exist`);
      // Deleted before the target is set, so that a move onto the same path keeps the file.
      files.delete(pathOf(from));
      files.set(pathOf(to), content);
      done();
    },
    cp(from: string, to: string, done: Done) {
      const content = files.get(pathOf(from));
      if (content === undefined) {
        return done(`Source file at path\`${from}\` does not exist or can not be opened`);
      }
      files.set(pathOf(to), content);
      done();
    },
    stat(path: string, done: Done) {
      const content = files.get(pathOf(path));
      if (content === undefined)
        return done(`failed to stat path \`${path}\` because it does not exist`, null);
      done(null, { path, type: 'file', size: String(content.length), lastModified: String(Date.now()) });
    },

    fetchBlob(
      { path }: FetchOptions,
      _task: string,
      method: string,
      url: string,
      headers: Readonly<Record<string, string>>,
      _body: string | null,
      done: Done,
    ) {
      phone.fetch(new Request(url, { method, headers })).then(
        async (response) => {
          const text = await response.text();
          const { status } = response;
          const info = { status, headers: Object.fromEntries(response.headers), respType: 'text' };
          // The status isn't checked here: a 404 also counts as done, and its text is stored if
          // there is a path. Callers have to look at the status in info.
          if (!path) return done(null, 'utf8', text, info);
          files.set(path, text);
          done(null, 'path', path, info);
        },
        (problem) => done(String(problem), null, null),
      );
    },
    fetchBlobForm() {
      throw new Error('Not simulated');
    },
  };
}
