import type { FileHandle, PutResponse } from '../types';

export type { FileHandle, PutResponse } from '../types';

/**
 * Uploads a file to a signed URL. Resolves with the response whatever its status; rejects if there is none.
 */
export async function putFile(
  address: string,
  file: FileHandle,
  headers: Readonly<Record<string, string>> = {},
): Promise<PutResponse> {
  const body = await (await fetch(file.uri)).blob();
  const response = await fetch(address, {
    method: 'PUT',
    headers: { 'Content-Type': file.type, ...headers },
    body,
  });
  return { status: response.status, text: await response.text() };
}
