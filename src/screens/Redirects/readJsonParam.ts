import { isRecord, parseJson, type UnknownRecord } from '@kovani/platform/read';

/** The record that a link carries as JSON text: an empty one without text, null for text of another kind. */
export function readJsonParam(text: unknown): UnknownRecord | null {
  if (text === undefined || text === '') return {};
  const value = parseJson(text);
  return isRecord(value) ? value : null;
}
