/*
 * Checks the sample service from outside, mostly through the app's own client and its endpoint
 * paths, so that the two must agree on addresses, headers and records. A few tests send raw
 * requests, where headers or faults matter, or look straight into the world's data for rules that
 * hold across it. A new service is created before each test, and helpers read the shared variable
 * when called, so a test can put in a service with its own clock.
 */
import { ApiClient } from '@kovani/app/services/ApiClient';
import { pastContestsPath } from '@kovani/app/services/endpoints/contests';
import { storyLikePath, storyPath } from '@kovani/app/services/endpoints/feeds';
import { activityStatsPath, latestStreakPath } from '@kovani/app/services/endpoints/profiles';
import { testDetailsPath } from '@kovani/app/services/endpoints/tests';
import { watchHistoryPath } from '@kovani/app/services/endpoints/user';
import * as api from '@kovani/app/services/endpoints/zelra';
import { SKYRAIL_URL } from '@kovani/app/services/servers';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { readNumber, readPath, readRecord, readRecords, readText } from '@kovani/platform/read';
import { settings } from '@kovani/platform/settings';
import { beforeEach, expect, it } from 'vitest';
import { createService, fixtures, type SampleService } from '.';
import { programmes } from './world/courses';
import { goals } from './world/goals';
import { accessToken, learners as allLearners, profileToken } from './world/learners';
import { audience } from './world/people';
import { phaseOf, scheduleOf } from './world/schedule';
import { storiesOf } from './world/stories';

const {
  learners,
  goal,
  runningCourse,
  otherRunningCourse,
  liveClass,
  upcomingClass,
  openTest,
  attemptedTest,
} = fixtures;

let service: SampleService;
// Enrolments, likes and faults change the service, so a shared one would let a test depend on
// those that ran before it.
beforeEach(() => {
  service = createService();
});

/** The app's own client, signed in. */
const client = (uid = learners.subscribed.uid) =>
  new ApiClient({ fetch: (...request) => service.handle(new Request(...request)) })
    .withAccessToken(accessToken(uid))
    .withSearchJwtToken(profileToken(uid))
    .withFunctionName('test');

const read = async (path: string, uid?: string) => (await client(uid).get(path)).response;

const isEnrolled = async (courseUid: string, uid?: string) =>
  readRecord(await read(api.courseDetailsPath(courseUid), uid)).is_enrolled;

/**
 * For raw requests, which bypass the client and so have to bring the headers that it would add.
 */
const signedIn = {
  Authorization: `Bearer ${accessToken(learners.subscribed.uid)}`,
  'X-Function-Name': 'test',
  'Content-Type': 'application/json',
};
/**
 * The subscribed learner starts out not enrolled in this course. Tests rely on that to see whether
 * a request changed anything.
 */
const enrolment = api.courseEnrolmentPath(otherRunningCourse.uid);

// The rows run from address to body, and each breaks one thing while the rest stays valid. An
// unknown field is refused just like a missing one, so a misspelt name cannot go unnoticed.
it.each([
  ['an unknown address', 404, 'GET', 'v1/nowhere/', signedIn, undefined],
  ['an unknown course', 404, 'GET', api.courseDetailsPath('CRS9999999'), signedIn, undefined],
  ['a wrong method', 405, 'GET', enrolment, signedIn, undefined],
  ['a missing parameter', 400, 'GET', api.goalInfoPath(''), signedIn, undefined],
  ['nobody', 401, 'GET', api.subscriptionGoalsPath(), { 'X-Function-Name': 'test' }, undefined],
  ['no label', 400, 'GET', api.subscriptionGoalsPath(), { Authorization: signedIn.Authorization }, undefined],
  ['a missing field', 400, 'POST', enrolment, signedIn, {}],
  ['a field of the wrong kind', 400, 'POST', enrolment, signedIn, { enroll: 'yes' }],
  ['a field that nobody reads', 400, 'POST', enrolment, signedIn, { enroll: true, colour: 'red' }],
])('refuses %s', async (_, status, method, path, headers, body) => {
  const url = `${settings.apiServer}/${path}`;
  // An undefined body stays undefined, because a GET request may not have one; the empty record is
  // truthy and is sent as "{}".
  const response = await service.handle(
    new Request(url, { method, headers, body: body && JSON.stringify(body) }),
  );
  expect(response.status).toBe(status);
  // The list must match in length too, so this has to come before isEnrolled, which sends a
  // request of its own.
  expect(service.requests).toMatchObject([{ method, url, status }]);
  expect(await isEnrolled(otherRunningCourse.uid)).toBe(false);
});

