/*
 * Plays whole mentoring sessions against a simulated room and moves the time forward by hand.
 * `join` opens a session, and the tests then press buttons, cut connections or make requests fail.
 * They check what a learner or the host would notice: the texts, the open microphones, the
 * requests that submit a recording and the result passed to `goBack`. Faults are added before the
 * time moves to the request they should hit.
 */
import { setAppCovered } from '@kovani/platform/device/appState';
import { pressBack } from '@kovani/platform/device/backHandlers';
import { isScreenKeptOn } from '@kovani/platform/device/keepScreenOn';
import type { UnknownRecord } from '@kovani/platform/read';
import { streamDataChanges } from '@kovani/sample/service/classroom/gateway/mediaData';
import { tapButton } from '@kovani/sample/tap';
import { openClass } from '@kovani/sample/testClass';
import { advanceTime, enterRoom } from '@kovani/sample/testRoom';
import { act, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import type { ClassProps } from '../session/classProps';
import { TimelinePlayer } from '../timeline/TimelinePlayer';
import { timerState } from './rules';
import { QMV_FREE_TRIAL_MESSAGES, LIVE_MENTORING_STRINGS as TEXTS } from './strings';

/**
 * The caller's `props` replace the default booking, while `fields` change the data of the room.
 * The tests of a missing mentor use the `NOSHOW` id.
 */
async function join(props: ClassProps = {}, fields: UnknownRecord = {}) {
  const booking = { isLiveMentoring: true, objectUid: 'SESSION', verticalType: 0, ...props };
  const room = await enterRoom({ props: booking, fields });
  // A function, because requests keep coming in while the test runs; a list made here would stay
  // empty.
  const submitted = () =>
    room.service.requests.filter(({ url }) => /submit-recording/.test(url)).map(({ body }) => body);
  return { ...room, submitted };
}

// Each limit belongs to the phase that it opens: second 179 is still waiting and 180 is planned.
// Up to 600 the rest counts to the planned end, so 60 seconds early leaves 660. From 600 on it
// counts the extra time, 300 down to 0.
it.each([
  [-60, 'waiting', 660],
  [179, 'waiting', 421],
  [180, 'planned', 420],
  [600, 'extra', 300],
  [900, 'over', 0],
])('after %i s the session is %s with %i s left', (elapsed, phase, timeRemaining) => {
  const timing = { startedAt: 1000, duration: 600, extraTime: 300, maxWaitingTime: 180 };
  // The added 900 ms must not round up: 179.9 seconds still count as 179, with 421 left.
  expect(timerState(timing, (1000 + elapsed) * 1000 + 900)).toEqual({ phase, timeRemaining });
});

it('waits for the mentor, and keeps a learner muted from then on', async () => {
  const { webRtc, classroom } = await join();
  const microphones = () => webRtc.openMicrophones().map(({ enabled }) => enabled);
  await screen.findByText(TEXTS.WAITING_FOR_MENTOR);
  // Nothing is recorded during the wait; the microphone opens with the call.
  expect(microphones()).toEqual([]);
  await tapButton('Mute');
  await advanceTime(7000);
  expect([screen.queryByText(TEXTS.WAITING_FOR_MENTOR), microphones()]).toEqual([null, [false]]);
  // Going away and coming back must not unmute someone who had pressed the button.
  for (const isCovered of [true, false]) act(() => setAppCovered(isCovered));
  expect(microphones()).toEqual([false]);
  // The choice must also outlast a lost connection and the call's new start.
  act(() => classroom.cut(1000));
  await advanceTime(15_000);
  expect(microphones()).toEqual([false]);
});

it('sends no sound of a learner who was away before the session opened', async () => {
  // Hidden before the session opens, so there is no change to a hidden page that could mute the
  // learner later.
  const visibility = vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden');
  const { webRtc } = await join();
  const microphones = () => webRtc.openMicrophones().map(({ enabled }) => enabled);
  await advanceTime(7000);
  expect(microphones()).toEqual([false]);
  visibility.mockReturnValue('visible');
  // The changed value isn't noticed by itself; the page has to send the event as well.
  act(() => void document.dispatchEvent(new Event('visibilitychange')));
  expect(microphones()).toEqual([true]);
});

it('offers a retry when the microphone can’t be opened, and leaves the session running', async () => {
  const { webRtc, submitted } = await join();
  // Fails only once, so that the retry can open the microphone.
  webRtc.getUserMedia.mockRejectedValueOnce(new Error('In use'));
  await advanceTime(7000);
  await tapButton('Retry');
  await advanceTime(7000);
  // One microphone and no submitted recording: the failure hasn't ended the session on the server.
  expect([webRtc.openMicrophones().length, submitted()]).toEqual([1, []]);
});

it('offers it too if the microphone fails before the first video frame', async () => {
  const { webRtc } = await join();
  // Stays open until the player is first told to follow the timeline, then fails. This fixes the
  // order of the two events without relying on times.
  const opening = new Promise<never>((_, reject) => {
    vi.spyOn(TimelinePlayer.prototype, 'follow').mockImplementationOnce(() => reject(new Error('In use')));
  });
  webRtc.getUserMedia.mockReturnValueOnce(opening);
  await advanceTime(7000);
  await screen.findByLabelText('Retry');
});

it('offers a retry for a room without a gateway', async () => {
  await join({}, { domain: null });
  await screen.findByLabelText('Retry');
});

it('cancels the session when the mentor doesn’t come', async () => {
  // The card's text takes its number from `refundedSessions`, so 1 of these 3 is mentioned.
  const credits = { totalSessions: 3, refundedSessions: 1 };
  const { submitted } = await join({ objectUid: 'NOSHOW', qmvSessionsRemaining: credits });
  expect(isScreenKeptOn()).toBe(true);
  await advanceTime(13_000);
  await screen.findByText('1 session refunded');
  // Once the session is cancelled, the screen may go dark again.
  expect(isScreenKeptOn()).toBe(false);
  expect(submitted()).toEqual([{ room_uid: 'ROOMNOSHOW', cancel_room: true }]);
});

it('keeps waiting while the server doesn’t say whether the mentor has come', async () => {
  const { service, submitted } = await join({ objectUid: 'NOSHOW' });
  // A failing request says nothing about the mentor, so it must not count as an absence, even long
  // after the waiting time.
  service.faults.add({ path: 'participants', response: 500 });
  await advanceTime(20_000);
  expect([submitted(), screen.queryByText(TEXTS.WAITING_FOR_MENTOR) !== null]).toEqual([[], true]);
  service.faults.clear();
  // Four seconds are enough for one more poll, which comes every three. Its clear answer then
  // cancels the session once.
  await advanceTime(4000);
  expect(submitted()).toHaveLength(1);
});

// The number counts the submitted requests. A refusal needs a second one; a cancellation that was
// accepted before its response got lost must not be sent again.
it.each<[string, 500 | 'cut', number]>([
  ['refused', 500, 2],
  ['accepted, but its response is lost', 'cut', 1],
])('mentions a refund only once the cancellation is accepted: %s', async (_, response, requests) => {
  const { service, submitted } = await join({ objectUid: 'NOSHOW' });
  service.faults.add({ path: 'submit-recording', response, times: 1 });
  await advanceTime(13_000);
  await screen.findByText(TEXTS.SESSION_CANCELLED);
  // Only the refusal shows the text about an unconfirmed refund; both cases reach the confirmed
  // one afterwards.
  expect(screen.queryByText(TEXTS.REFUND_UNCONFIRMED) !== null).toBe(response === 500);
  await screen.findByText(TEXTS.SESSION_REFUNDED_DEFAULT);
  expect(submitted()).toHaveLength(requests);
});

it('stops cancelling a session that the learner has joined again', async () => {
  const props = { isLiveMentoring: true, objectUid: 'NOSHOW' };
  const { service, submitted, classroom, unmount } = await join(props);
  service.faults.add({ path: 'submit-recording', response: 500, times: 1 });
  await advanceTime(13_000);
  await screen.findByText(TEXTS.REFUND_UNCONFIRMED);
  // Leaves while the cancellation is still unconfirmed, so another attempt would be due.
  unmount();
  streamDataChanges(classroom).fields = { recording_details: { duration: 20, max_waiting_time: 3 } };
  await openClass(props, service);
  await advanceTime(5000);
  // Still only the refused request: joining again has stopped the attempts, which would otherwise
  // cancel the session that the learner is now in.
  expect(submitted()).toHaveLength(1);
});

it('waits for the mentor until the session’s end if the room has no waiting time', async () => {
  const { submitted } = await join(
    { objectUid: 'NOSHOW' },
    { recording_details: { duration: 0.25, extra_time: 0.1 } },
  );
  // The polls already say that the mentor is missing, but without a waiting time that alone
  // doesn't end the session.
  await advanceTime(13_000);
  await screen.findByText(TEXTS.WAITING_FOR_MENTOR);
  expect(submitted()).toEqual([]);
  await advanceTime(7000);
  await screen.findByText(TEXTS.SESSION_REFUNDED_DEFAULT);
  // The tick ends it when the time is over. As the last answer was still that nobody came, the
  // room is cancelled instead of counting as a timeout.
  expect(submitted()).toEqual([{ room_uid: 'ROOMNOSHOW', cancel_room: true }]);
});

it.each([
  ['Session Timeout', false],
  ['Learner Ended', true],
])('ends after the extra time with the result "%s" (leave dialog open: %s)', async (endSource, isLeaving) => {
  const { goBack, webRtc } = await join({}, { recording_details: { duration: 0.25, extra_time: 0.1 } });
  await advanceTime(7000);
  // An open dialog at the end of the time turns the timeout into the learner's own end. The other
  // case covers the app instead, to delay the result.
  if (isLeaving) await tapButton('Leave session');
  else act(() => setAppCovered(true));
  await advanceTime(12_000);
  // The host gets the result only while the app is active, so the covered case has to wait for it.
  expect(goBack).toHaveBeenCalledTimes(isLeaving ? 1 : 0);
  act(() => setAppCovered(false));
  // Counts both steps together: uncovering must not send a second result in the case that already
  // had one.
  expect(goBack).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({
      origin: 'LIVE_MENTORING_FEEDBACK',
      endSource,
      showFeedback: true,
    }),
  );
  expect(webRtc.openMicrophones()).toEqual([]);
});

