/*
 * Checks the transition table by replaying events from 'idle' and comparing the phase and the
 * effects they lead to. The lists of events build on each other and bring the hand to a known
 * phase, from which the cases go on. No timer runs: a time limit is just the event 'timeout'.
 */
import { expect, it } from 'vitest';
import { type HandEffect, type HandEvent, type HandPhase, nextHandPhase, TIME_LIMITS } from './handMachine';

/**
 * An event that means nothing in a phase gives undefined, which is replaced by the current phase
 * without effects, so the run goes on unchanged.
 */
function run(events: readonly HandEvent[]) {
  let phase: HandPhase = 'idle';
  const effects: HandEffect[] = [];
  for (const event of events) {
    const [to, ...caused]: readonly [HandPhase, ...HandEffect[]] = nextHandPhase(phase, event) ?? [phase];
    phase = to;
    effects.push(...caused);
  }
  return { phase, effects };
}

/**
 * Each list is named after the phase it leads to. `MUTED` comes to raise, confirmed, approved,
 * accept, connected, mute.
 */
const PENDING: HandEvent[] = ['raise', 'confirmed'];
const INVITED: HandEvent[] = [...PENDING, 'approved'];
const CONNECTING: HandEvent[] = [...INVITED, 'accept'];
const IN_CALL: HandEvent[] = [...CONNECTING, 'connected'];
const MUTED: HandEvent[] = [...IN_CALL, 'mute'];

// The columns are the name, the events that lead up, the event under test, the phase after it, and
// the effects of that event alone.
it.each<[string, HandEvent[], HandEvent, HandPhase, HandEffect[]]>([
  ['a second raise', ['raise'], 'raise', 'requested', []],
  ['lowering before the confirmation', ['raise'], 'lower', 'requested', []],
  ['no confirmation', ['raise'], 'timeout', 'idle', ['showRaiseFailed']],
  ['a late confirmation', ['raise', 'timeout'], 'confirmed', 'pending', []],
  ['lowering', PENDING, 'lower', 'idle', ['sendLower']],
  ['a rejection', PENDING, 'rejected', 'requestEnded', []],
  ['the educator rejecting a call', IN_CALL, 'rejected', 'educatorEnded', ['closeCall']],
  ['switching raise hand off', PENDING, 'disabled', 'idle', ['sendLower']],
  ['accepting without an invitation', PENDING, 'accept', 'pending', []],
  ['accepting', INVITED, 'accept', 'connecting', ['sendAccept', 'openCall']],
  ['declining', INVITED, 'decline', 'idle', ['sendDeclined']],
  ['a missed invitation', INVITED, 'timeout', 'idle', ['sendMissed', 'showMissedInvite']],
  ['a withdrawn invitation', INVITED, 'released', 'idle', []],
  ['muting while connecting', CONNECTING, 'mute', 'connecting', []],
  [
    'a call that never connects',
    CONNECTING,
    'timeout',
    'idle',
    ['closeCall', 'sendCompleted', 'showCallFailed'],
  ],
  ['a repeated approval', IN_CALL, 'approved', 'inCall', []],
  ['a reconnect of the call', MUTED, 'connected', 'muted', []],
  ['unmuting', MUTED, 'unmute', 'inCall', ['micOn']],
  ['hanging up', MUTED, 'hangUp', 'learnerEnded', ['closeCall', 'sendCompleted']],
  ['the educator dropping out', IN_CALL, 'dropped', 'educatorEnded', ['closeCall', 'sendCompleted']],
  ['the educator completing', IN_CALL, 'released', 'idle', ['closeCall']],
  ['a request that was lost with the connection', ['raise'], 'forgotten', 'requested', ['sendRaise']],
  ['a waiting hand that ended unheard', PENDING, 'forgotten', 'idle', ['showHandLowered']],
  ['an invitation that ended unheard', INVITED, 'forgotten', 'idle', ['showHandLowered']],
  ['a muted call after a reconnect', MUTED, 'confirmed', 'muted', ['sendAccept', 'micOff']],
  ['the end of the banner', [...IN_CALL, 'hangUp'], 'timeout', 'idle', []],
])('%s', (_, before, event, phase, effects) => {
  // Replaying only the earlier events tells how many effects to cut off. For 'hanging up', `MUTED`
  // causes five (sendRaise, sendAccept, openCall, announceJoin, micOff), so the slice leaves
  // closeCall and sendCompleted.
  const after = run([...before, event]);
  expect([after.phase, after.effects.slice(run(before).effects.length)]).toEqual([phase, effects]);
});

const ENDINGS: HandEvent[] = [
  'lower',
  'hangUp',
  'dropped',
  'failed',
  'leave',
  'released',
  'rejected',
  'forgotten',
];

// The first ending leads to 'idle' or a banner phase, where none of these events has a transition,
// so the second one must not cause another `closeCall`.
it.each(ENDINGS)('closes the microphone once on %s, in every phase of a call', (ending) => {
  for (const call of [CONNECTING, IN_CALL, MUTED]) {
    expect(run([...call, ending, ending]).effects.filter((effect) => effect === 'closeCall')).toHaveLength(1);
  }
});

it('leaves every phase when its time limit has passed', () => {
  // The phases come from `TIME_LIMITS` itself, so a limit added there without a `timeout`
  // transition fails here.
  for (const phase of Object.keys(TIME_LIMITS) as HandPhase[]) {
    expect(nextHandPhase(phase, 'timeout')?.[0]).toBe('idle');
  }
});
