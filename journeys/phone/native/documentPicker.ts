/*
 * Plays the system's document page in two steps that must run in order: pick hands out a content
 * URI for the prepared document, and keepLocalCopy turns that URI into a file on the phone. In
 * between, the content waits in a map that belongs to this picker, so a URI from elsewhere gives
 * an error result.
 */
import { nativeError, type Phone } from './Phone';

interface LocalCopies {
  readonly files: readonly { readonly uri: string; readonly fileName: string }[];
  readonly destination: 'cachesDirectory' | 'documentDirectory';
}

/** What the learner chooses in a system page, or undefined for its back key. */
export interface Documents {
  next: { readonly name: string; readonly content: string } | undefined;
}

/** Below @react-native-documents/picker. */
export function createDocumentPicker(phone: Phone, documents: Documents) {
  const picked = new Map<string, string>();
  return {
    async pick() {
      const { next } = documents;
      // The code lets a caller tell the back key from a real failure, as both reject.
      if (!next) throw nativeError('OPERATION_CANCELED', 'user canceled the document picker');
      // Entries are never removed, so the number grows from 1, and picking the same document twice
      // gives two URIs.
      const uri = `content://com.android.providers.downloads.documents/document/${picked.size + 1}`;
      picked.set(uri, next.content);
      const type = 'application/pdf';
      return [
        {
          name: next.name,
          uri,
          size: next.content.length,
          type,
          nativeType: type,
          convertibleToMimeTypes: null,
          error: null,
          isVirtual: null,
        },
      ];
    },
    async keepLocalCopy({ files, destination }: LocalCopies) {
      // The number of picks so far names the folder: after the second pick, a copy for the cache
      // goes to /data/cache/copy-2 and leaves the first one alone.
      const folder = `/data/${destination === 'cachesDirectory' ? 'cache' : 'files'}/copy-${picked.size}`;
      return files.map(({ uri: sourceUri, fileName }) => {
        const content = picked.get(sourceUri);
        if (content === undefined) {
          return { status: 'error', copyError: `No content provider: ${sourceUri}`, sourceUri };
        }
        // A full storage makes writeFile throw. Caught here, it becomes the result of this one
        // file, so the promise still resolves and callers must check each status.
        try {
          const localUri = phone.writeFile(`${folder}/${fileName}`, content);
          return { status: 'success', localUri, sourceUri };
        } catch (problem) {
          return { status: 'error', copyError: String(problem), sourceUri };
        }
      });
    },
    isKnownType: (_kind: string, value: string) => ({
      isKnown: value === 'application/pdf',
      preferredFilenameExtension: 'pdf',
      mimeType: 'application/pdf',
    }),
  };
}
