/*
 * Takes a mock test with a screen reader on and checks the wording and order of the labels, and
 * where the focus lands when a question opens or the test has ended. Both tests begin with
 * startTest, which returns once the first question is up.
 */
import { expect, it } from 'vitest';
import { openPhone } from './openPhone';

/** Starts a test on a phone with a screen reader. */
async function startTest(uid: string, quiz: string) {
  const opened = openPhone({ uid, url: `/test/mock/${quiz}` });
  const { screen, phone } = opened;
  await screen.see('Start test');
  phone.setScreenReader(true);
  await screen.press(/test instructions/);
  await screen.press('Start test');
  await screen.press('Start');
  await screen.see(/question 1 of/);
  return opened;
}

it('says formulas and scripts in their sentence, in Urdu, too, and a question before what else can be done', async () => {
  const { screen, tree } = await startTest('LRN0000093', 'QUZ0101001');
  await screen.see(/اگر 1 over v − 1 over u = 1 over f ہو/);
  const labels = tree.nodes().map(({ props }) => String(props.accessibilityLabel));
  // The position in the list of nodes stands for the reading order. A missing button would give -1
  // and fail the check.
  expect(labels.indexOf('Mark for review')).toBeGreaterThan(
    labels.findIndex((label) => label.includes('over f')),
  );
  for (const _ of [1, 2, 3]) await screen.press('Save & Next');
  await screen.see(/H sub 2 SO sub 4/);
});

it('leads to the page that comes after a test', async () => {
  const { screen, tree } = await startTest('LRN0000001', 'QUZ0101001');
  expect(tree.focused?.props.accessibilityLabel).toMatch(/question 1 of/);
  await screen.press('Finish');
  await screen.press('Finish Test');
  await screen.press('Finish anyway');
  await screen.see('Test submitted');
  // The text can show before the focus has settled, so the focus is read a second later.
  await screen.wait(1000);
  expect(tree.focused?.props.accessibilityLabel).toBe('Warm-up: Physics and Chemistry');
});
