/*
 * Keeps a note, a screenshot and an enrolment while a replay plays, then leaves and opens it again
 * to see what has stayed. The steps share one video, so each seek sets the position that the next
 * label or jump is compared with.
 */
import { expect, it } from 'vitest';
import { openReplay } from '../openReplay';

it('keeps a note, a screenshot and an enrolment from a replay', { timeout: 120_000 }, async () => {
  const { learner, service, open, seek, position, seePlaying, hideControls, tapControl } = await openReplay();
  const { page } = learner;
  const posted = (path: string) =>
    service.requests.filter(({ method, url }) => method === 'POST' && url.endsWith(path));
  await seePlaying();
  await learner.tap('Start taking notes');
  await learner.see('No notes yet');

  // 122 seconds is 02:02, and the note made there is labelled 02:00. In the same way, 242 seconds
  // gives 04:00 for the screenshot.
  await seek(122);
  await hideControls();
  await learner.tap('Add a note');
  await learner.type('Note', 'Sister chromatids share one centromere');
  await learner.tap('IMPORTANT');
  await learner.tap('SAVE');
  await learner.see('02:00');
  // The request is counted only after the saving message has gone.
  await page.getByText('Saving…').waitFor({ state: 'detached' });
  expect(posted('/notes/note')).toHaveLength(1);
  expect(posted('/note_item/create')).toMatchObject([{ body: { category: 10 } }]);

  await seek(242);
  await hideControls();
  await learner.tap('Capture Button');
  await learner.see('Saved in your notes');
  const capture = page.getByLabel('Captured slide').locator('img');
  await expect.poll(() => capture.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBe(960);
  await learner.see('04:00');

  await learner.tap('Sister chromatids share one centromere');
  await learner.tap('JUMP TO 02:00');
  // The video was beyond 242 seconds, so a position below 130 can only come from the jump.
  await expect.poll(position).toBeLessThan(130);

  await seek(293);
  await hideControls();
  await learner.see(/^Announcement in \ds$/);
  await learner.see('Revise with me: Biology in 30 days');
  await learner.tap('Enrol');
  await learner.see('Enrolled');
  expect(posted('/record-primary-positive-action')).toHaveLength(1);
  await learner.tap('Close');

  await tapControl('Slides');
  await learner.tap('Slide 8 of 12');
  await learner.tap('Slide 7');
  await learner.tap('Previous slide');
  await learner.see('Slide 6 of 12');
  await learner.back();
  // From slide 8 the journey goes to 7 and then to 6, and leaving the slides puts the video at
  // about 217 seconds. The margin of 4 allows for playback in the meantime.
  await expect.poll(async () => Math.abs((await position()) - 217)).toBeLessThan(4);
  await seePlaying();

  await learner.back();
  await learner.see('Schedule');
  await open();
  await seePlaying();
  // The reopened class resumes near 217 seconds and not at the start. The notes below must come
  // back as well.
  expect(await position()).toBeGreaterThan(212);
  await learner.see('Sister chromatids share one centromere');
  await learner.see('Captured slide');
});
