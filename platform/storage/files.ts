import type { FileHandle, PutResponse } from '../types';

export type { FileHandle, PutResponse } from '../types';

/**
 * Uploads a file to a signed URL. Resolves with the response whatever its status; rejects if there is none.
 * The file is streamed, not loaded into memory.
 */
export function putFile(
  address: string,
  file: FileHandle,
  headers: Readonly<Record<string, string>> = {},
): Promise<PutResponse> {
  return new Promise((resolve, reject) => {
    const request = new XMLHttpRequest();
    request.open('PUT', address);
    for (const [name, value] of Object.entries({ 'Content-Type': file.type, ...headers })) {
      request.setRequestHeader(name, value);
    }
    request.onload = () => resolve({ status: request.status, text: request.responseText });
    request.onerror = () => reject(new Error('The file could not be sent'));
    request.ontimeout = request.onerror;
    sendBody(request, { uri: file.uri, type: file.type, name: file.name });
  });
}

/** React Native accepts a file URI as the body, which the standard types don't allow. */
function sendBody(request: { send(body: unknown): void }, body: Omit<FileHandle, 'size'>): void {
  request.send(body);
}
