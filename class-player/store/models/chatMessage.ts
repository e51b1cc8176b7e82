import { MAX_MESSAGE_LENGTH } from '@kovani/class-player/constants/limits';
import { Persona } from '@kovani/class-player/constants/wire';
import { byName } from '@kovani/class-player/utils/byName';
import { readName } from '@kovani/class-player/utils/people';
import { readFlag, readRecord, readText, type UnknownRecord } from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import { cutText } from '@kovani/platform/text/characters';

export const ChatMessageTypes = byName('ATTENDANCE', 'TEXT');

export const ISocketMessageTypes = {
  ATTENDANCE: 'attendance',
  MESSAGE: 'message',
  SYSTEM: 'system',
} as const;

const PersonaType = byName('PRIMARY_EDUCATOR', 'MODERATOR');

export interface ChatSenderRecord {
  readonly uid: string;
  readonly name: string;
  readonly image: string;
  readonly isSorvex: boolean;
  readonly isSubscribed: boolean;
  readonly persona: string;
  readonly personaType: string;
  readonly isSelf: boolean;
}

export interface ChatMessageRecord {
  readonly id: string;
  readonly type: keyof typeof ChatMessageTypes;
  readonly text: string;
  /** When the server took it, in milliseconds. */
  readonly timetoken: number;
  readonly sender: ChatSenderRecord;
  /** The learner's own text, which the room hasn't confirmed yet. */
  readonly isUnsent?: boolean;
}

function readChatSender(sender: UnknownRecord, userId: string | undefined): ChatSenderRecord {
  const extras = optional(sender);
  const uid = readText(sender.uid);
  return {
    uid,
    name: readName(sender.name),
    image: readText(extras.image),
    isSorvex: readFlag(extras.is_sorvex),
    isSubscribed: readFlag(extras.is_subscribed),
    persona: readText(extras.persona),
    personaType: readText(extras.persona_type),
    isSelf: uid !== '' && uid === userId,
  };
}

export function readChatMessage(
  payload: UnknownRecord,
  timetoken: number,
  userId?: string,
): ChatMessageRecord {
  const sender = readChatSender(readRecord(payload.sender), userId);
  const text = cutText(readText(payload.text), MAX_MESSAGE_LENGTH);
  return {
    id: readText(payload.id) || `${timetoken}:${sender.uid}:${text}`,
    type:
      payload.type === ISocketMessageTypes.ATTENDANCE ? ChatMessageTypes.ATTENDANCE : ChatMessageTypes.TEXT,
    text,
    timetoken,
    sender,
  };
}

export const isPrimaryEducator = ({ persona, personaType }: ChatSenderRecord): boolean =>
  persona === Persona.EDUCATOR && personaType === PersonaType.PRIMARY_EDUCATOR;

/** Guests have no name. */
export const shownName = ({ name, persona }: ChatSenderRecord): string =>
  name || (persona === Persona.EDUCATOR || persona === Persona.TEACHING_ASSISTANT ? '' : 'Guest');

export const isAssistant = ({ persona }: ChatSenderRecord): boolean => persona === Persona.TEACHING_ASSISTANT;

/** Its time is 0, so it stays first whatever the phone's clock says. */
const WELCOME = readChatMessage(
  { id: 'welcome', text: 'Welcome to the class!', sender: { uid: '1', name: 'Kovani' } },
  0,
);

const CLIP_AT = 1500;
const CLIP_TO = 500;

type Messages = readonly ChatMessageRecord[];

export const ChatMessageUtil = {
  /** Merges by id and orders by time. Returns the same list if the batch adds nothing. */
  addChatMessages(batch: Messages, list: Messages, canAddWelcome = false): Messages {
    const fresh = ChatMessageUtil.newMessages(batch, list);
    if (fresh.length === 0) return list.length === 0 && canAddWelcome ? [WELCOME] : list;
    const merged = [...list, ...fresh].sort((one, other) => one.timetoken - other.timetoken);
    // Older pages are for a learner who is reading back: trimming then would drop the page just loaded.
    const hasGrownAtEnd = merged.at(-1) !== list.at(-1);
    return hasGrownAtEnd && merged.length >= CLIP_AT ? merged.slice(-CLIP_TO) : merged;
  },

  newMessages(batch: Messages, list: Messages): Messages {
    const byId = new Map(batch.map((message) => [message.id, message]));
    for (const { id } of list) byId.delete(id);
    return [...byId.values()];
  },

  removeMessagesOfUser: (list: Messages, userId: string): Messages =>
    list.filter(({ sender }) => sender.uid !== userId),
};
