/*
 * Opens screens of the app on the simulated phone and waits for a text that each should show.
 * Screens with a link start the app there; the others are reached by a navigation action from a
 * running app. The last two tests look at the order of painting instead, where a later index lies
 * on top.
 */
import type { RouteParams } from '@kovani/app/router/types';
import { expect, it } from 'vitest';
import { fixtures } from '../../sample/service/fixtures';
import { openPhone } from './openPhone';
import type { ShadowNode } from './simulator/ShadowNode';

const { educator, goal, learners } = fixtures;

// A string has to equal the whole text or label of a view: "Recommended" wouldn't match
// "Recommended for you". A pattern, such as the one for the streak below, may match a part.
it.each([
  ['/enrolled_courses', fixtures.runningCourse.name],
  [`/course/${fixtures.runningCourse.uid}`, 'Add to planner'],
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
  const { screen } = openPhone({ url });
  await screen.see(text);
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
  ['VideoEmbed', { videoUrl: 'https://videos.example/1' }, 'Back'],
])('opens %s, which has no link', async (routeName, params, text) => {
  const { screen, openRoute } = openPhone({ url: '/credits' });
  // Makes sure that the app has started and drawn its first screen before the navigation is
  // dispatched to its store.
  await screen.see('Available Credits');
  openRoute(routeName, params);
  await screen.see(text);
});

it('opens the drawer', async () => {
  const { screen } = openPhone();
  // `tap` itself waits for the label to appear, so nothing needs to be awaited before it.
  await screen.tap('Menu');
  await screen.see('Your goals');
});

it('opens the request for a call', async () => {
  const { screen } = openPhone({ url: '/talk-to-us', uid: learners.expired.uid });
  await screen.see('Confirm your details to get a call');
});

it('shows a help article in a web view', async () => {
  const { screen } = openPhone({ url: '/help' });
  await screen.tap('The video keeps stopping');
  const [page] = await screen.until(() => screen.views('RNCWebView').slice(-1), 'the article');
  // The article is HTML inside the native view and not among the phone's own texts, so `see`
  // couldn't find it.
  expect(page?.props.newSource).toMatchObject({ html: expect.stringContaining('video') });
});

it('covers a new screen for a moment, header included, so that a double tap counts once', async () => {
  const { screen, tree, openRoute } = openPhone({ url: '/credits' });
  await screen.see('Available Credits');
  openRoute('MyLists');
  const isGuard = ({ props }: ShadowNode) => props.testID === 'tap-guard';
  await screen.until(() => tree.nodes().some(isGuard), 'the guard');
  // Taken as soon as the guard is found, since it stays only for a moment and any further waiting
  // could outlast it.
  const painted = tree.painted();
  // The guard is left out here, or it could be taken for the header if it had the same `zIndex`.
  const header = painted.findLastIndex((node) => node.props.zIndex === 1 && !isGuard(node));
  // Without a match the index is -1, and the next check would pass wherever the guard was painted.
  expect(header).toBeGreaterThan(0);
  expect(painted.findLastIndex(isGuard)).toBeGreaterThan(header);
});

it("draws a page's gradient over its plain background", async () => {
  const { screen, tree } = openPhone({ url: '/goal/neet/KSCGY/syllabus/KSCGY3' });
  await screen.see('Human Physiology');
  const painted = tree.painted();
  const isGradient = ({ props }: ShadowNode) => props.zIndex === -1;
  // The page is the node that has the gradient as a direct child.
  const page = painted.findLastIndex(({ children }) => children.some(isGradient));
  expect(page).toBeGreaterThan(0);
  // With the page at 12, the gradient has to come at 13 or later. A negative `zIndex` can put a
  // view before its own parent, whose background would then cover it.
  expect(painted.findLastIndex(isGradient)).toBeGreaterThan(page);
});
