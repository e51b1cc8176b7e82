/*
 * Plays a quiz of 5,000 players on a slowed page and prints how smoothly and how soon it draws.
 * One learner passes through the sections in order, so each step starts from the screen that the
 * one before it left. The figures only go to stdout: the aims are printed beside them, and missing
 * one fails nothing.
 */
import { it } from 'vitest';
import type { Learner } from '../../journeys/learner';
import { quizControls } from '../../journeys/liveQuizControls';
import { frameTime } from './frameTime';
import { servePhotos } from './servePhotos';
import { slowDown } from './slowDown';

const print = (what: string, value: number, unit = ' ms') =>
  process.stdout.write(`${what}: ${Math.round(value)}${unit}\n`);

/** From the last response that a section needs until a text of it has been painted. */
const timeUntil = ({ page }: Learner, text: string) =>
  page.evaluate(async (wanted) => {
    // Forgets the responses of earlier sections, so that they can't be taken for this one's.
    performance.clearResourceTimings();
    while (!document.body.textContent?.includes(wanted)) await new Promise(requestAnimationFrame);
    const shown = performance.now();
    // A frame's callback runs before that frame is painted; the timeout lets the painting happen
    // first.
    await new Promise((resolve) => setTimeout(resolve));
    const responses = performance
      .getEntriesByType('resource')
      .filter(({ name }) => name.includes('/live-quiz/') && !name.endsWith('Status'));
    // A response that ended after the text was there can't have brought it. With ends at 900 and
    // 1,150 and the text found at 1,100, the time counts from 900.
    const ends = responses
      .map(({ startTime, duration }) => startTime + duration)
      .filter((end) => end < shown);
    return performance.now() - Math.max(...ends);
  }, text);

it('plays a quiz with many learners on a slow phone', async () => {
  const { service, run, joinByLink, skipTo } = quizControls();
  run('fill', { players: 5000 });
  const learner = await joinByLink();
  const { page } = learner;
  await page.getByRole('dialog').waitFor();
  await learner.back();
  await servePhotos(service, page);
  await slowDown(page);
  print('A frame in a lobby of 5,000, 95th percentile', await frameTime(page));

  async function change(section: string, text: string, aim: number) {
    // Not awaited yet: the page must already be watching when the quiz moves on.
    const time = timeUntil(learner, text);
    await skipTo(section, learner);
    print(`${section} shown after its response (aim: ${aim} ms)`, await time);
  }
  await change('QUESTION', 'Q1 of 2', 200);
  await change('ANSWER', 'you missed this one', 200);
  await change('LEADERBOARD', 'Total XP', 200);
  await change('QUESTION', 'Q2 of 2', 200);

  await page.waitForTimeout(1000);
  const texts = await page.evaluate(async () => {
    // A set counts a node once however often it changes. When children are added or removed, the
    // target is their parent.
    const nodes = new Set<Node>();
    new MutationObserver((changes) => {
      for (const { target } of changes) nodes.add(target);
    }).observe(document.body, { subtree: true, childList: true, characterData: true });
    await new Promise((resolve) => setTimeout(resolve, 3000));
    return nodes.size;
  });
  print('Texts that three ticks of a question change', texts, '');

  await change('SUMMARY', 'Learners', 300);
  // Started before the wheel turns, so that its five seconds cover the scrolling.
  const frames = frameTime(page);
  await learner.find('Learners').hover();
  for (let step = 0; step < 20; step++) await page.mouse.wheel(0, 200);
  print('A frame while a leaderboard of 1,000 scrolls, 95th percentile', await frames);
});
