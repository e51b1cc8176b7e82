/*
 * Measures how fast the app starts, opens screens and scrolls a list on a throttled processor, and
 * how its heap grows over many screens. `openMeasured` gives the three tests a page that carries
 * the speed probe, with an empty page beside it. In the timing tests, a measurement in the app is
 * followed by plain rows drawn or scrolled on the empty page, so that both numbers of a pair come
 * from the machine in much the same state. The memory test has no plain rows and compares the app
 * with its own earlier heap.
 */
import { settings } from '@kovani/platform/settings';
import { it } from 'vitest';
import { openApp } from '../../journeys/openApp';
import { fixtures } from '../../sample/service';
import { printRatio } from '../compare';
import { heapSize } from './heapSize';
import { servePhotos } from './servePhotos';
import { slowDown } from './slowDown';
import { createSpeedProbe } from './speedProbe';

const ROUNDS = 7;
/**
 * The title that the first test prints spells out 5,000, so change both together.
 */
const PLAIN_ROWS = 5000;

/** The app, and beside it an empty page for the baselines. */
async function openMeasured() {
  const app = await openApp({ url: `/goal/-/${goal.uid}/syllabus` });
  const { page } = app.learner;
  await page.getByText(topicGroup.name).waitFor();
  await servePhotos(app.service, page);
  // An init script runs in documents loaded after this call, before their own scripts. The reload
  // below therefore starts the app with the probe already watching, and the empty page, opened
  // later in the same context, gets `window.speedProbe` too.
  await page.context().addInitScript(createSpeedProbe, topicGroup.name);
  await page.reload();
  const emptyPage = await page.context().newPage();
  await emptyPage.goto('data:text/html,<title>Nothing</title>');
  return { ...app, emptyPage };
}

const to = (path: string) => ({ url: `${settings.webSite}/${path}` });

const { goal, runningCourse, topicGroup, enrolledTopic } = fixtures;

/** The text to tap or the URL to open, and the first text that the new screen shows. */
const screens = [
  ['a subject', topicGroup.name, enrolledTopic.name],
  ['a topic', 'Photosynthesis', 'Enrolled courses'],
  ['a course', to(`course/${runningCourse.uid}`), 'Ends on'],
  ['the search', to('search'), 'kinematics'],
  ['the notifications', to('notifications'), 'has begun'],
  ['the library', to('library'), 'History'],
  ['the feed', 'Feed', 'Alcohols and Ethers in a few minutes'],
] as const;

it('starts and opens screens', async () => {
  const { learner, hostSends, emptyPage } = await openMeasured();
  const { page } = learner;
  await slowDown(page);
  await slowDown(emptyPage);
  const measured = new Map<string, { run: number; baseline: number }[]>();

  async function note(name: string, run: number) {
    // Let requests and animations finish, so that they don't count towards the next screen.
    await page.waitForTimeout(1000);
    const baseline = await emptyPage.evaluate((rows) => window.speedProbe.drawPlainRows(rows), PLAIN_ROWS);
    measured.set(name, [...(measured.get(name) ?? []), { run, baseline }]);
  }

  for (let round = 0; round < ROUNDS; round++) {
    await page.reload();
    await note('the app', await page.evaluate(() => window.speedProbe.start));
    for (const [name, way, text] of screens) {
      // Finding the element before the clock starts keeps the search out of the measured time. For
      // a URL this is false, and the host's message is sent instead.
      const target = typeof way === 'string' && (await learner.find(way).elementHandle());
      // Not awaited yet: the probe must be watching before the click, or it could miss the text
      // being added and never resolve.
      const time = page.evaluate((text) => window.speedProbe.timeUntil(text), text);
      await (target ? target.dispatchEvent('click') : hostSends('onUrlChange', way));
      await note(name, await time);
    }
  }
  for (const [name, rounds] of measured) {
    printRatio(`${name} opening on a slow phone, against drawing 5,000 plain rows`, rounds);
  }
});

it('scrolls a long list', async () => {
  const { learner, service, hostSends, emptyPage } = await openMeasured();
  const { page } = learner;
  // Taken out before `service.handle` is replaced, as the replacement would otherwise call itself.
  const { handle } = service;
  service.handle = async (request) => {
    const response = await handle(request);
    if (!request.url.includes('move/notifications')) return response;
    const { notifications } = await response.json();
    // Repeats the sample's notifications under distinct ids. With 3 of them, row 4 copies the one
    // at index 1 (4 % 3) and becomes `N4`.
    const rows = Array.from({ length: 1000 }, (_, index) => ({
      ...notifications[index % notifications.length],
      nid: `N${index}`,
    }));
    return Response.json({ notifications: rows });
  };
  await learner.see(topicGroup.name);
  await hostSends('onUrlChange', to('notifications'));
  const row = learner.find(/has begun/);
  await row.waitFor();
  await slowDown(page);
  await slowDown(emptyPage);

  const rounds: { run: number; baseline: number }[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    const run = await row.evaluate((row) => window.speedProbe.scrollListOf(row));
    const baseline = await emptyPage.evaluate((rows) => window.speedProbe.scrollPlainRows(rows), PLAIN_ROWS);
    rounds.push({ run, baseline });
  }
  printRatio('a frame while 1,000 notifications scroll on a slow phone, against plain rows', rounds);
});

/** With eight screens in each, a learner who opens one every ten seconds needs an hour for them. */
const WALKS = 45;

/** By then the code is compiled, and the app's caches are full. */
const FIRST_WALKS = 15;

it('doesn’t leak memory', async () => {
  const { learner, hostSends } = await openMeasured();
  const { page } = learner;

  async function walk(times: number) {
    for (let count = 0; count < times; count++) {
      // A walk has to begin at the syllabus, where the first entry of `screens` taps a subject.
      // Later taps rely on the screen before them, so the order of the entries matters.
      await hostSends('onUrlChange', to(`goal/-/${goal.uid}/syllabus`));
      for (const [, way, text] of screens) {
        await (typeof way === 'string' ? learner.tap(way) : hostSends('onUrlChange', way));
        await learner.find(new RegExp(text)).waitFor();
      }
    }
    return heapSize(page);
  }

  const baseline = await walk(FIRST_WALKS);
  const run = await walk(WALKS);
  printRatio("memory after an hour's screens, against that before them", [{ run, baseline }], 'MiB');
});
