/*
 * Goes through a recording, a live class and a chat using keys for the controls, and follows the
 * name of the focused element to know where it is. The helpers from byEar move the focus and press
 * Enter, while the page's own keyboard is used where a single key matters. Each step starts from
 * the focus left by the one before, so the order of the key presses is part of the check.
 */
import { expect, it } from 'vitest';
import { byEar } from '../byEar';
import { classControls } from '../classControls';
import { openApp } from '../openApp';
import { openLiveClass } from '../openLiveClass';

it('opens a recording, pauses it and goes back a minute with Tab and Enter alone', async () => {
  const { learner } = await openApp();
  const { page } = learner;
  const { seePlaying, position } = classControls(page);
  const { enter, tabTo, focusedName, openControls } = await byEar(page);
  await learner.see('Schedule');
  await enter(/Watch history/);
  await learner.see('Watch History');
  await enter(/Lesson \d+ • \d+ hr/);
  await page.setViewportSize({ width: 780, height: 360 });
  await seePlaying();

  await openControls();
  await enter('Pause');
  // The controls stay for as long as one of them has the focus.
  await page.waitForTimeout(4500);
  expect(await focusedName()).toBe('Play');
  const start = await position();
  await tabTo('Forward 10 seconds');
  // Eight presses of 10 seconds make 80. With a precision of -1, toBeCloseTo accepts a difference
  // of less than 5 seconds, so one lost press would fail.
  for (let presses = 0; presses < 8; presses++) await page.keyboard.press('Enter');
  await expect.poll(position).toBeCloseTo(start + 80, -1);
  await tabTo('Back 10 seconds');
  // Six presses go back 60 seconds, which leaves start + 80 - 60 = start + 20.
  for (let presses = 0; presses < 6; presses++) await page.keyboard.press('Enter');
  await expect.poll(position).toBeCloseTo(start + 20, -1);
  await tabTo('Class position');
  // One arrow key on the position moves 10 seconds too, from start + 20 to start + 30.
  await page.keyboard.press('ArrowRight');
  await expect.poll(position).toBeCloseTo(start + 30, -1);
  await enter('Leave class');
  await learner.see('Watch History');
  // The focus is back on the row.
  await expect.poll(focusedName).toMatch(/Lesson \d+ • \d+ hr/);
});

it('asks a doubt, answers a poll and leaves a live class with Tab and Enter alone', async () => {
  const { learner, command } = await openLiveClass({ isPaused: true });
  const { page } = learner;
  const { enter, tabTo, focusedName, openControls } = await byEar(page);
  await enter('Doubts Tab Button');
  await enter('Got it');
  await enter('Ask a doubt');
  // The sheet holds the focus.
  await page.keyboard.press('Tab');
  // A single Tab must land on the sheet's button and not on something behind it.
  expect(await focusedName()).toBe('I agree');
  await page.keyboard.press('Enter');
  await tabTo('Type your doubt here');
  await page.keyboard.type('Why is this phase the longest?');
  await enter('Send doubt');
  await learner.see('You');

  command('openPoll');
  await enter('C');
  await learner.see('Nicely done!');
  await openControls();
  await tabTo('Class position');
  // Steps back from the live position, before 'Go live' is used to return to it.
  await page.keyboard.press('ArrowLeft');
  await tabTo(/^(Pause|Play)$/);
  await enter('Go live');
  await enter('Leave class');
  await learner.see('Schedule');
});

it('passes a busy chat with Tab, and sends a message with Enter', async () => {
  const { learner, command } = await openLiveClass({ isPaused: true });
  const { page } = learner;
  const { enter, tabTo, focusedName } = await byEar(page);
  await learner.see(/joined$/);
  // Twenty messages give the list more entries than the number of Tab presses allowed below.
  for (let count = 0; count < 20; count++) command('say', { text: `Question ${count}?`, classmate: count });
  await learner.see(/Question 19\?/);
  await tabTo('Messages');
  // The arrow keys move within the list, from the newest message to older ones: 19, then 18.
  await page.keyboard.press('ArrowUp');
  expect(await focusedName()).toContain('Question 19?');
  await page.keyboard.press('ArrowUp');
  expect(await focusedName()).toContain('Question 18?');
  let presses = 0;
  // Counts the presses from inside the list to the message field. If each of the twenty messages
  // were a stop of its own, the count could not stay below 10.
  for (; !(await focusedName()).startsWith('Type a message'); presses++) await page.keyboard.press('Tab');
  expect(presses).toBeLessThan(10);
  await page.keyboard.press('Enter');
  await enter('I agree');
  // The sheet gives the focus back.
  await expect.poll(focusedName).toBe('Type a message');
  // The first Enter on the field led to the sheet with 'I agree'. This second one opens the input
  // to type in, which is awaited so that no letters are lost.
  await page.keyboard.press('Enter');
  await page.getByPlaceholder('Type a message').waitFor();
  await page.keyboard.type('Thank you!');
  await enter('Send');
  await learner.see(/Thank you!/);
});
