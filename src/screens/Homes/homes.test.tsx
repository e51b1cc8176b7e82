/*
 * Tests the home tabs and the special class screens, mostly by opening a route in a test app with
 * a sample learner and then tapping as the learner would. The sample service answers the requests
 * and records them, and faults added to it delay or fail chosen ones. Checks look at the screen,
 * the open routes, the store, the recorded requests and the calls to the host. A few tests call
 * the row, block and label helpers directly.
 */
import ClassItem from '@kovani/app/models/course/ClassItem';
import ProgrammeItem from '@kovani/app/models/course/ProgrammeItem';
import { readHomeBlock } from '@kovani/app/models/feed/homeBlocks';
import { back } from '@kovani/app/router/actions';
import { selectPostSpecialClassData } from '@kovani/app/store/slices/priceHike';
import { fetchTalkStatus, updateSchedulePage } from '@kovani/app/store/slices/user';
import { zelraLiveClasses } from '@kovani/app/store/slices/zelra';
import { quietly } from '@kovani/app/store/storeHelpers';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { fixtures } from '@kovani/sample/service';
import { learners } from '@kovani/sample/service/world/learners';
import { findScheduleItem } from '@kovani/sample/service/world/schedule';
import { tap, tapButton, tapText } from '@kovani/sample/tap';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { createTestStore } from '@kovani/sample/testStore';
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { describe, expect, it, vi } from 'vitest';
import { homeRoutes } from './routes';
import { headingOf, scheduleRows } from './scheduleRows';
import { getClassState } from './special/getClassState';

const { bookableClass, goal, goalWithoutPlan, liveClass, liveSpecialClass, runningCourse } = fixtures;

/**
 * The landing pages for courses and plans are empty here, as the tests check just that they were
 * opened.
 */
const openApp = (learner: keyof typeof fixtures.learners = 'subscribed') =>
  openTestApp(
    { ...homeRoutes, ZelraCourseLandingScreen: emptyPage, SubscriptionPricingLandingScreen: emptyPage },
    createTestStore({ learner }),
  );

it("groups the goal's classes by day, once each, as of now", () => {
  // Months count from zero, so this is 10 March, ten minutes past midnight in local time.
  vi.useFakeTimers({ now: new Date(2026, 2, 10, 0, 10) });
  // Takes its time from the faked clock, so it must come after useFakeTimers.
  const dataKey = `classes__${Date.now()}__0`;
  // Each class starts at 23:30 on the given day of March. The extra fields are spread last, so
  // they can replace the goal or mark the class as live.
  const at = (uid: string, day: number, more = {}) => {
    const live_at = new Date(2026, 2, day, 23, 30).toISOString();
    const record = { uid, live_at, dataKey, goal: { uid: 'G' }, ...more };
    return { uid, item: new ProgrammeItem(record), properties: new ClassItem(record).properties };
  };
  // Covers a class that began yesterday and is still live, one of another goal, two on one day, a
  // duplicate, and one tomorrow.
  const classes = [
    at('overnight', 9, { is_live: true }),
    at('elsewhere', 10, { goal: { uid: 'H' } }),
    at('a', 10),
    at('b', 10),
    at('b', 10),
    at('c', 11),
  ];
  const headings = () => scheduleRows(classes, 'G').map((row) => [row.uid, headingOf(row)]);
  // The class of goal H and the second 'b' are gone. The remaining 'b' has no heading because 'a'
  // before it is under 'Today' as well.
  expect(headings()).toEqual([
    ['overnight', 'Live now'],
    ['a', 'Today'],
    ['b', undefined],
    ['c', 'Tomorrow'],
  ]);
  // One minute after 'a' and 'b' have started. Neither record says is_live, so the change to 'Live
  // now' has to come from the clock.
  vi.setSystemTime(new Date(2026, 2, 10, 23, 31));
  expect(headings().slice(1)).toEqual([
    ['a', 'Live now'],
    ['b', undefined],
    ['c', 'Tomorrow'],
  ]);
});

