/*
 * Tests the home feed through the whole app, with a test store, a sample service and a sample host
 * in place of the real ones. Most tests open a home with openHome, optionally after a prepare step
 * has filled the feed or planted a service fault, then act through visible buttons and links. They
 * check the screen, the requests that reached the service, or the calls made to the host. Tests
 * for absent elements first wait for something that does appear, as an empty page would pass them
 * too early.
 */
import User from '@kovani/app/models/User';
import type { RequestClient } from '@kovani/app/services/apiTypes';
import { notificationsPath } from '@kovani/app/services/endpoints/notifications';
import { EVENT_BUS_COURSE_LESSON_EXPERIMENT_1_CALLBACK, eventBus } from '@kovani/app/services/eventBus';
import { updateUserMeFromAndroid } from '@kovani/app/store/slices/user';
import { checkToUpdate, getGoalChannels, userFeed } from '@kovani/app/store/slices/userFeed';
import { setAppCovered } from '@kovani/platform/device/appState.web';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { fixtures } from '@kovani/sample/service/fixtures';
import { postsOf } from '@kovani/sample/service/world/posts';
import { tap } from '@kovani/sample/tap';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { createTestStore } from '@kovani/sample/testStore';
import { act, cleanup, fireEvent, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { homeFeedRoutes } from './routes';

const { goal } = fixtures;

type Preset = Parameters<typeof createTestStore>[0];

/**
 * The prepare step runs before the app opens, so its faults and stored rows are in place for the
 * first render. The landing screen is an empty page that gives navigation a target.
 */
async function openHome(home = 'FreeDrawer', preset?: Preset, prepare?: (app: App) => void) {
  const app = createTestStore(preset);
  prepare?.(app);
  const opened = await openTestApp({ ...homeFeedRoutes, ZelraCourseLandingScreen: emptyPage }, app);
  await opened.open(home);
  return opened;
}
type App = ReturnType<typeof createTestStore>;

/**
 * getByRole throws unless exactly one button matches, so this also asserts that the button is
 * there.
 */
const press = (name: string | RegExp) => fireEvent.click(screen.getByRole('button', { name }));
const isSelected = (element: HTMLElement) => element.getAttribute('aria-selected') === 'true';

it('reports from where a lesson was saved, only after the server’s response', async () => {
  const { service } = await openHome();
  const [save] = await screen.findAllByRole('button', { name: 'Save' });
  if (!save) throw new Error('No story can be saved');
  // Fails one bookmark request, so the first click is refused and the second goes through.
  service.faults.add({ path: 'bookmark', response: 400, times: 1 });
  fireEvent.click(save);
  // The button changes at once, before the response, and goes back when the refusal arrives.
  expect(isSelected(save)).toBe(true);
  await expect.poll(() => isSelected(save)).toBe(false);
  expect(screen.queryByText(/^Hooray!/)).toBeNull();
  fireEvent.click(save);
  await screen.findByText(/^Hooray! This \w+ is now saved in your Library$/);
  expect(isSelected(save)).toBe(true);
});

it.each([
  [
    'a learner one hint per visit, until the feed is scrolled',
    undefined,
    ['Tap to change your goal'],
    ['Save this course to your Library to watch later'],
  ],
  [
    'a guest with one goal, who can save nothing, no hint',
    { learner: 'guest', launch: { guest: true } } as const,
    [],
    [],
  ],
])('shows %s', async (_name, preset, first, next) => {
  // Each visit builds a new store through openHome, so whatever the second visit remembers must
  // have been kept outside the first one's store.
  const visit = () =>
    openHome(
      'FreeDrawer',
      preset,
      withFeed({ type: 'story', data: { uid: 'S1', object_type: 4, object: course } }),
    );
  // The message is rendered directly before its button, so the previous sibling holds the hint's
  // text.
  const hints = () =>
    screen.queryAllByRole('button', { name: 'GOT IT' }).map((button) => button.previousSibling?.textContent);
  await visit();
  const save = await screen.findByRole('button', { name: 'Save' });
  await expect.poll(hints).toEqual(first);
  // Scroll events fired this way don't bubble, so the event goes to the button and each of its
  // ancestors, whichever of them is the scroller.
  for (let view: Element | null = save; view; view = view.parentElement) fireEvent.scroll(view);
  expect(hints()).toEqual([]);
  // Unmounts the first app, otherwise the queries would find the buttons of both visits.
  cleanup();
  await visit();
  await screen.findByRole('button', { name: 'Save' });
  await expect.poll(hints).toEqual(next);
});

it('asks guests to sign up before they save or like', async () => {
  const { service } = await openHome('FreeDrawer', { learner: 'guest', launch: { guest: true } });
  await screen.findByText('Sign up to save and download courses');
  const [like] = await screen.findAllByRole('button', { name: /^Like/ });
  tap(like);
  await screen.findByText('Sign up or Login to continue actions');
  // No POST at all was sent, so the like was stopped before it reached the service.
  expect(service.requests.filter(({ method }) => method === 'POST')).toEqual([]);
});

it.each([
  ['FreeDrawer', true],
  ['NoZelra', false],
])('shows the library row in the home %s: %s', async (home, hasRow) => {
  await openHome(home);
  await screen.findAllByRole('button', { name: /^Like/ });
  expect(screen.queryByText('My Library') !== null).toBe(hasRow);
});

it('shows new posts when the learner taps the button', async () => {
  const { service } = await openHome();
  await screen.findAllByRole('button', { name: /^Like/ });
  // The host announces new posts, which brings up the refresh button without reloading the feed.
  await act(async () => window.sampleHost.send('feedUpdated', {}));
  const loads = () => service.requests.filter(({ url }) => url.includes('feeds/user/goal')).length;
  // Counted after the announcement, so the difference of 1 below belongs to the tap alone.
  const before = loads();
  const unseenLoads = () => service.requests.filter(({ url }) => url.includes(notificationsPath()));
  await expect.poll(unseenLoads).toHaveLength(1);
  press('Tap to refresh');
  await expect.poll(() => screen.queryByText('Tap to refresh')).toBeNull();
  expect(loads()).toBe(before + 1);
  expect(unseenLoads()).toHaveLength(2);
});

it('keeps the posts in place when the learner returns, and offers the newer ones', async () => {
  // Fakes the date but leaves timers real, because polling and the find queries need them to run.
  vi.useFakeTimers({ toFake: ['Date'] });
  const { service, store } = await openHome();
  const [first] = await screen.findAllByRole('button', { name: /^Like/ });
  const [story] = userFeed.select(store.getState(), goal.uid).results;
  act(() => setAppCovered(true));
  // One post more and one less both move those below.
  if (story && 'uid' in story) postsOf(service.world).deleted.add(story.uid);
  // Moves the clock ten minutes ahead (600,000 ms) while the app is covered, so the time has
  // already passed when it returns.
  vi.setSystemTime(Date.now() + 600_000);
  act(() => setAppCovered(false));
  await screen.findByText('Tap to refresh');
  // Compares the DOM node itself: the first story must be the same element as before, not just
  // look the same.
  expect(screen.getAllByRole('button', { name: /^Like/ })[0]).toBe(first);
  press('Tap to refresh');
  await expect.poll(() => first?.isConnected).toBe(false);
  expect(screen.queryByText('Tap to refresh')).toBeNull();
});

it('offers a retry when the feed fails to load', async () => {
  // The fault applies once, so the first load fails and the retry gets a normal response.
  await openHome('FreeDrawer', undefined, ({ service }) =>
    service.faults.add({ path: 'feeds/user/goal', response: 404, times: 1 }),
  );
  fireEvent.click(await screen.findByRole('button', { name: 'Try Again' }));
  await screen.findAllByRole('button', { name: /^Like/ });
});

/** Fills the feed of the learner's goal before the home is opened. */
const withFeed =
  (...results: readonly object[]) =>
  ({ store }: App) => {
    // Announces a load for the goal and then delivers its result, as one page with no next one.
    store.dispatch(userFeed.expect(goal.uid));
    store.dispatch(userFeed.receive({ results, next: null }, goal.uid));
  };

/**
 * A course with one playable lesson. Stories show it with object_type 4, as the hint 'Save this
 * course' confirms.
 */
const course = {
  uid: 'C1',
  name: 'Waves',
  posts: [
    { uid: 'L1', video_type: 1, distribution_key: 'k1', video: { cdn_url: 'https://videos.example/1.mp4' } },
  ],
};

it('plays a course’s preview in the feed until another screen covers it', async () => {
  await openHome(
    'FreeDrawer',
    undefined,
    withFeed({ type: 'story', data: { uid: 'S1', object_type: 4, object: course } }),
  );
  fireEvent.click(await screen.findByRole('link', { name: /Waves/ }));
  expect(document.querySelector('video')?.src).toBe('https://videos.example/1.mp4');
  // The host's signal that another screen is in front must remove the video element, not merely
  // pause it.
  await act(async () => window.sampleHost.send('onFullScreenToggle', {}));
  expect(document.querySelector('video')).toBeNull();
});

it('reports the source of an opened course', async () => {
  const ofPlan = {
    for_zelra: true,
    programme: { uid: 'C2', name: 'Optics', starts_at: '2026-03-14T10:00:00Z' },
  };
  // The two courses take different ways: C1 is a plain course and opens in the host, while C2
  // belongs to the plan and opens on a screen of the app.
  const objects = [
    { uid: 'C1', name: 'Waves' },
    { uid: 'C2', is_enrolled: true, ...ofPlan },
  ];
  const stories = objects.map((object) => ({
    type: 'story',
    data: { uid: `S${object.uid}`, object_type: 4, object },
  }));
  const { store } = await openHome('FreeDrawer', undefined, withFeed(...stories));
  // Answers the app's question about the experiment with 'Control' during the first click, and is
  // removed straight after it.
  const experiment = eventBus.subscribe(EVENT_BUS_COURSE_LESSON_EXPERIMENT_1_CALLBACK, (answer) =>
    answer('Control'),
  );
  fireEvent.click(await screen.findByRole('link', { name: /Waves/ }));
  experiment.remove();
  // Checks the last host call, so nothing else may be triggered between the click and this line.
  // The story's uid is 'S' plus the course's, hence 'SC1', and it is the first row, hence 0.
  expect(hostCalls.at(-1)).toEqual({
    name: 'Activity.gotoCourse',
    args: ['C1', { story_id: 'SC1', story_index: 0 }],
  });
  await act(async () => fireEvent.click(screen.getByText('Optics')));
  expect(store.getState().nav.routes.at(-1)).toMatchObject({
    routeName: 'ZelraCourseLandingScreen',
    params: { uid: 'C2', extraEventsData: { source: 'User Feed' } },
  });
  // Searches the calls as JSON text, so the test doesn't depend on where in the arguments the
  // event's name and date are nested.
  const viewed = hostCalls
    .map((call) => JSON.stringify(call))
    .findLast((call) => call.includes('Course Viewed'));
  expect(viewed).toContain('2026-03-14');
});

it('shows an empty state', async () => {
  // The feed has two rows, but neither shows anything: one type is unknown and the other has no
  // educators. The empty state must depend on what can be shown, not on the row count.
  await openHome(
    'FreeDrawer',
    undefined,
    withFeed({ type: 'unknown' }, { type: 'recommended_educators', data: [] }),
  );
  await screen.findByText('No posts yet');
});

// The two rows sit on either side of the limit: two channels stay hidden, three are shown.
it.each([
  [2, false],
  [3, true],
])('shows %i channels of educators: %s', async (count, isShown) => {
  const people = Array.from({ length: count }, (_, index) => ({
    uid: `CH${index}`,
    user: new User({ first_name: `Tutor${index}` }),
  }));
  const { store } = await openHome();
  await screen.findAllByRole('button', { name: /^Like/ });
  // Puts the channels into the store with the success action itself, so their number doesn't
  // depend on the sample service.
  await act(async () =>
    store.dispatch({ type: 'userFeed/GET_GOAL_CHANNELS_SUCCESS', params: goal.uid, data: people }),
  );
  expect(screen.queryByText('Tutor0') !== null).toBe(isShown);
});

it.each([
  ['an unknown number', true, { first_name: 'asha' }],
  ['a confirmed number', false, { first_name: 'asha', is_phone_verified: true }],
  ['no name', false, { first_name: '' }],
  ['no account', false, { first_name: 'asha', is_anonymous: true }],
])('asks for the phone number of a learner with %s: %s', async (_name, isAsked, profile) => {
  // The profile is spread last, so a case can override the unconfirmed number set here. The name
  // 'asha' is greeted as 'Asha'.
  await openHome('FreeDrawer', undefined, ({ store }) =>
    store.dispatch(
      updateUserMeFromAndroid({
        uid: store.getState().user.auth.uid,
        is_phone_verified: false,
        ...profile,
      }),
    ),
  );
  // Waits for the feed first, as the greeting would also be absent from a page that hasn't loaded.
  await screen.findAllByRole('button', { name: /^Like/ });
  expect(screen.queryByText('Hey Asha') !== null).toBe(isAsked);
});

it('plays a lesson story inside the feed', async () => {
  const object = { uid: 'L1', title: 'Echoes', video: { type: 1, cdn_url: 'https://videos.example/2.mp4' } };
  await openHome(
    'FreeDrawer',
    undefined,
    withFeed({ type: 'story', data: { uid: 'S1', object_type: 5, object } }),
  );
  fireEvent.click(await screen.findByText('Echoes'));
  expect(document.querySelector('video')?.src).toBe('https://videos.example/2.mp4');
  await act(async () => window.sampleHost.send('onFullScreenToggle', {}));
  expect(document.querySelector('video')).toBeNull();
});

it('shows a course as saved after it was saved on a host screen', async () => {
  await openHome(
    'FreeDrawer',
    undefined,
    withFeed({ type: 'story', data: { uid: 'S1', object_type: 4, object: course } }),
  );
  const save = await screen.findByRole('button', { name: 'Save' });
  // The host sends just the course's uid, and the button on screen must follow without a reload.
  await act(async () => window.sampleHost.send('onCourseSave', { courseSavedUID: course.uid }));
  expect(isSelected(save)).toBe(true);
});

it('shows why a follow was refused', async () => {
  const educators = { type: 'recommended_educators', data: [{ username: fixtures.educator.username }] };
  const { service } = await openHome('FreeDrawer', undefined, withFeed(educators));
  service.faults.add({ path: '/follow/', response: 400 });
  tap(await screen.findByRole('button', { name: 'Follow' }));
  await expect.poll(() => hostCalls.map(({ name }) => name)).toContain('Activity.showError');
  // Serves as an assertion: it throws if the button no longer says Follow after the refusal.
  screen.getByRole('button', { name: 'Follow' });
});

it('shows a milestone only while the feed is in front', async () => {
  const { open } = await openHome('FreeDrawer', undefined, ({ service }) =>
    // Drops the read marks.
    service.faults.add({ path: 'gamification/milestones', response: 'half', times: 1 }),
  );
  await screen.findByText(/^You earned/);
  await open('ZelraCourseLandingScreen');
  expect(screen.queryByText(/^You earned/)).toBeNull();
});

it("ignores an earlier goal's channels that arrive late", async () => {
  const { store } = createTestStore();
  let release = () => {};
  // Holds back the first request until release is called, which fixes the order of the two
  // responses.
  const gate = new Promise<void>((resolve) => {
    release = resolve;
  });
  const request = getGoalChannels(fixtures.goalWithoutPlan.uid);
  // Keeps the real action but delays its promise behind the gate. The second goal's request then
  // finishes first, and the late answer must not add its channels.
  const earlier = store.dispatch({
    ...request,
    promise: (client: RequestClient) => gate.then(() => request.promise(client)),
  });
  await store.dispatch(getGoalChannels(goal.uid));
  release();
  await earlier;
  expect(Object.keys(store.getState().userFeed.channels)).toEqual([goal.uid]);
});

it("doesn't mistake another goal's larger feed for new posts", async () => {
  const app = createTestStore();
  // Loads the feeds of two goals before the home opens, so a post count from the other goal could
  // be compared with this one's.
  await app.store.dispatch(userFeed.load(goal.uid));
  await app.store.dispatch(userFeed.load(fixtures.goalWithoutPlan.uid));
  const { open } = await openTestApp(homeFeedRoutes, app);
  await open('FreeDrawer');
  await screen.findAllByRole('button', { name: /^Like/ });
  await act(() => app.store.dispatch(checkToUpdate(goal.uid)));
  expect(screen.queryByText('Tap to refresh')).toBeNull();
});
