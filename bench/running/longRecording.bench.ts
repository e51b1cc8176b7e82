import { it } from 'vitest';
import { openApp } from '../../journeys/openApp';
import { classLink } from '../../journeys/openReplay';
import { createService, fixtures } from '../../sample/service';
import { classroomOf } from '../../sample/service/classroom/Classroom';
import { LESSON_SECONDS } from '../../sample/service/classroom/lesson/outline';
import { learners } from '../../sample/service/world/learners';
import { printRatio } from '../compare';
import { slowDown } from './slowDown';
import { traceTasks } from './traceTasks';

declare global {
  interface Window {
    deliverEvents?: () => void;
  }
}

const { uid } = fixtures.watchedClass;

/**
 * Runs in the page before it loads. The app gets the events once the screen has settled, and from memory: what the
 * browser does with so large a download isn't measured.
 */
function holdEvents() {
  const { fetch } = window;
  window.fetch = async (input, options) => {
    const response = await fetch(input, options);
    if (!response.url.endsWith('/data.json')) return response;
    const text = await response.text();
    await new Promise<void>((resolve) => {
      window.deliverEvents = resolve;
    });
    return Object.assign(response, { text: async () => text, json: async () => JSON.parse(text) });
  };
}

/** The longest task from the arrival of the recording's events until the board is drawn. */
async function open(seconds: number): Promise<number> {
  const service = createService();
  const { learner, hostSends } = await openApp({}, service, holdEvents);
  const { page } = learner;
  await learner.see('Schedule');
  const classroom = classroomOf(service.world, uid);
  classroom.setElapsed(seconds * 1000);
  classroom.end();
  // The class resumes in its last lesson, whose board needs the whole file.
  const position = seconds - LESSON_SECONDS / 2;
  for (const account of learners) {
    service.world.stateOf(account).positions.set(uid, { position, share: 0.5 });
  }
  await page.setViewportSize({ width: 780, height: 360 });
  await hostSends('onUrlChange', { url: classLink(uid) });
  await page.waitForFunction(() => window.deliverEvents, undefined, { timeout: 60_000 });
  await page.waitForTimeout(4000);
  await slowDown(page);
  const stopTracing = await traceTasks(page);
  await page.evaluate(() => window.deliverEvents?.());
  const drawing = page.getByTestId('class-drawing').locator('path').first();
  await drawing.waitFor({ state: 'attached', timeout: 240_000 });
  const longest = Math.max(...(await stopTracing()));
  await page.close();
  return longest;
}

it('opens a long recording', async () => {
  const baseline = await open(LESSON_SECONDS);
  const rounds = [];
  // A round can fall on the browser's collection of garbage.
  for (let round = 0; round < 3; round++) rounds.push({ run: await open(3 * 3600), baseline });
  const during = "while a three-hour recording's events load on a slow phone, against ten minutes'";
  printRatio(`the longest task ${during}`, rounds);
});