it('pages through a list to its end', async () => {
  const uids: string[] = [];
  let pages = 0;
  // Follows the address that each page gives for the next one, until that is empty. The total is
  // compared on the last page, when the uids of the whole list have been gathered.
  for (let next = api.subscriptionWatchHistoryPath(); next; pages++) {
    const page = readRecord(await read(next));
    uids.push(...readRecords(page.results).map((row) => readText(readPath(row, 'data.uid'))));
    next = readText(page.next);
    if (!next) expect(page.count).toBe(uids.length);
  }
  // Makes sure that the list really spans several pages; otherwise the check for repeated uids
  // would say nothing about the borders between them.
  expect(pages).toBeGreaterThan(2);
  expect(new Set(uids).size).toBe(uids.length);
});

it.each([
  [fixtures.courseWithoutItems, 0],
  [fixtures.courseWithOneItem, 1],
  [fixtures.courseWith300Items, 300],
])('has a schedule of the right length: $name', async ({ uid }, count) => {
  expect(await read(api.allCourseItemsPath(uid))).toHaveLength(count);
});

// The second learner is read after the first has enrolled, so a state shared between them would
// show up as true.
it('keeps a learner’s changes apart from other learners', async () => {
  await client().post(enrolment, { data: { enroll: true } });
  expect(await isEnrolled(otherRunningCourse.uid)).toBe(true);
  expect(await isEnrolled(otherRunningCourse.uid, learners.expired.uid)).toBe(false);
});

// The other learner's reading comes between two readings of the same results, to catch results
// that are made anew or overwritten when somebody else asks.
it('keeps the results of past contests when another learner looks at theirs', async () => {
  const results = async (uid?: string) =>
    readRecords(readRecord(await read(pastContestsPath(goal.uid), uid)).results).map(({ rank, rating }) => [
      rank,
      rating,
    ]);
  const before = await results();
  await results(learners.expired.uid);
  expect(await results()).toEqual(before);
});

it('counts for yesterday what the histories list', async () => {
  // The app's helper returns 1 for yesterday, so the test draws the line between days where the
  // app does.
  const isYesterday = (time: unknown) => DateTimeUtils.checkSameDateStringFormat(time) === 1;
  const rowsOf = async (path: string) => readRecords(readRecord(await read(path)).results);
  const classes = (await rowsOf(api.subscriptionWatchHistoryPath())).filter(({ date }) => isYesterday(date));
  const lessons = (await rowsOf(watchHistoryPath(learners.subscribed.username))).filter((lesson) =>
    isYesterday(readPath(lesson, 'watch_info.updated_at')),
  );
  // Both histories must have something for yesterday; if one were empty, the sum would not show
  // whether it is counted.
  expect([classes.length, lessons.length]).not.toContain(0);
  const seconds = [
    ...classes.map((row) => readNumber(readPath(row, 'data.watch_time'))),
    ...lessons.map((row) => readNumber(readPath(row, 'video.duration'))),
  ].reduce((sum, each) => sum + each, 0);
  // Index 5 is the entry for yesterday. Despite the name watch_minutes, the value is compared with
  // a sum of seconds.
  expect(readPath(await read(activityStatsPath()), 'watch_minutes.week_data.5')).toBe(seconds);
});

