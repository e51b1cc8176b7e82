/** Completed courses don't appear in the planner. */
const COMPLETED_COURSE = 20;

/** The message shown after enrolling in or leaving a course. */
export function getEnrolledUnenrolledMessage(
  courseState?: number | null,
  isEnrolled = true,
  isTeskUser = false,
  isCurrentGoal = true,
  isTestSeries = false,
  goalName = '',
  isRecordedGoal = false,
  isRecordedContent = false,
  hasLiveClass = false,
): string {
  if (!isCurrentGoal && isEnrolled) {
    const what = isTestSeries ? 'Test-series' : 'Course';
    return isRecordedGoal
      ? `${what} enrolled successfully`
      : `${what} will be added to ${goalName} goal planner shortly`;
  }
  if (isRecordedContent && isEnrolled && hasLiveClass) {
    return 'Scheduled live classes will get added to the planner soon.';
  }
  const done = isEnrolled ? 'Enrolled successfully.' : 'Unenrolled successfully.';
  const isInPlanner = courseState && courseState !== COMPLETED_COURSE;
  return !isCurrentGoal || isRecordedContent || !isInPlanner || isTeskUser || isRecordedGoal
    ? done
    : `${done} The change will reflect on planner in a few minutes.`;
}

/** The enrolment message for a course outside the current goal. */
export const getEnrolledMessageForGoalMismatch = (
  isTestSeries: boolean,
  isTeskUser: boolean,
  goalName: string,
) => getEnrolledUnenrolledMessage(null, true, isTeskUser, false, isTestSeries, goalName);
