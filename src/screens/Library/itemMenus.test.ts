/*
 * Checks which menu entries courses and lessons offer in their various download states. The
 * entries are joined into one string, so a case fails on a wrong order as well as on a missing or
 * extra entry.
 */
import Course from '@kovani/app/models/course/Course';
import Lesson from '@kovani/app/models/course/Lesson';
import { DOWNLOAD_STATES } from '@kovani/app/theme/tokens/codes';
import { expect, it } from 'vitest';
import { courseMenu, lessonMenu } from './itemMenus';

// Each row holds the name for the test's title, the counts given to Course, whether the course
// belongs to a plan, and the expected menu. A queued lesson counts neither as downloaded nor as
// failed, so a plan's course then has no entries, which join to an empty string.
it.each([
  ['saved', {}, false, 'Add to list, Share'],
  ['on the phone', { lessons_downloaded: 3 }, false, 'Add to list, Manage download, Share, Delete Download'],
  ['of a plan, on the phone', { lessons_downloaded: 3 }, true, 'Manage download, Delete Download'],
  ['of a plan, still on its way', { lessons_queued: 1 }, true, ''],
  ['of a plan, and failed to download', { lessons_failed_downloading: 1 }, true, 'Retry download'],
])('has the right menu for a course that is %s', (_name, counts, isOfPlan, choices) => {
  expect(courseMenu(new Course({ uid: 'C1', ...counts }), isOfPlan).join(', ')).toBe(choices);
});

const { DOWNLOADED, DOWNLOAD_FAILED, NOT_DOWNLOADED } = DOWNLOAD_STATES;

it.each([
  [NOT_DOWNLOADED, 'Share'],
  [DOWNLOADED, 'Manage download, Share, Delete Download'],
  [DOWNLOAD_FAILED, 'Retry download, Share, Delete Download'],
])('has the right menu for a lesson in download state %i', (download_state, choices) => {
  expect(lessonMenu(new Lesson({ uid: 'L1', download_state })).join(', ')).toBe(choices);
});
