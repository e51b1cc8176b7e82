import Programme from '@kovani/app/models/course/Programme';
import { HOST_LINK_KEY } from '@kovani/app/navigation/operations/addresses';
import { back, navigate } from '@kovani/app/router/actions';
import type { RouteParams } from '@kovani/app/router/types';
import { referralBannerHelper } from '@kovani/app/services/referralBannerHelper';
import { getAppRouter } from '@kovani/app/store/slices/nav';
import { fetchLessonsWithoutPagination, getSpecificDownloadCourse } from '@kovani/app/store/slices/zelra';
import { readLessons } from '@kovani/app/store/slices/zelra/lessons';
import { DOWNLOAD_STATES } from '@kovani/app/theme/tokens/codes';
import { onLeaveApp } from '@kovani/platform/device/backKey';
import { sendHostEvent } from '@kovani/platform/host';
import { nativeHelper } from '@kovani/platform/host/nativeHelper';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { phone } from '@kovani/sample/host/phoneState';
import { landmarks } from '@kovani/sample/service/landmarks';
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
  const asked = (part: string) => app.service.requests.filter(({ address }) => address.includes(part)).length;
  return { ...app, asked };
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

it('leads from a link into the course, and out of it again', async () => {
  const { open, openRoutes } = await openApp();
  const link = getAppRouter().getActionForPathAndParams(`course/a-name/${landmarks.otherRunningCourse.uid}`);
  await open(link?.routeName ?? '', link?.params);
  await tapText('Enroll now');
  await expect.poll(openRoutes).toEqual(['Main', ENROLLED]);
  expect(hostCalls).toContainEqual({ name: 'Activity.refresh', args: ['enrollment'] });
  await tapButton('More');
  await tapText('Unenroll');
  await expect.poll(openRoutes).toEqual(['Main', UNENROLLED]);
  await screen.findByText('Enroll now');
});

it('opens the practice that goes with a class, also before the learner takes the course', async () => {
  await openCourse(landmarks.proposedCourse.uid);
  await tapButton('Start practice');
  await expect.poll(() => hostCalls.at(-1)?.name).toBe('Activity.openPracticeAttemptScreen');
});

it('knows of downloads that began before the page opened', async () => {
  const { uid } = landmarks.runningCourse;
  const download = { downloadedCount: 3, lessons_downloaded: 2, object: { uid } };
  vi.spyOn(nativeHelper, 'getSpecificDownloadCourse').mockImplementation(async (_, tell) => tell(download));
  await openCourse(uid);
  await screen.findByText('2 / 3 lessons');
});

