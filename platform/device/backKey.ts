import { BackHandler as SystemBackHandler } from 'react-native';
import type { Subscription } from '../types';
import { type BackHandler, type BackOwner, pressBack, pushHandler, setRootHandler } from './backHandlers';

let isListening = false;

function listen(): void {
  if (isListening) return;
  isListening = true;
  SystemBackHandler.addEventListener('hardwareBackPress', pressBack);
}

/** The handlers of the screen in front run newest first, until one returns true. */
export function pushBackHandler(screen: BackOwner, handler: BackHandler): Subscription {
  listen();
  return pushHandler(screen, handler);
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
