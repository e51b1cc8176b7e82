import {
  getZelraCourseFeedbackOptions,
  getZelraTestSeriesFeedbackOptions,
} from '@kovani/app/store/slices/zelra';
import { quietly } from '@kovani/app/store/storeHelpers';

/** Loads the rating form of a course or test series. */
export const loadCourseForm = (courseUid: string, isTestSeries = false) =>
  (isTestSeries ? getZelraTestSeriesFeedbackOptions : getZelraCourseFeedbackOptions)(courseUid);

/** For pages that only show the rating. */
export const loadRating = (courseUid: string, isTestSeries = false) =>
  quietly(loadCourseForm(courseUid, isTestSeries));