// The columns are the title, the status of the first reply, and the number of requests expected.
// An undefined status delays the reply without failing it.
it.each([
  ['waits for the classes that the launch has requested', undefined, 1],
  ['asks for the classes itself if the launch’s request fails', 400, 2],
])('%s', async (_, response, count) => {
  const { open, service, store } = await openApp();
  // The delay keeps the launch's request in flight while the screen mounts. The fault applies
  // once, so a second request succeeds.
  service.faults.add({ path: 'enrolled_classes', delay: 300, response, times: 1 });
  // Stands for the launch: sent before the screen opens, and not awaited.
  store.dispatch(quietly(zelraLiveClasses.load()));
  await open('ZelraDrawer');
  await screen.findByText(liveClass.name);
  // One request means that the screen relied on the launch's. Two means that it sent its own after
  // the 400.
  expect(service.requests.filter(({ url }) => url.includes('enrolled_classes'))).toHaveLength(count);
});

it('reloads the schedule after a failure and when it has changed', async () => {
  const { open, service, store } = await openApp();
  service.faults.add({ path: 'enrolled_classes', response: 400, times: 1 });
  await open('ZelraDrawer');
  await tapButton('Try Again');
  await screen.findByText(liveClass.name);

  // Changes the service alone, so the screen must fetch again to find out.
  for (const learner of learners) service.world.stateOf(learner).enrolled.clear();
  // With void the callback returns nothing, so act runs synchronously.
  act(() => void store.dispatch(updateSchedulePage()));
  await screen.findByText('No classes coming up');
});

// An undefined result stands for a type that yields no block, while the others yield one card
// each, either a course or a batch.
it.each([
  ['live_now', [false]],
  ['batches', [true]],
  ['educator_cards', undefined],
])('reads a home block of the type %s', (type, areBatches) => {
  const block = readHomeBlock({ type, data: [{ uid: 'A' }] });
  expect(block?.cards.map(({ isBatch }) => isBatch)).toEqual(areBatches);
});

it('opens a course from the browse tab', async () => {
  const { open, openRoutes } = await openApp('expired');
  await open('ZelraMain');
  // The course may be drawn in more than one block, so the first match is taken.
  tap((await screen.findAllByText(runningCourse.name))[0]);
  expect(openRoutes().at(-1)).toBe('ZelraCourseLandingScreen');
});

// The clock stands at 17:50. Counting 900 seconds from 17:30 gives 17:45, yet the class at 18:00
// must still say 'Book', so the start time decides and not that count. Once a class has begun, the
// label is 'Watch' whether or not it was booked.
it.each([
  [false, '2026-03-10T18:00', 'Book'],
  [true, '2026-03-10T18:00', 'Booked'],
  [false, undefined, 'Book'],
  [false, '2026-03-10T17:45', 'Watch'],
  [true, '2026-03-10T17:45', 'Watch'],
])('labels the button of a class, booked: %s, at %s: %s', (isBooked, live_at, label) => {
  vi.useFakeTimers({ now: new Date('2026-03-10T17:50') });
  // Requested at 17:30.
  expect(getClassState(isBooked, { live_at, seconds_before_live: live_at && 900 })).toBe(label);
});

const bookable = { courseUid: bookableClass.uid, uid: goalWithoutPlan.uid };

it('books a class once, and lets the learner retry after a failure', async () => {
  const { open, service, store } = await openApp();
  const bookings = () =>
    service.requests.filter(({ method, url }) => method === 'POST' && url.includes(bookableClass.uid));
  await open('BookClassDetailScreen', bookable);
  const button = await screen.findByRole('button', { name: 'Book' });
  // Added after the button has appeared, so the fault meets the booking and not the loading of the
  // page.
  service.faults.add({ path: bookableClass.uid, response: 400, times: 1 });
  tap(button);
  // The second tap comes while the first booking is under way and must send nothing, which the
  // single 400 below confirms.
  tap(button);
  await screen.findByText('Book');
  expect(bookings().map(({ status }) => status)).toEqual([400]);
  expect(store.getState().error.api_error?.message).toBe('This failure was asked for');
  await tapText('Book');
  await screen.findByText('Come back here when the class begins.');
});

