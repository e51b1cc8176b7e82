import type { SentFile } from '../files/fileTypes';
import { fileBody } from '../files/localFiles';

/** Milliseconds without progress after which an upload fails. */
const STALL_TIME = 30_000;

export interface Transfer {
  /** From 0 to 100. */
  readonly onProgress?: (percent: number) => void;
  readonly signal?: AbortSignal;
}

interface PutResult {
  /** 0 if the upload stalled, broke off or was aborted, or if something other than the storage responded. */
  readonly status: number;
  readonly statusText: string;
  readonly text: string;
}

const NO_RESPONSE: PutResult = { status: 0, statusText: '', text: '' };

/** Uploads a file of the device as the body of a PUT, however long it takes, with only the given headers. */
export async function putFile(
  url: string,
  file: SentFile,
  headers: Readonly<Record<string, string>>,
  { onProgress, signal }: Transfer = {},
): Promise<PutResult> {
  const body = await fileBody(file);
  if (signal?.aborted) return NO_RESPONSE;
  return new Promise((resolve) => {
    const request = new XMLHttpRequest();
    const abort = () => request.abort();
    let timer = setTimeout(abort, STALL_TIME);
    request.upload.addEventListener('progress', ({ loaded, total }) => {
      clearTimeout(timer);
      // The phone may have buffered the end of the file, and still take long to send it.
      if (total === 0 || loaded < total) timer = setTimeout(abort, STALL_TIME);
      if (total > 0) onProgress?.((100 * loaded) / total);
    });
    const end = (status: number) => {
      clearTimeout(timer);
      signal?.removeEventListener('abort', abort);
      resolve(status ? { status, statusText: request.statusText, text: request.responseText } : NO_RESPONSE);
    };
    const receive = () => {
      // The login page of a network responds with 200, too, but only a storage names the version that it keeps. A page that
      // is a file has a version of its own.
      const isPage = request.getResponseHeader('Content-Type')?.includes('html');
      const isStored = request.status !== 200 || (request.getResponseHeader('ETag') && !isPage);
      end(isStored ? request.status : 0);
    };
    request.addEventListener('load', receive);
    request.addEventListener('error', () => end(0));
    request.addEventListener('abort', () => end(0));
    signal?.addEventListener('abort', abort);
    request.open('PUT', url);
    for (const [name, value] of Object.entries({ ...headers, 'Content-Type': file.type }))
      request.setRequestHeader(name, value);
    request.send(body);
  });
}
