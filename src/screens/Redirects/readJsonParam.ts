import { isRecord, parseJson, type UnknownRecord } from '@kovani/platform/read';

/** Parses a link's JSON object parameter: empty if it is absent or JSON null, null if it is malformed. */
export function readJsonParam(text: unknown): UnknownRecord | null {
  if (text === undefined || text === null || text === '' || text === 'null') return {};
  const value = parseJson(text);
  return isRecord(value) ? value : null;
}
