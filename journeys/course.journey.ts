/*
 * Follows a learner from the syllabus to a recommended course, then into one of its classes and
 * back. The class is saved before it is opened, because the data handed to the host must already
 * carry both the enrolment and the save.
 */
import { expect, it } from 'vitest';
import { fixtures } from '../sample/service/fixtures';
import { openApp } from './openApp';

const { flatTopicGroup, newTopic, proposedCourse } = fixtures;

it('opens a recommended course from the syllabus, and saves and opens one of its classes', async () => {
  const { learner, service } = await openApp();
  const { page } = learner;
  await learner.tap('Syllabus');
  await learner.tap(flatTopicGroup.name);
  await learner.tap(newTopic.name);
  await learner.see('Courses for you');
  await learner.tap(proposedCourse.name);
  await learner.see('What you will learn');
  await learner.tap('Enroll now');

  // The button scrolls to the course's current week.
  await learner.tap(/^Week \d+$/);
  const lesson = page
    .getByRole('link')
    .filter({ has: page.getByLabel('Save', { exact: true }), visible: true })
    .first();
  await lesson.getByLabel('Save', { exact: true }).click();
  await learner.see('Added to your saved sessions');
  // The save must be the latest request of all, so nothing else may be requested before this
  // check.
  expect(service.requests.at(-1)).toMatchObject({ method: 'POST', status: 200 });

  const title = lesson.getByText(/ - Part \d$/);
  // The name is read before the click leaves the list, and is then expected in the class and in
  // the host's data.
  const name = await title.innerText();
  await title.click();
  await page.getByTestId('class-area').waitFor({ state: 'attached' });
  await learner.see(name);
  const handed = await page.evaluate(() =>
    window.sampleHost.calls.findLast(({ name }) => name === 'Activity.openZelraLesson'),
  );
  expect(handed?.args[0]).toMatchObject({
    courseId: proposedCourse.uid,
    is_course_enrolled: true,
    is_saved: true,
    properties: { name },
  });

  await learner.back();
  await learner.see(proposedCourse.name);
  await learner.back();
  await learner.see(newTopic.name);
});
