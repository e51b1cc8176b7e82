/*
 * Sends a learner's enrolment change for a course and lets callers set the same mark without a
 * request. The request describes its optimistic change as an 'isEnrolled' mark on the course id,
 * and the local updaters set that flag directly through setMark. The reducer only follows the
 * request's progress.
 */
import { courseEnrolmentPath } from '@kovani/app/services/endpoints/zelra';
import { defineRequest } from '../../defineRequest';
import { setMark } from '../../marks';
import { reducerOf } from '../../sliceTools';

export interface Enrolment {
  readonly courseId: string;
  readonly enroll: boolean;
}

export const changeEnrolment = defineRequest('zelra/ENROLL_ZELRA_COURSE_SUBSCRIPTION', {
  url: ({ courseId }: Enrolment) => courseEnrolmentPath(courseId),
  body: ({ enroll }) => ({ enroll }),
  confirm: 'unnecessary',
  // The previous value is derived from the request, not read from the store: enrolling gives value
  // true and previous false, leaving gives value false and previous true.
  optimistic: ({ courseId, enroll }) => ({
    subject: courseId,
    flag: 'isEnrolled',
    value: enroll,
    previous: !enroll,
  }),
});
export const enrollZelraCourseInSubscription = (courseId: string, enroll: boolean) =>
  changeEnrolment({ courseId, enroll });

// These show an enrolment without a request. It applies wherever the course is shown.

export const updateEnrollStatusLocal = (courseId: string, enroll: boolean) =>
  setMark('isEnrolled', courseId, enroll);
export { updateEnrollStatusLocal as updateEnrollStatusLocalAndRemoveConflicts };
/**
 * The list and topic are ignored because the mark belongs to the course id, not to a place in a
 * list.
 */
export const updateEnrollStatusList = (
  _listName: 'topicOngoingZelraCourses' | 'topicUpcomingZelraCourses',
  _topicUid: string,
  courseId: string,
  enroll: boolean,
) => updateEnrollStatusLocal(courseId, enroll);
export const updateEnrollStatusTestSeriesListLocal = (
  _listKey: string,
  _goalUid: string,
  _filter: number,
  seriesUid: string,
  enroll: boolean,
) => updateEnrollStatusLocal(seriesUid, enroll);

interface EnrolmentState {
  readonly updatingEnrollStatus: boolean;
}

const setUpdating = (updatingEnrollStatus: boolean) => (state: EnrolmentState) => ({
  ...state,
  updatingEnrollStatus,
});

/**
 * Success and failure both clear the flag, so a refused change doesn't leave it set.
 */
export const enrolmentReducer = reducerOf<EnrolmentState>(
  { updatingEnrollStatus: false },
  changeEnrolment.on({
    request: setUpdating(true),
    success: setUpdating(false),
    failure: setUpdating(false),
  }),
);
