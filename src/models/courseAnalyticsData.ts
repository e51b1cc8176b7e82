import type User from './User';

interface Taught {
  readonly uid: string;
  readonly title: string;
  readonly user: User;
  readonly isEnrolled: unknown;
  readonly goal: { readonly uid: string; readonly name: string };
}

/** What events tell of a subscription's course and of a batch alike. */
export const courseAnalyticsData = ({ uid, title, user, isEnrolled, goal }: Taught) => ({
  'Course Name': title,
  'Course Uid': uid,
  'Educator Name': user.fullName,
  'Educator Id': user.uid,
  'Educator User Name': user.username,
  Enrolled: isEnrolled,
  'Goal Name': goal.name,
  'Goal Id': goal.uid,
});
