import type { Subscription } from '../types';
import { type BackHandler, type BackOwner, pressBack, pushHandler, setRootHandler } from './backHandlers';

let isListening = false;
let leaveListener = () => {};

/**
 * Maps the browser's back button and the Escape key to the back key. An extra history entry keeps the back
 * button from leaving the page.
 */
function listen(): void {
  if (isListening) return;
  isListening = true;
  const holdPage = () => history.pushState({ holdsPage: true }, '');
  holdPage();
  window.addEventListener('popstate', () => {
    holdPage();
    document.body.dispatchEvent(
      new KeyboardEvent('keydown', { key: 'Escape', bubbles: true, cancelable: true }),
    );
  });
  // Open dialogs listen on the document and stop the event before it gets here.
  window.addEventListener('keydown', (event) => {
    if (event.key === 'Escape' && !event.repeat && !event.defaultPrevented && !pressBack()) leaveApp();
  });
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
  leaveListener();
}

/** A page can't close itself, so the embedding code is notified instead. */
export function onLeaveApp(listener: () => void): void {
  leaveListener = listener;
}
