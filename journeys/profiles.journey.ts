/*
 * Walks through the profile pages of educators and learners: following, dedicating a hat, opening
 * the leaderboard and laying out a very long name. The journeys check the screen together with
 * what left the app, namely the calls to the host and the requests to the service. The last one
 * changes the service's data first and then opens the app on that service.
 */
import { expect, it } from 'vitest';
import { createService, fixtures } from '../sample/service';
import { courses } from '../sample/service/world/courses';
import { learners as allLearners } from '../sample/service/world/learners';
import { auditScreen } from './audit';
import { openApp } from './openApp';

const { educator, learners } = fixtures;

it('follows an educator, visits a similar one, and returns to the unchanged first profile', async () => {
  // Takes a course with this educator as its only author, so that the course page leads to this
  // profile.
  const course = courses.find(({ authors }) => authors.length === 1 && authors[0]?.uid === educator.uid);
  const { learner } = await openApp({ url: `/course/${course?.uid}` });
  await learner.tap(educator.name);
  const tab = (name: string) => learner.page.getByRole('tab', { name });
  await tab('About').click();
  await learner.see('Similar Educators');
  await learner.tap('Follow');
  await learner.tap('Got it');
  await learner.see('Following');
  // Exactly one event may reach the host, although both Follow and the "Got it" that comes after
  // it were tapped.
  expect(await learner.hostCalls('Activity.sendFollowEvent')).toHaveLength(1);

  await learner.tap('Arjun Bhattacharya');
  await learner.see('View other courses');
  await learner.back();
  await learner.see('Similar Educators');
  // The first profile must still show the followed state after another educator's profile was
  // opened on top of it.
  await learner.see('Following');
});

it('dedicates a hat from the learner’s own profile', async () => {
  const { learner, service } = await openApp({ url: `/user/${learners.subscribed.username}` });
  await learner.tap('Achievements');
  await learner.tap('Explorer Hat');
  await learner.tap('Dedicate this to an Educator');
  await learner.tap('Farhan Qureshi');
  await learner.type('Write a dedication', 'You made mechanics my favourite chapter.');
  await learner.tap('Send');
  await learner.see('Dedicated to Farhan Qureshi');
  // Counts the requests by the end of their path, so a dedication sent twice would fail here.
  expect(service.requests.filter(({ url }) => url.endsWith('/40/dedicate/'))).toHaveLength(1);
});

it('loads more of the leaderboard when its first page is too short to scroll', async () => {
  const { learner } = await openApp();
  await learner.tap('Your profile');
  await learner.tap('See leaderboard');
  // The journey never scrolls, so rank 6 has to be loaded without any gesture.
  await learner.see('#6');
});

it('cuts no text of a page on which a name is wider than the screen', async () => {
  const service = createService();
  const [asha] = allLearners;
  if (!asha) throw new Error('There are no learners');
  const name = { first_name: 'Venkatanarasimharajuvaripeta', last_name: 'Subrahmanyam Balasubramanian' };
  // Stores a changed copy in this service's state. The learner object in the shared list stays as
  // it was, so other journeys in this file see the usual name.
  service.world.stateOf(asha).learner = { ...asha, ...name };
  const { learner } = await openApp({ url: `/user/${asha.username}` }, service);
  await learner.see(/^Venkatanarasimharajuvaripeta/);
  await learner.see('Learning streak');
  expect(await auditScreen(learner.page)).toEqual([]);
});
