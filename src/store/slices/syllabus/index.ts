export * from './actions';
export * from './constants';
export { syllabusLists } from './lists';
export type * from './records';
export { syllabusCoursesOf } from './records';
export { syllabusReducer } from './reducer';
export * from './selectors';
