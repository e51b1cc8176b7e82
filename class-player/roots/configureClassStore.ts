import { createPlayerStore } from '@kovani/class-player/store/playerStore';
import { appReducer } from '@kovani/class-player/store/slices/app';
import { type ClassData, classDataReducer } from '@kovani/class-player/store/slices/classData';
import { combineReducers } from 'redux';

/** Each retry gets a new store. */
export const configureClassStore = (begun: ClassData) =>
  createPlayerStore(
    combineReducers({
      app: appReducer,
      classData: (state: ClassData = begun, action: Parameters<typeof classDataReducer>[1]) =>
        classDataReducer(state, action),
    }),
  );

export type ClassStore = ReturnType<typeof configureClassStore>;
