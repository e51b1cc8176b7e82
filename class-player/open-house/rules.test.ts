/*
 * Checks the rules of the open-house room as plain functions, without rendering: sorting members
 * into sections, grading changes, the order of reactions to state changes, member limits, the
 * reaction queue and remote constants. Small builders turn uids into state, and most cases vary
 * one live room with a learner "me", educators e1 and e2, and learners a and b. Expected results
 * are compact strings, so that order is compared along with content.
 */
import { RemoteConstants } from '@kovani/class-player/requests/RemoteConstants';
import { SessionMemberUtil } from '@kovani/class-player/store/models/openHouse';
import { RaiseHandMapUtil } from '@kovani/class-player/store/models/raiseHand';
import type { OpenHouseRoot } from '@kovani/class-player/store/openHouseState';
import {
  addSessionMembers,
  type OpenHouseState,
  openHouseInitialState,
  openHouseReducer,
} from '@kovani/class-player/store/slices/openHouse';
import { type RaiseHandSlice, raiseHandInitialState } from '@kovani/class-player/store/slices/raiseHand';
import { expect, it } from 'vitest';
import { buildSections, urgencyOf } from './sections';
import { ReactionQueue } from './session/ReactionQueue';
import { changesBetween } from './session/updateRules';

/**
 * Stage participants are keyed by these numbers, not by uid. A uid that isn't listed gets feed 0,
 * so it needs an entry before it can share a stage with another such uid.
 */
const FEEDS: Readonly<Record<string, number>> = { e1: 1, e2: 2, me: 3, a: 4, b: 5 };

const person = (uid: string) => ({ uid, name: uid, avatar: '', feed: FEEDS[uid] ?? 0, score: 0 });
const members = (...uids: string[]) => new Map(uids.map((uid) => [uid, person(uid)]));
/**
 * The map keeps the order of the arguments, and the sections follow it for learners.
 */
const stage = (...uids: string[]) => ({
  stageParticipants: new Map(
    uids.map(person).map((one) => [one.feed, { ...one, id: one.feed, talking: false, muted: false }]),
  ),
});

/** The state on the socket by uid: 1 is pending and 2 approved. */
function hands(states: Readonly<Record<string, number>>): Partial<RaiseHandSlice> {
  // Goes through the same conversion as socket data; the second argument marks which hand is the
  // user's own.
  const list = RaiseHandMapUtil.getRaisedHandsArray(
    Object.entries(states).map(([uid, state]) => ({ uid, state, id: 7 })),
    'me',
  );
  // Without an entry for "me" the own fields say that no hand is raised, while the map still holds
  // the others.
  const own = list.find(({ isSelf }) => isSelf) ?? null;
  return {
    raisedHands: RaiseHandMapUtil.addRaiseHand(new Map(), list),
    raiseHandObject: own,
    isHandRaised: !!own,
    isHandApproved: states.me === 2,
  };
}

/**
 * Only e1 is on the stage, so e2 counts as absent. The session members include e1 on purpose: an
 * educator must not show up in the audience too.
 */
const LIVE: OpenHouseState = {
  ...openHouseInitialState,
  ...person('me'),
  ...stage('e1'),
  state: 10,
  sessionState: 'CONNECTED',
  isTokenApiFetched: true,
  isSocketSubscribed: true,
  educators: ['e1', 'e2'].map(person),
  sessionMembers: members('e1', 'a', 'b', 'me'),
};

/**
 * Merges only one level deep, so fields that aren't overridden keep the same references from call
 * to call. The grading of changes depends on that, since it compares by reference.
 */
const room = (
  openHouse: Partial<OpenHouseState> = {},
  raiseHand: Partial<RaiseHandSlice> = {},
): OpenHouseRoot => ({
  openHouse: { ...LIVE, ...openHouse },
  raiseHand: { ...raiseHandInitialState, ...raiseHand },
});

/**
 * Invited and accepted, but not on the stage. Spreading other hands after it replaces the hands
 * and leaves hasAcceptedCall set.
 */
const accepted = { ...hands({ me: 2 }), hasAcceptedCall: true };

// Stage | raised hands | audience; "?" marks a tile that is connecting.
it.each([
  ['a listener', room(), 'e1 |  | me a b'],
  ['no educator yet', room(stage()), 'e1? e2? |  | me a b'],
  ['no socket', room({ isSocketSubscribed: false, sessionMembers: members() }), 'e1 |  | '],
  [
    'a raise that the server has not answered',
    room({}, { ...hands({ a: 1 }), isHandRaised: true }),
    'e1 | me a | b',
  ],
  ['somebody else’s hand', room({}, hands({ a: 1 })), 'e1 | a | me b'],
  ['an invitation', room({}, hands({ a: 1, me: 2 })), 'e1 | me a | b'],
  ['an accepted invitation', room({}, accepted), 'e1 me? |  | a b'],
  [
    'two speakers',
    room(stage('a', 'me', 'e1'), { ...accepted, ...hands({ a: 2, me: 2 }) }),
    'e1 me a |  | b',
  ],
  ['a speaker without a hand', room(stage('e1', 'a')), 'e1 |  | me a b'],
  ['an educator', room({ ...person('e2'), isEducator: true }), 'e2? e1 |  | a b me'],
])('sorts members into sections with %s', (_, root, expected) => {
  // A change that affects the audience must also replace the cached list.
  const names = Object.values(buildSections(root, buildSections(room())).sections).map((tiles) =>
    tiles.map(({ uid, connecting }) => (connecting ? `${uid}?` : uid)).join(' '),
  );
  // The order is that of the keys in the built object. An empty section leaves nothing between its
  // bars, as in "e1 |  | me a b".
  expect(names.join(' | ')).toBe(expected);
});

