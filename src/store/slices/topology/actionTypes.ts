import { requestFamilies } from '../../sliceTools';

export const requests = requestFamilies('topology', [
  'LOAD_NODE',
  'LOAD_NODE_COURSES',
  'LOAD_NODE_LISTS',
  'LOAD_NODE_CHILDREN',
  'LOAD_NODE_CHILDREN_COURSES',
  'LOAD_EDUCATOR_LEADERBOARD',
]);

export const SHOW_LANGUAGE_NOTICE = 'topology/SHOW_LANGUAGE_NOTICE';

export const RESET_NODE_COURSES = 'topology/RESET_NODE_COURSES';
export const RESET_NODE_LISTS = 'topology/RESET_NODE_LISTS';
export const RESET_NODE_CHILDREN_COURSES = 'topology/RESET_NODE_CHILDREN_COURSES';
export const RESET_EDUCATOR_LEADERBOARD = 'topology/RESET_EDUCATOR_LEADERBOARD';

export const BOOKMARK_COURSE = 'topology/BOOKMARK_COURSE';
export const BOOKMARK_LIST = 'topology/BOOKMARK_LIST';
export const BOOKMARK_CHILDREN_COURSE = 'topology/BOOKMARK_CHILDREN_COURSE';
export const UPDATE_COURSE_DOWNLOADS = 'topology/UPDATE_COURSE_DOWNLOADS';
export const UPDATE_CHILDREN_COURSE_DOWNLOADS = 'topology/UPDATE_CHILDREN_COURSE_DOWNLOADS';
export const FOLLOW_USER_EVENT = 'topology/FOLLOW_USER_EVENT';
