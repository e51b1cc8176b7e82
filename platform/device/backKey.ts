import { BackHandler as SystemBackHandler } from 'react-native';
import type { Subscription } from '../types';
import { type BackHandler, pressBack, pushHandler, setRootHandler } from './backHandlers';

export type { BackHandler } from './backHandlers';

let isListening = false;

function listen(): void {
  if (isListening) return;
  isListening = true;
  SystemBackHandler.addEventListener('hardwareBackPress', pressBack);
}

/** The newest handler is asked first; it answers true when it took the press. */
export function pushBackHandler(handler: BackHandler): Subscription {
  listen();
  return pushHandler(handler);
}

/** The handler that is asked when no other took the press. */
export function setRootBackHandler(handler: BackHandler | undefined): void {
  listen();
  setRootHandler(handler);
}

/** Leaves the app, as the phone does on a back press that nobody takes. */
export function leaveApp(): void {
  SystemBackHandler.exitApp();
}
