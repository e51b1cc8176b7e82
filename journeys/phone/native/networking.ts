/*
 * Stands in for the HTTP, blob and file-reading side of React Native. A request is turned into a
 * `Request` for `phone.fetch`, and its outcome goes back as a run of events tagged with the
 * request's id. Blob contents live in one map shared by all three modules, so a response stored by
 * Networking can be read by FileReaderModule under its blob id.
 */
import { type Phone, pathOf } from './Phone';

interface Blob {
  readonly blobId: string;
  readonly offset: number;
  readonly size: number;
}

interface RequestBody {
  readonly string?: string;
  readonly blob?: Blob;
  readonly uri?: string;
}

/** React Native's Networking, BlobModule and FileReaderModule. A blob stays on this side. */
export function createNetworking(phone: Phone) {
  const blobs = new Map<string, string>();
  const aborted = new Set<number>();

  function keep(content: string): Blob {
    const blobId = `blob-${blobs.size}`;
    blobs.set(blobId, content);
    return { blobId, offset: 0, size: content.length };
  }
  // A blob is a window on stored text: offset 2 and size 3 on `abcdef` give `cde`. An unknown or
  // released id reads as empty text.
  const read = ({ blobId, offset, size }: Blob) => blobs.get(blobId)?.slice(offset, offset + size) ?? '';

  function readFile(uri: string): string {
    const content = phone.files.get(pathOf(uri));
    if (content === undefined) throw new Error(`Could not retrieve file for uri ${uri}`);
    return content;
  }

  // Reports one request from start to end. A missing file, a refused `Request` or a failed fetch
  // ends in the same completion event as a success, but with a message instead of null. An HTTP
  // error status is not such a failure: it arrives as an ordinary response.
  async function send(
    method: string,
    url: string,
    id: number,
    headers: readonly (readonly [string, string])[],
    data: RequestBody | null,
    responseType: string,
  ) {
    const tell = (event: string, ...details: unknown[]) => {
      // Checked at each event, so an abort silences what is left without stopping the fetch.
      if (!aborted.has(id)) phone.emit(event, [id, ...details]);
    };
    try {
      // `Request` throws if a GET or HEAD carries a body, so theirs is dropped.
      const hasBody = !/^(GET|HEAD)$/i.test(method);
      const text = data?.uri ? readFile(data.uri) : data?.blob ? read(data.blob) : data?.string;
      const request = new Request(url, {
        method,
        headers: [...headers].map(([name, value]) => [name, value]),
        body: hasBody ? text : undefined,
      });
      if (hasBody && text) tell('didSendNetworkData', text.length, text.length);
      const response = await phone.fetch(request);
      const received = await response.text();
      tell('didReceiveNetworkResponse', response.status, Object.fromEntries(response.headers), url);
      tell('didReceiveNetworkData', responseType === 'blob' ? keep(received) : received);
      tell('didCompleteNetworkResponse', null, false);
    } catch (problem) {
      tell('didCompleteNetworkResponse', problem instanceof Error ? problem.message : String(problem), false);
    }
  }

  return {
    Networking: {
      sendRequest: (...request: Parameters<typeof send>) => void send(...request),
      abortRequest: (id: number) => void aborted.add(id),
      clearCookies: (done: (hadAny: boolean) => void) => done(false),
      addListener() {},
      removeListeners() {},
    },
    BlobModule: {
      getConstants: () => ({ BLOB_URI_SCHEME: 'content', BLOB_URI_HOST: 'app.blobs' }),
      addNetworkingHandler() {},
      addWebSocketHandler() {},
      removeWebSocketHandler() {},
      // Joins the parts into new text under the caller's id, so the new blob outlives the release
      // of its parts.
      createFromParts(parts: readonly { type: string; data: string | Blob }[], id: string) {
        blobs.set(id, parts.map(({ data }) => (typeof data === 'string' ? data : read(data))).join(''));
      },
      release: (id: string) => void blobs.delete(id),
    },
    FileReaderModule: {
      readAsText: async (blob: Blob) => read(blob),
      readAsDataURL: async (blob: Blob) => `data:application/octet-stream;base64,${btoa(read(blob))}`,
    },
  };
}
