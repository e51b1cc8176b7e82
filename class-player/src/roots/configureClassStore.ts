/*
 * Creates a store whose class data starts from the given values.
 */
import { combineReducers } from 'redux';
import { createPlayerStore } from '../store/playerStore';
import { appReducer } from '../store/slices/app';
import { type ClassData, classDataReducer } from '../store/slices/classData';

/** The store of one try at a class. */
export const configureClassStore = (begun: ClassData) =>
  createPlayerStore(
    combineReducers({
      app: appReducer,
      // Redux first calls a reducer with an undefined state; the default then supplies this try's
      // data.
      classData: (state: ClassData = begun, action: Parameters<typeof classDataReducer>[1]) =>
        classDataReducer(state, action),
    }),
  );

export type ClassStore = ReturnType<typeof configureClassStore>;
