/*
 * Starts the app under Jest against a sample service and checks that its screens show what they
 * should. A test launches the app with a link or other launch properties, may then navigate
 * through the store or press something, and moves the fake clock so that requests and renders can
 * happen. Around each test the console is replaced by a recorder, so a screen that looks right
 * still fails if it logged an error or a warning.
 */
import { afterEach, beforeEach, expect, it, jest } from '@jest/globals';
import { navigate } from '@kovani/app/router/actions';
import type { RouteParams } from '@kovani/app/router/types';
import { act, fireEvent, screen } from '@testing-library/react-native';
import InCallManager from 'react-native-incall-manager';
import { fixtures } from '../../sample/service/fixtures';
import { openPeers } from './libraries';
import { type Painted, paintOrder } from './paintOrder';
import { advanceTime, startLayer } from './startLayer';

// One file for all screens, because loading the app takes longer than any test. The limit allows for an empty
// transform cache; nothing here waits for real time.
jest.setTimeout(180_000);

const { educator, goal, learners, liveClass, liveSpecialClass, watchedClass } = fixtures;

let complaints: unknown[][];

beforeEach(() => {
  // The spies read this variable at each call, so they write to the list of the current test.
  complaints = [];
  for (const level of ['error', 'warn'] as const) {
    jest.spyOn(console, level).mockImplementation((...complaint) => complaints.push(complaint));
  }
});

afterEach(() => {
  // Comparing the whole list, not its length, puts the logged arguments into the failure message.
  expect(complaints).toEqual([]);
});

/**
 * Throws unless exactly one such view is mounted. The cast is needed because the query is typed
 * for components, while native views go by a string.
 */
const nativeView = (type: string) => screen.UNSAFE_getByType(type as never);

/**
 * A string has to match an element's whole text, a regular expression only a part of it. The text
 * may occur more than once, and the first occurrence is checked.
 */
function see(text: string | RegExp) {
  expect(screen.getAllByText(text)[0]).toBeOnTheScreen();
  // A screen that shows the text but also offers a retry counts as failed.
  expect(screen.queryByText(/^Try again$/i)).toBeNull();
}

async function press(text: string | RegExp) {
  // Unlike `see`, this needs the text to be unique on the screen.
  fireEvent.press(screen.getByText(text));
  await advanceTime(1000);
}

async function open(routeName: string, params: RouteParams, milliseconds = 1000) {
  const { store } = await import('@kovani/app/app/appStore');
  // `void` drops what the dispatch returns, so `act` doesn't wait for it; the clock is moved in
  // the next step.
  await act(async () => void store.dispatch(navigate({ routeName, params })));
  await advanceTime(milliseconds);
}

it('reaches the home and opens the drawer', async () => {
  await startLayer();
  see(liveClass.name);
  fireEvent.press(screen.getByLabelText('Menu'));
  await advanceTime(500);
  see('Your goals');
});

it('ignores the second tap of a double tap on a new screen, header included', async () => {
  await startLayer({ url: '/credits' });
  // With 0 milliseconds no time passes after the navigation, so the check sees the new screen just
  // as it opens.
  await open('MyLists', {}, 0);
  const guard = paintOrder(
    ({ props, style, children }) => props.collapsable === false && style.position === 'absolute' && !children,
  );
  // A greater place in the order means painted later, so the empty view that catches the taps lies
  // above the one with `zIndex` 1.
  expect(guard).toBeGreaterThan(paintOrder(({ style }) => style.zIndex === 1));
});

it("draws a page's gradient over its plain background", async () => {
  await startLayer({ url: '/goal/neet/KSCGY/syllabus/KSCGY3' });
  see('Human Physiology');
  // A negative `zIndex` could put the gradient beneath the background, so the two places in the
  // painting order are compared.
  const isGradient = (view: Painted) => view.style.zIndex === -1;
  expect(paintOrder(isGradient)).toBeGreaterThan(paintOrder(({ inside }) => inside.some(isGradient)));
});

// Each row is a link and a text that has to be on the screen one second after the start, as
// `startLayer` lets that much pass.
it.each([
  ['/enrolled_courses', fixtures.runningCourse.name],
  ['/feed', 'Alcohols and Ethers in a few minutes, and you save an hour of revision.'],
  ['/goal/KSCGY', 'Recommended'],
  ['/search', 'Photosynthesis'],
  ['/library', 'My Lists'],
  ['/notifications', 'See you there!'],
  ['/live-quiz/neet/KSCGY', 'Next scheduled quiz starts in'],
  ['/vantor/KSCGY', 'Upcoming Vantor'],
  ['/test/mock/QUZ0101001', 'Start test'],
  ['/test-solutions/QUZ0103001', 'CORRECT ANSWER'],
  ['/quiz-attempt/QUZ0101001', 'Start quiz'],
  ['/test/first?meta=Feature Activation - D7', '1 of 5'],
  ['/test/QUZ0102004?meta=1', 'Mark as attempted'],
  ['/practice', 'Leaderboard'],
  ['/goal/medical/KSCGY/subscribe', 'Choose a subscription'],
  ['/credits', 'Available Credits'],
  [`/user/${educator.username}`, 'Dedications'],
])('opens %s', async (url, text) => {
  await startLayer({ url });
  see(text);
});

