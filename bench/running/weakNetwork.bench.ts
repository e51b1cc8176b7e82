/*
 * Measures how long pages take to become useful when the service answers slowly. A row of the
 * table without a link is opened by a tap in the schedule, and one without a text counts as open
 * once its video moves. One round trip serves as the baseline, so a run of 4,200 ms against 1,000
 * ms amounts to 4.2 round trips.
 */
import { settings } from '@kovani/platform/settings';
import { it } from 'vitest';
import { openApp } from '../../journeys/openApp';
import { classLink } from '../../journeys/openReplay';
import { fixtures } from '../../sample/service';
import { printRatio } from '../compare';

const ROUND_TRIP = 1000;

const { educator, goal, liveClass, liveSpecialClass, runningCourse, tests, watchedClass } = fixtures;
/**
 * The path needs its leading slash, as nothing is put between it and the site.
 */
const linkTo = (path: string) => settings.webSite + path;

/** Each page with a text of its first useful content; a class has its moving video. */
it.each<[page: string, link: string | undefined, text?: string | RegExp]>([
  ['a live class, from the schedule (aim: 5 s)', undefined],
  ['a live class, from a link', classLink(liveClass.uid)],
  ['a recorded class, from a link', classLink(watchedClass.uid)],
  ['the feed (aim: 3 s)', linkTo('/feed'), /^Comments, \d/],
  ['the library', linkTo('/library'), 'My Lists'],
  ['the special classes', linkTo(`/special-classes/neet/${goal.uid}`), liveSpecialClass.name],
  ['a course', linkTo(`/course/${runningCourse.uid}`), /^\d+ lessons/],
  ['a test', linkTo(`/test/mock/${tests.short}`), 'test instructions'],
  ['help', linkTo('/help'), 'How can we help you?'],
  ['an educator’s courses', linkTo(`/user/${educator.username}`), 'View other courses'],
])('opens %s', async (name, url, text) => {
  const { learner, service, hostSends } = await openApp();
  const { page } = learner;
  await learner.see(liveClass.name);
  // Added once the schedule is visible, so that the app's own start isn't delayed.
  service.faults.add({ delay: ROUND_TRIP });
  const since = performance.now();
  if (url) await hostSends('onUrlChange', { url });
  else await learner.tap(liveClass.name);
  if (text) await learner.find(text).waitFor();
  else {
    // A missing video counts as time 0, so this waits both for the element to appear and for
    // playback to advance.
    await page.waitForFunction(() => (document.querySelector('video')?.currentTime ?? 0) > 0);
    await learner.seeNo(/^Connecting you to/);
  }
  const run = performance.now() - since;
  printRatio(`${name}, with round trips of 1 s`, [{ run, baseline: ROUND_TRIP }]);
});
