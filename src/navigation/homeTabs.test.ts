/*
 * Checks which home and tab a link leads to. The first test runs the whole chain: `resolveUrl`
 * turns the address into a home with a tab index, and `goalHomeTarget` combines that index with
 * the state of the goal. The second looks at the drawer alone.
 */
import { setAppRouter } from '@kovani/app/store/slices/nav';
import { beforeAll, expect, it } from 'vitest';
import { createAppNavigator } from './createAppNavigator';
import { goalHomeTarget } from './homeTabs';
import { resolveUrl } from './resolveUrl';

// Finding a home may consult the app router, so one must be set first. Its loader can stay pending
// because no case waits for a screen.
beforeAll(() => setAppRouter(createAppNavigator({ Main: { load: () => new Promise(() => {}) } })));

const exam = { isSubscribed: true };
const nonExam = { isSubscribed: true, isNonTestPrep: true };

// Without a tab, the home opens at its first one.
it.each([
  ['practice', exam, 'ZelraDrawer', 'PracticeHome'],
  ['practice', nonExam, 'ZelraDrawerNonExam', 'PracticeHome'],
  ['updates', nonExam, 'ZelraDrawerNonExam', 'UpdatesHome'],
  ['tests', nonExam, 'ZelraDrawerNonExam', undefined],
  ['syllabus', {}, 'ZelraMain', 'SyllabusUnsubscribed'],
  ['practice', {}, 'ZelraMain', undefined],
  ['syllabus', { isNonTestPrep: true }, 'ZelraMainNonExam', undefined],
  ['syllabus', { isZelraAvailable: false }, 'NoZelra', undefined],
])('a link to /%s of the goal %j opens %s at %s', (path, goal, home, tab) => {
  const link = resolveUrl(`https://kovani.example/goal/neet/KSCGY/${path}`)?.home;
  // There is no `action` if the home lacks the linked tab.
  const { routeName, action } = goalHomeTarget(goal, undefined, link?.tabIndex);
  expect([routeName, action?.routeName]).toEqual([home, tab]);
});

it.each([
  ['library', 'FreeDrawer'],
  ['goal/library-science/LIBSC', 'ZelraDrawer'],
  ['goal/library-science/LIBSC/feed', 'FreeDrawer'],
])('a link to /%s opens %s', (path, drawer) => {
  expect(resolveUrl(`https://kovani.example/${path}`)?.home?.drawer).toBe(drawer);
});
