/*
 * Takes a test on paper from the questions to handing in a PDF or photos, and on to the results.
 * Faults break the upload and the submission at different steps, and the journeys then compare the
 * files held by the service with those that were chosen. The helpers read the service's sessions
 * directly, so a success message alone is not enough to pass. The last journey counts renders
 * instead, to keep the question list cheap while its clock runs.
 */
import { settings } from '@kovani/platform/settings';
import { expect, it } from 'vitest';
import { fixtures } from '../sample/service';
import { uploadedFile } from '../sample/service/classroom/uploads';
import { learners } from '../sample/service/world/learners';
import { handInOf } from '../sample/service/world/paperTests';
import { countRenders, rendersDuring } from './countRenders';
import type { Learner } from './learner';
import { openApp } from './openApp';

const test = fixtures.openTestOnPaper.uid;

const PDF = Buffer.from(
  '%PDF-1.1\n1 0 obj<</Type/Catalog/Pages 2 0 R>>endobj\n2 0 obj<</Type/Pages/Kids[3 0 R]/Count 1>>endobj\n' +
    '3 0 obj<</Type/Page/Parent 2 0 R/MediaBox[0 0 595 842]>>endobj\ntrailer<</Root 1 0 R>>\n%%EOF\n',
);

/**
 * Ends the answering and confirms it. The remaining time may read 19 or 20 minutes, because the
 * clock can tick before the text is found.
 */
async function finish(learner: Learner) {
  await learner.tap('Finish');
  await learner.tap('Yes');
  await learner.see(/^(19|20)m.*remaining/);
}

type Service = Awaited<ReturnType<typeof openApp>>['service'];

/**
 * Looks only at the first learner of the list and only at sessions of the paper test. The result
 * is an array, so a test that was wrongly started twice shows up as two sessions.
 */
const sessionsOf = ({ world }: Service) =>
  learners
    .slice(0, 1)
    .flatMap((learner) => [...world.stateOf(learner).sessions.values()])
    .filter(({ quiz_uid }) => quiz_uid === test);

/** The files that the service holds as the learner's answers, in order. */
function handedIn(service: Service) {
  // A URL without a stored file yields an empty buffer, so a lost upload fails the comparison
  // instead of throwing here.
  const urls = sessionsOf(service).flatMap((session) => handInOf(session).urls);
  return urls.map((url) => Buffer.from(uploadedFile(service.world, url) ?? new ArrayBuffer(0)));
}

it('takes a test on paper, submits a PDF after a failed upload, and shows the results', async () => {
  const { learner, service } = await openApp({ url: `/test/${test}?meta=1` });
  await learner.see('Question 1');
  // The section takes two attempts, so the third tap is the one that must be refused with the
  // message below.
  for (let count = 0; count < 3; count += 1) await learner.tap('Mark as attempted');
  await learner.see('You have already attempted 2 of 2 in this section');
  await learner.tap('Bookmark');
  await learner.page.getByRole('button', { name: /answers$/ }).click();
  await learner.see('2/2');
  await learner.tap('Go to question 6');
  // Waits until the question has scrolled up to less than 780 pixels from the top. While it has no
  // box, the value is undefined, the matcher fails and the poll goes on.
  await expect.poll(async () => (await learner.find('Question 6').boundingBox())?.y).toBeLessThan(780);
  await finish(learner);

  // An empty file has to be refused with its own message, after which another file can still be
  // chosen.
  await learner.choose('Upload a PDF', 'empty.pdf', 'application/pdf', Buffer.alloc(0));
  await learner.see(/^This PDF is empty/);
  service.faults.add({ path: 'uploads/', response: 403, times: 1 });
  // The file name holds spaces, a comma and an ampersand, so it also tests names that need
  // escaping.
  await learner.choose('Upload a PDF', 'Answers, part 1 & 2.pdf', 'application/pdf', PDF);
  await learner.tap('Retry Upload PDF');
  await learner.see('Upload finished');
  service.faults.add({ path: 'upload_answers', response: 'cut', times: 1 });
  await learner.tap('Submit Uploaded PDF');
  await learner.see('Successfully uploaded');
  await learner.seeNo('Successfully uploaded');
  // Exactly one file with the same bytes may be held, despite the failed upload and the disturbed
  // submission.
  expect(handedIn(service)).toEqual([PDF]);
  const calls = await learner.page.evaluate(() => window.sampleHost.calls.map(({ name }) => name));
  expect(calls).toContain('Activity.updateTestDetailsScreen');

  await learner.page.evaluate(
    (url) => window.sampleHost.openLayer({ url }),
    `/subjective-test/${test}/result`,
  );
  await learner.see('5/21');
  await learner.see('Evaluator’s Advice');
  await learner.see('Marks missed');
  await learner.see('See leaderboard');
  await learner.tap('Model solution');
  await learner.page.getByRole('button', { name: 'Solution', exact: true }).first().click();
  await learner.see(/^The induced current opposes/);
  await learner.tap('My answers');
  await learner.see('Download');
}, 90_000);

