/*
 * Follows one learner from the home through search suggestions, full results, language filter,
 * endless scrolling and saving to an opened course and back. The steps build on each other: the
 * scrolling and the save work on the list that the query and the filter left behind.
 */
import { expect, it } from 'vitest';
import { openApp } from './openApp';

it('searches for a course from the home, filters the results, saves it and opens it', async () => {
  const { learner, service } = await openApp();
  const { page } = learner;
  await learner.tap('Search');
  await learner.see('kinematics');
  await learner.see('Rotational Motion');

  await learner.type('Search', 'mech');
  await learner.tap('Gravitation for Your Exam');
  await learner.see('(1)');

  await learner.tap('Clear');
  await learner.type('Search', 'chemistry');
  await page.keyboard.press('Enter');
  await learner.see('Topics');
  await learner.see('Educators');
  await learner.see('All courses and lessons');
  await learner.see('(165)');
  await learner.tap('All languages');
  await learner.tap('Hindi');
  // The language filter narrows the results from 165 to 53.
  await learner.see('(53)');

  const searches = () => service.requests.filter(({ url }) => url.includes('search_v3/search')).length;
  await learner.see('Related searches');
  const before = searches();
  // Wheel events go to whatever lies under the pointer, so it must be over the list first.
  await page.mouse.move(180, 600);
  await expect
    .poll(async () => {
      // Each poll scrolls further, until at least two more searches than before were requested.
      await page.mouse.wheel(0, 2000);
      return searches();
    })
    .toBeGreaterThan(before + 1);

  await learner.see('Introduction to Alcohols and Ethers');
  const save = page.getByRole('button', { name: 'Save' }).first();
  const isSaved = () => save.getAttribute('aria-selected');
  const wasSaved = await isSaved();
  // The delay holds the failing reply back for half a second. Without it, the button could change
  // and change back between two polls, and the first of the next two checks would miss it.
  service.faults.add({ path: 'bookmark', response: 500, times: 1, delay: 500 });
  await save.click();
  await expect.poll(isSaved).not.toBe(wasSaved);
  await expect.poll(isSaved).toBe(wasSaved);
  await save.click();
  // The second save has to reach the service and succeed, and the button must then keep its new
  // state.
  await expect.poll(() => service.requests.at(-1)).toMatchObject({ method: 'POST', status: 200 });
  expect(await isSaved()).not.toBe(wasSaved);

  await learner.tap('Introduction to Alcohols and Ethers');
  await learner.see('Host app');
  await learner.tap('Back to the app');
  await learner.see('Introduction to Alcohols and Ethers');
});
