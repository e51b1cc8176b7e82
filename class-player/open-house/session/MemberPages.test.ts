import { RemoteConstants } from '@kovani/class-player/requests/RemoteConstants';
import { configureOpenHouseStore } from '@kovani/class-player/roots/configureOpenHouseStore';
import { Scope } from '@kovani/class-player/utils/Scope';
import { expect, it, vi } from 'vitest';
import { MemberPages } from './MemberPages';

const member = (index: number) => ({ uid: `u${index}`, joined_at: index });

function subscribe() {
  vi.useFakeTimers();
  const store = configureOpenHouseStore();
  const socket = { isSubscribed: true, getParticipants: vi.fn() };
  const pages = new MemberPages({ store, socket, scope: new Scope() });
  const receive = (action: string, payload: unknown) =>
    pages.onMessage({ type: 'PARTICIPANTS', action, payload, sender: {}, fields: {} });
  pages.onSubscribed();
  vi.advanceTimersByTime(750);
  return {
    receive,
    lastLimit: () => socket.getParticipants.mock.lastCall?.[0],
    holds: (uid: string) => store.getState().openHouse.sessionMembers.has(uid),
    response: (first: number, length: number, total_live_count = 5000) =>
      receive('GET_PARTICIPANTS', {
        total_live_count,
        participants: Array.from({ length }, (_, index) => member(first + index)),
      }),
    /** Scrolls to the end; returns the offsets of all pages asked for so far. */
    scroll() {
      pages.fetchMoreParticipants();
      vi.advanceTimersByTime(750);
      return socket.getParticipants.mock.calls.filter(([limit]) => limit === 50).map(([, offset]) => offset);
    },
  };
}

it('continues from the last page regardless of polls, until a page is short', () => {
  const { response, scroll, receive, holds } = subscribe();
  response(1, 50);
  expect(scroll()).toEqual([0, 50]);
  response(51, 50);
  vi.advanceTimersByTime(7000);
  response(4000, 3);
  receive('PARTICIPANT_JOINED', member(6000));
  expect([scroll(), holds('u6000')]).toEqual([[0, 50, 100], false]);
  response(101, 10);
  receive('PARTICIPANT_JOINED', member(6000));
  expect([scroll(), holds('u6000')]).toEqual([[0, 50, 100], true]);
});

it('requests only the count once it has everybody', () => {
  const { response, scroll, receive, holds, lastLimit } = subscribe();
  response(1, 50, 950);
  vi.advanceTimersByTime(750);
  response(51, 50, 950);
  vi.advanceTimersByTime(7000);
  expect(lastLimit()).toBe(-1);
  // A server may cut its list short.
  response(1, 100, 950);
  expect(scroll()).toEqual([0, 50, 100]);
  response(101, 50, 950);
  vi.advanceTimersByTime(7000);
  expect(lastLimit()).toBe(-1);
  response(1, 948, 950);
  vi.advanceTimersByTime(7000);
  receive('PARTICIPANT_JOINED', member(6000));
  expect([lastLimit(), holds('u948'), holds('u6000')]).toEqual([1, true, true]);
});

it('requests no more pages once the map is full', () => {
  RemoteConstants.merge({ OPENHOUSE: { GRID_AUDIENCE_SECTON_MAX_SIZE: 6 } });
  const { response, scroll, holds } = subscribe();
  response(1, 50);
  expect([scroll(), holds('u12'), holds('u13')]).toEqual([[0], true, false]);
});

it.each([
  [1000, -1],
  [1001, 1],
])('polls a room of %i with the limit %i', (total_live_count, limit) => {
  const { receive, lastLimit } = subscribe();
  receive('GET_PARTICIPANTS', { total_live_count });
  vi.advanceTimersByTime(7000);
  expect(lastLimit()).toBe(limit);
});
