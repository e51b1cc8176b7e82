/*
 * Checks the life of a pending answer by playing events through `next`, without a store or a
 * server. Each case of the table names its events, the stage they should lead to, and whether
 * `needsComparison` then asks for the server's answer. Time is simulated, so no test has to wait.
 */
import { expect, it } from 'vitest';
import { type AnswerEvent, needsComparison, next, type PendingAnswer, readStored } from './pendingAnswer';

const MINUTE = 60_000;

/**
 * The question and section are fixed, so two answers differ by their `attempt_list` alone.
 */
const give = (...attempt_list: readonly string[]) => ({ question_uid: 'Q', section_uid: null, attempt_list });

const choose = (...given: readonly string[]): AnswerEvent => ({ type: 'chosen', answer: give(...given) });
const accept = (...given: readonly string[]): AnswerEvent => ({ type: 'accepted', answer: give(...given) });
const refuse = (...given: readonly string[]): AnswerEvent => ({ type: 'refused', answer: give(...given) });
/**
 * Without arguments, the server has an empty answer. That has the version "[]", the same as no
 * answer at all.
 */
const find = (...given: readonly string[]): AnswerEvent => ({ type: 'compared', saved: give(...given) });
const sent: AnswerEvent = { type: 'sent' };
const lost: AnswerEvent = { type: 'lost' };
const pause = 'pause';

/** Plays the events a second apart, except for pauses of two minutes. */
function play(events: readonly (AnswerEvent | typeof pause)[], start?: PendingAnswer) {
  let pending = start;
  // This must lie well above zero: `readStored` sets `checkedAt` to 0, which has to count as long
  // ago.
  let now = 100 * MINUTE;
  for (const event of events) {
    // A second stays below both the 40 seconds in which a lost request may still arrive and the 60
    // after which an answer is old. Two minutes exceed both.
    now += event === pause ? 2 * MINUTE : 1000;
    if (event !== pause) pending = next(pending, event, now);
  }
  // Reached if there was no start and no event but pauses. Any other event before the first choice
  // makes `next` throw.
  if (!pending) throw new Error('Nothing was chosen');
  return { stage: pending.stage, asks: needsComparison(pending, now) };
}

// In the case that may be overwritten, "a" is lost at second 3 and "b" accepted at second 6. The
// request with "a" may still arrive then, so the stage is "accepted" instead of "over". After the
// pause it can't, and it is time to ask.
it.each<[string, readonly (AnswerEvent | typeof pause)[], PendingAnswer['stage'], boolean]>([
  ['waits once it is chosen', [choose('a')], 'waiting', false],
  ['is compared once it is old', [choose('a'), pause], 'waiting', true],
  ['is over once it has arrived', [choose('a'), sent, accept('a'), pause], 'over', false],
  ['is over after a repeat of the same', [choose('a'), sent, lost, sent, accept('a'), pause], 'over', false],
  ['waits if it was changed on the way', [choose('a'), sent, choose('b'), accept('a')], 'waiting', false],
  [
    'may be overwritten by an earlier one, and is compared after that',
    [choose('a'), sent, lost, choose('b'), sent, accept('b'), pause],
    'accepted',
    true,
  ],
  [
    'is sent again if an earlier one has overwritten it',
    [choose('a'), sent, lost, choose('b'), sent, accept('b'), pause, find('a')],
    'waiting',
    false,
  ],
  [
    'may have been changed elsewhere after it arrived',
    [choose('a'), sent, lost, choose('b'), sent, accept('b'), pause, find('c')],
    'over',
    false,
  ],
  ['goes out if the server has what it had', [choose('a'), pause, find()], 'waiting', false],
  [
    'goes out if the server has an earlier one',
    [choose('a'), sent, lost, choose('b'), pause, find('a')],
    'waiting',
    false,
  ],
  ['has arrived if the server has it', [choose('05.0'), sent, lost, pause, find('5')], 'over', false],
  ['gives way to another phone’s', [choose('a'), pause, find('c')], 'replaced', false],
  [
    'gives way if the other phone has cleared the one that arrived',
    [choose('a'), sent, accept('a'), choose('b'), pause, find()],
    'replaced',
    false,
  ],
  [
    'goes out if the server doesn’t tell which it has',
    [choose('a'), pause, { type: 'compared', saved: 'unknown' }],
    'waiting',
    false,
  ],
  ['can be refused', [choose('a'), sent, refuse('a')], 'refused', false],
  ['isn’t refused with an earlier one', [choose('a'), sent, choose('b'), refuse('a')], 'waiting', false],
  [
    'is tried once more when the learner returns',
    [choose('a'), sent, refuse('a'), { type: 'opened' }],
    'waiting',
    false,
  ],
])('an answer %s', (_, events, stage, asks) => {
  expect(play(events)).toEqual({ stage, asks });
});

// The record has no `sent`, but `readStored` adds the version of its own answer, "a". So when the
// server turns out to have "a", that counts as this phone's earlier request, and "b" still waits
// to go out. Otherwise it would be "replaced".
it('knows after a restart that the request of the earlier run may have arrived', () => {
  const stored = readStored({ ...give('a'), stage: 'waiting', before: '[]' }, 100 * MINUTE);
  expect(play([choose('b'), pause, find('a')], stored).stage).toBe('waiting');
});