it('submits three photos in order, and keeps them after a link, a failure, the back key and a restart', async () => {
  const { learner, service, hostSends } = await openApp({ url: `/test/${test}?meta=1` });
  await finish(learner);
  await learner.tap('Take photos');
  await learner.see('You have no uploaded answers');
  // The photos differ in width only, so the widths identify them at the end and reveal their
  // order.
  const widths = [120, 240, 360];
  for (const [index, width] of widths.entries()) {
    const photo = await learner.page.screenshot({ clip: { x: 0, y: 0, width, height: 500 } });
    await learner.choose('Take a photo', 'page.png', 'image/png', photo);
    await learner.see(`Page ${index + 1}`);
  }
  // Unlike a locator, an element handle stays bound to this very DOM node. If the page were built
  // anew after the links, the old node would never become visible again.
  const photo = await learner.find('Page 3').elementHandle();
  await hostSends('onUrlChange', { url: `${settings.webSite}/notifications` });
  await learner.seeNo('Page 3');
  await hostSends('onUrlChange', { url: `${settings.webSite}/test/${test}?meta=1` });
  await expect.poll(() => photo?.isVisible()).toBe(true);
  // Coming back through the test's link must continue the session and not start a second one.
  expect(sessionsOf(service)).toHaveLength(1);

  service.faults.add({ path: 'uploads/', response: 'silent', times: 1 });
  await learner.tap('Submit');
  await learner.tap('Hand in');
  // An empty list means that the upload has met the fault. Only then is the back key pressed, so
  // the learner leaves while the photos are being sent.
  await expect.poll(() => service.faults.list()).toEqual([]);
  await learner.back();
  await learner.see('Upload a PDF');
  const [session] = sessionsOf(service);
  // Opens the upload page in a new layer by the session's UID; the photos must be found again
  // there.
  await learner.page.evaluate(
    (url) => window.sampleHost.openLayer({ url }),
    `/subjective-test/upload/${session?.uid}`,
  );
  await learner.tap('Take photos');
  await learner.see('Page 3');
  service.faults.add({ path: 'uploads/2-', response: 'lost' });
  await learner.tap('Submit');
  await learner.tap('Hand in');
  await learner.see('Something went wrong');
  // The failures move on step by step, from an upload to the s3_url request and then to
  // upload_answers. Each has its own text on the screen, which shows which step failed.
  service.faults.add({ path: 's3_url', response: 400, times: 1 });
  await learner.tap('Submit');
  await learner.see('This failure was asked for');
  service.faults.add({ path: 'upload_answers', response: 400, times: 1, message: 'Not accepted' });
  await learner.tap('Submit');
  await learner.see('Not accepted');
  await learner.back();
  await learner.tap('Take photos');
  await learner.see('Page 3');
  await learner.tap('Submit');
  await learner.tap('Hand in');
  await learner.see('Successfully uploaded');
  // A JPEG's frame header holds its width.
  const widthOf = (jpeg: Buffer) => jpeg.readUInt16BE(jpeg.indexOf(Buffer.from([0xff, 0xc0])) + 7);
  // In the frame header, the marker takes 2 bytes, the length 2, the precision 1 and the height 2,
  // so the width starts at offset 7. The PNG files arrive as JPEG, and 120, 240, 360 proves both
  // their order and that they kept their width.
  expect(handedIn(service).map(widthOf)).toEqual(widths);
}, 60_000);

it('re-renders one card when it is marked, and none when the clock ticks', async () => {
  const { learner } = await openApp();
  // Counting is set up before the test's page opens in its layer.
  await countRenders(learner.page);
  await learner.page.evaluate((url) => window.sampleHost.openLayer({ url }), `/test/${test}?meta=1`);
  await learner.see('Question 6');
  await learner.see('Question 1');
  const clock = learner.find(/^\dh : /);
  // The measured span holds one marking and at least one change of the clock. A single render of a
  // card in total therefore means that the tick re-rendered none.
  const renders = await rendersDuring(learner.page, async () => {
    await learner.tap('Mark as attempted');
    await learner.see('Attempted');
    const time = await clock.textContent();
    await expect.poll(() => clock.textContent(), { timeout: 10_000 }).not.toBe(time);
  });
  expect(renders.SubjectiveQuestionCard).toBe(1);
});
