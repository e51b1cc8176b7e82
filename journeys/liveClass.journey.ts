/*
 * Opens a class by a link sent to the running app, and checks that the player's script is
 * requested then and not at the start.
 */
import { settings } from '@kovani/platform/settings';
import { expect, it } from 'vitest';
import { landmarks } from '../sample/service/landmarks';
import { openApp } from './openApp';

const { liveClass } = landmarks;
const PLAYER = /\/Main-[^/]*\.js$/;

it('opens a class from a link and leaves it, and loads the player only for that', async () => {
  const { learner, hostSends } = await openApp();
  await learner.see('Schedule');
  const loaded = await learner.page.evaluate(() =>
    performance.getEntriesByType('resource').map(({ name }) => name),
  );
  // Proves that scripts are listed at all; with an empty list the next check would pass without
  // meaning anything.
  expect(loaded.filter((address) => address.endsWith('.js'))).not.toEqual([]);
  expect(loaded.filter((address) => PLAYER.test(address))).toEqual([]);

  // Starts waiting before the link is sent, or the request could be missed.
  const player = learner.page.waitForRequest(PLAYER);
  const metadata = encodeURIComponent(JSON.stringify({ lpss: 'Search' }));
  const page = `${settings.webSite}/class/${liveClass.uid}`;
  await hostSends('onUrlChange', { url: `${page}?live_class_details=default&liveClassMetaData=${metadata}` });
  await player;
  await learner.see(liveClass.name);
  await learner.back();
  await learner.see('Schedule');
});
