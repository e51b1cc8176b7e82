/*
 * Runs the topic screens in a test app against a sample service, from opening a route to tapping
 * its buttons. One test covers a section that fails while others load, the other how enrolling on
 * one page shows on the page behind it.
 */
import { back } from '@kovani/app/router/actions';
import { fixtures } from '@kovani/sample/service/fixtures';
import { tap, tapButton } from '@kovani/sample/tap';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { act, screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { courseRoutes } from '../routes';

const { topicGroup, runningCourse, upcomingCourse } = fixtures;

/**
 * The fault is added before the route opens, so that the screen's first requests already meet it.
 */
async function openTopic(routeName: string, brokenPath?: string) {
  const app = await openTestApp({ ...courseRoutes, ZelraCourseLandingScreen: emptyPage });
  if (brokenPath) app.service.faults.add({ path: brokenPath, response: 400 });
  await app.open(routeName, { topicId: topicGroup.uid, title: topicGroup.name });
  return app;
}

/** In the screen in front. */
const count = (name: string) => screen.queryAllByRole('button', { name }).length;

it('shows the courses of one state even if those of another fail', async () => {
  const { service } = await openTopic('ZelraTopicTopology', 'course_state=1');
  await screen.findByText(runningCourse.name);
  await screen.findByLabelText('See all: Completed Courses');
  await screen.findByText("Couldn't load everything");
  // Has to come before the tap, or the retry would fail in the same way.
  service.faults.clear();
  await tapButton('Try Again');
  await screen.findByText(upcomingCourse.name);
});

it('updates every page when the learner joins or leaves a course', async () => {
  const { store } = await openTopic('ZelraTopicTopology');
  await screen.findByText(runningCourse.name);
  // Taken before joining, as the sample data may already contain enrolled courses.
  const before = count('Enrolled');
  await tapButton('See all: Ongoing Courses');
  await screen.findByRole('heading', { name: `${topicGroup.name} - Ongoing Courses` });
  const [join] = await screen.findAllByRole('button', { name: 'Enroll' });
  tap(join);
  // Waits for the enrolment to finish, so the next tap falls on a course already joined.
  await expect.poll(() => store.getState().zelra.updatingEnrollStatus).toBe(false);
  // Tapped twice.
  tap(join);
  // That second tap must not ask about leaving the course.
  expect(screen.queryByText('Are you sure you want to unenroll?')).toBeNull();
  await act(async () => void store.dispatch(back()));
  expect(count('Enrolled')).toBe(before + 1);

  await tapButton('Enrolled');
  await tapButton('Unenroll');
  // Polls because the count drops only after the request to leave has been answered.
  await expect.poll(() => count('Enrolled')).toBe(before);
});
