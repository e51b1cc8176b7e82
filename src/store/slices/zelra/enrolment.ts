import { courseEnrolmentPath } from '@kovani/app/services/endpoints/zelra';
import { postRequest } from '../../sliceTools';
import * as types from './actionTypes';

export const enrollZelraCourseInSubscription = (courseId: string, enroll: boolean) =>
  postRequest(
    types.requests.ENROLL_ZELRA_COURSE_SUBSCRIPTION,
    courseEnrolmentPath(courseId),
    { enroll },
    { courseId, enroll },
  );

// Optimistic and local-only updates

export const updateEnrollStatusLocal = (courseId: string, enroll: boolean) => ({
  type: types.UPDATE_ENROLL_STATUS,
  courseId,
  enroll,
});

/** In the lists of one topic. */
export const updateEnrollStatusList = (
  _listName: 'topicOngoingZelraCourses' | 'topicUpcomingZelraCourses',
  topicUid: string,
  courseId: string,
  enroll: boolean,
) => ({ ...updateEnrollStatusLocal(courseId, enroll), key: topicUid });

/** In one list of test series. */
export const updateEnrollStatusTestSeriesListLocal = (
  listKey: string,
  _goalUid: string,
  _filter: number,
  seriesUid: string,
  enroll: boolean,
) => ({ ...updateEnrollStatusLocal(seriesUid, enroll), key: listKey });

export const updateBatchEnrollStatusLocal = (batchUid: string, enroll: boolean) => ({
  type: types.UPDATE_BATCH_ENROLL_STATUS,
  courseId: batchUid,
  enroll,
});
/** In the block of one topic of a feed. */
export const updateTopicEnrollStatusLocal = (topicChildUid: string, courseId: string, enroll: boolean) => ({
  type: types.UPDATE_TOPIC_ENROLL_STATUS,
  topicChildUid,
  courseId,
  enroll,
});
export const removeLessonLocal = (lessonUid: string) => ({ type: types.REMOVE_LESSON, lessonUid });
export const markLessonWatchedLocal = (lessonUid: string) => ({ type: types.MARK_LESSON_WATCHED, lessonUid });