it('lets the learner watch a booked class once it begins, also after the phone has slept', async () => {
  // Fakes the date and the intervals but leaves setTimeout real, so whatever waits on a timeout
  // goes on by itself.
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'] });
  const { open } = await openApp();
  await open('BookClassDetailScreen', bookable);
  await tapText('Book');
  await screen.findByText('Come back here when the class begins.');
  // Moves the clock by 90 minutes without firing any interval, as when a phone sleeps. The single
  // second that follows lets the screen tick again; a countdown that subtracted a second per tick
  // would still be far from the start.
  vi.setSystemTime(Date.now() + 90 * 60_000);
  act(() => void vi.advanceTimersByTime(1000));
  screen.getByRole('button', { name: 'Watch' });
});

it('offers a call on a special class only while the server offers one', async () => {
  const { open, store } = await openApp('new');
  await open('BookClassDetailScreen', bookable);
  await screen.findByText('Book');
  // The query returns null for a missing text where getByText would throw.
  expect(screen.queryByText('Talk to our expert')).toBeNull();
  await act(() => store.dispatch(fetchTalkStatus(store.getState().user.currentGoal?.uid ?? '')));
  await tapText('Talk to our expert');
  await screen.findByText('Contact me');
});

it('asks a new learner for an invite code before booking', async () => {
  const { open, service } = await openApp('new');
  await open('BookClassDetailScreen', bookable);
  await tapText('Book');
  fireEvent.change(await screen.findByLabelText('Invite code'), { target: { value: fixtures.inviteCode } });
  await tapText('Unlock');
  // Searches all recorded bodies for one with these two fields, and ignores the other requests and
  // fields.
  await waitFor(() =>
    expect(service.requests.map(({ body }) => body)).toContainEqual(
      expect.objectContaining({ object_uid: bookableClass.uid, unlock_book_item: true }),
    ),
  );
  await screen.findByText('Unlocked');
  // After closing, the class shows as booked without another tap on 'Book', so the unlocking has
  // booked it too.
  await tapButton('Close');
  await screen.findByText('Come back here when the class begins.');
});

it('opens the plans from the bookable classes, and reports the source of the purchase', async () => {
  const { open, openRoutes, store } = await openApp();
  await open('BookClassLanding', { uid: goalWithoutPlan.uid, slug: goalWithoutPlan.name });
  await tapText('View plans');
  expect(openRoutes().at(-1)).toBe('SubscriptionPricingLandingScreen');
  // Compares the listed params alone, so the route may carry more.
  expect(store.getState().nav.routes.at(-1)?.params).toMatchObject({
    uid: goalWithoutPlan.uid,
    extraEventsData: { last_primary_source: 'Book Class', business_platform: 'Kovani' },
  });
});

