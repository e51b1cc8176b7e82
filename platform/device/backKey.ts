import { BackHandler as SystemBackHandler } from 'react-native';
import type { Subscription } from '../types';
import { type BackHandler, pressBack, pushHandler, setRootHandler } from './backHandlers';

let isListening = false;

function listen(): void {
  if (isListening) return;
  isListening = true;
  SystemBackHandler.addEventListener('hardwareBackPress', pressBack);
}

/** Handlers run newest first, until one returns true. */
export function pushBackHandler(handler: BackHandler): Subscription {
  listen();
  return pushHandler(handler);
}

/** Sets the fallback for presses that no other handler consumes. */
export function setRootBackHandler(handler: BackHandler | undefined): void {
  listen();
  setRootHandler(handler);
}

/** Exits the app, like an unhandled back press. */
export function leaveApp(): void {
  SystemBackHandler.exitApp();
}
