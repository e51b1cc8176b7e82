/*
 * Runs the doubt player against a sample service and checks what the learner sees, what the store
 * holds and which requests go out. `openClip` opens the first sample clip, either browsing or as
 * an asked doubt, and returns handles to the store, the video element and the recorded requests.
 * Tests add faults to the service before the request that should fail, and most await `ready`
 * before acting, because the solution list and feedback options arrive after opening.
 */
import { BaseUrlUtil } from '@kovani/class-player/requests/serverUrls';
import {
  setIsNegativeFeedbackBSVisible,
  setIsQuestionsListBSVisible,
} from '@kovani/class-player/store/slices/doubtsPlayer';
import { updateScreen } from '@kovani/class-player/store/slices/screen';
import { setIsVideoPlaying } from '@kovani/class-player/store/slices/video';
import { setAppCovered } from '@kovani/platform/device/appState';
import { readRecord } from '@kovani/platform/read';
import { CLIPS } from '@kovani/sample/service/classroom/lesson/clips';
import { tapButton } from '@kovani/sample/tap';
import { openClass, startSampleClass } from '@kovani/sample/testClass';
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { fetchFeedbackOptions, postPositiveFeedback } from './doubtPlayerActions';
import { LRUCache } from './LRUCache';
import { readCuratedBook } from './solutions';

const [first, second] = CLIPS;

/**
 * Pass a service when a fault must be in place before the class opens; otherwise each call starts
 * a fresh one, so requests aren't shared between tests.
 */
async function openClip(isDoubtBrowse: boolean, service = startSampleClass()) {
  const lessonData = {
    uId: `CAT-${first.uid}`,
    title: first.title,
    solutionId: `SOL-${first.uid}`,
    doubtId: 'DBT1',
    goalUid: 'KSCGY',
    entityId: 'EXR1',
    shouldAskForFeedback: true,
  };
  const opened = await openClass(
    { replay: true, isDoubtMode: true, isDoubtBrowse, lessonId: first.uid, lessonData },
    service,
  );
  const store = opened.getStore();
  const doubts = () => store.getState().doubtsPlayer;
  // Looks the video up on each call, so after a switch of clips the event goes to the element then
  // on the page.
  const fireVideo = (name: string) => fireEvent(document.querySelector('video') ?? document, new Event(name));
  return {
    ...opened,
    store,
    doubts,
    fireVideo,
    sent: (part: string) => service.requests.filter(({ url }) => url.includes(part)),
    // The form is filled when browsing and the choices for an asked doubt, so either one will do.
    // The index matters too: while it is -1, auto-play would work out -1 + 1 = 0 and open the
    // first clip again instead of the second.
    ready: () =>
      waitFor(() => {
        expect(doubts().doubtBrowseFeedbackData ?? doubts().aadFeedbackData).not.toBeNull();
        expect(doubts().currentSolutionIndex).not.toBe(-1);
      }),
  };
}

afterEach(BaseUrlUtil.reset);

// Each path is one that opening depends on, and a failure in any of them has to lead to the same
// retry.
it.each(['domain-config', 'meta.json', 'data.json'])('offers a working retry when %s fails', async (path) => {
  const service = startSampleClass();
  service.faults.add({ path, response: 500 });
  const { store, doubts, ready } = await openClip(true, service);
  await waitFor(() => expect(store.getState().screen.showRetry).toBe(true));
  // A splash screen left active could hide the retry from the learner.
  expect(doubts().isSplashScreenActive).toBe(false);
  // Cleared before the tap, because the retry requests the failing path again.
  service.faults.clear();
  await tapButton('Try again');
  await ready();
  expect(store.getState().screen.showRetry).toBe(false);
});

it('replaces the loading cover with a "Refresh" button on a stalled network', async () => {
  // Installed before opening, so that the timers started while loading are fake as well.
  vi.useFakeTimers();
  const service = startSampleClass();
  service.faults.add({ path: 'data.json', response: 'silent' });
  await openClip(true, service);
  const advanceTime = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
  // The cover must still be there at 14 seconds and gone at 16, so the switch is tested to lie
  // between them without fixing its exact moment.
  await advanceTime(14_000);
  screen.getByText('Loading your solution');
  expect(screen.queryByText('Still connecting')).toBeNull();
  await advanceTime(2000);
  screen.getByText('Refresh');
  expect(screen.queryByText('Loading your solution')).toBeNull();
  expect(screen.queryByTestId('video_controls')).toBeNull();
});

