import { leaderboardRoutes } from '@kovani/app/screens/Leaderboards/routes';
import { milestoneRoutes } from '@kovani/app/screens/Milestones/routes';
import { profileRoutes } from '@kovani/app/screens/Profile/routes';
import { setupEventServerExperiment } from '@kovani/app/store/slices/user';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { landmarks } from '@kovani/sample/service/landmarks';
import { GOAL_UIDS } from '@kovani/sample/service/world/goals';
import { classmates } from '@kovani/sample/service/world/people';
import { tap, tapButton, tapText } from '@kovani/sample/tap';
import { openTestApp } from '@kovani/sample/testApp';
import { fireEvent, screen } from '@testing-library/react';
import { expect, it } from 'vitest';

const { educator, learners, goal } = landmarks;
const openApp = () => openTestApp({ ...profileRoutes, ...leaderboardRoutes, ...milestoneRoutes });
const callsOf = (name: string) => hostCalls.filter((call) => call.name === `Activity.${name}`);

it('retries a failed profile, and keeps the other tabs when one block fails', async () => {
  const { open, service } = await openApp();
  service.faults.add({ path: 'overview', answer: 400, times: 1 });
  service.faults.add({ path: 'syllabus', answer: 400, times: 1 });
  await open('Profile', { username: educator.username, type: 'free' });
  await tapButton('Try Again');
  await screen.findByRole('tab', { name: 'About' });
  expect(screen.queryByRole('tab', { name: 'Topics' })).toBeNull();
  const searches = service.requests.filter(({ address }) => address.includes('search_v3/educators'));
  expect(searches.map(({ address }) => decodeURIComponent(address))).toEqual([
    expect.stringContaining('"filter_by":{"id":"free"}'),
  ]);
  await tapButton('Try Again');
  await screen.findByRole('tab', { name: 'Topics' });
  expect(screen.queryByText('Try Again')).toBeNull();
});

it('takes a refused follow back, and tells the host only of one that succeeded', async () => {
  const { open, service } = await openApp();
  await open('EducatorLeaderboard', { goalId: GOAL_UIDS.engineering });
  const buttons = () => screen.findAllByRole('button', { name: 'Follow' });
  const { length } = await buttons();
  service.faults.add({ path: '/follow/', answer: 400, times: 1 });
  await tap((await buttons())[0]);
  await expect.poll(() => callsOf('showError')).toHaveLength(1);
  expect([(await buttons()).length, callsOf('sendFollowEvent')]).toEqual([length, []]);
  await tap((await buttons())[0]);
  await expect.poll(() => callsOf('sendFollowEvent')).toHaveLength(1);
  expect(screen.queryAllByRole('button', { name: 'Follow' })).toHaveLength(length - 1);
});

it('ends “Submitting” after any refusal, and shows only that refusal’s message', async () => {
  const { open, service, store } = await openApp();
  await open('WriteDedication', {
    uid: educator.uid,
    username: educator.username,
    id: 40,
    hatName: 'Explorer Hat',
  });
  const field = await screen.findByLabelText('Write a dedication');
  const posts = () => service.requests.filter(({ address }) => address.includes('/dedicate/'));
  fireEvent.change(field, { target: { value: '  Thank you  ' } });
  await tapButton('Send');
  expect([posts(), store.getState().error.api_error?.message]).toEqual([
    [],
    'Please provide a message with atleast 10 characters',
  ]);
  fireEvent.change(field, { target: { value: 'Thank you for everything' } });
  service.faults.add({ path: '/dedicate/', answer: 400, times: 1 });
  await tapButton('Send');
  await expect.poll(() => [posts().length, screen.queryByText('Submitting')]).toEqual([1, null]);
  await tapButton('Send');
  await screen.findByText(`Dedicated to ${educator.name}`);
});

it('keeps the requested goal on the leaderboard, and returns to today for another', async () => {
  const { open, service } = await openApp();
  await open('LeaderBoard', { goalUid: landmarks.goalWithoutPlan.uid });
  await screen.findByText('#4');
  await tapText('Last 7 days');
  await tapText(landmarks.goalWithoutPlan.name);
  await tapText(goal.name);
  await tapButton('Done');
  await expect
    .poll(() => service.requests.map(({ address }) => address).join())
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
] as const)('%s with %o shows “%s”', async (route, params, text) => {
  const { open } = await openApp();
  await open(route, params);
  await screen.findByText(text);
});

it('asks for a subject before its topics, and goes on to them by itself', async () => {
  const { open, store, service } = await openApp();
  service.world.experiments.set('topic_filter_educator_profile', 'Test1');
  await store.dispatch(setupEventServerExperiment('topic_filter_educator_profile'));
  await open('ProfileCourses', { username: educator.username, goal: goal.uid });
  await tapText('Topic');
  await screen.findByText('Select a subject for topics');
  await tap(await screen.findByRole('radio', { name: 'Physics' }));
  await screen.findByRole('radio', { name: 'Optics' });
});
