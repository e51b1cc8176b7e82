/*
 * Flattens a course or batch, with its educator and goal, into the properties of an analytics
 * event. The keys are what gets reported, so renaming one changes the data; isEnrolled passes
 * through unconverted.
 */
import type User from '../User';

interface CourseOrBatch {
  readonly uid: string;
  readonly title: string;
  readonly user: User;
  readonly isEnrolled: unknown;
  readonly goal: { readonly uid: string; readonly name: string };
}

/** Analytics fields shared by subscription courses and batches. */
export const courseAnalyticsData = ({ uid, title, user, isEnrolled, goal }: CourseOrBatch) => ({
  'Course Name': title,
  'Course Uid': uid,
  'Educator Name': user.fullName,
  'Educator Id': user.uid,
  'Educator User Name': user.username,
  Enrolled: isEnrolled,
  'Goal Name': goal.name,
  'Goal Id': goal.uid,
});