it('lists a class for each day of the running streak', async () => {
  const daysOf = (rows: unknown) => readRecords(rows).map(({ date }) => readText(date).slice(0, 10));
  // The first daily task is set aside and the remaining days are taken as the streak. Dates are
  // cut to their first ten characters, so that they compare as days.
  const [, ...streak] = daysOf(readRecord(await read(latestStreakPath())).daily_tasks);
  const listed = daysOf(readRecord(await read(api.subscriptionWatchHistoryPath())).results);
  // One page of the history reaches back only so far, so the streak is checked for days later than
  // the last one listed. That last day is left out, and dates in this form sort correctly as text.
  const [oldest = ''] = listed.slice(-1);
  expect(streak.length).toBeGreaterThan(7);
  expect(streak.filter((day) => day > oldest && !listed.includes(day))).toEqual([]);
});

it('counts a learner’s like for everybody', async () => {
  const [{ uid } = { uid: '' }] = storiesOf(goal.uid);
  const likesFor = async (learner: string) =>
    readNumber(readRecord(await read(storyPath(uid), learner)).reactions_count);
  const before = await likesFor(learners.expired.uid);
  // One learner likes the story and another reads the count, which shows that the number is not
  // kept per learner.
  await client().post(storyLikePath(uid), { data: { is_liked: true } });
  expect(await likesFor(learners.expired.uid)).toBe(before + 1);
});

it('responds to each request of a batch separately', async () => {
  const requests = [
    { key: 'course', method: 'GET', url: `/${api.courseDetailsPath(runningCourse.uid)}` },
    { key: 'missing', method: 'GET', url: `/${api.courseDetailsPath('CRS9999999')}` },
  ];
  // The batch itself succeeds although one of its requests fails. The results come back under the
  // keys of the requests, with the body still as text.
  const { response } = await client().post(SKYRAIL_URL, { data: { requests } });
  const { course, missing } = readRecord(response);
  expect(course).toMatchObject({
    StatusCode: 200,
    ResponseBody: expect.stringContaining(runningCourse.name),
  });
  expect(missing).toMatchObject({ StatusCode: 404 });
});

it('applies the faults that it is given', async () => {
  const request = (url: string, options: RequestInit = {}) =>
    service.handle(new Request(url, { headers: signedIn, ...options }));
  const goals = `${settings.apiServer}/${api.subscriptionGoalsPath()}`;
  const addFault = (fault: object) =>
    request('http://127.0.0.1:1234/__faults', { method: 'POST', body: JSON.stringify(fault) });

  // Limited by path and number: the request to another path gets through and uses up none of the
  // two failures, so the next two requests for goals fail and the third succeeds.
  await addFault({ path: 'subscription/goals', times: 2, response: 503 });
  expect((await request(`${settings.apiServer}/${api.goalInfoPath(goal.uid)}`)).status).toBe(200);
  expect((await request(goals)).status).toBe(503);
  expect((await request(goals)).status).toBe(503);
  expect((await request(goals)).status).toBe(200);

  // Without a path the fault applies to the next request. A lost response rejects, as fetch does
  // when the network fails, instead of giving a status.
  await addFault({ times: 1, response: 'lost' });
  await expect(request(goals)).rejects.toThrow('Failed to fetch');

  await addFault({ times: 1, delay: 30 });
  const startedAt = performance.now();
  expect((await request(goals)).status).toBe(200);
  // Slightly less than the delay of 30 milliseconds, since timers and the clock need not agree
  // exactly.
  expect(performance.now() - startedAt).toBeGreaterThan(25);
  // A fault of an unknown kind is refused, so a mistyped one cannot leave a test running without
  // it.
  expect((await addFault({ response: 'sometimes' })).status).toBe(400);
});

