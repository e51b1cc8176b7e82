import { type CommonAction, CommonActionTypes } from '../commonActions';

export interface OpenHouseState {
  readonly isAsyncStorageDataFetched: boolean;
}

export const openHouseInitialState: OpenHouseState = { isAsyncStorageDataFetched: false };

export function openHouseReducer(
  state: OpenHouseState = openHouseInitialState,
  action: CommonAction,
): OpenHouseState {
  switch (action.type) {
    case CommonActionTypes.SET_IS_ASYNC_STORAGE_DATA_FETCHED:
      return { ...state, isAsyncStorageDataFetched: true };
    case CommonActionTypes.RESET_STORE:
      return openHouseInitialState;
    default:
      return state;
  }
}