describe('after a free class', () => {
  // Builds the params that the page is opened with from the lesson's scheduled course. An unknown
  // lesson gives undefined fields instead of an error.
  const pitch = (lessonUid: string) => {
    const course = findScheduleItem(lessonUid)?.course;
    const experimentHelperObject = { lessonUid, goalUid: course?.goal.uid, goalName: course?.goal.name };
    return { educatorUid: course?.authors[0]?.uid, experimentHelperObject };
  };
  /** Its topic has one course and one batch, so that both are drawn. */
  const classOfSmallTopic = 'CLS0222001';

  it('offers courses and batches on the class’s topic and by its educator', async () => {
    const { open, service, store, openRoutes } = await openApp('expired');
    service.faults.add({ path: 'special_class/zelra_courses', response: 400, times: 1 });
    await open('SpecialClassZelraSubscriptionScreen', pitch(classOfSmallTopic));
    await tapButton('Try Again');
    await screen.findByText(/^More on /);
    // The lookahead rejects a heading that goes on with 'your educator' or 'top', so the heading
    // has to continue with something else, such as a name.
    screen.getByText(/^Courses by (?!your educator|top)/);
    screen.getByText('View plans');
    // Relies on the topic's course coming before its batch.
    const [course, batch] = selectPostSpecialClassData(store.getState())?.topicCourses ?? [];
    tap(screen.getAllByText(batch?.title ?? '')[0]);
    // A batch opens through a host call and adds no route, so the course can be tapped on the same
    // page afterwards.
    expect(hostCalls).toContainEqual({
      name: 'Activity.gotoBatchesDetailsScreen',
      args: [batch?.uid, true],
    });
    tap(screen.getAllByText(course?.title ?? '')[0]);
    await waitFor(() => expect(openRoutes().at(-1)).toBe('ZelraCourseLandingScreen'));
    const source = { last_primary_source_section_seg: 'Special Class Subscription Feedback' };
    for (const event of ['Batch Viewed', 'Course Viewed']) {
      expect(hostCalls.map(({ args }) => args)).toContainEqual([event, expect.objectContaining(source)]);
    }
  });

  it('keeps its courses when another class’s page on top of it closes', async () => {
    const { open, store } = await openApp('expired');
    await open('SpecialClassZelraSubscriptionScreen', pitch(liveSpecialClass.uid));
    // Takes the text as a string now, before the second page adds a heading of the same form.
    const { textContent } = await screen.findByText(/^More on /);
    await open('SpecialClassZelraSubscriptionScreen', pitch(fixtures.liveClass.uid));
    // Two headings show that the lower page stays mounted under the upper one.
    await waitFor(() => expect(screen.getAllByText(/^More on /)).toHaveLength(2));
    await act(async () => void store.dispatch(back()));
    // getByText throws while two headings match, so this waits until the upper page is gone and
    // then compares the text.
    await waitFor(() => expect(screen.getByText(/^More on /).textContent).toBe(textContent));
  });
});

const LANDING = 'SpecialClassFeaturedEducatorsListLandingScreen';
const OWN_LIST = 'SpecialClassFeaturedEducatorsListScreen';

// The columns are the learner, the goal, the variation and the route that should end up on top.
// Just the first row combines a new learner, the usual goal and 'Test1', and it alone leads to the
// host's screen.
it.each([
  ['new', goal, 'Test1', 'Main'],
  ['new', goal, 'Test2', OWN_LIST],
  // With a plan, and for a goal outside the experiment.
  ['subscribed', goal, 'Test1', OWN_LIST],
  ['new', fixtures.specialGoal, 'Test1', OWN_LIST],
] as const)(
  'opens for the %s learner with %o in variation %s: %s',
  async (learner, { uid }, variation, shown) => {
    const { open, openRoutes, service } = await openApp(learner);
    window.sampleHost.setHostMethod('Activity.getExpTimeStamps', 'missing');
    // Set before the page opens, so the variation is in place when the page chooses.
    service.world.experiments.set('educator_follow_hooks', variation);
    await open(LANDING, { goalId: uid });
    await waitFor(() => expect(openRoutes().at(-1)).toBe(shown));
    const isInHost = hostCalls.some(({ name }) => name === 'Activity.gotoFeaturedEducatorsScreen');
    // The host's screen and the app's own list exclude each other: the host is called exactly when
    // the app is back on 'Main'.
    expect(isInHost).toBe(shown === 'Main');
  },
);

it('lists the featured educators, whom the learner can follow', async () => {
  const { open } = await openApp();
  await open(OWN_LIST, { goalId: goal.uid });
  const [follow] = await screen.findAllByRole('button', { name: 'Follow' });
  // Counted before the tap, so the test doesn't depend on how many educators the sample has.
  const before = screen.getAllByRole('button', { name: 'Follow' }).length;
  tap(follow);
  await waitFor(() => expect(screen.getAllByRole('button', { name: 'Follow' })).toHaveLength(before - 1));
});
