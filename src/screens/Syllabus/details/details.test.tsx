/*
 * Runs the topic screen inside a test app with a simulated service, and checks what the learner
 * sees, which requests go out and which route is in front. Each test opens a topic through
 * openTopic, sometimes with a store prepared beforehand, then taps through the screen by its
 * visible texts. Responses arrive asynchronously, so the tests wait with find queries or polling
 * before they assert.
 */
import { back } from '@kovani/app/router/actions';
import { selectTopicCoursesForYou } from '@kovani/app/store/slices/syllabus';
import { updateEnrollStatusLocal } from '@kovani/app/store/slices/zelra';
import { DEFAULT_FAILURE } from '@kovani/app/utils/failureTexts';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { fixtures } from '@kovani/sample/service/fixtures';
import { tap } from '@kovani/sample/tap';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { createTestStore } from '@kovani/sample/testStore';
import { act, cleanup, fireEvent, screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { syllabusRoutes } from '../routes';

const { enrolledTopic, newTopic, topicWithoutCourses, flatTopicGroup } = fixtures;

/** The learner has started practising the first topic of a subject. */
const begunTopicUid = `${flatTopicGroup.uid}T1`;

/**
 * A test that needs a failure or another learner passes its own store, since faults must be in
 * place before the screen sends its first requests. The other routes lead to empty pages because
 * only the navigation to them matters.
 */
async function openTopic(uid: string, app = createTestStore()) {
  const opened = await openTestApp(
    {
      SyllabusTopicDetails: syllabusRoutes.SyllabusTopicDetails,
      ZelraCourseLandingScreen: emptyPage,
      SubscriptionPricingLandingScreen: emptyPage,
      PracticeSessionDeeplinkRedirectionScreen: emptyPage,
      PracticeQuestionAttempt: emptyPage,
    },
    app,
  );
  // Emptying the shared array in place keeps it the same object for everyone who imports it, and
  // discards calls left from earlier steps.
  hostCalls.length = 0;
  await opened.open('SyllabusTopicDetails', { uid });
  return {
    ...opened,
    // These are functions so that each call reads the latest requests and routes, not those from
    // when the topic opened.
    requestsTo: (path: string) => opened.service.requests.filter(({ url }) => url.includes(path)),
    front: () => opened.store.getState().nav.routes.at(-1),
  };
}

/** Taps the first element with this text or label. */
async function tapFirst(name: string | RegExp) {
  // The same text can stand on several cards, where a query for a single element would throw.
  const [first] = await screen.findAllByText(name);
  tap(first);
}

it('shows the learner’s enrolled courses, opens one and requests their progress on return', async () => {
  const { front, store, requestsTo } = await openTopic(enrolledTopic.uid);
  await screen.findByText('Enrolled courses');
  expect(screen.queryByText('Courses for you')).toBeNull();
  expect(screen.getByText(enrolledTopic.name)).toBeTruthy();
  await tapFirst(/lessons completed$/);
  expect(front()).toMatchObject({
    routeName: 'ZelraCourseLandingScreen',
    params: { uid: expect.any(String) },
  });
  await act(async () => void store.dispatch(back()));
  // The first request came from opening the topic, the second from returning to it.
  await expect.poll(() => requestsTo('syllabus/enrolled_courses')).toHaveLength(2);
});

it('shows each section as soon as it has loaded', async () => {
  const app = createTestStore();
  // Only the enrolled courses are held up; the notes and further courses must appear regardless.
  app.service.faults.add({ path: 'enrolled_courses', response: 'silent' });
  await openTopic(newTopic.uid, app);
  await screen.findByText('3 PDFs');
  await screen.findByText('More courses');
  // Recommendations depend on the enrolled courses.
  expect(screen.queryByText('Courses for you')).toBeNull();
});

it('enrols once, also after a failure, and shows changes from other screens', async () => {
  const { service, store, requestsTo } = await openTopic(newTopic.uid);
  // The fault applies once, so the first attempt fails and the next one goes through.
  service.faults.add({ path: '/save/', response: 500, times: 1 });
  await tapFirst('Enroll now');
  const message = () => store.getState().error.api_error?.message;
  await expect.poll(message).toBe(DEFAULT_FAILURE);
  const [button] = await screen.findAllByLabelText('Enroll now');
  // Both taps hit the same button before a response can arrive, and only one of them may send a
  // request.
  tap(button);
  tap(button);
  await screen.findByText('Enrolled');
  // One failed request plus one successful one; a third would mean that the double tap enrolled
  // twice.
  expect(requestsTo('/save/')).toHaveLength(2);

  // Changes the enrolment directly in the store, as another screen would, and expects the card to
  // follow.
  const [course] = selectTopicCoursesForYou(store.getState(), newTopic.uid) ?? [];
  act(() => void store.dispatch(updateEnrollStatusLocal(String(course?.uid), false)));
  expect(screen.queryByText('Enrolled')).toBeNull();
});

it('filters further courses, and offers a retry when that fails', async () => {
  const { service, requestsTo } = await openTopic(newTopic.uid);
  expect(requestsTo('course_filters')).toHaveLength(1);
  // Only the URL with the chosen status fails, so the unfiltered list loads first and the filter
  // buttons are there to tap.
  service.faults.add({ path: 'status=3', response: 404, times: 1 });
  await tapFirst('Status');
  await tapFirst('Upcoming courses');
  await tapFirst('Try Again');
  await screen.findAllByText('UPCOMING');
  expect(screen.queryByText('ONGOING')).toBeNull();
  await tapFirst('Type');
  await tapFirst('Crash courses');
  // Both filters apply together: there are upcoming courses, but none of them is a crash course.
  await screen.findByText(/^No courses available for the applied filter/);
  // The button now carries the shortened name of the chosen option, so that is the text that opens
  // the filter again.
  await tapFirst('Crash');
  await tapFirst('All courses');
  await screen.findAllByText('UPCOMING');
  // Choosing all courses clears the type, so the last request ends with the status alone.
  expect(requestsTo('more_courses').at(-1)?.url).toMatch(/status=3$/);
});

it('opens a single note directly, and lets the learner choose from several', async () => {
  // The second argument of the host call is the document's title, made of the topic's and the
  // note's names.
  const opened = () => hostCalls.filter(({ name }) => name.includes('PDF')).map(({ args }) => args[1]);
  await openTopic(topicWithoutCourses.uid);
  await screen.findByText('No courses yet');
  await tapFirst(/Formula Sheet$/);
  expect(opened()).toEqual([`${topicWithoutCourses.name}: Formula Sheet`]);
  // Removes the first app from the page, or its texts could be found in place of the second one's.
  cleanup();
  await openTopic(newTopic.uid);
  await tapFirst('3 PDFs');
  await tapFirst(/Solved Examples$/);
  expect(opened()).toEqual([`${newTopic.name}: Solved Examples`]);
});

it('starts a practice, or resumes it', async () => {
  const { front, store } = await openTopic(enrolledTopic.uid);
  await tapFirst('Practice Questions');
  await tapFirst('Start practice');
  await expect.poll(() => front()?.routeName).toBe('PracticeSessionDeeplinkRedirectionScreen');
  // The route alone wouldn't show that the practice is for the right goal, so its parameters are
  // checked as well.
  expect(front()?.params).toMatchObject({ question_count: 10, goal_uid: fixtures.goal.uid, isZelra: true });
  expect(store.getState().practiceSet.session.topologySource).toEqual({ uid: enrolledTopic.uid });
  cleanup();
  const begun = await openTopic(begunTopicUid);
  const button = await screen.findByLabelText('Resume');
  // Two clicks in a row, before the next question can load, must resume the practice only once.
  fireEvent.click(button);
  fireEvent.click(button);
  await expect.poll(() => begun.front()?.routeName).toBe('PracticeQuestionAttempt');
  expect(begun.requestsTo('/next/')).toHaveLength(1);
});

it('opens the plans for a learner whose plan has ended', async () => {
  const { front } = await openTopic(newTopic.uid, createTestStore({ learner: 'expired' }));
  expect(await screen.findAllByText('Subscribe to unlock')).toHaveLength(2);
  await tapFirst('Practice Questions');
  // For this learner the same row leads to the plans instead of the practice options.
  expect(screen.queryByText('Start practice')).toBeNull();
  await tapFirst('Renew subscription');
  expect(front()?.routeName).toBe('SubscriptionPricingLandingScreen');
});

it.each(['', 'enrolled_courses'])('offers a retry after a failure of "%s"', async (path) => {
  const app = createTestStore();
  // Without a limit on its uses, this fault lasts until it is cleared, so the retry can succeed
  // only after that.
  app.service.faults.add({ path, response: 500 });
  const { service } = await openTopic(enrolledTopic.uid, app);
  await screen.findByText('Try Again');
  expect(screen.queryByText('Enrolled courses')).toBeNull();
  service.faults.clear();
  await tapFirst('Try Again');
  await screen.findByText('Enrolled courses');
  expect(screen.queryByText('Try Again')).toBeNull();
});

// Opens a second topic on top of the first, gives each a different filter, and goes back to see
// that the first has kept its own.
it('keeps the filters of each open topic apart', async () => {
  const { open, store, front } = await openTopic(newTopic.uid);
  await tapFirst('Status');
  await tapFirst('Upcoming courses');
  await screen.findByText('Upcoming');
  await open('SyllabusTopicDetails', { uid: enrolledTopic.uid });
  await screen.findByText('Enrolled courses');
  const filters = await screen.findAllByText('Type');
  // The first topic is still in the navigation stack and may contribute a button with the same
  // text, so the last match is the one in front.
  tap(filters.at(-1));
  await tapFirst('Crash courses');
  await screen.findAllByText('Crash');

  act(() => void store.dispatch(back()));
  expect(front()?.params).toMatchObject({ uid: newTopic.uid });
  // The second topic's filter must go with its screen, while the first topic's status stays
  // selected.
  await expect.poll(() => screen.queryByText('Crash')).toBeNull();
  expect(screen.getByText('Upcoming')).toBeTruthy();
  // In capitals this is the label on the course cards, so it shows that the list is still filtered
  // and not just the button.
  expect(screen.getAllByText('UPCOMING')).not.toHaveLength(0);
});
