/*
 * Answers connectivity questions from the phone's current `isOnline` flag, read afresh on each
 * call.
 */
import { networkState, type Phone } from './Phone';

/** Below @react-native-community/netinfo. */
export const createNetInfo = (phone: Phone) => ({
  getCurrentState: async () => networkState(phone.isOnline),
  configure() {},
  addListener() {},
  removeListeners() {},
});
