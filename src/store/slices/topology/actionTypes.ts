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
