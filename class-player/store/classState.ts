import { combineReducers } from 'redux';
import type { PlayerDispatch, PlayerStore, Thunk } from './playerStore';
import { appReducer } from './slices/app';
import { type ClassData, classDataReducer } from './slices/classData';
import { replayReducer } from './slices/replay';
import { screenReducer } from './slices/screen';
import { videoReducer } from './slices/video';

export const createClassReducer = (seed: ClassData) =>
  combineReducers({
    app: appReducer,
    classData: (state: ClassData = seed, action: Parameters<typeof classDataReducer>[1]) =>
      classDataReducer(state, action),
    replay: replayReducer,
    screen: screenReducer,
    video: videoReducer,
  });

export type ClassState = ReturnType<ReturnType<typeof createClassReducer>>;
export type ClassStore = PlayerStore<ClassState>;
export type ClassDispatch = PlayerDispatch<ClassState>;
export type ClassThunk<Result = void> = Thunk<ClassState, Result>;
