/*
 * Walks through two interrupted flows and saves pictures of the screens to look at. There are no
 * expectations on the outcome: a run fails when a text or control isn't found, and the rest is
 * judged from the screenshots and the console.
 */
import { settings } from '@kovani/platform/settings';
import { it } from 'vitest';
import { fixtures } from '../sample/service/fixtures';
import { openApp } from './openApp';
import { classLink } from './openReplay';

const site = (path: string) => `${settings.webSite}/${path}`;
/**
 * A later run overwrites the picture with the same name.
 */
const shot = (l: any, n: string) => l.page.screenshot({ path: `/tmp/rv-${n}.png` });

/**
 * Unlike a plain start, this leaves question 1 answered.
 */
async function startTest(learner: any) {
  await learner.tap('test instructions');
  await learner.tap(/^Start (test|quiz)$/);
  await learner.tap('Start');
  await learner.tap('60 m');
}

it('home during test, then finish', async () => {
  const { learner, hostSends } = await openApp();
  const follow = (link: string) => hostSends('onUrlChange', { url: link });
  await learner.see('Schedule');
  await follow(site('test/mock/QUZ0101001'));
  await startTest(learner);
  // A link from the host arrives in the middle of the test, and the back press after it has to
  // lead to the test again for 'Finish' to be found.
  await follow(site(`goal/x/${fixtures.goal.uid}`));
  await learner.page.waitForTimeout(1500);
  await learner.back();
  await learner.page.waitForTimeout(500);
  await learner.tap('Finish');
  await learner.tap('Finish Test');
  await learner.page.waitForTimeout(3000);
  await shot(learner, 'fin1');
  await learner.back();
  await learner.page.waitForTimeout(1500);
  await shot(learner, 'fin2');
  await learner.back();
  await learner.page.waitForTimeout(1500);
  await shot(learner, 'fin3');
});

it('another learner during a class', async () => {
  const { learner, hostSends } = await openApp();
  const follow = (link: string) => hostSends('onUrlChange', { url: link });
  await learner.see('Schedule');
  await follow(classLink(fixtures.liveClass.uid));
  await learner.page.waitForTimeout(4000);
  // The host passes the learner as a JSON string inside the event, not as an object.
  await hostSends('onPrivateUserUpdated', { user_me: JSON.stringify({ uid: 'OTHER1', username: 'other', first_name: 'O', last_name: 'T', avatar: '' }) });
  await learner.page.waitForTimeout(3000);
  await shot(learner, 'other1');
  console.log(await learner.page.evaluate(() => document.querySelectorAll('video').length));
});
