/*
 * Creates the open house store from its root reducer alone, without seed or socket middleware.
 */
import { type OpenHouseStore, openHouseRootReducer } from '@kovani/class-player/store/openHouseState';
import { createPlayerStore } from '@kovani/class-player/store/playerStore';

export const configureOpenHouseStore = (): OpenHouseStore => createPlayerStore(openHouseRootReducer);