it('says how far the downloads of the course are', async () => {
  const { uid: courseUid } = landmarks.runningCourse;
  await openCourse(courseUid);
  await screen.findByText('Resume');
  const move = (previousDownloadState: number, currentDownloadState: number) =>
    act(async () => {
      const lesson = { courseUid, lessonUid: landmarks.watchedClass.uid };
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

it('has a course planned at once whose classes are all over', async () => {
  const { uid, name } = landmarks.completedCourse;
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

it('marks what the learner saves without loading the course again, and undoes a refused save', async () => {
  const { asked, service, store } = await openCourse('CRS0000006');
  const isSaved = (button: Element | null | undefined) => button?.getAttribute('aria-selected');
  const save = await tapButton('Save');
  await screen.findByText('Added to your saved sessions');
  expect(isSaved(save)).toBe('true');
  service.faults.add({ path: 'remove_from_saved', answer: 400, times: 1 });
  await tapButton('Save');
  await expect.poll(() => store.getState().error.api_error?.message).toBe('This failure was asked for');
  expect(isSaved(save)).toBe('true');
  await tapButton('Save');
  await screen.findByText('Removed from your saved sessions');
  expect(isSaved(save)).toBe('false');
  expect(asked('/items')).toBe(1);
});

const { otherRunningCourse } = landmarks;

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

it('leads a learner without a plan from a class to the plans', async () => {
  const { openRoutes } = await openCourse(landmarks.runningCourse.uid, { learner: 'new' });
  fireEvent.click(await screen.findByText(/^Week 1:/));
  await tapText(landmarks.watchedClass.name);
  expect(openRoutes()).toEqual(['Main', UNENROLLED, PLANS]);
});

it('has no word on live classes in the test series of the light plan', async () => {
  await openCourse('TSR0000017', { learner: 'lightEdition' });
  await screen.findByText('Enroll now');
  expect(screen.queryByText('Live classes are not part of your plan.')).toBeNull();
});

it('tries again when the course or its items did not come', async () => {
  const { service, open } = await openApp();
  const { uid } = landmarks.runningCourse;
  service.faults.add({ path: '/details', answer: 500, times: 1 });
  service.faults.add({ path: '/items', answer: 500 });
  await open(LANDING, { uid });
  await tapText('Try Again');
  await screen.findByText('Resume');
  const retry = await screen.findByText('Try Again');
  service.faults.clear();
  fireEvent.click(retry);
  await screen.findByText(/^Week 1:/);
});

it.each([
  ['an upcoming class', landmarks.upcomingClass.uid, 'Class is not live yet'],
  ['a cancelled class', landmarks.cancelledClass.uid, 'This class was cancelled by the educator'],
])('says why %s of a link does not open', async (_, lessonId, text) => {
  await openCourse(landmarks.runningCourse.uid, {}, { lessonId });
  await screen.findByText(text);
});

it('opens the class of a link, and asks anew how the course stands when the learner comes back', async () => {
  const lessonId = landmarks.watchedClass.uid;
  const { store, openRoutes, asked } = await openCourse(landmarks.runningCourse.uid, {}, { lessonId });
  await expect.poll(openRoutes).toEqual(['Main', ENROLLED, 'LiveClass']);
  const before = asked('paginate=false');
  await act(async () => void store.dispatch(back()));
  await expect.poll(() => asked('paginate=false')).toBe(before + 1);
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
])('opens the page that suits %s', async (_, params, missing, page) => {
  const { open, openRoutes, store } = await openApp();
  if (missing) window.sampleHost.treat(missing, 'missing');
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
    args: [landmarks.goal.uid, 'My courses'],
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

it('leaves the app for a page of the host that a link in the host leads to', async () => {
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

it('asks who came without an invitation for a code before the first class', async () => {
  const { open, openRoutes } = await openApp({ learner: 'new' });
  window.sampleHost.treat(SPECIAL_METHOD, 'missing');
  await open(LANDING, { uid: SPECIAL });
  await tapText('Enroll now');
  const field = await screen.findByPlaceholderText('Invite code');
  fireEvent.change(field, { target: { value: 'WRONG' } });
  await tapText('Unlock');
  await screen.findByText('Please enter a valid invite code');
  fireEvent.change(field, { target: { value: landmarks.inviteCode } });
  await tapText('Unlock');
  await screen.findByText('Unlocked');
  await tapButton('Close');
  await expect.poll(openRoutes).toEqual(['Main', ENROLLED]);
});

it('takes a review once the course has begun, and lets the learner change it', async () => {
  await openCourse(landmarks.upcomingCourse.uid);
  await tapButton('Write a Review');
  await screen.findByText('Review can only be submitted after the zelra course has started');
  cleanup();

  const { store, service, openRoutes } = await openCourse(landmarks.runningCourse.uid);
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
  service.faults.add({ answer: 'lost' });
  await tapText('Submit');
  await expect.poll(() => store.getState().error.api_error?.message).toMatch(/^Check your internet/);
});

it('invites to refer friends after a class was watched to its end, once a week', async () => {
  const { store, openRoutes, open, asked } = await openApp();
  const { uid } = landmarks.runningCourse;
  const watch = async () => {
    // The stored schedule is from before the class was watched.
    const data = readLessons([
      { type: 'post', value: { uid: landmarks.watchedClass.uid, name: 'Unwatched' } },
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
  expect(asked('paginate=false')).toBe(3);
  expect(screen.queryByText('Refer & earn')).toBeNull();
});

it("keeps the retry of a course's schedule while another course loads", async () => {
  const { service, open, store } = await openApp();
  service.faults.add({ path: '/items', answer: 400 });
  await open(LANDING, { uid: landmarks.runningCourse.uid });
  await screen.findByText('Try Again');
  service.faults.clear();
  await act(() => store.dispatch(fetchLessonsWithoutPagination(otherRunningCourse.uid)));
  expect(screen.queryByText('Try Again')).not.toBeNull();
});

it.each([
  ['enrolled', landmarks.runningCourse, ENROLLED],
  ['left', otherRunningCourse, UNENROLLED],
])('moves on to the right page of a course that was %s elsewhere', async (_, { uid, name }, page) => {
  const { store, open, openRoutes } = await openApp();
  const data = new Programme({ uid, name, is_enrolled: page === UNENROLLED });
  store.dispatch({ type: 'zelra/LOAD_SUCCESS', params: { uid }, data });
  await open(LANDING, { uid });
  await expect.poll(openRoutes).toEqual(['Main', page]);
  await screen.findByText(page === UNENROLLED ? 'Enroll now' : 'Resume');
});

it('shows the updates of an enrolled course', async () => {
  await openCourse(landmarks.runningCourse.uid);
  await tapButton('Updates');
});

it('opens the enrolled page of a course that is known only from its downloads', async () => {
  const { store, service, open, openRoutes } = await openApp();
  const { uid, name } = landmarks.runningCourse;
  service.faults.add({ answer: 'lost' });
  store.dispatch(getSpecificDownloadCourse([{ object: { uid, name } }], uid));
  await open(LANDING, { uid });
  await expect.poll(openRoutes).toEqual(['Main', ENROLLED]);
});
