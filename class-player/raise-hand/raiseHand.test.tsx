/*
 * Runs raising a hand in a sample class room and drives it from both sides: button presses for the
 * learner, `educator` and `room.controls` for the room. The helpers build on each other, from the
 * open tab over an invitation to a running call. The tests then compare what the learner sees, the
 * messages in `sent`, the own hand in the store and the open microphones. Time is moved on with
 * `advanceTime`, so each wait has to cover the limits and delays involved.
 */
import { SegmentEventManager } from '@kovani/class-player/analytics/SegmentEventManager';
import { setAppCovered } from '@kovani/platform/device/appState';
import { pressBack } from '@kovani/platform/device/backHandlers';
import type { UnknownRecord } from '@kovani/platform/read';
import { tapButton } from '@kovani/sample/tap';
import { advanceTime, enterRoom } from '@kovani/sample/testRoom';
import { act, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import type { ClassProps } from '../session/classProps';
import { closeSheet, openSheet } from '../session/sheets';
import { setItem } from '../storage/playerStorage';
import type { SheetType } from '../store/slices/app';
import { setIsRetryVisible } from '../store/slices/doubtsPlayer';
import { selectOwnHand } from '../store/slices/raiseHand';
import { updateScreen } from '../store/slices/screen';
import { RAISE_HAND_STRINGS as TEXTS } from './strings';

async function openTab(fields: UnknownRecord = {}, props: ClassProps = {}) {
  await setItem('RH_GUIDELINES', null, 7);
  // Fields given by a test override the default, so raising a hand asks for no reason unless
  // `is_rah_context_enabled` is set to true.
  const room = await enterRoom({
    tab: 'RAISE_HAND',
    fields: { is_rah_context_enabled: false, ...fields },
    props,
  });
  const state = () => room.getStore().getState();
  return { ...room, ownHand: () => selectOwnHand(state()), sheet: () => state().app.activeBottomSheet?.type };
}

/**
 * The half second lets the room's answer come in. It also counts towards time limits, such as the
 * three seconds of a banner.
 */
async function press(name: string | RegExp) {
  await tapButton(name);
  await advanceTime(500);
}

async function getInvited(fields?: UnknownRecord) {
  const room = await openTab(fields);
  await press('Raise hand');
  await room.educator('approveHand');
  return room;
}

/**
 * Waits for the text of a speaking learner, since accepting only begins to connect. Without that
 * wait, a test could press 'Mute' while connecting, where it has no effect.
 */
async function getOnCall(fields?: UnknownRecord) {
  const room = await getInvited(fields);
  await press('Accept');
  await screen.findByText(TEXTS.CALL_CONTROLS_SPEAKING);
  return room;
}

type Room = Awaited<ReturnType<typeof openTab>>;

// Lowering the hand must also drop the reason given for it, so the second raise stops at the sheet
// instead of reusing the old reason.
it('asks for a reason each time a hand is raised', async () => {
  const { sent, sheet } = await openTab({ is_rah_context_enabled: true });
  await press('Raise hand');
  await press('I have a question');
  expect(sent('RAISE_HAND_REQUEST')).toEqual([{ reason_type: 2, context_id: null }]);
  await press('Lower hand');
  await press('Raise hand');
  expect(sheet()).toBe('RAH_REASON');
});

// Finding 'Lower hand' after the restart shows that the hand is still up. Its reason lasts no
// longer than the hand: once it is lowered, the next raise opens the sheet.
it('keeps a raised hand over a restart of the class, and then asks for a reason again', async () => {
  const { getStore, sheet } = await openTab({ is_rah_context_enabled: true });
  await press('Raise hand');
  await press('I have a question');
  act(() => void getStore().dispatch(setIsRetryVisible(true)));
  await press('Try again');
  await advanceTime(5000);
  act(() => void getStore().dispatch(closeSheet('HANDOUT')));
  await press('Raise a Hand Tab Button');
  await press('Lower hand');
  await press('Raise hand');
  expect(sheet()).toBe('RAH_REASON');
});

it('suggests raising a hand once, however often the room asks while a sheet is open', async () => {
  const { room, getStore, sheet } = await openTab();
  const close = (type: SheetType) => act(() => void getStore().dispatch(closeSheet(type)));
  async function prompt() {
    act(() => room.broadcast({ type: 'PROMPT', action: 'RAH_LEARNER_NUDGE', payload: {} }));
    await advanceTime(100);
  }
  // While this sheet is open, both prompts have to wait. Closing it opens the suggestion once, and
  // the third prompt, which comes while the suggestion is open, must not bring it back.
  act(() => void getStore().dispatch(openSheet('HANDOUT')));
  for (let count = 0; count < 2; count++) await prompt();
  close('HANDOUT');
  expect(sheet()).toBe('RAH_AWARENESS');
  await prompt();
  close('RAH_AWARENESS');
  expect(sheet()).toBeUndefined();
});

it('keeps a hand up when the end of an earlier request comes late', async () => {
  const { room, ownHand } = await openTab();
  for (const name of ['Raise hand', 'Lower hand', 'Raise hand']) await press(name);
  // These belong to the second raise. The id less one stands for an earlier request, and the
  // messages carry it once inside the payload and once beside it; both forms have to be ignored.
  const { uid, requestId } = ownHand() ?? {};
  const earlier = { request_id: Number(requestId) - 1 };
  for (const message of [{ payload: { uid, ...earlier } }, { payload: { uid }, ...earlier }])
    act(() => room.broadcast({ type: 'RAISE_A_HAND', action: 'COMPLETE_RAISED_HAND', ...message }));
  await advanceTime(500);
  expect(ownHand()?.requestId).toBe(requestId);
});

it.each([
  ['before the learner joined', false],
  ['and on again while the learner reconnects', true],
])('offers raise hand that was switched off %s', async (_, isReconnecting) => {
  const { room, educator } = await openTab({ is_raise_hand_enabled: isReconnecting });
  const isOffered = () => screen.queryByRole('button', { name: 'Raise hand' }) !== null;
  // Closing the connection puts the educator's next switch into the time when the learner is away,
  // so it has to be picked up on reconnecting. In the other case, raise hand is off from the start
  // and the connection holds.
  if (isReconnecting) {
    await educator('switchRaiseHand', { on: false });
    act(() => [...room.members][0]?.close());
  }
  expect(isOffered()).toBe(false);
  await educator('switchRaiseHand', { on: true });
  await advanceTime(6000);
  expect(isOffered()).toBe(true);
});

// The state machine has no 'disabled' transition for 'invited', so an invitation outlives the
// switch, while a waiting hand goes to 'idle'. The event is reported in both cases.
it.each([
  ['a waiting hand', false],
  ['an invitation, which stays', true],
])('reports that the educator switched raise hand off over %s', async (_, isInvited) => {
  const { educator, ownHand } = await (isInvited ? getInvited() : openTab());
  if (!isInvited) await press('Raise hand');
  // Spied on only now, so that events from raising the hand don't count towards the single call
  // expected.
  const sendEvent = vi.spyOn(SegmentEventManager, 'sendEvent');
  await educator('switchRaiseHand', { on: false });
  expect(sendEvent).toHaveBeenCalledExactlyOnceWith(
    'LEARNER_LOWER_HAND',
    expect.objectContaining({ lower_hand_source: 'Educator disabled' }),
    ['LIVE'],
  );
  expect(ownHand() !== undefined).toBe(isInvited);
});

it('tells the app about an invitation for as long as another page covers it', async () => {
  const onUnseenInvitation = vi.fn();
  const { educator } = await openTab({}, { onUnseenInvitation });
  await press('Raise hand');
  // The page is covered before the invitation comes. Uncovering it calls back with undefined,
  // which withdraws the text passed before.
  act(() => setAppCovered(true));
  await educator('approveHand');
  expect(onUnseenInvitation.mock.calls).toEqual([[expect.stringContaining('invites you to speak')]]);
  act(() => setAppCovered(false));
  expect(onUnseenInvitation).toHaveBeenLastCalledWith(undefined);
});

it('keeps the invitation and the microphone in reach above settings and forms', async () => {
  await getInvited();
  // The order matters: 'Accept', 'Mute' and 'Unmute' are pressed between opening the report form
  // and closing it, so the invitation and the controls have to stay usable above it.
  for (const name of ['Video Settings Button', 'Report an issue', 'Accept', 'Mute', 'Unmute', 'Close report'])
    await press(name);
  await press('Hide Chat button');
  await press('End call');
  expect(screen.queryByRole('button', { name: 'End call' })).toBeNull();
});

it('ends the call at the daily limit, so that one tap leaves', async () => {
  const { player, webRtc, sent, goBack } = await getOnCall();
  // Reaching the limit has to end the call itself, with the microphone closed and one completion
  // sent. With the call gone, `close` leaves at once, whereas leaving during a call asks first.
  act(() => player.pauseClassToShowWatchLimitBanner());
  await advanceTime(500);
  expect([webRtc.openMicrophones(), sent('COMPLETE_RAISED_HAND')]).toMatchObject([[], [{ state: 4 }]]);
  act(() => player.close());
  expect(goBack).toHaveBeenCalledOnce();
});

it.each([
  ['RAH_USER_NOT_ALLOWED', { user_allowed_for_rah: false }, 'granted'],
  ['RAH_MICROPHONE_DENIED', {}, 'denied'],
])('opens %s and sends nothing', async (type, fields, state) => {
  const { sent, sheet } = await openTab(fields);
  // The first case grants the microphone, so that only `user_allowed_for_rah` can stop the raise.
  // In the second, the denied microphone does.
  vi.spyOn(navigator.permissions, 'query').mockResolvedValue({ state } as PermissionStatus);
  await press('Raise hand');
  expect([sheet(), sent('RAISE_HAND_REQUEST')]).toEqual([type, []]);
});

it.each([
  ['a waiting', false],
  ['an invited', true],
])('raises %s hand again for the learner’s doubt, also in a cooldown', async (_, isInvited) => {
  const { sent, room, ownHand, getStore, educator } = await openTab({ rah_cooldown_time: 1 });
  await press('Raise hand');
  if (isInvited) await educator('approveHand');
  const [member] = room.members;
  if (!member) throw new Error('Nobody is in the room');
  room.run(member, 'ASK_QUESTION', { text: 'Why?', token: `checked-${member.sender.uid}-4` });
  act(() => void getStore().dispatch({ type: 'SET_SIDEBAR_ACTIVE_VIEW', sidebarActiveView: 'DOUBTS' }));
  await press('Got it');
  await press('Raise hand');
  await press('Raise again');
  // Raising again lowers the old hand first and sends the new request only later, so for a moment
  // the learner has no hand. An invited hand is lowered too, not declined.
  expect([sent('LOWER_RAISED_HAND').length, ownHand()]).toEqual([1, undefined]);
  await advanceTime(1000);
  expect(sent('RAISE_HAND_REQUEST').at(-1)).toEqual({ reason_type: 3, context_id: expect.any(Number) });
  await screen.findByText('raised a hand');
});

it('completes an unanswered invitation as missed', async () => {
  const { sent, sheet } = await getInvited();
  // Long enough for the invitation's time limit to pass. The completion then carries state 6,
  // where declining sends 5 and hanging up sends 4.
  await advanceTime(30_000);
  expect([sheet(), sent('COMPLETE_RAISED_HAND')]).toMatchObject(['RH_MISSED_INVITE', [{ state: 6 }]]);
});

it('withdraws a ringing invitation and the button when the class ends', async () => {
  const { classroom, ownHand } = await getInvited();
  act(() => classroom.end());
  await advanceTime(500);
  expect(ownHand()).toBeUndefined();
  // Withdrawing only the invitation could bring the raise button back, so both names are checked.
  expect(screen.queryByRole('button', { name: /^(Accept|Raise hand)$/ })).toBeNull();
});

it('shows the call’s controls after the learner accepts from another tab', async () => {
  await getInvited();
  // With the chat area hidden, the tab doesn't count as visible, so the invitation and then 'End
  // call' have to come from the overlay.
  await press('Hide Chat button');
  await press('Accept');
  await screen.findByLabelText('End call');
});

it('ignores "Accept" without a feed to publish on', async () => {
  const { sent, ownHand } = await getInvited({ my_feed: null });
  // Without a feed, the press must leave everything as it was: no acceptance goes out and the hand
  // stays approved, so the learner can still decline.
  await press('Accept');
  expect([sent('ACCEPT_CALL_REQUEST'), ownHand()?.state]).toEqual([[], 'APPROVED']);
  await press('Decline');
  expect(sent('COMPLETE_RAISED_HAND')).toMatchObject([{ state: 5 }]);
});

// The numbers are the states of the completions that the learner's side sends. The list is empty
// where the educator ended the call, as the room then no longer holds the hand.
it.each<[string, (room: Room) => unknown, number[]]>([
  ['the learner hangs up', () => press('End call'), [4]],
  ['the educator completes it', (room) => room.educator('completeHand'), []],
  ['the educator rejects it', (room) => room.educator('rejectHand'), []],
  ['all hands are completed', (room) => room.educator('completeAllHands'), []],
  [
    'the educator completes it unheard',
    (room) => {
      // The connection is closed before the hand is completed, so the message misses the learner.
      // Only the reconnect shows that the room no longer holds the hand, and the microphone must
      // be closed then.
      act(() => [...room.room.members][0]?.close());
      room.room.controls.completeHand?.({});
    },
    [],
  ],
  [
    'the learner leaves the class',
    async ({ goBack }) => {
      act(() => void pressBack());
      expect(goBack).not.toHaveBeenCalled();
      await press('Leave class');
      expect(goBack).toHaveBeenCalledOnce();
    },
    [4],
  ],
])('closes the microphone when %s', async (_, end, completions) => {
  const room = await getOnCall();
  // Makes sure that there is a microphone to close; otherwise finding none at the end would prove
  // nothing.
  expect(room.webRtc.openMicrophones()).toHaveLength(1);
  await end(room);
  await advanceTime(6000);
  expect([room.webRtc.openMicrophones(), room.ownHand()]).toEqual([[], undefined]);
  expect(room.sent('COMPLETE_RAISED_HAND').map(({ state }) => state)).toEqual(completions);
});

it('tells a learner on a call that nobody hears them until the media is back, and keeps the call', async () => {
  const { classroom, webRtc } = await getOnCall();
  // The outage may change only the text. The call has to survive it with its one microphone open,
  // and the text has to return to speaking without a press by the learner.
  act(() => classroom.cut());
  await screen.findByText(TEXTS.CALL_CONTROLS_UNHEARD);
  await advanceTime(10_000);
  screen.getByText(TEXTS.CALL_CONTROLS_SPEAKING);
  expect(webRtc.openMicrophones()).toHaveLength(1);
});

it('keeps a call whose own connection holds while the chat reconnects, and tells the room about it again', async () => {
  const { room, webRtc, sent } = await getOnCall();
  await press('Mute');
  const microphones = webRtc.openMicrophones();
  act(() => [...room.members][0]?.close());
  await advanceTime(500);
  screen.getByText(TEXTS.CALL_CONTROLS_MUTED);
  // Unmuted while the chat is away, so the room may not hear of it. After the reconnect,
  // 'confirmed' in 'inCall' sends the acceptance a second time, hence the 2, and repeats that the
  // microphone is on.
  await press('Unmute');
  await advanceTime(8000);
  screen.getByText(TEXTS.CALL_CONTROLS_SPEAKING);
  expect(webRtc.openMicrophones()).toEqual(microphones);
  expect([sent('ACCEPT_CALL_REQUEST').length, sent('COMPLETE_RAISED_HAND')]).toEqual([2, []]);
  expect(sent('BROADCAST_TYPE').at(-1)).toMatchObject({ isMuted: false });
});

it.each<[string, (room: Room) => unknown, string | undefined]>([
  ['keeps a waiting hand in its place', ({ room }) => room.controls.raiseHand?.({}), undefined],
  ['shows an invitation that came', ({ room }) => room.controls.approveHand?.({}), 'Accept'],
])('%s while the learner was disconnected', async (_, happens, button) => {
  const room = await openTab();
  // The index of the learner's hand in the order of the map. A hand raised during the outage must
  // not change it.
  const place = () =>
    [...room.getStore().getState().raiseHand.raisedHands.values()].findIndex(({ isSelf }) => isSelf);
  await press('Raise hand');
  const placeBefore = place();
  act(() => [...room.room.members][0]?.close());
  happens(room);
  await advanceTime(8000);
  expect([room.sent('RAISE_HAND_REQUEST').length, room.sent('COMPLETE_RAISED_HAND')]).toEqual([1, []]);
  expect(place()).toBe(placeBefore);
  await press(button ?? 'Lower hand');
  // Without a button, the press was 'Lower hand', so the state is undefined, and `button &&
  // 'IN_CALL'` gives undefined too.
  expect(room.ownHand()?.state).toBe(button && 'IN_CALL');
});

it('leaves a hand down that the educator took down while the learner was disconnected, and says so', async () => {
  const { room, sent, ownHand } = await openTab();
  await press('Raise hand');
  act(() => [...room.members][0]?.close());
  room.controls.completeHand?.({});
  await screen.findByText(TEXTS.HAND_LOWERED);
  // Still one request: the client must not raise the lost hand again by itself.
  expect([sent('RAISE_HAND_REQUEST').length, ownHand()]).toEqual([1, undefined]);
  screen.getByRole('button', { name: 'Raise hand' });
});

it('mutes in the background, and unmutes only a learner who was speaking', async () => {
  const { webRtc } = await getOnCall();
  const isHeardAfter = (visibility: DocumentVisibilityState) => {
    // The test document doesn't become hidden by itself, so its state is faked and the matching
    // event is sent by hand.
    vi.spyOn(document, 'visibilityState', 'get').mockReturnValue(visibility);
    act(() => void document.dispatchEvent(new Event('visibilitychange')));
    return webRtc.openMicrophones()[0]?.enabled;
  };
  expect([isHeardAfter('hidden'), isHeardAfter('visible')]).toEqual([false, true]);
  await press('Mute');
  // The learner's own mute has to outlast the return to the page: 'visible' gives false here,
  // where it gave true before.
  expect([isHeardAfter('hidden'), isHeardAfter('visible')]).toEqual([false, false]);
});

it('plays the connection sound to its end, even if the learner mutes', async () => {
  await getOnCall();
  // Fetched before muting, so that the check is about this element. Taking it out of the document
  // would stop the sound.
  const tone = document.querySelector('audio[src*=picked]');
  await press('Mute');
  expect(tone?.isConnected).toBe(true);
});

it.each([
  ['rejectHand', TEXTS.EDUCATOR_ENDED_REQUEST],
  ['completeHand', TEXTS.HAND_TAKEN_DOWN],
  ['completeAllHands', TEXTS.HAND_TAKEN_DOWN],
])(
  'says once, in each tab, that the educator has taken the learner’s hand down: %s',
  async (control, text) => {
    const { educator } = await openTab();
    // `getByText` fails on two matches, so a message shown twice at the same time would be
    // noticed. The six seconds at the end of each round let the message go before the next one.
    for (const tab of ['Raise a Hand Tab Button', 'Chat Tab Button']) {
      await press('Raise a Hand Tab Button');
      await press('Raise hand');
      await press(tab);
      await educator(control);
      expect(screen.getByText(text).closest('[role=status], [role=alert]')).not.toBeNull();
      await advanceTime(6000);
    }
  },
);

it('shows a countdown for the cooldown after a call', async () => {
  await getOnCall({ rah_cooldown_time: 0.25 });
  await press('End call');
  await screen.findByText(TEXTS.CALL_CONTROLS_LEARNER_ENDED);
  // The banner of the ended call lasts three seconds, and the countdown is looked for only after
  // it.
  await advanceTime(3000);
  await screen.findByText(/^Raise hand \(\d+ sec\)$/);
  await advanceTime(15_000);
  await screen.findByRole('button', { name: 'Raise hand' });
});

it('shows another learner’s call until the class ends, also after all earlier hands were completed', async () => {
  const { classroom, educator, room } = await openTab();
  await educator('approveHand');
  await educator('completeAllHands');
  // Completing all hands must affect only those that were up at that moment, so this later one
  // still has to show its call.
  await educator('raiseHand');
  await educator('approveHand');
  await screen.findByText(/is connecting$/);
  room.broadcast({
    type: 'BROADCAST_TYPE',
    payload: { action: 'RAISE_HAND_CALL_STATE', requestId: 703, isMuted: true },
  });
  await screen.findByText(/is on mute$/);
  // Nobody has completed the call, so the end of the class itself has to clear it.
  act(() => classroom.end());
  await advanceTime(500);
  expect(screen.queryByText(/is on mute$/)).toBeNull();
});

it.each([
  ['a running class', null, true],
  ['the waiting room', 'NOT_STARTED', false],
] as const)(
  'announces that hands can be raised, but not in the waiting room: %s',
  async (_, errorStatus, isAnnounced) => {
    const { educator, getStore } = await openTab();
    // Switched off first, so that switching on is a change that can be announced. The status is
    // set in between, as it has to be in place when that change comes.
    await educator('switchRaiseHand', { on: false });
    await advanceTime(4000);
    act(() => void getStore().dispatch(updateScreen({ errorStatus })));
    await educator('switchRaiseHand', { on: true });
    expect(screen.queryByText(TEXTS.ENABLED_TOAST) !== null).toBe(isAnnounced);
  },
);
