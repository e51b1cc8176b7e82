/*
 * Runs the onboarding screens in a test app against a fake service and follows them to the route
 * on which they end. Faults are queued on the service to make a request fail, and the tests then
 * repeat the step and check that it succeeds. Results are read from the list of open routes, the
 * store and the recorded requests.
 */
import { fixtures } from '@kovani/sample/service/fixtures';
import { tapButton, tapText } from '@kovani/sample/tap';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { cleanup, screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { courseRoutes } from '../routes';

const goalId = fixtures.goal.uid;

const openApp = () => openTestApp({ ...courseRoutes, GoalHome: emptyPage });

it.each(['ZelraSubscriptionOnboarding', 'ZelraOnboardingRecommendation'])(
  'opens the home from %s, also if its courses failed to load',
  async (routeName) => {
    const { service, open, openRoutes, store } = await openApp();
    // Added before the screen opens, so that its first load of courses already fails and shows the
    // retry button.
    service.faults.add({ path: '_courses/', response: 400 });
    await open(routeName, { goalId });
    await screen.findByText('Try Again');
    service.faults.clear();
    await tapButton('Try Again');
    await screen.findByText('Crash Course on Human Physiology');
    await tapButton('Done');
    expect(openRoutes().at(-1)).toBe('GoalHome');
    expect(store.getState().nav.routes.at(-1)?.params).toMatchObject({ goalId, isSubscribed: true });
  },
);

it.each([
  ['ZelraSubscriptionLanguageSelection', 'Continue', 'GoalHome'],
  ['ZelraSubscriptionAccountLanguage', 'Save', 'Main'],
])('continues from %s once the language is saved', async (routeName, label, next) => {
  const { service, store, open, openRoutes } = await openApp();
  // Fails one request only, so the first tap leaves the route unchanged and the second tap of the
  // same button gets through.
  service.faults.add({ path: 'set_language', response: 400, times: 1 });
  await open(routeName, { goalId });
  await tapText('हिन्दी');
  await tapButton(label);
  await expect.poll(() => store.getState().error.api_error?.message).toBe('This failure was asked for');
  expect(openRoutes().at(-1)).toBe(routeName);
  await tapButton(label);
  await expect.poll(() => openRoutes().at(-1)).toBe(next);
  expect(service.requests.at(-1)?.body).toEqual({ language: '2', goal_uid: goalId });
});

it('saves the language for the goal for which it was chosen, also for later runs of the app', async () => {
  let { open, openRoutes } = await openApp();
  const canSave = async (goalId: string) => {
    await open('ZelraSubscriptionAccountLanguage', { goalId });
    const button = await screen.findByRole('button', { name: 'Save' });
    return button.getAttribute('aria-disabled') !== 'true';
  };
  expect(await canSave(goalId)).toBe(false);
  await tapText('हिन्दी');
  await tapButton('Save');
  await expect.poll(() => openRoutes().at(-1)).toBe('Main');
  cleanup();
  // Assigns the outer variables anew because canSave reads open from them; with new constants it
  // would still drive the first app.
  ({ open, openRoutes } = await openApp());
  await expect.poll(() => canSave(goalId)).toBe(true);
  expect(await canSave(fixtures.goalWithoutPlan.uid)).toBe(false);
});
