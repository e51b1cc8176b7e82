/*
 * Times how soon a profile's header and first tab appear after a tap on an educator's name, on a
 * slowed page. One tap gives both times, and they share a baseline drawn right after it. Each
 * round ends by going back, since the next name is tapped in the same leaderboard.
 */
import { it } from 'vitest';
import { openApp } from '../../journeys/openApp';
import { fixtures } from '../../sample/service';
import { printRatio } from '../compare';
import { startMeasuring } from './measure';

it('opens educators’ profiles from their leaderboard', async () => {
  const { learner } = await openApp({ url: `/user/${fixtures.educator.username}` });
  const { page } = learner;
  await learner.tap('Master');
  await learner.see('Farhan Qureshi');
  await startMeasuring(page);

  const headers = [];
  const tabs = [];
  for (const name of ['Farhan Qureshi', 'Sneha Kulkarni']) {
    const [header = 0, tab = 0] = await learner.find(name).evaluate(async (element: HTMLElement) => {
      // Gives one more than the number of occurrences. Only a change matters, as the page may
      // already hold these words before the tap.
      const count = (text: string) => (document.body.textContent ?? '').split(text).length;
      const marks = ['Followers', 'View other courses'].map((text) => ({ text, before: count(text) }));
      const since = performance.now();
      element.click();
      const times = [];
      for (const { text, before } of marks) {
        // The marks are awaited in turn, so the tab's time is never below the header's, even if
        // the tab came first.
        while (count(text) === before) await new Promise(requestAnimationFrame);
        times.push(performance.now() - since);
      }
      return times;
    });
    await page.waitForTimeout(600);
    const baseline = await page.evaluate(() => window.speedProbe.drawPlainRows(200));
    headers.push({ run: header, baseline });
    tabs.push({ run: tab, baseline });
    await learner.back();
    await page.waitForTimeout(600);
  }
  printRatio('a profile’s header on a slow phone (aim: 500 ms), against 200 plain rows', headers);
  printRatio('its first tab, against 200 plain rows', tabs);
});
