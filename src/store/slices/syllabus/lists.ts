import type { ListFamilies } from '../../lists/paginatorState';
import { listTypes } from '../../sliceTools';
import { moreCoursesKey } from './actions';
import * as types from './actionTypes';

const { requests } = types;

export const syllabusLists: ListFamilies = {
  syllabusCompletedCourses: {
    types: listTypes(requests.FETCH_SYLLABUS_COMPLETED_COURSES, types.FETCH_SYLLABUS_COMPLETED_COURSES_RESET),
    mapActionToKey: ({ topologyUid }) => topologyUid,
  },
  moreCourses: {
    types: listTypes(requests.FETCH_MORE_COURSES, types.FETCH_MORE_COURSES_RESET),
    mapActionToKey: ({ topologyUid, status, courseType, language }) =>
      moreCoursesKey(String(topologyUid), status, courseType, language),
  },
};
