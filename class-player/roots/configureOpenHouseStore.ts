import { createPlayerStore } from '@kovani/class-player/store/playerStore';
import { openHouseReducer } from '@kovani/class-player/store/slices/openHouse';
import { combineReducers } from 'redux';

export const configureOpenHouseStore = () =>
  createPlayerStore(combineReducers({ openHouse: openHouseReducer }));
