import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { classControls } from '../classControls';
import { openApp } from '../openApp';
import { openLiveClass } from '../openLiveClass';

/** More than any page here has. */
const MAX_STOPS = 80;

const focusedName = (page: Page) =>
  page.evaluate(() => {
    const { activeElement: element } = document;
    if (!(element instanceof HTMLElement) || element === document.body) return '';
    return element.ariaLabel || element.textContent.trim() || element.getAttribute('placeholder') || '';
  });

/** Moves the focus to an element with the Tab key alone. */
async function tabTo(page: Page, name: string | RegExp) {
  const isThere = (text: string) => (typeof name === 'string' ? text === name : name.test(text));
  await expect
    .poll(
      async () => {
        for (let stop = 0; stop < MAX_STOPS; stop++) {
          if (isThere(await focusedName(page))) return true;
          await page.keyboard.press('Tab');
        }
        return false;
      },
      { timeout: 15_000 },
    )
    .toBe(true);
}

async function enter(page: Page, name: string | RegExp) {
  await tabTo(page, name);
  await page.keyboard.press('Enter');
}

it('opens a recording, pauses it and goes back a minute with Tab and Enter alone', async () => {
  const { learner } = await openApp();
  const { page } = learner;
  const { seePlaying, position } = classControls(page);
  await learner.see('Schedule');
  await enter(page, /Watch history/);
  await learner.see('Watch History');
  await enter(page, /Lesson \d+ • \d+ hr/);
  await page.setViewportSize({ width: 780, height: 360 });
  await seePlaying();

  await enter(page, 'Show controls');
  await enter(page, 'Pause');
  // The controls stay for as long as one of them has the focus.
  await page.waitForTimeout(4500);
  expect(await focusedName(page)).toBe('Play');
  const start = await position();
  await tabTo(page, 'Forward 10 seconds');
  for (let presses = 0; presses < 8; presses++) await page.keyboard.press('Enter');
  await expect.poll(position).toBeCloseTo(start + 80, -1);
  await tabTo(page, 'Back 10 seconds');
  for (let presses = 0; presses < 6; presses++) await page.keyboard.press('Enter');
  await expect.poll(position).toBeCloseTo(start + 20, -1);
  await enter(page, 'Leave class');
  await learner.see('Watch History');
});

it('asks a doubt, answers a poll and leaves a live class with Tab and Enter alone', async () => {
  const { learner, command } = await openLiveClass({ isPaused: true });
  const { page } = learner;
  await enter(page, 'Doubts Tab Button');
  await enter(page, 'Got it');
  await enter(page, 'Ask a doubt');
  // The sheet holds the focus.
  await page.keyboard.press('Tab');
  expect(await focusedName(page)).toBe('I agree');
  await page.keyboard.press('Enter');
  await tabTo(page, 'Type your doubt here');
  await page.keyboard.type('Why is this phase the longest?');
  await enter(page, 'Send doubt');
  await learner.see('You');

  command('openPoll');
  await enter(page, 'C');
  await learner.see('Nicely done!');
  await enter(page, 'Show controls');
  await enter(page, 'Leave class');
  await learner.see('Schedule');
});
