export * from './actions';
export * from './bookmarks';
export * from './lists';
export * from './reducer';
