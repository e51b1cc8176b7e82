import Course from '@kovani/app/models/course/Course';
import { expect, it } from 'vitest';
import { courseMenu } from './itemMenus';

it.each([
  ['saved', 0, false, 'Add to list, Share'],
  ['on the phone', 3, false, 'Add to list, Manage download, Share, Delete Download'],
  ['of a plan, on the phone', 3, true, 'Manage download, Delete Download'],
  ['of a plan, still on its way', 0, true, ''],
])('offers for a course that is %s', (_name, lessons_downloaded, isOfPlan, choices) => {
  expect(courseMenu(new Course({ uid: 'C1', lessons_downloaded }), isOfPlan).join(', ')).toBe(choices);
});
