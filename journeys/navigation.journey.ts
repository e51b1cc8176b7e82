import { settings } from '@kovani/platform/settings';
import { expect, it } from 'vitest';
import { fixtures } from '../sample/service/fixtures';
import { openApp } from './openApp';

const { goal, goalWithoutPlan, runningCourse, otherRunningCourse, topicGroup, enrolledTopic } = fixtures;

const to = (path: string) => ({ url: `${settings.webSite}/${path}` });

it('switches tabs, and the goal in the drawer', async () => {
  const { learner } = await openApp();
  await learner.tap('Updates');
  await learner.see('Refer & earn');
  await learner.back();
  await learner.seeNo('Refer & earn');

  await learner.tap('Menu');
  await learner.see('Your goals');
  await learner.back();
  await learner.seeNo('Your goals');

  await learner.tap(goal.name);
  await learner.tap(goalWithoutPlan.name);
  await learner.seeNo('Your goals');
  await learner.see(goalWithoutPlan.name);
  await learner.see('Browse');
  await learner.back();
  await learner.see('The app is closed.');
});

it('opens courses on top of each other, each only once, and closes several pages at once', async () => {
  const { learner, hostSends } = await openApp();
  const open = async ({ uid, name }: typeof runningCourse) => {
    await hostSends('onUrlChange', to(`course/${uid}`));
    await learner.see(name);
  };
  await learner.see(goal.name);
  await open(runningCourse);
  await open(otherRunningCourse);
  await learner.page.goBack();
  await learner.see(runningCourse.name);
  await open(otherRunningCourse);
  await open(runningCourse);
  await learner.tap('Back');
  await learner.see(goal.name);

  await open(runningCourse);
  await open(otherRunningCourse);
  await hostSends('onUrlChange', to('notifications'));
  await learner.see(/^Your class .* has begun/);
  await hostSends('onUrlChange', to(`goal/${goalWithoutPlan.uid}?showCross=true`));
  await learner.see('Recommended');
  await learner.tap('Close');
  await learner.see('Schedule');
});

it('opens links to homes, tabs, pages and pages in tabs, and ignores others', async () => {
  const { learner, hostSends } = await openApp();
  const problems: string[] = [];
  learner.page.on('pageerror', ({ message }) => void problems.push(message));
  await learner.see(goal.name);
  const goalPath = `goal/medical/${goal.uid}`;
  for (const [path, text] of [
    [`${goalPath}/updates`, 'Refer & earn'],
    [`${goalPath}/syllabus/${topicGroup.uid}`, enrolledTopic.name],
    ['search?query=optics', 'All courses and lessons'],
    [`navigation_reset?goalId=${goalWithoutPlan.uid}`, 'Browse'],
    // The query string can't override the course uid or the screen's callbacks.
    [`course/${runningCourse.uid}?uid=${otherRunningCourse.uid}&navigation=1&goBack=1`, runningCourse.name],
  ] as const) {
    await hostSends('onUrlChange', to(path));
    await learner.see(text);
  }
  const { host } = new URL(settings.webSite);
  for (const url of [
    `https://elsewhere.example/course/${otherRunningCourse.uid}`,
    `https://${host}@elsewhere.example/course/${otherRunningCourse.uid}`,
    `https://${host}.elsewhere.example/course/${otherRunningCourse.uid}`,
    'javascript:alert(1)',
    'https://%',
    to('VideoEmbed?videoUrl=https://elsewhere.example').url,
    to('__proto__').url,
  ]) {
    await hostSends('onUrlChange', { url });
  }
  await learner.see(runningCourse.name);
  await hostSends('onUrlChange', to('class/none?liveClassMetaData={'));
  await learner.see('This could not be opened.');
  // It leads back to the host's page from which it was opened.
  await learner.see('The app is closed.');
  expect(problems).toEqual([]);
});

it('opens the downloads while offline, and returns when online', async () => {
  const { learner } = await openApp();
  await learner.tap('Updates');
  await learner.see('Refer & earn');
  await learner.page.context().setOffline(true);
  await learner.tap('VIEW DOWNLOADS');
  await learner.see('Downloads');
  await learner.back();
  await learner.see('No Internet Connection');
  await learner.page.context().setOffline(false);
  await learner.tap('GO ONLINE');
  await learner.see('Refer & earn');
});

it('loads a page that was opened offline once the connection returns', async () => {
  const { learner } = await openApp({ url: '/feed' });
  await learner.see('My Library');
  await learner.page.evaluate(() => window.sampleHost.closeLayer());
  await learner.see('The app is closed.');
  await learner.page.context().setOffline(true);
  await learner.page.evaluate(() => window.sampleHost.openLayer({ url: '/feed' }));
  await learner.see('No Internet Connection');
  await learner.page.context().setOffline(false);
  await learner.see('My Library');
});

it('sends one event per press, in the format that the host expects', async () => {
  const { learner } = await openApp();
  await learner.tap('Syllabus');
  await learner.tap(topicGroup.name);
  await learner.see(enrolledTopic.name);
  const sent = await learner.page.evaluate(() =>
    window.sampleHost.calls.filter(({ args }) => JSON.stringify(args).includes('Topic Group Clicked')),
  );
  expect(sent).toHaveLength(1);
  expect(JSON.stringify(sent)).toContain(topicGroup.name);
});