it('opens the list at the end of a clip, and plays the next clip three seconds after the list is closed', async () => {
  const { doubts, ready, fireVideo, sent } = await openClip(true);
  await ready();
  fireVideo('ended');
  await screen.findByText('Cell Cycle and Cell Division');
  // Real timers run until the list is found, since `findByText` polls. The fake ones must be in
  // place before the list closes, as closing starts the wait.
  vi.useFakeTimers();
  fireEvent.click(screen.getByLabelText('Close the sheet'));
  // One millisecond short of the three-second delay, so the first clip must still be current. The
  // next 100 bring the total to 3099, past it.
  await act(() => vi.advanceTimersByTimeAsync(2999));
  expect(doubts().lessonId).toBe(first.uid);
  await act(() => vi.advanceTimersByTimeAsync(100));
  // The title and empty feedback are the new clip's, while `goalUid` is still the one the lesson
  // was opened with.
  expect(doubts().lessonData).toMatchObject({ title: second.title, goalUid: 'KSCGY', feedback: '' });
  expect(sent('doubts/watched')).toMatchObject([{ body: { catalogue_uid: `CAT-${second.uid}` } }]);
  // Calls without a lesson id yield an empty array, which `flatMap` drops. Only the first clip's
  // id may remain: the switch resets the shared store, and that mustn't be reported as activity of
  // the second clip.
  const reported = window.sampleHost.calls.flatMap(({ args }) => readRecord(args[0])['Lesson Id'] ?? []);
  expect([...new Set(reported)]).toEqual([`CAT-${first.uid}`]);
});

it('plays a clip that began while the learner was away once they return', async () => {
  const { store, ready, fireVideo } = await openClip(true);
  await ready();
  fireVideo('ended');
  // Covered before the click, so the whole load of the second clip happens while the learner is
  // away.
  setAppCovered(true);
  fireEvent.click(await screen.findByRole('button', { name: second.title }));
  await waitFor(() => expect(store.getState().replay.isReplayDataProcessed).toBe(true));
  fireVideo('loadedmetadata');
  await waitFor(() => expect(store.getState().screen.hasClassLoaded).toBe(true));
  await waitFor(() => expect(store.getState().classData.hasSplashScreenExited).toBe(true));
  // Loading has finished by now, so only the learner's absence holds playback back.
  expect(store.getState().video.isVideoPlaying).toBe(false);
  act(() => setAppCovered(false));
  expect(store.getState().video.isVideoPlaying).toBe(true);
});

it('applies a late response to the clip that requested it, not to the current one', async () => {
  const { store, doubts, ready, fireVideo, service } = await openClip(true);
  await ready();
  fireVideo('ended');
  const next = await screen.findByRole('button', { name: second.title });
  // Keeps the second clip from loading fully, so that its own options don't fill the form that is
  // expected to be null below.
  service.faults.add({ path: `${second.uid}/meta.json`, response: 500 });
  // Both are dispatched before the click and so remember the first clip's id, but they are awaited
  // only after the switch.
  const late = [store.dispatch(postPositiveFeedback()), store.dispatch(fetchFeedbackOptions())];
  fireEvent.click(next);
  await act(() => Promise.all(late));
  expect(doubts()).toMatchObject({
    lessonId: second.uid,
    doubtBrowseFeedbackData: null,
    lessonData: { feedback: '' },
  });
  // The late like lands on the first clip's entry, because the action carries that clip's id. The
  // late options are dropped.
  expect(doubts().doubtSolutions?.map(({ lessonData }) => lessonData.feedback)).toEqual(['POSITIVE', '', '']);
});

it('keeps the reasons of a failed dislike for the retry, with the video paused, and reports it on leaving', async () => {
  const { store, ready, goBack, player } = await openClip(false);
  await ready();
  act(() => {
    store.dispatch(updateScreen({ hasClassLoaded: true }));
    store.dispatch(setIsVideoPlaying(false));
    store.dispatch(setIsNegativeFeedbackBSVisible(true));
  });
  await tapButton('The answer is wrong');
  fireEvent.change(screen.getByPlaceholderText('Tell us more'), { target: { value: 'It should be 8' } });
  await tapButton('Submit, and fail');
  await tapButton('Try again');
  // The retry sheet leaves the page only when its slide has ended, and that is when a cancel would
  // resume the clip. Checking the paused state earlier would prove nothing.
  await waitFor(() => expect(screen.queryByText("Your feedback wasn't sent")).toBeNull());
  expect(store.getState().video.isVideoPlaying).toBe(false);
  screen.getByDisplayValue('It should be 8');
  screen.getByRole('button', { name: 'The answer is wrong', pressed: true });

  await tapButton('Submit');
  // The clip never ended here, so a sent dislike resumes it.
  expect(store.getState().video.isVideoPlaying).toBe(true);
  act(() => player.close());
  expect(goBack).toHaveBeenCalledWith({
    feedback: 'NEGATIVE',
    shouldAskForFeedback: true,
    origin: 'ASK_A_DOUBT',
    action: '',
  });
});

