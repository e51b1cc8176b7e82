import { landmarks } from '@kovani/sample/service/landmarks';
import { tapButton, tapText } from '@kovani/sample/tap';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { courseRoutes } from '../routes';

const goalId = landmarks.goal.uid;

const openApp = () => openTestApp({ ...courseRoutes, GoalHome: emptyPage });

it.each(['ZelraSubscriptionOnboarding', 'ZelraOnboardingRecommendation'])(
  'leads from %s to the home, also if its courses did not load',
  async (routeName) => {
    const { service, open, openRoutes, store } = await openApp();
    service.faults.add({ path: '_courses/', answer: 400 });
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
])('moves on from %s once the language is saved', async (routeName, label, next) => {
  const { service, store, open, openRoutes } = await openApp();
  service.faults.add({ path: 'set_language', answer: 400, times: 1 });
  await open(routeName, { goalId });
  await tapText('हिन्दी');
  await tapButton(label);
  await expect.poll(() => store.getState().error.api_error?.message).toBe('This failure was asked for');
  expect(openRoutes().at(-1)).toBe(routeName);
  await tapButton(label);
  await expect.poll(() => openRoutes().at(-1)).toBe(next);
  expect(service.requests.at(-1)?.body).toEqual({ language: '2', goal_uid: goalId });
});

it('remembers the language of the goal that it was chosen for', async () => {
  const { open, openRoutes } = await openApp();
  const canSave = async (goalId: string) => {
    await open('ZelraSubscriptionAccountLanguage', { goalId });
    const button = await screen.findByRole('button', { name: 'Save' });
    return button.getAttribute('aria-disabled') !== 'true';
  };
  expect(await canSave(goalId)).toBe(false);
  await tapText('हिन्दी');
  await tapButton('Save');
  await expect.poll(() => openRoutes().at(-1)).toBe('Main');
  expect(await canSave(goalId)).toBe(true);
  expect(await canSave(landmarks.goalWithoutPlan.uid)).toBe(false);
});
