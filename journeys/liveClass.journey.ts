import { settings } from '@kovani/platform/settings';
import { expect, it } from 'vitest';
import { landmarks } from '../sample/service/landmarks';
import { openApp } from './openApp';

const { liveClass } = landmarks;

it('opens a class from a link and leaves it, and loads the player only for that', async () => {
  const { learner } = await openApp();
  const scripts: string[] = [];
  learner.page.on('request', (request) => void scripts.push(request.url()));
  await learner.page.reload();
  await learner.page.waitForLoadState('networkidle');
  const hasPlayer = () => scripts.some((address) => /\/Main-[^/]*\.js$/.test(address));
  expect(scripts.length).toBeGreaterThan(0);
  expect(hasPlayer()).toBe(false);

  const metadata = encodeURIComponent(JSON.stringify({ lpss: 'Search' }));
  const url = `${settings.webSite}/class/${liveClass.uid}?live_class_details=default&liveClassMetaData=${metadata}`;
  await learner.page.evaluate((url) => window.sampleHost.send('onUrlChange', { url }), url);
  await learner.see(liveClass.name);
  await learner.see("This class can't be played yet");
  expect(hasPlayer()).toBe(true);
  await learner.back();
  await learner.seeNo(liveClass.name);
});
