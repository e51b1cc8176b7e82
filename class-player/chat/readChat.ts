import { type ClassSocketDataMessage, readDataMessage, readTime } from '@kovani/class-player/socket/frames';
import type { ClassState } from '@kovani/class-player/store/classState';
import {
  type ChatMessageRecord,
  ISocketMessageTypes,
  readChatMessage,
} from '@kovani/class-player/store/models/chatMessage';
import { type Emoji, isEmojiAt, readEmoji } from '@kovani/class-player/store/models/emoji';
import { readRecord, readRecords, readText, type UnknownRecord } from '@kovani/platform/read';
import { checkFields } from '@kovani/platform/requiredFields';

/** What the room sets itself. A learner's payload that could override it could pose as others or hide them. */
const ROOM_FIELDS = new Set(['id', 'sender', 'updated_at']);

/** Merges the payload over the message. */
export const toChatPayload = ({ fields, payload }: ClassSocketDataMessage): UnknownRecord => ({
  ...fields,
  text: '',
  ...readRecord(payload),
  ...Object.fromEntries(Object.entries(fields).filter(([name]) => ROOM_FIELDS.has(name))),
});

const toChatMessage = (payload: UnknownRecord, { classData }: ClassState): ChatMessageRecord =>
  readChatMessage(payload, readTime(payload.updated_at), classData.userId);

export function readReaction(payload: UnknownRecord, { chat }: ClassState): Emoji | undefined {
  const url = readText(payload.url);
  const isReaction =
    payload.type === ISocketMessageTypes.MESSAGE && chat.emojis.some((emoji) => isEmojiAt(emoji, url));
  return isReaction ? readEmoji(payload) : undefined;
}

/** Undefined for reactions and notices, which the list doesn't show. */
export function readListedMessage(payload: UnknownRecord, state: ClassState): ChatMessageRecord | undefined {
  const isText =
    payload.type === ISocketMessageTypes.MESSAGE &&
    readText(payload.text) !== '' &&
    !readReaction(payload, state);
  if (!isText && payload.type !== ISocketMessageTypes.ATTENDANCE) return undefined;
  checkFields('chat message', payload, (message) => toChatMessage(message, state));
  return toChatMessage(payload, state);
}

interface HistoryPage {
  readonly messages: readonly ChatMessageRecord[];
  /** The times of all entries, also of those that aren't listed. */
  readonly times: readonly number[];
}

export function readHistory(entries: unknown, state: ClassState): HistoryPage {
  const payloads = readRecords(entries).flatMap((entry) => {
    const message = readDataMessage(entry.message);
    return message ? [toChatPayload(message)] : [];
  });
  return {
    messages: payloads.flatMap((payload) => readListedMessage(payload, state) ?? []),
    times: payloads.map(({ updated_at }) => readTime(updated_at)),
  };
}

/** A pin without a text removes the pin. */
export function readPinnedMessage(payload: UnknownRecord, state: ClassState): ChatMessageRecord | undefined {
  const message = toChatMessage(payload, state);
  return message.text ? message : undefined;
}
