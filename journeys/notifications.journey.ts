import { expect, it } from 'vitest';
import { fixtures } from '../sample/service/fixtures';
import { openApp } from './openApp';

it('opens a notification and keeps it marked as read', async () => {
  const { learner } = await openApp();
  await learner.tap('Updates');
  const notification = learner.page.getByRole('button', { name: /^Your class .* has begun/ }).first();
  // Read notifications are faded.
  const isRead = () =>
    notification.evaluate((row) =>
      [...row.querySelectorAll('*')].some((part) => getComputedStyle(part).opacity === '0.7'),
    );
  expect(await isRead()).toBe(false);
  await notification.click();
  await learner.see(fixtures.liveClass.name);
  await learner.back();
  await notification.waitFor();
  await expect.poll(isRead).toBe(true);
});

it('keeps its scroll position, and loads no pages, while another screen covers it', async () => {
  const { learner, service } = await openApp();
  const { page } = learner;
  const pagesLoaded = () => service.requests.filter(({ url }) => url.includes('page_token')).length;
  await learner.tap('Updates');
  await learner.find('Earlier').hover();
  await page.mouse.wheel(0, 500);
  const rowTop = async () => (await learner.find('Earlier').boundingBox())?.y ?? Number.NaN;
  await expect.poll(rowTop).toBeLessThan(200);
  await expect.poll(pagesLoaded).toBe(1);
  const top = await rowTop();

  await learner.tap('Settings');
  await learner.see('Classes');
  await learner.back();
  await expect.poll(async () => Math.abs((await rowTop()) - top)).toBeLessThan(3);
  expect(pagesLoaded()).toBe(1);
});

it('switches a channel off, and on again when the server refuses', async () => {
  const { learner, service } = await openApp({ dark: true });
  await learner.tap('Updates');
  await learner.tap('Settings');
  await learner.tap('Classes');
  const channel = (name: string, checked: boolean) => learner.page.getByRole('switch', { name, checked });
  await channel('SMS', true).click();
  await channel('SMS', false).waitFor();
  await expect.poll(() => service.requests.at(-1)).toMatchObject({ method: 'POST', status: 200 });
  service.faults.add({ path: 'preferences', response: 500, delay: 500 });
  await channel('WhatsApp', true).click();
  await channel('WhatsApp', false).waitFor();
  await channel('WhatsApp', true).waitFor();

  service.faults.clear();
  await learner.back();
  await learner.see('Email only');
  await learner.back();
  await learner.tap('Settings');
  await learner.tap('Classes');
  await channel('SMS', false).waitFor();
  await channel('WhatsApp', true).waitFor();
  expect(service.requests.filter(({ status }) => status === 500)).toHaveLength(1);
});
