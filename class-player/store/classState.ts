/*
 * Combines the slice reducers into the reducer of one class store and derives the store's types
 * from it. The reducer is built for each class, because the seed supplies the starting values of
 * two slices. A slice added here also appears in the state type, so there is no second list to
 * keep in step.
 */
import { combineReducers } from 'redux';
import type { PlayerDispatch, PlayerStore, Thunk } from './playerStore';
import { appReducer } from './slices/app';
import { chatReducer } from './slices/chat';
import { type ClassData, classDataReducer } from './slices/classData';
import { doubtsReducer } from './slices/doubts';
import {
  type DoubtsPlayerAction,
  type DoubtsPlayerState,
  doubtsPlayerReducer,
  getDoubtsPlayerInitialState,
} from './slices/doubtsPlayer';
import { handoutsReducer } from './slices/handouts';
import { learnerNotesReducer } from './slices/learnerNotes';
import { mentoringReducer } from './slices/mentoring';
import { pollReducer } from './slices/poll';
import { raiseHandReducer } from './slices/raiseHand';
import { replayReducer } from './slices/replay';
import { screenReducer } from './slices/screen';
import { sidebarReducer } from './slices/sidebar';
import { videoReducer } from './slices/video';

export const createClassReducer = (seed: ClassData) =>
  combineReducers({
    app: appReducer,
    chat: chatReducer,
    // The seed is used only while the slice is undefined, as on the store's first action; after
    // that, the slice's own reducer decides.
    classData: (state: ClassData = seed, action: Parameters<typeof classDataReducer>[1]) =>
      classDataReducer(state, action),
    doubts: doubtsReducer,
    mentoring: mentoringReducer,
    raiseHand: raiseHandReducer,
    handouts: handoutsReducer,
    learnerNotes: learnerNotesReducer,
    // The starting state is made from the seed's lesson, not from the current class data, so later
    // changes to that slice don't reach this one through the default.
    doubtsPlayer: (
      state: DoubtsPlayerState = getDoubtsPlayerInitialState(seed.lessonId, seed.lessonData),
      action: DoubtsPlayerAction,
    ) => doubtsPlayerReducer(state, action),
    replay: replayReducer,
    poll: pollReducer,
    screen: screenReducer,
    sidebar: sidebarReducer,
    video: videoReducer,
  });

export type ClassState = ReturnType<ReturnType<typeof createClassReducer>>;
export type ClassStore = PlayerStore<ClassState>;
export type ClassDispatch = PlayerDispatch<ClassState>;
export type ClassThunk<Result = void> = Thunk<ClassState, Result>;
