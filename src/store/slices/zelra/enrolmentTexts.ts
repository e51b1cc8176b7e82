/** A completed course stands in no planner. */
const COMPLETED_COURSE = 20;

/** What the learner reads after enrolling in a course or leaving it. */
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

/** The same for a course of another goal than the current one. */
export const getEnrolledMessageForGoalMismatch = (
  isTestSeries: boolean,
  isTeskUser: boolean,
  goalName: string,
) => getEnrolledUnenrolledMessage(null, true, isTeskUser, false, isTestSeries, goalName);
