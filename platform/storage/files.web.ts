import type { FileHandle, PutAnswer } from '../types';

export type { FileHandle, PutAnswer } from '../types';

/**
 * Sends the file's bytes to a signed address. Resolves with the answer whatever its status, rejects when
 * there is none.
 */
export async function putFile(
  address: string,
  file: FileHandle,
  headers: Readonly<Record<string, string>> = {},
): Promise<PutAnswer> {
  const body = await (await fetch(file.uri)).blob();
  const answer = await fetch(address, {
    method: 'PUT',
    headers: { 'Content-Type': file.type, ...headers },
    body,
  });
  return { status: answer.status, text: await answer.text() };
}