it.each([
  ['dislike', setIsNegativeFeedbackBSVisible],
  ['questions', setIsQuestionsListBSVisible],
])('stays paused beneath the %s sheet when the connection returns', async (_, setVisible) => {
  const { store } = await openClip(false);
  await waitFor(() => expect(store.getState().replay.isReplayDataProcessed).toBe(true));
  // The order matters: the sheet opens while the connection is down, so its return finds a playing
  // clip interrupted with a sheet on top.
  act(() => {
    store.dispatch(updateScreen({ hasClassLoaded: true }));
    store.dispatch(setIsVideoPlaying(true));
    store.dispatch(updateScreen({ hasInternet: false }));
    store.dispatch(setVisible(true));
    store.dispatch(updateScreen({ hasInternet: true }));
  });
  expect(store.getState().video.isVideoPlaying).toBe(false);
  fireEvent.click(await screen.findByLabelText('Close the sheet'));
  expect(store.getState().video.isVideoPlaying).toBe(true);
});

it('leaves an ended clip at its end after a dislike', async () => {
  const { store, ready, fireVideo } = await openClip(false);
  await ready();
  act(() => void store.dispatch(updateScreen({ hasClassLoaded: true, isSeekable: true })));
  fireVideo('ended');
  await tapButton('No');
  await tapButton('The answer is wrong');
  await tapButton('Submit');
  await screen.findByText('See more solutions');
  // Closing the sheet resumes only a clip that hasn't ended; playing this one would start it
  // again.
  expect(store.getState().video.isVideoPlaying).toBe(false);
});

it('sends one like for two taps, and lets the learner try again if it fails', async () => {
  const { store, ready, doubts, fireVideo, service, sent } = await openClip(false);
  await ready();
  act(() => void store.dispatch(updateScreen({ hasClassLoaded: true, isSeekable: true })));
  fireVideo('ended');
  // Fails once only, so the later tap can succeed.
  service.faults.add({ path: 'doubt/answer', times: 1, response: 500 });
  const yes = await screen.findByRole('button', { name: 'Yes' });
  fireEvent.click(yes);
  fireEvent.click(yes);
  await waitFor(() => expect(doubts().isRating).toBe(false));
  // One request for two taps, which also shows that a failed like isn't repeated by itself.
  expect(sent('doubt/answer')).toHaveLength(1);
  await tapButton('Yes');
  await screen.findByText(/^Glad we could help/);
});

it('reads a curated book although its questions lack fields', () => {
  // The question has no number, language or watched flag, so those take defaults. Its lesson id
  // comes from the `uid` parameter of the video URL, and the null result beside it is dropped.
  const question = {
    solution_video_url: 'https://a.example/?x=1&uid=L7',
    topologies: [{ name: 'Cell' }, { name: 'Mitosis' }],
  };
  expect(readCuratedBook({ results: [question, null] }, 'Meera')).toMatchObject({
    title: 'Solutions by Meera',
    solutions: [
      {
        lessonUid: 'L7',
        lessonData: { topic: 'Cell, Mitosis', questionNo: 0, isWatched: false, language: 1 },
      },
    ],
  });
});

it('evicts the clip that was stored first, even if it was read or stored again', () => {
  const cache = new LRUCache<string>();
  expect(cache.set('A', 'a')).toBe(false);
  cache.initialize(3);
  // Traced with a limit of 3: A is stored as "a", then B, then A again as "A" without losing its
  // first place, then C. D makes four entries, so A goes although it was stored again and read
  // before each step.
  for (const key of 'ABACD') cache.set(key, cache.get('A') ? key : key.toLowerCase());
  expect([...'ABCD'].map((key) => cache.get(key))).toEqual([null, 'B', 'C', 'D']);
  expect([cache.remove('B'), cache.remove('B'), cache.has('B')]).toEqual([true, false, false]);
});
