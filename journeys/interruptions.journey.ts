/*
 * Opens an activity in the app, puts other pages, links and failing links over it, and checks that
 * the very same element is still there afterwards. The table gives a URL, the steps that get the
 * activity running and a locator for a view in it; one test body runs for each entry. The element
 * is held by a handle taken once at the start, so a view that was closed and built again fails,
 * even if it looks the same.
 */
import { settings } from '@kovani/platform/settings';
import type { Locator } from 'playwright-core';
import { expect, it } from 'vitest';
import { doubtClipLink } from '../sample/service/classroom/doubtClips';
import { fixtures } from '../sample/service/fixtures';
import type { Learner } from './learner';
import { openApp } from './openApp';
import { classLink } from './openReplay';

const site = (path: string) => `${settings.webSite}/${path}`;

interface Activity {
  readonly name: string;
  readonly url: string;
  /** What the learner does until the activity runs. */
  enter?(learner: Learner): PromiseLike<void>;
  /** A view that belongs to it. */
  find(learner: Learner): Locator;
}

const video = ({ page }: Learner) => page.locator('video').filter({ visible: true }).first();

/** The browser pauses a live video by itself while it is hidden, so its sound decides. */
const isHeard = ({ page }: Learner) =>
  page.evaluate(() =>
    [...document.querySelectorAll('video')].some(({ paused, srcObject }) =>
      srcObject instanceof MediaStream ? srcObject.getAudioTracks().some(({ enabled }) => enabled) : !paused,
    ),
  );

const waitForSound = (learner: Learner) =>
  expect.poll(() => isHeard(learner), { timeout: 20_000 }).toBe(true);

/**
 * Ends by choosing the answer "60 m", the text by which the entry for a test then finds its view.
 */
async function startTest(learner: Learner) {
  await learner.tap('test instructions');
  await learner.tap(/^Start (test|quiz)$/);
  await learner.tap('Start');
  await learner.tap('60 m');
}

const activities: readonly Activity[] = [
  { name: 'a live class', url: classLink(fixtures.liveClass.uid), enter: waitForSound, find: video },
  { name: 'a recorded class', url: classLink(fixtures.watchedClass.uid), enter: waitForSound, find: video },
  {
    name: 'a test',
    url: site('test/mock/QUZ0101001'),
    enter: startTest,
    find: (learner) => learner.find('60 m'),
  },
  {
    name: 'a quiz',
    url: site('quiz-attempt/QUZ0101001'),
    enter: (learner) => learner.tap('Start quiz'),
    find: (learner) => learner.find('Skip for now'),
  },
  {
    name: 'a test on paper',
    url: site(`test/${fixtures.openTestOnPaper.uid}?meta=1`),
    find: (learner) => learner.find('Question 1'),
  },
  { name: 'a doubt’s solution', url: site(doubtClipLink('exercise')), enter: waitForSound, find: video },
  {
    name: 'a talk with a mentor',
    url: site(
      `live-mentoring?lm_event_data={}&session=${encodeURIComponent('{"uid":"MENTOR1","contentType":40}')}`,
    ),
    find: (learner) => learner.find('Mute'),
  },
  {
    name: 'a live quiz',
    url: site(`live-quiz/goal/${fixtures.goal.uid}/ABC123`),
    enter: (learner) => learner.tap('English'),
    find: (learner) => learner.find(/Get ready|Starts in|joined/i),
  },
];

it.each(activities)('leaves $name as it is, whatever opens over it', async ({ url, enter, find }) => {
  const { learner, service, hostSends } = await openApp();
  // Links go to the running app as a host event, so the page isn't loaded anew and the handle
  // stays valid.
  const follow = (link: string) => hostSends('onUrlChange', { url: link });
  const coverByPage = async () => {
    await follow(site('notifications'));
    await learner.see(/^Your class .* has begun/);
    // With no video on the page nothing is heard, so this passes at once for a test or a quiz.
    await expect.poll(() => isHeard(learner)).toBe(false);
  };
  await learner.see('Schedule');
  await follow(url);
  await enter?.(learner);
  await find(learner).waitFor();
  // Taken only after the view has appeared. A locator would search again at each use and accept a
  // replacement.
  const view = await find(learner).elementHandle();
  /** Not a new one in its place. */
  const seeSameView = () => expect.poll(() => view?.isVisible(), { timeout: 10_000 }).toBe(true);

  // The phone's back key and the Back button on the page must both uncover the activity.
  for (const leave of [() => learner.back(), () => learner.tap('Back')]) {
    await coverByPage();
    await leave();
    await seeSameView();
  }

  // Another quiz has the same "Skip for now" as the quiz in the table. The handle still tells them
  // apart, as it points to an element of the first one.
  await follow(site('quiz-attempt/QUZ0101002'));
  await learner.tap('Start quiz');
  await learner.see('Skip for now');
  expect(await isHeard(learner)).toBe(false);
  await learner.back();
  await seeSameView();

  // The metadata is cut-off JSON, so the link can't be opened. The activity must be in view
  // without going back first.
  await follow(site('class/CLS0001002?liveClassMetaData={'));
  await learner.see('This could not be opened.');
  await seeSameView();
  service.faults.add({ path: 'CLS0001002', response: 500 });
  await follow(classLink('CLS0001002'));
  await learner.see(/couldn.t be reached|went wrong|try again/i);
  await seeSameView();

  // This time the activity's own link uncovers it, and must lead back to the open view instead of
  // building a second one.
  await coverByPage();
  await follow(url);
  await seeSameView();
});