it.each([
  [room({ isMuted: false }), 'immediate'],
  [room({}, hands({ me: 1 })), 'immediate'],
  [room({}, hands({ a: 1 })), 'priority'],
  [room({ sessionMembers: members('a') }), 'regular'],
  [room({ sessionMemberCount: 9 }), undefined],
])('grades the urgency of change %#', (now, urgency) => {
  // The user's own raised hand changes the map of hands as well, which alone would be "priority";
  // the higher grade has to win. The member count isn't part of any tile, so it gives undefined.
  expect(urgencyOf(room(), now)).toBe(urgency);
});

it.each([
  [
    'an ended room',
    room({ isTokenApiFetched: false, state: 0 }),
    room({ state: 25 }),
    'tokenStored running over',
  ],
  ['a room that skips its live state', room({ state: 5 }), room({ state: 15 }), 'running'],
  ['a lost socket', room(), room({ isSocketSubscribed: false }), 'socketLost running'],
  ['a call that ends before the stage', room({}, accepted), room(), 'invitationWithdrawn callEnded running'],
  [
    'a speaker whose media reconnects',
    room(stage('me'), accepted),
    room({ ...stage('me'), sessionState: 'CONNECTING' }, accepted),
    'loading',
  ],
])('reacts in order to %s', (_, before, now, expected) => {
  // An array of names joined with spaces makes a wrong order fail as well as a wrong name: a
  // withdrawn invitation has to come before the end of its call.
  expect(changesBetween(before, now).join(' ')).toBe(expected);
});

// With a limit of 2, "c" finds no place and "a" brings nothing new, so the very same map comes
// back. That identity lets the audience list be reused. A new name for a known member still gets
// in, at its old position.
it('returns the same member map without changes, and adds nobody to a full one', () => {
  const full = members('a', 'b');
  expect(SessionMemberUtil.addSessionMembers(full, ['a', 'c'].map(person), false, 2)).toBe(full);
  const renamed = SessionMemberUtil.addSessionMembers(full, [{ ...person('a'), name: 'Aditi' }], false, 2);
  expect([...renamed.values()].map(({ name }) => name)).toEqual(['Aditi', 'b']);
});

// "x" is passed over while invisible and doesn't return when it becomes visible later; "y" is gone
// too by the time it is shown. A late reaction is thus dropped, not replayed.
it('takes the reactions of visible members in batches, and skips the others', () => {
  const queue = new ReactionQueue();
  for (const uid of 'xabcy') queue.add(uid);
  queue.visibleUids = new Set('abc');
  expect(queue.takeBatch(2)).toEqual(['a', 'b']);
  queue.visibleUids = new Set('xc');
  expect([queue.takeBatch(2), queue.takeBatch(2)]).toEqual([['c'], []]);
  queue.visibleUids = new Set('y');
  expect(queue.takeBatch(2)).toEqual([]);
});

it('accepts valid remote values and unknown keys, and ignores invalid values', () => {
  // Read before the merge, which changes constants shared with the tests that follow. The zero
  // interval and the length given as text must leave their defaults in place.
  const defaults = RemoteConstants.OPENHOUSE;
  RemoteConstants.merge({
    OPENHOUSE: { GRID_WINDOW_SIZE: 3, GRID_THROTTLE_TIME: 0, FEEDBACK_MAX_LENGTH: '9', OTHER: 'text' },
  });
  expect(RemoteConstants.all).toEqual({ OPENHOUSE: { ...defaults, GRID_WINDOW_SIZE: 3, OTHER: 'text' } });
});

it('lists every member, unless the remote constants set a limit', () => {
  const everybody = Array.from({ length: 3000 }, (_, index) => person(`u${index}`));
  // Without a socket no tile is added for the user, who isn't among these members; otherwise the
  // audience would count 3001.
  const countWith = (limit?: number) => {
    RemoteConstants.merge({ OPENHOUSE: { GRID_AUDIENCE_SECTON_MAX_SIZE: limit } });
    const { sessionMembers } = openHouseReducer(undefined, addSessionMembers(everybody));
    const { AUDIENCE } = buildSections(room({ sessionMembers, isSocketSubscribed: false })).sections;
    return [sessionMembers.size, AUDIENCE.length];
  };
  // With a limit of 50 the store keeps 100 members, of whom 50 are listed. Zero means no limit,
  // just like a missing value.
  expect([countWith(), countWith(50), countWith(0)]).toEqual([
    [3000, 3000],
    [100, 50],
    [3000, 3000],
  ]);
});
