import { combineReducers } from 'redux';
import { createPlayerStore } from '../store/playerStore';
import { openHouseReducer } from '../store/slices/openHouse';

/** The store of one audio room. */
export const configureOpenHouseStore = () =>
  createPlayerStore(combineReducers({ openHouse: openHouseReducer }));
