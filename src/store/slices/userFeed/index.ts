export * from './actions';
export { BOOKMARK_ITEM, BOOKMARK_ITEM_WITHOUT_GOAL } from './actionTypes';
export * from './bookmarks';
export * from './lists';
export * from './reducer';