it('asks before leaving, and ends even if the server fails', async () => {
  const { service, submitted, webRtc } = await join();
  await advanceTime(7000);
  // The fault has no limit, so each attempt would fail. The session must end after a single one.
  service.faults.add({ path: 'submit-recording', response: 500 });
  act(() => void pressBack());
  await tapButton('End session');
  await screen.findByText(TEXTS.SESSION_ENDED);
  expect([submitted().length, webRtc.openMicrophones()]).toEqual([1, []]);
});

it('asks before making way for another class, and tells the server', async () => {
  const { player, goBack, submitted, webRtc } = await join();
  await advanceTime(7000);
  const replaceBy = vi.fn();
  // A close that brings another class along is held back by the same question as the back key.
  act(() => player.close({ skipFeedback: true, replaceBy }));
  await tapButton('Stay');
  // Asks again without `replaceBy`. Staying here must not open the class from the first question
  // either.
  act(() => void pressBack());
  await tapButton('Stay');
  expect([replaceBy.mock.calls.length, webRtc.openMicrophones().length]).toEqual([0, 1]);
  act(() => player.close({ skipFeedback: true, replaceBy }));
  await tapButton('End session');
  await advanceTime(500);
  // The other class takes over once and the host isn't asked to go back, but the recording is
  // submitted as usual.
  expect([submitted().length, replaceBy.mock.calls.length, goBack.mock.calls.length]).toEqual([1, 1, 0]);
});

