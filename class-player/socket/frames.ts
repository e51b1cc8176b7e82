import { parseJson, readRecord, readRecords, readText, type UnknownRecord } from '@kovani/platform/read';

/** The content of a DATA frame, with its nested JSON already decoded. */
export interface ClassSocketDataMessage {
  /** The family, such as "MESSAGE" or "QNA". */
  readonly type: string;
  /** The operation within the family; empty where it has only one. */
  readonly action: string;
  /** The decoded `text`; undefined if that is missing or not JSON. */
  readonly payload: unknown;
  readonly sender: UnknownRecord;
  /** Every field as it was sent: `id`, `updated_at`, `request_id` and so on. */
  readonly fields: UnknownRecord;
}

/** A decoded frame from the server. */
export type ClassSocketEnvelope =
  | { readonly type: 'INFO'; readonly text: string; readonly error: unknown }
  | { readonly type: 'DATA'; readonly message: ClassSocketDataMessage }
  | { readonly type: 'AUTOSUGGEST'; readonly suggestions: readonly string[] }
  | { readonly type: 'KICKED' };

export function readDataMessage(json: unknown): ClassSocketDataMessage | undefined {
  const fields = readRecord(parseJson(json));
  const type = readText(fields.type);
  if (!type) return undefined;
  const { action, text, sender } = fields;
  return { type, action: readText(action), payload: parseJson(text), sender: readRecord(sender), fields };
}

/** Returns undefined for a frame that is malformed or of an unknown type. */
export function readEnvelope(frame: unknown): ClassSocketEnvelope | undefined {
  const { type, text, error } = readRecord(parseJson(frame));
  switch (type) {
    case 'INFO':
      return { type, text: readText(text), error };
    case 'DATA': {
      const message = readDataMessage(text);
      return message && { type, message };
    }
    case 'AUTOSUGGEST': {
      const list = parseJson(text);
      if (!Array.isArray(list)) return undefined;
      return { type, suggestions: readRecords(list).flatMap(({ txt }) => readText(txt) || []) };
    }
    case 'KICKED':
      return { type };
    default:
      return undefined;
  }
}

/** The server sends times as date texts or as milliseconds. Returns 0 for anything else. */
export const readTime = (value: unknown): number =>
  new Date(typeof value === 'number' ? value : readText(value)).getTime() || 0;

export interface ClassSocketCommand {
  readonly command: string;
  readonly args: object;
}

export const writeCommand = (topic: string, { command, args }: ClassSocketCommand): string =>
  JSON.stringify({ messages: [{ topic, text: JSON.stringify({ command, text: JSON.stringify(args) }) }] });
