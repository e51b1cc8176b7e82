import { useSelector, useStore } from 'react-redux';
import { combineReducers } from 'redux';
import type { PlayerStore } from './playerStore';
import { type OpenHouseState, openHouseReducer } from './slices/openHouse';
import { type RaiseHandSlice, raiseHandReducer } from './slices/raiseHand';

export const openHouseRootReducer = combineReducers({
  openHouse: openHouseReducer,
  raiseHand: raiseHandReducer,
});

export interface OpenHouseRoot {
  readonly openHouse: OpenHouseState;
  readonly raiseHand: RaiseHandSlice;
}

export type OpenHouseStore = PlayerStore<OpenHouseRoot>;

export const useRoomSelector = useSelector.withTypes<OpenHouseRoot>();

export const useRoomStore = useStore.withTypes<OpenHouseStore>();

/** One field of the `openHouse` slice. */
export const useRoomField = <Name extends keyof OpenHouseState>(name: Name): OpenHouseState[Name] =>
  useRoomSelector(({ openHouse }) => openHouse[name]);
