import { parseJson, readRecord, readText } from '@kovani/platform/read';
import { learnerKey, storage } from './storage';

/** JSON: the texts by the id of their draft, the latest last. */
const DRAFTS = learnerKey('drafts');
const MAX_DRAFTS = 20;

/** Resolves to an empty text if there is none. */
export async function loadDraft(id: string): Promise<string> {
  return readText(readRecord(parseJson(await storage.get(DRAFTS)))[id]);
}

/** Deletes the draft once the request that sends its text has succeeded, even if its screen has closed by then. */
export async function deleteDraftAfter<Response>(id: string, request: Promise<Response>): Promise<Response> {
  const response = await request;
  if (response) saveDraft(id, '');
  return response;
}

/** Keeps a text that isn't sent yet on the device; an empty one removes it. */
export function saveDraft(id: string, text: string): void {
  storage.change(DRAFTS, (stored) => {
    const { [id]: _earlier, ...others } = readRecord(parseJson(stored));
    const drafts = Object.entries(text ? { ...others, [id]: text } : others);
    return JSON.stringify(Object.fromEntries(drafts.slice(-MAX_DRAFTS)));
  });
}