it('serves every image that its records refer to', async () => {
  const home = JSON.stringify(await read(api.goalHomeFeedPath(goal.uid)));
  // Searches the record as text, so pictures are found at any depth. Without a match the set is
  // empty, and the next check fails instead of the loop passing with nothing to do.
  const pictures = new Set(home.match(/https?:[^"]+\.svg/g));
  expect(pictures.size).toBeGreaterThan(10);
  for (const url of pictures) {
    const picture = await service.handle(new Request(url));
    // The URL is part of the comparison so that a failure names the picture.
    expect([url, picture.status]).toEqual([url, 200]);
  }
});

it.each([0, 6, 12, 18, 23.9])('has its fixtures %s hours after midnight, and an hour later', async (hour) => {
  // Local midnight on 9 May, as months count from 0. The hour 23.9 is 23:54, so 59 minutes later
  // it is 00:53 on the next day, and the fixtures have to hold across midnight.
  const opened = new Date(2031, 4, 9).getTime() + hour * 3_600_000;
  let now = opened;
  // The service asks this function for the time, so assigning to now moves its clock while its
  // state stays. It replaces the service made before the test.
  service = createService(() => now);
  const test = (uid: string) => read(testDetailsPath(uid));
  for (const minutes of [0, 59, 61]) {
    now = opened + minutes * 60_000;
    expect(await read(api.classPath(liveClass.uid))).toMatchObject({ is_live: true, name: liveClass.name });
    expect(await read(api.classPath(upcomingClass.uid))).toMatchObject({ started_at: null });
    expect(await test(openTest.uid)).toMatchObject({ is_live: true, has_attempted: false });
    expect(await test(attemptedTest.uid)).toMatchObject({ is_live: true, has_attempted: true });
  }
});

it('starts today’s class within ten minutes of being opened, wherever it is listed', async () => {
  const startOf = async (path: string) => Date.parse(readText(readRecord(await read(path)).live_at));
  // The order of the three readings is the point. At first the class is over 20 minutes away;
  // asking for it as a live class brings its start to within 10 minutes, and the ordinary record
  // must then give the same time.
  expect(await startOf(api.classPath(upcomingClass.uid))).toBeGreaterThan(Date.now() + 1_200_000);
  const start = await startOf(api.liveClassPath(upcomingClass.uid));
  expect(start).toBeLessThan(Date.now() + 600_000);
  expect(await startOf(api.classPath(upcomingClass.uid))).toBe(start);
});

it('repeats no story’s text, no learner’s name and no title within a course', () => {
  // Stories without a message are dropped, since flatMap adds nothing for an empty list; otherwise
  // they would count as repeats of each other.
  const messages = goals.flatMap(({ uid }) => storiesOf(uid)).flatMap(({ message }) => message || []);
  const names = audience.map(({ first_name, last_name }) => `${first_name} ${last_name}`);
  // The course's uid goes in front, so the same title may occur in two courses but not twice in
  // one.
  const titles = programmes.flatMap((course) =>
    scheduleOf(course).map(({ title }) => `${course.uid} ${title}`),
  );
  for (const texts of [messages, names, titles]) expect(new Set(texts).size).toBe(texts.length);
});

it('has no learner in two live classes of a goal', () => {
  const { clock, stateOf } = service.world;
  for (const learner of allLearners) {
    const { enrolled } = stateOf(learner);
    const classes = programmes.filter(({ uid }) => enrolled.has(uid)).flatMap(scheduleOf);
    const live = classes.filter((item) => item.type === 'post' && phaseOf(item, clock) === 'live');
    const goals = live.map(({ course }) => course.goal);
    // A set of goals smaller than the list of live classes means that two of them share a goal.
    // The username tells which learner it was.
    expect(new Set(goals).size, learner.username).toBe(live.length);
  }
});

it('refuses the classes of a plan that has run out', async () => {
  const replayToken = ({ uid }: { readonly uid: string }) =>
    client(uid).get('v1/player/replay-token/CLS0001001/', {
      headers: { 'X-PLATFORM': '5', 'X-ALPHA-ID': uid },
    });
  // Both learners ask for the same class, so the differing outcome comes from the learner and not
  // from the address. The client turns the refusal into a rejection that carries the status.
  await expect(replayToken(learners.subscribed)).resolves.toHaveProperty('response.jwt');
  await expect(replayToken(learners.expired)).rejects.toMatchObject({ status: 403 });
});