it.each<[string, RouteParams, string | RegExp]>([
  ['TestsTabScreen', {}, 'Kovani Vantor'],
  ['TestLeaderboardScreenV2', { quizId: fixtures.attemptedTest.uid }, 'Leaderboard'],
  ['LeaderBoard', { goalUid: goal.uid }, 'Last 7 days'],
  ['DailyStreak', {}, /streak/i],
  ['Account', {}, 'Your profile'],
  ['MyLists', {}, 'One week of Speaking'],
  ['EducatorFeed', { channelId: learners.atCentre.uid }, 'Feed'],
  ['Report', { type: '11', uid: 'STORY1' }, 'It is abusive'],
])('opens %s, which has no link', async (routeName, params, text) => {
  // The app first starts on a screen that has a link, and the route is then opened through the
  // store.
  await startLayer({ url: '/credits' });
  await open(routeName, params);
  see(text);
});

it('opens the request for a call', async () => {
  await startLayer({ url: '/talk-to-us', uid: learners.expired.uid });
  see('Confirm your details to get a call');
});

it('shows a help article and an embedded video in web views', async () => {
  await startLayer({ url: '/help' });
  await press('The video keeps stopping');
  expect(nativeView('WebView').props.source.html).toContain('video');

  await open('VideoEmbed', { videoUrl: 'https://videos.example/1' });
  // The help article's web view may still be mounted beneath the new screen, so the last one is
  // taken.
  expect(screen.UNSAFE_getAllByType('WebView' as never).at(-1)?.props.source.uri).toContain(
    'videos.example/1',
  );
});

/** Opens a class and waits until the player has had time to connect. */
async function openClass(uid: string) {
  // `startLayer` already lets a second pass, so the class has had two when this function returns.
  await startLayer({ url: `/class/${uid}?liveClassMetaData={}` });
  await advanceTime(1000);
}

async function playVideo() {
  // No video is decoded in the test, so the player's events are fired by hand. `load` comes first,
  // and the pause lets the app respond before it hears of progress.
  fireEvent(nativeView('Video'), 'load', { duration: 600, naturalSize: { width: 480, height: 270 } });
  await advanceTime(250);
  // The position is 2 seconds short of the end of what can be played.
  fireEvent(nativeView('Video'), 'progress', { currentTime: 60, seekableDuration: 62 });
}

async function seeClassRunning() {
  await advanceTime(4000);
  expect(screen.getByLabelText('Chat Tab Button')).toBeOnTheScreen();
  // Finding the chat tab isn't enough, since a notice about connecting could be shown along with
  // it.
  expect(screen.queryByText(/connecting/i)).toBeNull();
}

it.each([
  ['a replay', watchedClass.uid],
  ['a low-latency live class', liveSpecialClass.uid],
])('plays %s in the native video view', async (_name, uid) => {
  await openClass(uid);
  await playVideo();
  await seeClassRunning();
  expect(nativeView('Video').props).toMatchObject({ source: { type: 'm3u8' }, paused: false });
});

it('joins a live class and leaves no connection behind', async () => {
  await openClass(liveClass.uid);
  await seeClassRunning();
  expect(nativeView('RTCView').props.streamURL).toBe('stream');
  // Makes the later check for 0 meaningful: without it, a class that never connected would pass.
  expect(openPeers.size).toBeGreaterThan(0);

  screen.unmount();
  // Gives the clean-up time to run before the connections are counted.
  await advanceTime(1000);
  expect(openPeers.size).toBe(0);
});

it('joins a mentoring session with the microphone', async () => {
  await startLayer({ url: '/live-mentoring?lm_event_data={}&session={"uid":"MENTOR1"}' });
  await advanceTime(6000);
  expect(screen.getByLabelText('Mute')).toBeOnTheScreen();
  expect(screen.queryByText(/connecting|microphone/i)).toBeNull();
});

it('joins an open house, and restores the audio route afterwards', async () => {
  // The mock is shared by the tests of this file, so calls from earlier ones could satisfy the
  // check below.
  jest.mocked(InCallManager.start).mockClear();
  await startLayer({ flowtype: 'openhouse' });
  await advanceTime(3000);
  see('RAISE HAND');
  expect(openPeers.size).toBe(1);
  expect(InCallManager.start).toHaveBeenCalled();

  // Cleared just before unmounting, so that a call made while the room was open doesn't count as
  // restoring the route.
  jest.mocked(InCallManager.stop).mockClear();
  screen.unmount();
  await advanceTime(1000);
  expect(openPeers.size).toBe(0);
  expect(InCallManager.stop).toHaveBeenCalled();
});
