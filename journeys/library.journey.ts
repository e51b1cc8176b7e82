/*
 * Walks through the library in one long journey: Continue Learning, Courses, Lists and, without a
 * network, Downloads. The steps build on each other, since the course put on a list is later found
 * through that list's shared URL, then unsaved, and at last deleted from the downloads.
 */
import { expect, it } from 'vitest';
import { openApp } from './openApp';

it('saves courses, adds one to a new list, opens the list by its URL and deletes a download offline', async () => {
  const { learner, service } = await openApp({ url: '/library' });
  const { page } = learner;
  const title = 'Introduction to Biodiversity';
  // A locator searches afresh at each use, so this one serves both the Courses and the Downloads
  // view.
  const card = page.getByRole('link').filter({ hasText: title, visible: true }).first();

  await learner.tap('Library');
  await learner.see('Continue Learning');
  await learner.tap('See all: Continue Learning');
  await learner.see('Continue watching');
  await learner.see('Current Electricity for Your Exam');
  await page.getByLabel('More options').filter({ visible: true }).first().click();
  await learner.tap('Remove');
  await learner.seeNo('Current Electricity for Your Exam');
  await learner.back();

  await learner.tap('Courses');
  await learner.see(title);
  // Counts visible matches only, as a view left behind may still be in the document.
  expect(await page.getByText(title).filter({ visible: true }).count()).toBe(1);
  await card.getByLabel('More options').click();
  await learner.tap('Add to list');
  await learner.type('Create new list', 'Before the exam');
  await learner.tap('Create list');
  await learner.see('Course added to list successfully');
  await learner.tap('Close');
  await learner.back();

  await learner.tap('Lists');
  await learner.tap('Created');
  await learner.tap('Before the exam');
  await learner.see(title);
  await learner.tap('Share');
  const url = await page.evaluate(() => {
    // The latest share call is the one for this list; its fourth argument holds the URL.
    const shared = window.sampleHost.calls.findLast(({ name }) => name === 'Activity.share');
    return String(shared?.args[3]);
  });
  await learner.back();
  await learner.see('Share');
  await learner.back();
  await learner.see('My Lists');
  // Opens the list from outside. Going back must then lead to My Lists, as it did before.
  await page.evaluate((url) => window.sampleHost.send('onUrlChange', { url }), url);
  await learner.see('Before the exam');
  await learner.see(title);
  await learner.back();
  await learner.see('My Lists');
  await learner.back();

  await learner.tap('Courses');
  const save = card.getByLabel('Save');
  await save.click();
  await expect.poll(() => save.getAttribute('aria-selected')).toBe('false');
  // The button could change by itself, so this checks that the last request that changes something
  // also succeeded.
  expect(service.requests.findLast(({ method }) => method !== 'GET')).toMatchObject({ status: 200 });
  await learner.back();

  await page.context().setOffline(true);
  await learner.see('Internet disconnected');
  await learner.tap('Downloads');
  await learner.see('Biomolecules Made Easy');
  await page.mouse.wheel(0, 800);
  await card.getByLabel('More options').click();
  await learner.tap('Delete Download');
  await learner.seeNo(title);
  // Deleting one download must leave the other in place.
  await learner.see('Biomolecules Made Easy');
});
