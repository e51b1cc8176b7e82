/*
 * Keeps the chat history of a class from two sources: lesson lines computed from class time, and
 * messages that members add. Scripted lines are never stored, so the live room and history get
 * them from the same calculation with the same ids. Removal hides a sender from both sources
 * without deleting entries. Queries merge the two by time and return them encoded as the room
 * sends them.
 */
import type { UnknownRecord } from '@kovani/platform/read';
import { perClass } from '../Classroom';
import { CHAT_LINES } from '../lesson/chatLines';
import { LESSON_SECONDS } from '../lesson/outline';
import { encodeMessage, type RoomMessage, type Sender } from './ChatRoom';
import { classmateSender, educatorSender } from './senders';

const LESSON_MS = LESSON_SECONDS * 1000;

interface ChatEntry {
  readonly id: string;
  readonly time: number;
  readonly sender: Sender;
  readonly payload: UnknownRecord;
}

export const toRoomMessage = ({ id, time, sender, payload }: ChatEntry): RoomMessage => ({
  type: 'MESSAGE',
  id,
  updated_at: new Date(time).toISOString(),
  sender,
  payload,
});

export const toHistoryEntry = (said: ChatEntry) => ({ message: encodeMessage(toRoomMessage(said)) });

/** Everything said in a class: the lesson's lines as time passes, and what its members add. */
export const chatLogOf = perClass((classroom) => {
  const added: ChatEntry[] = [];
  const removed = new Set<string>();
  const text = (words: string) => ({ type: 'message', text: words });
  // Times are in seconds from the start of a lesson round. An entry's place after sorting becomes
  // part of its id.
  const lines = [
    ...[0.3, 0.6, 0.9, 1.2].map((at, index) => ({
      at,
      sender: classmateSender(index + 20),
      payload: { type: 'attendance' },
    })),
    ...CHAT_LINES.map(({ at, text: words }, index) => ({
      at,
      sender: classmateSender(index),
      payload: text(words),
    })),
    {
      at: 18,
      sender: educatorSender(classroom),
      payload: text('Meiosis is tomorrow. Today’s notes: kovani.example.com/mitosis'),
    },
  ].sort((one, other) => one.at - other.at);

  /** The lesson's lines in (from, to] of class time. */
  function scripted(from: number, to: number): ChatEntry[] {
    const said: ChatEntry[] = [];
    // Lines repeat in each lesson round, beginning with the round that holds `from`. A negative
    // `from` would give round -1, so it is raised to 0.
    for (let round = Math.max(0, Math.floor(from / LESSON_MS)); round * LESSON_MS <= to; round++) {
      lines.forEach(({ at, sender, payload }, index) => {
        // The window leaves out its start and includes its end. A line at 0.3 s has offset 300 in
        // round 0: it falls in (0, 300] and not in (300, 600], so consecutive steps send it once.
        const offset = round * LESSON_MS + at * 1000;
        if (offset > from && offset <= to)
          said.push({ id: `line-${round}-${index}`, time: classroom.startedAt + offset, sender, payload });
      });
    }
    return said.filter(({ sender }) => !removed.has(sender.uid));
  }

  // Starts from -1 so that a line at offset 0 would be included.
  const all = () =>
    [...scripted(-1, classroom.elapsed), ...added.filter(({ sender }) => !removed.has(sender.uid))].sort(
      (one, other) => one.time - other.time,
    );

  return {
    scripted,
    all,
    add(sender: Sender, payload: UnknownRecord, time = classroom.now()): ChatEntry {
      // Entries are never taken out of `added`, so its length gives each message a new number.
      const said = { id: `said-${added.length + 1}`, time, sender, payload };
      added.push(said);
      return said;
    },
    // Marks the uid, which also hides whatever that sender adds later.
    removeAllOf: (uid: string) => void removed.add(uid),
    /** The nearest first. */
    query(time: number, direction: unknown, limit: number) {
      // Both comparisons are strict, so the message at `time` isn't repeated. With messages at 10,
      // 20 and 30, asking 'After' 10 gives 20, 30; any other direction from 30 gives 20, 10.
      const found =
        direction === 'After'
          ? all().filter((said) => said.time > time)
          : all()
              .filter((said) => said.time < time)
              .reverse();
      return found.slice(0, limit).map(toHistoryEntry);
    },
  };
});
