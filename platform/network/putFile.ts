import { fetchInTime } from './fetchInTime';

const TIME_LIMIT = 60_000;

interface LocalFile {
  readonly uri: string;
  readonly type: string;
}

export interface PutResult {
  /** 0 if there was no response. */
  readonly status: number;
  readonly statusText: string;
  readonly text: string;
}

/** Uploads a file of the device as the body of a PUT, with no headers but the given ones. */
export async function putFile(
  url: string,
  file: LocalFile,
  headers: Readonly<Record<string, string>>,
): Promise<PutResult> {
  // On a phone the blob stays in native memory.
  const body = await (await fetch(file.uri.startsWith('/') ? `file://${file.uri}` : file.uri)).blob();
  try {
    const options = {
      method: 'PUT',
      headers: { ...headers, 'Content-Type': file.type },
      body: body.slice(0, body.size, file.type),
    };
    const response = await fetchInTime(url, options, TIME_LIMIT);
    return { status: response.status, statusText: response.statusText, text: await response.text() };
  } catch {
    return { status: 0, statusText: '', text: '' };
  }
}
