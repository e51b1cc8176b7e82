/*
 * Gathers the profile's parts, so that their reducers become one reducer and their actions and
 * selectors can be imported from one place.
 */
import { combineReducers } from 'redux';
import { educatorCoursesFields } from './educatorCourses';
import { educatorFields } from './educators';
import { learnerFields } from './learners';
import { libraryFields } from './library';
import { peopleFields } from './people';
import { reportFields } from './reports';

export {
  updateLessonDownloadStatus,
  updateLessonDownloadStatus as updateLessonDownloadStatusInDownloads,
} from '../downloads';
export * from './educatorCourses';
export * from './educators';
export * from './learners';
export * from './library';
export * from './ownLists';
export * from './people';
export * from './reports';

/**
 * Field names must differ between the parts, as a later spread would silently replace an earlier
 * reducer.
 */
export const profileReducer = combineReducers({
  ...educatorCoursesFields,
  ...educatorFields,
  ...learnerFields,
  ...libraryFields,
  ...peopleFields,
  ...reportFields,
});
