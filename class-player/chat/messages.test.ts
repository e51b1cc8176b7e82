/*
 * Tests how chat messages are merged, grouped into rows and matched with the learner's unsent
 * texts. Small helpers turn short strings into message records, so that a case reads as letters
 * and times. Merging is checked by the order of ids and by the list's length, grouping by the size
 * of each group, newest first, and by object identity.
 */
import {
  type ChatMessageRecord,
  ChatMessageUtil,
  readChatMessage,
} from '@kovani/class-player/store/models/chatMessage';
import {
  addChatMessages as addToChat,
  appendChatMessage,
  chatReducer,
} from '@kovani/class-player/store/slices/chat';
import { describe, expect, it } from 'vitest';
import { aggregateMessages, countNewMessages } from './aggregateMessages';

const { addChatMessages } = ChatMessageUtil;

/** "a10 b20" are the messages a and b at those times. */
const list = (text: string) =>
  text.split(' ').map((word) => readChatMessage({ id: word[0] }, Number(word.slice(1))));
/**
 * Ids and times both count up from the first argument, so range(1, 40) is older than a list that
 * starts at 100, and range(2000, 1) is newer than the lists held below.
 */
const range = (from: number, length: number) =>
  Array.from({ length }, (_, at) => readChatMessage({ id: from + at }, from + at));
const ids = (messages: readonly ChatMessageRecord[]) => messages.map(({ id }) => id).join('');

// In the second case a and b are already held and are not added again; the rest sort in by time as
// e5, a10, c15, b20, d25.
describe('merging', () => {
  it.each([
    ['the same millisecond', 'c20', 'abc'],
    ['a page past both ends', 'd25 b20 c15 a10 e5', 'eacbd'],
    ['a message sent twice', 'c30 c30', 'abc'],
  ])('keeps %s', (_, batch, merged) =>
    expect(ids(addChatMessages(list(batch), list('a10 b20')))).toBe(merged),
  );

  it('keeps the welcome message first', () => {
    const merged = addChatMessages(list('a10'), addChatMessages([], [], true), true);
    expect(merged.map(({ id }) => id)).toEqual(['welcome', 'a']);
  });

  // The list is cut to 500 when a new message brings it to 1500: 1498 + 1 stays at 1499, but 1499
  // + 1 gives 500. An older page isn't cut, so 1470 + 40 gives 1510.
  it.each([
    ['one new message', range(2000, 1), 1498, 1499],
    ['the 1500th', range(2000, 1), 1499, 500],
    ['an older page', range(1, 40), 1470, 1510],
  ])('after %s', (_, batch, held, length) =>
    expect(addChatMessages(batch, range(100, held))).toHaveLength(length),
  );
});

describe('grouping', () => {
  /** A letter is a text of that learner, "+" a learner joining, "E" the educator joining. */
  const chat = (text: string) =>
    [...text].map((uid, at) =>
      readChatMessage(
        {
          id: at + 1,
          type: /[+E]/.test(uid) ? 'attendance' : 'message',
          sender: { uid, persona: uid === 'E' ? 'educator' : 'learner' },
        },
        at + 1,
      ),
    );

  // Sizes are newest first. The 21st text of one learner opens a second group, and the educator's
  // joining stands alone, which splits the learners around it into two pairs.
  it.each([
    ['aaab', [1, 3]],
    ['a'.repeat(21), [1, 20]],
    ['++E++a', [1, 2, 1, 2]],
  ])('%s', (text, sizes) =>
    expect(aggregateMessages(chat(text)).map(({ messages }) => messages.length)).toEqual(sizes),
  );

  it('reuses unchanged groups, and counts new messages', () => {
    const messages = chat('abbcccdd');
    const before = aggregateMessages(messages.slice(0, 2));
    const after = aggregateMessages(messages, before);
    expect(after).toEqual(aggregateMessages(messages));
    // The group of a is complete and must be the same object, whereas that of b gains a second
    // text and is replaced.
    expect(after.at(-1)).toBe(before.at(-1));
    // The group of b began at time 2, so it doesn't count, not even its text from time 3. That
    // leaves ccc and dd, which make 5.
    expect(countNewMessages(after, 2)).toBe(5);
    // With the first two messages gone, the oldest previous group no longer matches the start of
    // the list, so nothing may be reused.
    expect(aggregateMessages(messages.slice(2), after)).toEqual(aggregateMessages(messages.slice(2)));
  });
});

it('doesn’t take the learner’s earlier text for a later one that reads the same', () => {
  const yes = (id: string, time: number) =>
    readChatMessage({ id, type: 'message', text: 'Yes', sender: { uid: 'ME' } }, time, 'ME');
  // It was written after the first had arrived, and another try at the class reads the history anew.
  const unsent = chatReducer(undefined, appendChatMessage(yes('unsent', 5)));
  // Message 1 has the same text and time as the unsent one and must not confirm it. Message 2, at
  // time 6, does, so the count goes from 1 to 0.
  const withFirst = chatReducer(unsent, addToChat([yes('1', 5)]));
  const withBoth = chatReducer(withFirst, addToChat([yes('1', 5), yes('2', 6)]));
  expect([withFirst, withBoth].map(({ unsentMessages }) => unsentMessages.length)).toEqual([1, 0]);
});
