export type { LaunchProperties } from './launchProperties';
export * from './lists';
export * from './profileActions';
export { userReducer } from './reducer';
export * from './selectors';
export * from './sessionActions';
export * from './talkActions';
export type * from './types';