it('closes the microphone and the session without waiting for the server', async () => {
  const { service, goBack, webRtc } = await join();
  await advanceTime(7000);
  // Keeps the request open well beyond the test's next steps, so nothing here can depend on its
  // answer.
  service.faults.add({ path: 'submit-recording', delay: 20_000 });
  await tapButton('Leave session');
  await tapButton('End session');
  expect(webRtc.openMicrophones()).toEqual([]);
  // The second press isn't asked about again: with the end on its way, the close goes straight
  // through.
  await tapButton('Leave session');
  expect(goBack).toHaveBeenCalledOnce();
});

it('opens the trial after a free-trial session', async () => {
  const { goBack } = await join({ lessonData: { sessionType: 1 } });
  await tapButton('Leave session');
  // This booking has no session credits, so there is no offer to book another one.
  expect(screen.queryByText('Book a session')).toBeNull();
  await tapButton('Start free trial');
  await advanceTime(500);
  expect(goBack).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ action: 'START_FREE_TRIAL' }));
});

it('still offers the free trial when the session has run its full time', async () => {
  const fields = { recording_details: { duration: 0.25, extra_time: 0.1 } };
  const { goBack } = await join({ lessonData: { sessionType: 1 } }, fields);
  await advanceTime(20_000);
  await screen.findByText(QMV_FREE_TRIAL_MESSAGES.CLASS_COMPLETED.TITLE);
  // Pressed after the end, when nothing is live any more: `leave` then closes directly, with the
  // chosen step in the result.
  await tapButton('Start free trial');
  expect(goBack).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ action: 'START_FREE_TRIAL' }));
});

it('joins only with permission for the microphone', async () => {
  const query = vi
    .spyOn(navigator.permissions, 'query')
    .mockResolvedValue({ state: 'denied' } as PermissionStatus);
  const { service } = await join();
  // Without permission the room isn't even requested, so the server can't take the learner for
  // present.
  expect(service.requests.some(({ url }) => /room-event/.test(url))).toBe(false);
  await tapButton('Close');
  query.mockResolvedValue({ state: 'granted' } as PermissionStatus);
  // Pressing it checks again, and this time the answer is 'granted', so joining goes on where it
  // had stopped.
  await tapButton('Allow microphone');
  await screen.findByText(TEXTS.WAITING_FOR_MENTOR);
});
