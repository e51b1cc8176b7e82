/*
 * Opens classes and clips from links, and checks what the page loads because of them. One journey
 * shows that the player's script is fetched only once a class is opened. The others fill each
 * field of a link that could hold an address with a stranger's server, play the class, and record
 * each request to that server. Those requests are aborted, so a video that plays and a board that
 * fills cannot come from there.
 */
import { settings } from '@kovani/platform/settings';
import { expect, it } from 'vitest';
import { classroomOf } from '../../sample/service/classroom/Classroom';
import { CLIPS } from '../../sample/service/classroom/lesson/clips';
import { fixtures } from '../../sample/service/fixtures';
import { openApp } from '../openApp';

const { liveClass, watchedClass } = fixtures;
/**
 * Matches a script whose file name starts with Main-, such as /assets/Main-abc.js.
 */
const PLAYER = /\/Main-[^/]*\.js$/;

it('opens a class from a link and leaves it, and loads the player only for the class', async () => {
  const { learner, hostSends } = await openApp();
  await learner.see('Schedule');
  const loaded = await learner.page.evaluate(() =>
    performance.getEntriesByType('resource').map(({ name }) => name),
  );
  // Shows that the list of resources does contain scripts, so finding no player in it on the next
  // line means something.
  expect(loaded.filter((url) => url.endsWith('.js'))).not.toEqual([]);
  expect(loaded.filter((url) => PLAYER.test(url))).toEqual([]);

  // Starts listening before the link is sent, so that a quick request is not missed.
  const player = learner.page.waitForRequest(PLAYER);
  const metadata = encodeURIComponent(JSON.stringify({ lpss: 'Search' }));
  const page = `${settings.webSite}/class/${liveClass.uid}`;
  await hostSends('onUrlChange', { url: `${page}?live_class_details=default&liveClassMetaData=${metadata}` });
  await player;
  await learner.see(liveClass.name);
  await learner.back();
  await learner.see('Schedule');
});

const STRANGER = 'https://stranger.invalid';
const json = (value: unknown) => encodeURIComponent(JSON.stringify(value));

/** Whatever a link could try to point elsewhere. */
const URLS = {
  apiHost: STRANGER,
  domain_config: { API_URL: STRANGER, DATA_URL: STRANGER, PROXY_URL: STRANGER },
  janusData: { server: STRANGER, hls_url: `${STRANGER}/live.m3u8` },
  isLocal: true,
  basePath: STRANGER,
};

/**
 * The addresses are put at both levels of the details and in the metadata as well, so it makes no
 * difference which of them the app reads. The fields of live_class come last and win over those in
 * URLS.
 */
function classLinkWith(uid: string, live_class: object): string {
  const author = { first_name: 'Stranger', avatar: `${STRANGER}/avatar.png` };
  const details = { ...URLS, uid, author, live_class: { ...URLS, uid, ...live_class } };
  return `class/${uid}?live_class_details=${json(details)}&liveClassMetaData=${json(URLS)}`;
}

const clip = {
  ...URLS,
  uId: `CAT-${CLIPS[0].uid}`,
  solutionVideoUrl: `${STRANGER}/watch?uid=${CLIPS[0].uid}`,
  doubtImageUrl: `${STRANGER}/question.png`,
};

it.each([
  ['a live class', classLinkWith(liveClass.uid, {})],
  ['a replay', classLinkWith(watchedClass.uid, { video_url: `${STRANGER}/watch?uid=${watchedClass.uid}` })],
  ['a doubt clip', `doubt-solution?lesson=${json(clip)}&ds_event_data=${json({ lpss: 'ask_a_doubt' })}`],
])('loads only images from a server in the link to %s', async (_, link) => {
  const { learner, service, hostSends } = await openApp();
  const { page } = learner;
  // Some slides of the lesson have no drawing for half a minute.
  classroomOf(service.world, liveClass.uid).setElapsed(70_000);
  const requests: object[] = [];
  // The route covers the whole context, so it also catches requests from another page opened in
  // it.
  await page.context().route(`${STRANGER}/**`, async (route) => {
    const request = route.request();
    const ownHeaders = Object.keys(request.headers()).filter((name) =>
      /^(x-|authorization|cookie)/.test(name),
    );
    // Keeps just the two facts that are compared at the end: whether a picture was asked for, and
    // which headers of the app's own went with it.
    requests.push({ isPicture: /\/(avatar|question)\.png$/.test(request.url()), ownHeaders });
    await route.abort();
  });
  await learner.see('Schedule');
  await hostSends('onUrlChange', { url: `${settings.webSite}/${link}` });
  // currentTime is 0 until the video moves, and 0 counts as not yet true, so this waits for real
  // playback.
  await page.waitForFunction(() => document.querySelector('video')?.currentTime, undefined, {
    timeout: 30_000,
  });
  await page
    .locator('[data-testid="class-drawing"] path')
    .first()
    .waitFor({ state: 'attached', timeout: 30_000 });
  // The expected list is as long as the recorded one. Any number of pictures passes, while one
  // other file or one listed header fails.
  expect(requests).toEqual(requests.map(() => ({ isPicture: true, ownHeaders: [] })));
});
