/*
 * Opens doubt clips from links and checks both what the learner sees and which requests are made.
 * The first journey plays two clips in a row and counts the requests that reach the sample
 * service. The second puts a foreign server into every address of the link, answers for that
 * server itself, and compares what it was asked with what the service was asked.
 */
import { settings } from '@kovani/platform/settings';
import type { Request } from 'playwright-core';
import { expect, it } from 'vitest';
import { doubtClipLink } from '../../sample/service/classroom/doubtClips';
import { CLIPS } from '../../sample/service/classroom/lesson/clips';
import { classControls } from '../classControls';
import { openApp } from '../openApp';

const [first, second] = CLIPS;

it("plays an exercise's solutions: likes one, plays the next from memory, and returns", async () => {
  const { learner, service, hostSends } = await openApp();
  const { page } = learner;
  // The list is filtered anew at each call, so a poll on it also sees requests that arrive later.
  const sent = (part: string) => service.requests.filter(({ url }) => url.includes(part));
  const strokes = () => page.getByTestId('class-drawing').locator('path').count();
  // Controls can be hidden, so each round looks for the label and, if it isn't visible, clicks the
  // class area. That click resolves to undefined rather than true, which makes the poll look
  // again.
  async function tapControl(label: string) {
    await expect
      .poll(
        async () =>
          (await learner.find(label).isVisible()) ||
          page.getByTestId('class-area').click({ position: { x: 20, y: 300 }, force: true }),
      )
      .toBe(true);
    await learner.tap(label);
  }

  await learner.see('Schedule');
  await hostSends('onUrlChange', { url: `${settings.webSite}/${doubtClipLink('exercise')}` });
  await learner.see(first.title);
  await expect.poll(strokes, { timeout: 15_000 }).toBeGreaterThan(2);
  // The second clip's data is requested while the first is still on screen.
  await expect.poll(() => sent(`${second.uid}/data.json`)).toHaveLength(1);

  await tapControl('Like');
  await expect
    .poll(() => sent('/answer/'))
    .toMatchObject([{ status: 200, body: { object_id: `SOL-${first.uid}` } }]);

  await tapControl(second.title);
  await expect
    .poll(() => sent('doubts/watched'))
    .toMatchObject([{ status: 200, body: { catalogue_uid: `CAT-${second.uid}` } }]);
  await page.locator(`img[src*="${second.uid}.svg"]`).waitFor({ state: 'attached' });
  await expect.poll(strokes, { timeout: 15_000 }).toBeGreaterThan(2);
  // The count covers everything asked for from this clip's folder, before and after it was opened.
  // Loading the same files again to play it would raise it above two.
  expect(sent(`lesson-raw/${second.uid}/`)).toHaveLength(2);

  await learner.back();
  await learner.see('The app is closed.');
});

it('sends no learner data to a server from a link', async () => {
  const { learner, service, hostSends } = await openApp();
  const { page } = learner;
  const foreign = 'https://elsewhere.example';
  const requests: Request[] = [];
  // The route has to be in place before the link is opened. The answer names the foreign server
  // again, so an app that took its settings from there would send further requests, which are
  // recorded too.
  await page.route(`${foreign}/**`, (route) => {
    requests.push(route.request());
    return route.fulfill({ json: { API_URL: foreign, DATA_URL: foreign, MEDIA_URL: foreign } });
  });
  const lesson = {
    title: first.title,
    solutionVideoUrl: `${foreign}/clip?uid=${first.uid}`,
    doubtImageUrl: `${foreign}/question.png`,
    apiHost: foreign,
    basePath: foreign,
    domain_config: { API_URL: foreign, DATA_URL: foreign },
  };
  const query = new URLSearchParams({
    lesson: JSON.stringify(lesson),
    ds_event_data: '{"lpss":"ask_a_doubt"}',
  });

  await learner.see('Schedule');
  await hostSends('onUrlChange', { url: `${settings.webSite}/doubt-solution?${query}` });
  const { seePlaying, withControls } = classControls(page);
  await seePlaying();
  await withControls(() => learner.find(/^View (doubt|question)/i).click({ timeout: 1500 }));
  // Without at least one request, the loop below would check nothing.
  await expect.poll(() => requests.length).toBeGreaterThan(0);

  // The clip's own files still come from the sample service, although the link names another host.
  expect(service.requests.filter(({ url }) => url.includes(`lesson-raw/${first.uid}/`))).not.toEqual([]);
  for (const request of requests) {
    expect(request.url()).toBe(lesson.doubtImageUrl);
    // Only header names are joined and searched, so a forbidden name is found whatever its value
    // is.
    expect(Object.keys(await request.allHeaders()).join()).not.toMatch(/authorization|cookie|x-/i);
  }
});
