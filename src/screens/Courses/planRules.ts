import type Programme from '@kovani/app/models/course/Programme';
import type { GoalAccess } from '@kovani/app/models/goalAccess';

type Course = Pick<Programme, 'isSpecialCourse' | 'forSorvex' | 'isTestSeries'>;

/** Whether the learner's plan covers the course; special courses are free for everyone. */
export function isInPlan(course: Course, access: GoalAccess): boolean {
  if (course.isSpecialCourse) return true;
  return course.forSorvex ? access.isPremium : access.hasPlan;
}

/** Why the plan doesn't cover the whole course; undefined if it does. */
export function planNote(course: Course, access: GoalAccess, goalName: string): string | undefined {
  const { isLight, isPaymentDue, isExpired } = access;
  if (isInPlan(course, access)) {
    const hasLiveClasses = !course.isSpecialCourse && !course.isTestSeries;
    return isLight && hasLiveClasses ? 'Live classes are not part of your plan.' : undefined;
  }
  const what = course.isTestSeries ? 'test series' : 'course';
  if (isPaymentDue) return `Complete your payment to learn with this ${what}.`;
  if (isExpired) return `Your plan for ${goalName} has ended.`;
  const plan = course.forSorvex ? 'premium plan' : 'plans';
  return `This ${what} is part of the ${plan} for ${goalName}.`;
}
