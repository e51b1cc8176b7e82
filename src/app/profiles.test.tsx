import { HANDLE_EVENT } from '@kovani/app/analytics/handleEvent';
import { SEGMENT_PROPERTY_KEYS as KEYS } from '@kovani/app/analytics/propertyKeys';
import { RESET } from '@kovani/app/router/actions';
import { leaderboardRoutes } from '@kovani/app/screens/Leaderboards/routes';
import { milestoneRoutes } from '@kovani/app/screens/Milestones/routes';
import { profileRoutes } from '@kovani/app/screens/Profile/routes';
import { searchRoutes } from '@kovani/app/screens/Search/routes';
import {
  EVENT_BUS_COURSE_ENROLL,
  EVENT_BUS_REFRESH_PRACTICE_SCREEN,
  eventBus,
} from '@kovani/app/services/eventBus';
import { setLevelsConfig } from '@kovani/app/store/slices/levels';
import { setFollowing } from '@kovani/app/store/slices/profile';
import { setIsAnonymous, setupEventServerExperiment } from '@kovani/app/store/slices/user';
import { updateEnrollStatusLocal } from '@kovani/app/store/slices/zelra';
import { onLeaveApp } from '@kovani/platform/device/backKey';
import { readRecord } from '@kovani/platform/read';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { fixtures } from '@kovani/sample/service/fixtures';
import { GOAL_UIDS } from '@kovani/sample/service/world/goals';
import { classmates } from '@kovani/sample/service/world/people';
import { tap, tapButton, tapText } from '@kovani/sample/tap';
import { openTestApp } from '@kovani/sample/testApp';
import { createTestStore } from '@kovani/sample/testStore';
import { act, fireEvent, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';

const { educator, learners, goal } = fixtures;
const routes = { ...profileRoutes, ...leaderboardRoutes, ...milestoneRoutes, ...searchRoutes };
const openApp = () => openTestApp(routes);
const callsOf = (name: string) => hostCalls.filter((call) => call.name === `Activity.${name}`);

it('retries a failed profile, keeps the other tabs when one block fails, and loads free classes separately', async () => {
  const { open, service } = await openApp();
  service.faults.add({ path: 'overview', response: 400, times: 1 });
  service.faults.add({ path: 'syllabus', response: 400, times: 1 });
  await open('Profile', { username: educator.username, type: 'free' });
  await tapButton('Try Again');
  await screen.findByRole('tab', { name: 'About' });
  expect(screen.queryByRole('tab', { name: 'Topics' })).toBeNull();
  const searches = service.requests.filter(({ url }) => url.includes('search_v3/educators'));
  expect(searches.map(({ url }) => decodeURIComponent(url))).toEqual([
    expect.stringContaining(`{"filter_by":{"id":"special"},"goal":{"id":"${goal.uid}"}}`),
  ]);
  await tapButton('Try Again');
  await screen.findByRole('tab', { name: 'Topics' });
  expect(screen.queryByText('Try Again')).toBeNull();
});

it('undoes a refused follow, and reports only successful ones to the host', async () => {
  const { open, service } = await openApp();
  await open('EducatorLeaderboard', { goalId: GOAL_UIDS.engineering });
  const buttons = () => screen.findAllByRole('button', { name: 'Follow' });
  const { length } = await buttons();
  service.faults.add({ path: '/follow/', response: 400, times: 1 });
  await tap((await buttons())[0]);
  await expect.poll(() => callsOf('showError')).toHaveLength(1);
  expect([(await buttons()).length, callsOf('sendFollowEvent')]).toEqual([length, []]);
  await tap((await buttons())[0]);
  await expect.poll(() => callsOf('sendFollowEvent')).toHaveLength(1);
  expect(screen.queryAllByRole('button', { name: 'Follow' })).toHaveLength(length - 1);
});

const dedication = { uid: educator.uid, username: educator.username, id: 40, hatName: 'Explorer Hat' };

it('re-enables the button after any refusal, and shows only that refusal’s message', async () => {
  const { open, service, store } = await openApp();
  await open('WriteDedication', dedication);
  const field = await screen.findByLabelText('Write a dedication');
  const posts = () => service.requests.filter(({ url }) => url.includes('/dedicate/'));
  fireEvent.change(field, { target: { value: '  Thank you  ' } });
  await tapButton('Send');
  expect([posts(), store.getState().error.api_error?.message]).toEqual([
    [],
    'Please provide a message with at least 10 characters',
  ]);
  fireEvent.change(field, { target: { value: 'Thank you for everything' } });
  service.faults.add({ path: '/dedicate/', response: 400, times: 1 });
  await tapButton('Send');
  await expect.poll(() => [posts().length, screen.queryByText('Submitting')]).toEqual([1, null]);
  expect(screen.queryByText(`Dedicated to ${educator.name}`)).toBeNull();
  await tapButton('Send');
  await screen.findByText(`Dedicated to ${educator.name}`);
});

it.each([
  ['goes back to the page below', ['Profile'], 0],
  ['leaves the app if nothing lies below', [], 1],
] as const)('%s once a dedication is shared', async (_, below, timesLeft) => {
  const { store, openRoutes } = await openApp();
  const leave = vi.fn();
  onLeaveApp(leave);
  const routes = [...below, 'PickEducator', 'WriteDedication'].map((routeName) => ({
    routeName,
    params: dedication,
  }));
  await act(async () => void store.dispatch({ type: RESET, routes }));
  fireEvent.change(await screen.findByLabelText('Write a dedication'), {
    target: { value: 'Thank you for everything' },
  });
  await tapButton('Send');
  await tapButton('WhatsApp');
  expect(leave).toHaveBeenCalledTimes(timesLeft);
  if (below.length > 0) expect(openRoutes()).toEqual(below);
});

it.each([
  ['meeraraghavan', 1],
  ['josephkurien', 0],
])('after following %s, offers %i communities of the learner’s goals', async (username, count) => {
  const { open } = await openApp();
  await open('Profile', { username });
  await tapButton('Follow');
  await expect.poll(() => callsOf('isCommunityEnabled')).toHaveLength(2);
  await act(async () => {});
  await expect.poll(() => screen.queryAllByText('You’ve joined the community')).toHaveLength(count);
});

it('shows educators no follow button for themselves, and shares the URL that the host provides', async () => {
  const app = createTestStore({ learner: 'educator', launch: { base_url: 'https://learn.example/' } });
  const { open } = await openTestApp(routes, app);
  await open('Profile', { myProfile: true });
  await tapButton('Share');
  expect(screen.queryByRole('button', { name: 'Follow' })).toBeNull();
  // Hints point at other tabs, and the topics are open.
  await screen.findByText('Practise with this educator’s questions');
  expect(callsOf('share')[0]?.args).toContain('https://learn.example/user/nalini90');
});

it('shows the hint about topics until it is tapped', async () => {
  const { open } = await openApp();
  await open('Profile', { username: educator.username });
  const hint = 'See topics this educator covers';
  await tapText(hint);
  expect(screen.queryByText(hint)).toBeNull();
});

it('knows in time for the tabs that the hint about following is due', async () => {
  const { open, service, store } = await openTestApp(routes, createTestStore({ learner: 'new' }));
  await store.dispatch(setFollowing('vikramrathore', true, true));
  service.faults.add({ delay: 50 });
  await open('Profile', { username: educator.username });
  await screen.findByText('Follow to hear of new classes first');
});

it('keeps the requested goal on the leaderboard, and resets to today for another goal', async () => {
  const { open, service } = await openApp();
  await open('LeaderBoard', { goalUid: fixtures.goalWithoutPlan.uid });
  await screen.findByText('#4');
  const ranks = screen.getAllByLabelText(/^Rank/).map((name) => name.getAttribute('aria-label')?.slice(0, 7));
  expect(ranks).toEqual(['Rank 1,', 'Rank 2,', 'Rank 3,']);
  await tapText('Last 7 days');
  await tapText(fixtures.goalWithoutPlan.name);
  await tapText(goal.name);
  await tapButton('Done');
  await expect
    .poll(() => service.requests.map(({ url }) => url).join())
    .toContain(`goal_uid=${goal.uid}&days=0`);
});

it.each([
  ['Profile', { username: 'vikramrathore' }, 'See all batches'],
  ['Profile', { username: 'priyankadas' }, 'Ex-educator'],
  ['Profile', { username: classmates[0]?.username }, 'Knowledge Hats'],
  ['Profile', { myProfile: true }, 'Longest streak'],
  ['UserProfile', { username: educator.username }, 'See more posts'],
  ['ProfileCourses', { username: educator.username }, `Courses by ${educator.name}`],
  ['Followers', { username: learners.subscribed.username, type: 'followers' }, 'No followers found'],
  ['LearnerMilestoneScreen', { username: 'priyankadas' }, 'Dedicated at 5,000 minutes'],
  ['LearnerMilestoneScreen', { username: learners.subscribed.username }, 'Dedicate this to an Educator'],
  ['DailyStreak', {}, 'Yesterday'],
  ['Profile', { username: 'nalini90' }, `No topics in ${goal.name} yet`],
] as const)('%s with %o shows “%s”', async (route, params, text) => {
  const { open } = await openApp();
  await open(route, params);
  await screen.findByText(text);
});

it('asks for a subject first, and then opens its topics', async () => {
  const { open, store, service } = await openApp();
  service.world.experiments.set('topic_filter_educator_profile', 'Test1');
  await store.dispatch(setupEventServerExperiment('topic_filter_educator_profile'));
  await open('ProfileCourses', { username: educator.username, goal: goal.uid });
  await tapText('Topic');
  await screen.findByText('Select a subject for topics');
  await tap(await screen.findByRole('radio', { name: 'Physics' }));
  await screen.findByRole('radio', { name: 'Optics' });
});

it.each([
  ['SearchResultsSeeAll', { query: educator.name, filterType: 'educators' }],
  ['EducatorLeaderboard', { goalId: goal.uid }],
] as const)('%s shows a follow from another screen', async (route, params) => {
  const { open, store } = await openApp();
  await open(route, params);
  await screen.findByText(/^Meera Ragh/);
  const followed = () => screen.queryAllByText('Following').length;
  const before = followed();
  await act(() => store.dispatch(setFollowing(educator.username, true, true)));
  expect(followed()).toBe(before + 1);
  await act(() => store.dispatch(setFollowing(educator.username, false, true)));
  expect(followed()).toBe(before);
});

it('counts a new follow on the learner’s own profile', async () => {
  const { open, store } = await openApp();
  await open('Profile', { myProfile: true });
  const count = Number.parseInt((await screen.findByText(/^\d+ Following$/)).textContent, 10);
  await act(() => store.dispatch(setFollowing(educator.username, true, true)));
  await screen.findByText(`${count + 1} Following`);
});

it('shows an enrolment at once, undoes a refused one, and shows one from another screen', async () => {
  const { open, service, store } = await openApp();
  const announced = vi.fn<(courseUid: string, isEnrolled: boolean) => void>();
  eventBus.subscribe(EVENT_BUS_COURSE_ENROLL, announced);
  await open('Profile', { username: educator.username });
  const buttons = () => screen.findAllByLabelText('Enroll');
  const { length } = await buttons();
  service.faults.add({ path: '/save/', response: 400, times: 1 });
  await tap((await buttons()).at(-1));
  await expect.poll(() => service.faults.list()).toEqual([]);
  await expect.poll(buttons).toHaveLength(length);
  const reports = () => hostCalls.filter(({ args }) => args[0] === 'Course Enrolled');
  expect([announced.mock.calls, reports()]).toEqual([[], []]);

  await tap((await buttons()).at(-1));
  await expect.poll(() => announced.mock.calls).toEqual([[expect.any(String), true, expect.any(Number)]]);
  expect(reports()).toHaveLength(1);
  expect(screen.queryAllByLabelText('Enroll')).toHaveLength(length - 1);
  act(() => void store.dispatch(updateEnrollStatusLocal(announced.mock.lastCall?.[0] ?? '', false)));
  expect(await buttons()).toHaveLength(length);
});

it('shows the current week when the streak history fails, and an empty state for a new learner’s courses', async () => {
  const { open, service } = await openTestApp(routes, createTestStore({ learner: 'new' }));
  service.faults.add({ path: 'daily_task/history', response: 400, times: 1 });
  await open('Profile', { myProfile: true });
  await screen.findByText('Current streak');
  expect(screen.queryByText('Longest streak')).toBeNull();
  await tapButton('Try Again');
  await screen.findByText('Longest streak');
  await tapText('Courses');
  await screen.findByText("The Learner hasn't completed any courses yet");
});

it('reports the view, the About tab and a follow once each, with the educator and the goal', async () => {
  const app = createTestStore();
  const dispatch = vi.spyOn(app.store, 'dispatch');
  const { open } = await openTestApp(routes, app);
  await open('Profile', { username: educator.username, lpss: 'Search' });
  await tap(await screen.findByRole('tab', { name: 'About' }));
  await tapButton('Follow');
  await screen.findByText('Following');
  const reports = dispatch.mock.calls
    .map(([action]) => readRecord(action))
    .filter(({ type, eventExtraData }) => type === HANDLE_EVENT && eventExtraData);
  const from = (source: string) => ({
    [KEYS.EDUCATOR_UID_SEG]: educator.uid,
    [KEYS.GOAL_ID_SEG]: goal.uid,
    [KEYS.LAST_PRIMARY_SOURCE_SECTION_SEG]: source,
  });
  expect(reports.map(({ UIKey, eventExtraData }) => [UIKey, eventExtraData])).toMatchObject([
    ['educator_profile_viewed', from('Search')],
    ['educator_about', from('NA')],
    ['educator_followed', from('NA')],
  ]);
});

it('enrols in a batch, and leaves it after a confirmation', async () => {
  const { open, service } = await openApp();
  await open('Profile', { username: educator.username });
  const sent = () => service.requests.filter(({ url }) => /batches\/\w+\/enroll/.test(url));
  const [firstCard] = await screen.findAllByLabelText('Enroll');
  await tap(firstCard);
  await tap(firstCard);
  await expect.poll(sent).toHaveLength(1);
  const question = () => screen.queryByText('Are you sure you want to unenroll?');
  expect(question()).toBeNull();
  await expect
    .poll(async () => {
      await tap(firstCard);
      return question();
    })
    .not.toBeNull();
  await tapButton('Unenroll');
  await expect.poll(sent).toHaveLength(2);
  expect(firstCard?.getAttribute('aria-label')).toBe('Enroll');
});

it('loads more of a platform educator’s demo classes in place', async () => {
  const { open, openRoutes } = await openApp();
  await open('Profile', { username: 'vikramrathore' });
  await tapText('Demo classes');
  const cards = () => screen.getAllByRole('link').length;
  const firstPage = cards();
  await tapButton('See all demo classes');
  await expect.poll(cards).toBeGreaterThan(firstPage);
  expect(openRoutes().at(-1)).toBe('Profile');
});

it('opens the educator’s community of the learner’s goal in the host', async () => {
  const { open } = await openApp();
  await open('Profile', { username: educator.username });
  await tapText('Educator community');
  expect(callsOf('gotoScreen').map(({ args }) => args)).toEqual([
    [expect.stringMatching(`/community/${goal.uid}$`)],
  ]);
});

it('requests the levels when the host passed none', async () => {
  const { open, store } = await openApp();
  store.dispatch(setLevelsConfig({}));
  await open('Profile', { username: educator.username });
  await screen.findByText('Master');
});

it('reloads the practice sets after a practice in the app', async () => {
  const { open, service } = await openApp();
  await open('Profile', { username: educator.username });
  const sent = () => service.requests.filter(({ url }) => url.includes('practice_sets'));
  await expect.poll(sent).toHaveLength(1);
  act(() => eventBus.publish(EVENT_BUS_REFRESH_PRACTICE_SCREEN));
  await expect.poll(sent).toHaveLength(2);
});

it('reloads the profile as the learner’s own after a guest has signed up', async () => {
  const { open, store } = await openApp();
  store.dispatch(setIsAnonymous(true));
  await open('Profile', { myProfile: true });
  await screen.findByText('Create your profile');
  act(() => void store.dispatch(setIsAnonymous(false)));
  await screen.findByText('Longest streak');
});

it('opens an educator’s courses, lists and posts', async () => {
  const { open } = await openApp();
  await open('Profile', { username: educator.username });
  await tapText('View other courses');
  await screen.findByText('See more posts');
});
