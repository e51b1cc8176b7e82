import type { FileHandle, PutAnswer } from '../types';

export type { FileHandle, PutAnswer } from '../types';

/**
 * Sends the file's bytes to a signed address. Resolves with the answer whatever its status, rejects when
 * there is none. The phone reads the file while it sends it, so that a large one needs no memory.
 */
export function putFile(
  address: string,
  file: FileHandle,
  headers: Readonly<Record<string, string>> = {},
): Promise<PutAnswer> {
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

/** React Native takes a file's address as the body, which the standard types don't know. */
function sendBody(request: { send(body: unknown): void }, body: Omit<FileHandle, 'size'>): void {
  request.send(body);
}
