/*
 * Tests that an open page catches up with changes made elsewhere, either on another phone while
 * the app was covered or on another page of the app. Each case opens a page against the sample
 * service, changes the learner's enrolments, goal or clock, and returns to the page. The checks
 * cover the new text, and also that nothing flickers, jumps or reports an error on the way.
 */
import { back } from '@kovani/app/router/actions';
import { courseRoutes } from '@kovani/app/screens/Courses/routes';
import { homeRoutes } from '@kovani/app/screens/Homes/routes';
import { practiceRoutes } from '@kovani/app/screens/PracticeSession/routes';
import { syllabusRoutes } from '@kovani/app/screens/Syllabus/routes';
import { EVENT_BUS_COURSE_ENROLL, eventBus } from '@kovani/app/services/eventBus';
import { enrollZelraCourseInSubscription, zelraCourses } from '@kovani/app/store/slices/zelra';
import { setAppCovered } from '@kovani/platform/device/appState.web';
import { fixtures } from '@kovani/sample/service/fixtures';
import { createClock } from '@kovani/sample/service/world/clock';
import type { LearnerState } from '@kovani/sample/service/world/learnerState';
import { learners } from '@kovani/sample/service/world/learners';
import { progressIn } from '@kovani/sample/service/world/practice';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { createTestStore } from '@kovani/sample/testStore';
import { act, fireEvent, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';

type Learner = keyof typeof fixtures.learners;

async function openPage(routeName: string, params: object, learner: Learner) {
  // Only Date is faked. Timers still run in real time, so the waiting queries and polls work,
  // while a test moves the clock by setting it.
  vi.useFakeTimers({ now: new Date(2026, 2, 11, 18), toFake: ['Date'] });
  const routes = {
    ...courseRoutes,
    ...homeRoutes,
    ...practiceRoutes,
    ...syllabusRoutes,
    Profile: emptyPage,
  };
  const app = await openTestApp(routes, createTestStore({ learner }));
  await app.open(routeName, { ...params });
  const account = learners.find(({ uid }) => uid === fixtures.learners[learner].uid);
  if (!account) throw new Error('The learner has no account');
  // This is the service's own record of the learner. Changing it tells the store nothing, just as
  // an action on another phone wouldn't.
  return { ...app, state: app.service.world.stateOf(account) };
}

const { bookableClass, flatTopicGroup, goal, goalWithoutPlan, liveClass, runningCourse } = fixtures;

const leaveAll = ({ enrolled }: LearnerState) => enrolled.clear();
const setHigherGoal = (state: LearnerState) => {
  // The PracticeTab row relies on this number: its text goes from "/10 questions today" to "/20
  // questions today".
  progressIn(state, goal.uid, createClock()).dailyGoal = 20;
};

/** Pages with a text that shows at first, what happens on another phone, and the text that shows a day later. */
const PAGES: readonly (readonly [
  string,
  object,
  Learner,
  string | RegExp,
  (state: LearnerState) => void,
  string | RegExp,
])[] = [
  ['Schedule', {}, 'subscribed', liveClass.name, leaveAll, 'No classes coming up'],
  ['ZelraUnsubscribedHome', {}, 'expired', 'Continue watching', leaveAll, 'Starting soon'],
  ['EnrolledZelraList', {}, 'subscribed', runningCourse.name, leaveAll, 'No courses found...'],
  [
    'ZelraPreviouslyPurchasedCourses',
    { goalId: goal.uid },
    'subscribed',
    /^Completed/,
    leaveAll,
    /haven't bought/,
  ],
  ['ZelraCourseLandingScreen', { uid: runningCourse.uid }, 'subscribed', 'Resume', leaveAll, 'Enroll now'],
  [
    'BookClassDetailScreen',
    { courseUid: bookableClass.uid, uid: goalWithoutPlan.uid },
    'subscribed',
    'Book',
    ({ enrolled }) => enrolled.add(bookableClass.uid),
    'Booked',
  ],
  ['SyllabusTopicGroup', {}, 'subscribed', /^\d+ enrolled$/, leaveAll, /^\d+ courses?$/],
  ['PracticeTab', {}, 'subscribed', '/10 questions today', setHigherGoal, '/20 questions today'],
  ['ZelraWatchHistory', {}, 'subscribed', 'Today', () => {}, 'Yesterday'],
];

it.each(PAGES)(
  '%s is up to date when the learner returns a day later',
  async (name, params, learner, before, change, after) => {
    const { state, store } = await openPage(name, params, learner);
    await screen.findAllByText(before);
    // The app is covered before the clock and the state change, so the page can learn of both only
    // when it is uncovered.
    act(() => setAppCovered(true));
    // 24 * 3,600,000 ms is one day. For the watch history that alone is the change: its entry
    // moves from "Today" to "Yesterday" with the state untouched.
    vi.setSystemTime(Date.now() + 24 * 3_600_000);
    change(state);
    act(() => setAppCovered(false));
    // Checked right after the return, before the update can be awaited: the old content has to
    // stay in place of a loading view.
    expect(screen.queryByLabelText(/^Loading/)).toBeNull();
    await screen.findAllByText(after);
    // This query doesn't wait, so it comes after the new text has appeared. Earlier, the old text
    // could still rightly be there.
    expect(screen.queryByText(before)).toBeNull();
    expect(store.getState().error.api_error).toBeNull();
  },
);

it('moves no row under a learner who has scrolled down, until they return to the top', async () => {
  const { state, store } = await openPage('EnrolledZelraList', {}, 'subscribed');
  const course = await screen.findByText(runningCourse.name);
  // The test doesn't know which ancestor handles scrolling, so it sends the event to the row and
  // each element above it, up to the document's root.
  const scrollTo = (scrollTop: number) => {
    for (let view: Element | null = course; view; view = view.parentElement)
      fireEvent.scroll(view, { target: { scrollTop } });
  };
  scrollTo(300);
  act(() => setAppCovered(true));
  vi.setSystemTime(Date.now() + 600_000);
  state.enrolled.delete(runningCourse.uid);
  act(() => setAppCovered(false));
  // The update has arrived but is kept aside as "newer" while the learner is scrolled down.
  // Waiting for it proves that the next line doesn't pass merely because the response is late.
  await expect.poll(() => zelraCourses.select(store.getState(), 'enrolledProgrammes').newer).toBeTruthy();
  // getByText throws if the row is missing, so this line is itself a check.
  screen.getByText(runningCourse.name);
  act(() => scrollTo(0));
  // There is no wait here: the list kept aside has to replace the old one as soon as the scroll
  // reaches 0.
  expect(screen.queryByText(runningCourse.name)).toBeNull();
});

it.each([
  ['Schedule', {}, liveClass.name],
  ['PracticeTab', {}, '/10 questions today'],
  ['RecordedContentTopic', { topicGroupUid: flatTopicGroup.uid }, 'Physical Chemistry'],
])('keeps what %s shows, without a message, when its update fails', async (name, params, text) => {
  const { service, store } = await openPage(name, params, 'subscribed');
  await screen.findByText(text);
  act(() => setAppCovered(true));
  vi.setSystemTime(Date.now() + 3_600_000);
  // The fault is added after the page has loaded, so only the update meets it. It has no "times"
  // limit, so the repeated request fails too.
  service.faults.add({ response: 500 });
  act(() => setAppCovered(false));
  // The request is repeated once before it fails.
  await expect
    .poll(() => service.requests.filter(({ status }) => status === 500).length, { timeout: 4000 })
    .toBeGreaterThan(1);
  screen.getByText(text);
  expect(store.getState().error.api_error).toBeNull();
});

it.each([
  ['ZelraCourseLandingScreen', { uid: runningCourse.uid }, runningCourse.uid, 'Resume', 'Enroll now'],
  ['EnrolledZelraList', {}, runningCourse.uid, runningCourse.name, undefined],
  ['ZelraPreviouslyPurchasedCourses', { goalId: goal.uid }, 'CRS0000011', /^Physical Chemistry/, undefined],
])(
  '%s follows a course that the learner leaves on another page',
  async (name, params, uid, before, after) => {
    const { open, store } = await openPage(name, params, 'subscribed');
    await screen.findAllByText(before);
    await open('Profile');
    // The learner leaves the course while the page under test lies beneath Profile. The store
    // action comes first and is awaited, so the bus event is published only after it has finished.
    await act(async () => {
      await store.dispatch(enrollZelraCourseInSubscription(uid, false));
      eventBus.publish(EVENT_BUS_COURSE_ENROLL, uid, false, 9);
    });
    // The async act lets pending promises settle, so the old text has to be gone on return without
    // further waiting.
    await act(async () => void store.dispatch(back()));
    expect(screen.queryByText(before)).toBeNull();
    // A list has no replacement text, as the course's row just disappears. The course page has
    // one: "Resume" turns into "Enroll now".
    if (after) await screen.findByText(after);
  },
);
