/*
 * Asks a doubt in a live class with a screenshot of the page as its photo, then opens the sent
 * image to measure it and upvotes a doubt.
 */
import { expect, it } from 'vitest';
import { openLiveClass } from '../openLiveClass';

it('asks a doubt with a photo, which is shrunk and uploaded', async () => {
  const { learner } = await openLiveClass();
  const { page } = learner;
  await learner.tap('Doubts Tab Button');
  await learner.tap('Got it');
  await learner.tap('Ask a doubt');
  await learner.tap('I agree');

  await learner.tap('Add an image');
  // The wait starts before the tap, as the event could otherwise fire with nobody listening.
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), learner.tap('Choose from gallery')]);
  await chooser.setFiles({ name: 'board.png', mimeType: 'image/png', buffer: await page.screenshot() });
  await learner.see('Remove image');
  await learner.type('Type your doubt here', 'Why is this phase the longest?');
  await learner.tap('Send doubt');
  await learner.see('You');

  await learner.tap('Open image');
  const image = page.getByLabel('Doubt image').locator('img');
  // naturalWidth is the width of the loaded file, not its size on screen. It is 0 until the image
  // has loaded, hence the poll.
  await expect.poll(() => image.evaluate((shown: HTMLImageElement) => shown.naturalWidth)).toBe(720);
  await learner.back();
  await learner.seeNo('Doubt image');
  await learner.tap('Upvote, 14');
  await learner.see('Upvoted, 15');
});
