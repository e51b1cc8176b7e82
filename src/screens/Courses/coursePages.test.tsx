import Programme from '@kovani/app/models/course/Programme';
import { HOST_LINK_KEY } from '@kovani/app/navigation/operations/urls';
import { back, navigate } from '@kovani/app/router/actions';
import type { RouteParams } from '@kovani/app/router/types';
import { referralBannerHelper } from '@kovani/app/services/referralBannerHelper';
import { getAppRouter } from '@kovani/app/store/slices/nav';
import { fetchLessonsWithoutPagination } from '@kovani/app/store/slices/zelra';
import { readLessons } from '@kovani/app/store/slices/zelra/lessons';
import { DOWNLOAD_STATES } from '@kovani/app/theme/tokens/codes';
import { onLeaveApp } from '@kovani/platform/device/backKey';
import { sendHostEvent } from '@kovani/platform/host';
import { nativeHelper } from '@kovani/platform/host/nativeHelper';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { phone } from '@kovani/sample/host/phoneState';
import { fixtures } from '@kovani/sample/service/fixtures';
import { LOW_LATENCY_RECORDING } from '@kovani/sample/service/records/schedule';
import { findScheduleItem } from '@kovani/sample/service/world/schedule';
import { tap, tapText } from '@kovani/sample/tap';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { createTestStore } from '@kovani/sample/testStore';
import { act, cleanup, fireEvent, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { courseRoutes } from './routes';

const LANDING = 'ZelraCourseLandingScreen';
const ENROLLED = 'ZelraSubscriptionCourseScreen';
const UNENROLLED = 'ZelraSubscriptionCourseUnenrolledScreen';
const PLANS = 'SubscriptionPricingLandingScreen';

type Preset = Parameters<typeof createTestStore>[0];

async function openApp(preset?: Preset) {
  const routes = {
    ...courseRoutes,
    LiveClass: emptyPage,
    SpecialClassDetailsLanding: emptyPage,
    TestSeriesInstructions: emptyPage,
    [PLANS]: emptyPage,
  };
  const app = await openTestApp(routes, createTestStore(preset));
  /** Counts the requests whose URL contains `part`. */
  const requestCount = (part: string) => app.service.requests.filter(({ url }) => url.includes(part)).length;
  return { ...app, requestCount };
}

async function openCourse(uid: string, preset?: Preset, params = {}) {
  const app = await openApp(preset);
  await app.open(LANDING, { uid, ...params });
  return app;
}

const tapButton = async (name: string) => {
  const [button] = await screen.findAllByRole('button', { name });
  tap(button);
  return button;
};

it('opens a course from a link, and leaves it again', async () => {
  const { open, openRoutes } = await openApp();
  const link = getAppRouter().getActionForPathAndParams(`course/a-name/${fixtures.otherRunningCourse.uid}`);
  await open(link?.routeName ?? '', link?.params);
  await tapText('Enroll now');
  await expect.poll(openRoutes).toEqual(['Main', ENROLLED]);
  expect(hostCalls).toContainEqual({ name: 'Activity.refresh', args: ['enrollment'] });
  await tapButton('More');
  await tapText('Unenroll');
  await expect.poll(openRoutes).toEqual(['Main', UNENROLLED]);
  await screen.findByText('Enroll now');
});

it('opens a class’s practice, also without an enrolment', async () => {
  await openCourse(fixtures.proposedCourse.uid);
  await tapButton('Start practice');
  await expect.poll(() => hostCalls.at(-1)?.name).toBe('Activity.openPracticeAttemptScreen');
});

it('shows downloads that started before the page was opened', async () => {
  const { uid } = fixtures.runningCourse;
  const download = { downloadedCount: 3, lessons_downloaded: 2, object: { uid } };
  vi.spyOn(nativeHelper, 'getSpecificDownloadCourse').mockImplementation(async (_, tell) => tell(download));
  await openCourse(uid);
  await screen.findByText('2 / 3 lessons');
});

it('lets a learner enrol again in a course that they left, although downloads remain', async () => {
  const { uid, name } = fixtures.otherRunningCourse;
  const download = { downloadedCount: 1, lessons_downloaded: 1, object: { uid, name } };
  vi.spyOn(nativeHelper, 'getSpecificDownloadCourse').mockImplementation(async (_, tell) => tell(download));
  await openCourse(uid);
  await screen.findByText('Enroll now');
});

it('shows the progress of the course’s downloads', async () => {
  const { uid: courseUid } = fixtures.runningCourse;
  await openCourse(courseUid);
  await screen.findByText('Resume');
  const move = (previousDownloadState: number, currentDownloadState: number) =>
    act(async () => {
      const lesson = { courseUid, lessonUid: fixtures.watchedClass.uid };
      sendHostEvent('onLessonDownloadStateChange', {
        ...lesson,
        previousDownloadState,
        currentDownloadState,
      });
    });
  const { NOT_DOWNLOADED, QUEUED, DOWNLOADING, DOWNLOADED } = DOWNLOAD_STATES;
  await move(NOT_DOWNLOADED, QUEUED);
  await move(QUEUED, DOWNLOADING);
  expect(screen.getByText('0 / 1 lesson')).toBeTruthy();
  await move(DOWNLOADING, DOWNLOADED);
  expect(screen.queryByText('Download in progress')).toBeNull();
});

it('adds a finished course to the planner on enrolment', async () => {
  const { uid, name } = fixtures.completedCourse;
  const { store, service } = await openCourse(uid);
  vi.stubGlobal('fetch', (url: string, options?: RequestInit) => service.handle(new Request(url, options)));
  await tapText('Enroll now');
  const call = {
    name: 'Activity.addOrEditCoursesInPlanner',
    args: expect.arrayContaining([uid, name, true]),
  };
  await expect.poll(() => hostCalls).toContainEqual(call);
  await act(async () => phone.current().page?.choices?.[0]?.onPress());
  await screen.findByText('Added to planner');
  expect(store.getState().user.scheduleVersion).toBe(1);
});

it('updates the save button without reloading the course, and undoes a refused save', async () => {
  const { requestCount, service, store } = await openCourse('CRS0000006');
  const isSaved = (button: Element | null | undefined) => button?.getAttribute('aria-selected');
  const save = await tapButton('Save');
  await screen.findByText('Added to your saved sessions');
  expect(isSaved(save)).toBe('true');
  service.faults.add({ path: 'remove_from_saved', response: 400, times: 1 });
  await tapButton('Save');
  await expect.poll(() => store.getState().error.api_error?.message).toBe('This failure was asked for');
  expect(isSaved(save)).toBe('true');
  await tapButton('Save');
  await screen.findByText('Removed from your saved sessions');
  expect(isSaved(save)).toBe('false');
  expect(requestCount('/items')).toBe(1);
});

const { otherRunningCourse } = fixtures;

it.each<[string, Preset, string, string[]]>([
  ['with a plan', {}, otherRunningCourse.uid, ['Enroll now']],
  [
    'with the light plan',
    { learner: 'lightEdition' },
    'CRS0000045',
    ['Enroll now', 'Live classes are not part of your plan.', 'View plans'],
  ],
  ['whose plan has ended', { learner: 'expired' }, otherRunningCourse.uid, ['Renew subscription']],
  ['who pays in parts', { learner: 'expired' }, 'CRS0000024', ['Complete Payment']],
  ['without a plan', { learner: 'new' }, otherRunningCourse.uid, ['View plans']],
  ['who is a guest', { learner: 'guest' }, otherRunningCourse.uid, ['View plans']],
])('shows a learner %s what to do next', async (_, preset, uid, texts) => {
  const { openRoutes } = await openCourse(uid, preset);
  for (const text of texts) await screen.findByText(text);
  if (texts.includes('Enroll now')) return;
  expect(screen.queryByText('Enroll now')).toBeNull();
  await tapText(texts[0] ?? '');
  expect(openRoutes()).toEqual(['Main', UNENROLLED, PLANS]);
});

it('tells a learner whose plan has ended so in a course that they are enrolled in', async () => {
  const { open, openRoutes, service } = await openApp({ learner: 'expired' });
  const { handle } = service;
  vi.spyOn(service, 'handle').mockImplementation(async (request) => {
    const response = await handle(request);
    if (!request.url.includes('/details/')) return response;
    return Response.json({ ...(await response.json()), goal: {} });
  });
  await open(LANDING, { uid: fixtures.runningCourse.uid });
  await screen.findByText(`Your plan for ${fixtures.goal.name} has ended.`);
  await tapText('Renew subscription');
  expect(openRoutes()).toEqual(['Main', ENROLLED, PLANS]);
});

it('opens the plans when a learner without one taps a class', async () => {
  const { openRoutes } = await openCourse(fixtures.runningCourse.uid, { learner: 'new' });
  fireEvent.click(await screen.findByText(/^Week 1:/));
  await tapText(fixtures.watchedClass.name);
  expect(openRoutes()).toEqual(['Main', UNENROLLED, PLANS]);
});

it('doesn’t mention live classes in a test series of the light plan', async () => {
  await openCourse('TSR0000017', { learner: 'lightEdition' });
  await screen.findByText('Enroll now');
  expect(screen.queryByText('Live classes are not part of your plan.')).toBeNull();
});

it('offers a retry when the course or its items fail to load', async () => {
  const { service, open } = await openApp();
  const { uid } = fixtures.runningCourse;
  service.faults.add({ path: '/details', response: 500, times: 1 });
  service.faults.add({ path: '/items', response: 500 });
  await open(LANDING, { uid });
  await tapText('Try Again');
  await screen.findByText('Resume');
  const retry = await screen.findByText('Try Again');
  service.faults.clear();
  fireEvent.click(retry);
  await screen.findByText(/^Week 1:/);
});

it.each([
  ['an upcoming class', fixtures.upcomingClass.uid, 'Class is not live yet', 0],
  [
    'an upcoming class, on a phone that is hours ahead,',
    fixtures.upcomingClass.uid,
    'Class is not live yet',
    300,
  ],
  ['a cancelled class', fixtures.cancelledClass.uid, 'This class was cancelled by the educator', 0],
])('shows why %s from a link does not open', async (_, lessonId, text, clockAhead) => {
  await openCourse(fixtures.runningCourse.uid, { clockAhead }, { lessonId });
  await screen.findByText(text);
});

it('opens a class from a link, and reloads the course’s progress when the learner returns', async () => {
  const lessonId = fixtures.watchedClass.uid;
  const { store, openRoutes, requestCount } = await openCourse(fixtures.runningCourse.uid, {}, { lessonId });
  await expect.poll(openRoutes).toEqual(['Main', ENROLLED, 'LiveClass']);
  const before = requestCount('paginate=false');
  await act(async () => void store.dispatch(back()));
  await expect.poll(() => requestCount('paginate=false')).toBe(before + 1);
});

const SPECIAL = 'SPL0000013';
const ENROLLED_SERIES = 'TSR0000001';
const SPECIAL_METHOD = 'Activity.gotoSpecialClassDetailScreen';
const SERIES_METHOD = 'Activity.gotoScreen';

it.each<[string, RouteParams, string | undefined, string | undefined]>([
  [
    'a special class',
    { uid: SPECIAL, isFromEducatorFreeClass: true },
    undefined,
    'SpecialClassDetailsLanding',
  ],
  ['a special class without a page in the host', { uid: SPECIAL }, SPECIAL_METHOD, ENROLLED],
  ['an enrolled test series', { uid: ENROLLED_SERIES }, undefined, undefined],
  ['an enrolled test series without a page in the host', { uid: ENROLLED_SERIES }, SERIES_METHOD, ENROLLED],
  ['one that the host passes on', { uid: ENROLLED_SERIES, slug: 'test-series' }, undefined, ENROLLED],
  ['another test series', { uid: 'TSR0000002' }, undefined, UNENROLLED],
])('opens the right page for %s', async (_, params, missing, page) => {
  const { open, openRoutes, store } = await openApp();
  if (missing) window.sampleHost.setHostMethod(missing, 'missing');
  await open(LANDING, params);
  await expect.poll(openRoutes).toEqual(['Main', ...(page ? [page] : [])]);
  expect(hostCalls.some(({ name }) => name === SERIES_METHOD)).toBe(!page);
  const { isFromEducatorFreeClass } = store.getState().nav.routes.at(-1)?.params ?? {};
  expect(isFromEducatorFreeClass).toBe(params.isFromEducatorFreeClass);
});

it("searches the current goal from the learner's own courses", async () => {
  const { open } = await openApp();
  await open('EnrolledZelraList', { title: 'My courses', type: 'continue_watching' });
  await tapButton('Search');
  expect(hostCalls.at(-1)).toEqual({
    name: 'Activity.goToSearchHomeScreen',
    args: [fixtures.goal.uid, 'My courses'],
  });
});

it('opens a course of a batch group in the host', async () => {
  const { store, open, openRoutes } = await openApp();
  const { uid } = otherRunningCourse;
  const data = new Programme({ uid, is_batch_group: true });
  store.dispatch({ type: 'zelra/LOAD_SUCCESS', params: { uid }, data });
  await open(LANDING, { uid });
  await expect.poll(openRoutes).toEqual(['Main']);
  expect(hostCalls).toContainEqual({ name: 'Activity.gotoBatchesDetailsScreen', args: [uid, true] });
});

it('closes the app when a host link leads to a page of the host', async () => {
  const { open, openRoutes, store } = await openApp();
  const leave = vi.fn();
  onLeaveApp(leave);
  await open('TestSeriesInstructions');
  const key = `${HOST_LINK_KEY}course`;
  const follow = (uid: string) =>
    act(async () => void store.dispatch(navigate({ routeName: LANDING, key, params: { uid } })));
  await follow(ENROLLED_SERIES);
  await expect.poll(openRoutes).toEqual(['Main', 'TestSeriesInstructions']);
  expect(leave).toHaveBeenCalledOnce();
  await follow(SPECIAL);
  await expect.poll(() => openRoutes().at(-1)).toBe('SpecialClassDetailsLanding');
  expect(store.getState().nav.routes.at(-1)?.key).toBe(key);
});

it('asks a learner without an invitation for a code before the first class', async () => {
  const { open, openRoutes } = await openApp({ learner: 'new' });
  window.sampleHost.setHostMethod(SPECIAL_METHOD, 'missing');
  await open(LANDING, { uid: SPECIAL });
  await tapText('Enroll now');
  const field = await screen.findByPlaceholderText('Invite code');
  fireEvent.change(field, { target: { value: 'WRONG' } });
  await tapText('Unlock');
  await screen.findByText('Please enter a valid invite code');
  fireEvent.change(field, { target: { value: fixtures.inviteCode } });
  await tapText('Unlock');
  await screen.findByText('Unlocked');
  await tapButton('Close');
  await expect.poll(openRoutes).toEqual(['Main', ENROLLED]);
});

it('opens a class from its course with the stream that the schedule names', async () => {
  const item = findScheduleItem(LOW_LATENCY_RECORDING);
  const { store, openRoutes } = await openCourse(item?.course.uid ?? '');
  fireEvent.click(await screen.findByText(/^Week 1:/));
  await tapText(item?.title ?? '');
  await expect.poll(openRoutes).toEqual(['Main', UNENROLLED, 'LiveClass']);
  const { params } = store.getState().nav.routes.at(-1) ?? {};
  expect(params).toMatchObject({ lesson: { uid: LOW_LATENCY_RECORDING, isLlHLSEnabled: true } });
});

it('accepts a review once the course has started, and lets the learner edit it', async () => {
  await openCourse(fixtures.upcomingCourse.uid);
  await tapButton('Write a Review');
  await screen.findByText('Review can only be submitted after the zelra course has started');
  cleanup();

  const { store, service, openRoutes } = await openCourse(fixtures.runningCourse.uid);
  await tapButton('Write a Review');
  await tapButton('4 stars');
  await tapText('The pace');
  await tapText('Submit');
  await expect.poll(openRoutes).toEqual(['Main', ENROLLED]);
  await tapText('Edit review');
  await expect.poll(() => store.getState().nav.routes.at(-1)?.params).toMatchObject({ currentRating: 4 });
  await tapText('Submit');
  const sent = () => service.requests.filter(({ method }) => method === 'POST');
  await expect.poll(openRoutes).toEqual(['Main', ENROLLED]);
  const [first, second] = sent();
  expect(first?.body).toMatchObject({ options: [{ name: 'The pace', value: 1 }] });
  expect(second?.body).toEqual(first?.body);

  await tapText('Edit review');
  await screen.findByText('Submit');
  service.faults.add({ response: 'lost' });
  await tapText('Submit');
  await expect.poll(() => store.getState().error.api_error?.message).toMatch(/^Check your internet/);
});

it('invites to refer friends after a class was watched to its end, once a week', async () => {
  const { store, openRoutes, open, requestCount } = await openApp();
  const { uid } = fixtures.runningCourse;
  const watch = async () => {
    // The stored schedule is from before the class was watched.
    const data = readLessons([
      { type: 'post', value: { uid: fixtures.watchedClass.uid, name: 'Unwatched' } },
    ]);
    const outdated = { type: 'zelra/FETCH_LESSONS_SUCCESS', params: { uid }, data };
    await act(async () => void store.dispatch(outdated));
    await tapText('Unwatched');
    await expect.poll(openRoutes).toEqual(['Main', ENROLLED, 'LiveClass']);
    await act(async () => void store.dispatch(back()));
    await screen.findByText(/^Week 1:/);
  };
  await open(LANDING, { uid });
  await screen.findByText(/^Week 1:/);
  await watch();
  await screen.findByText('Refer & earn');
  await tapButton('Close');
  await watch();
  await act(() => referralBannerHelper.shouldShowReferralPopUp());
  expect(requestCount('paginate=false')).toBe(3);
  expect(screen.queryByText('Refer & earn')).toBeNull();
});

it("keeps the retry of a course's schedule while another course loads", async () => {
  const { service, open, store } = await openApp();
  service.faults.add({ path: '/items', response: 400 });
  await open(LANDING, { uid: fixtures.runningCourse.uid });
  await screen.findByText('Try Again');
  service.faults.clear();
  await act(() => store.dispatch(fetchLessonsWithoutPagination(otherRunningCourse.uid)));
  expect(screen.queryByText('Try Again')).not.toBeNull();
});

it.each([
  ['enrolled', fixtures.runningCourse, ENROLLED],
  ['left', otherRunningCourse, UNENROLLED],
])('switches to the right page when the course was %s on another screen', async (_, { uid, name }, page) => {
  const { store, open, openRoutes } = await openApp();
  const data = new Programme({ uid, name, is_enrolled: page === UNENROLLED });
  store.dispatch({ type: 'zelra/LOAD_SUCCESS', params: { uid }, data });
  await open(LANDING, { uid });
  await expect.poll(openRoutes).toEqual(['Main', page]);
  await screen.findByText(page === UNENROLLED ? 'Enroll now' : 'Resume');
});

it('shows the updates of an enrolled course', async () => {
  await openCourse(fixtures.runningCourse.uid);
  await tapButton('Updates, new');
  await screen.findByText(/^The notes of this week/);
});

it('offers to try again if a course doesn’t say where its updates are', async () => {
  const { open, service } = await openApp();
  const { handle } = service;
  service.handle = async (request) => {
    const response = await handle(request);
    return Response.json(JSON.parse((await response.text()).replaceAll('"channel":', '"other":')));
  };
  await open('ZelraCourseUpdates', { uid: fixtures.runningCourse.uid });
  await screen.findByText('Try Again');
  service.handle = handle;
  await tapButton('Try Again');
  await expect.poll(() => screen.queryByText('Try Again')).toBeNull();
});

it('shows a course’s downloads at once, also on a connection that doesn’t work', async () => {
  const { service, open, openRoutes } = await openApp();
  const { uid, name } = fixtures.runningCourse;
  service.faults.add({ response: 'silent' });
  const object = { uid: 'LESSON', name: 'A downloaded class' };
  vi.spyOn(nativeHelper, 'getSpecificDownloadCourse').mockImplementation(async (_, tell) =>
    tell({ object: { uid, name } }),
  );
  vi.spyOn(nativeHelper, 'getDownloadedLessonsForCourse').mockImplementation(async (_, tell) =>
    tell([{ download_state: DOWNLOAD_STATES.DOWNLOADED, object }]),
  );
  await open(LANDING, { uid });
  await expect.poll(openRoutes).toEqual(['Main', ENROLLED]);
  await screen.findByText(object.name);
});
