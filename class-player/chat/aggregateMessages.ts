import { Persona } from '@kovani/class-player/constants/wire';
import { type ChatMessageRecord, ChatMessageTypes } from '@kovani/class-player/store/models/chatMessage';

const GROUP_SIZE = 20;

/** One row of the chat: a run of one sender's texts, or of learners joining. */
export interface AggregatedMessage {
  /** Stays the same while the group grows, so that its row isn't mounted again. */
  readonly id: string;
  readonly first: ChatMessageRecord;
  /** Oldest first. */
  readonly messages: readonly ChatMessageRecord[];
}

const isStaff = ({ sender }: ChatMessageRecord) =>
  sender.persona === Persona.EDUCATOR || sender.persona === Persona.TEACHING_ASSISTANT;

function belongsTo({ first, messages }: AggregatedMessage, message: ChatMessageRecord): boolean {
  if (message.type !== first.type || messages.length >= GROUP_SIZE) return false;
  return message.type === ChatMessageTypes.TEXT
    ? message.sender.uid === first.sender.uid
    : !isStaff(first) && !isStaff(message);
}

/** Groups messages, newest group first. A group that hasn't changed keeps its identity, so its row doesn't render. */
export function aggregateMessages(
  messages: readonly ChatMessageRecord[],
  previous: readonly AggregatedMessage[] = [],
): readonly AggregatedMessage[] {
  const groups = unchangedGroups(messages, previous);
  const grouped = groups.reduce((sum, group) => sum + group.messages.length, 0);
  for (const message of messages.slice(grouped)) {
    const last = groups.at(-1);
    if (last && belongsTo(last, message))
      groups[groups.length - 1] = { ...last, messages: [...last.messages, message] };
    else groups.push({ id: message.id, first: message, messages: [message] });
  }
  return groups.reverse();
}

/** The previous groups that the messages still begin with, oldest first. */
function unchangedGroups(messages: readonly ChatMessageRecord[], previous: readonly AggregatedMessage[]) {
  const groups: AggregatedMessage[] = [];
  let at = 0;
  for (const group of [...previous].reverse()) {
    if (!group.messages.every((message) => message === messages[at++])) break;
    groups.push(group);
  }
  return groups;
}

/** How many messages lie in groups that began after the time. */
export function countNewMessages(groups: readonly AggregatedMessage[], since: number): number {
  let count = 0;
  for (const { first, messages } of groups) {
    if (first.timetoken <= since) break;
    count += messages.length;
  }
  return count;
}
