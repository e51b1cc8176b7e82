import type { Subscription } from '../types';
import { type BackHandler, pressBack, pushHandler, setRootHandler } from './backHandlers';

export type { BackHandler } from './backHandlers';

let isListening = false;
let leaveListener = () => {};

/**
 * The browser's back button and the Escape key are the phone's back key. One history entry of our own
 * stands in front of the page, so that a press of the back button stays here and can be answered.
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
  // Open dialogs listen on the document and keep the key to themselves.
  window.addEventListener('keydown', (event) => {
    if (event.key === 'Escape' && !event.repeat && !event.defaultPrevented && !pressBack()) leaveApp();
  });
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
  leaveListener();
}

/** Whoever runs the app in this page is told when the learner leaves it; a page can't close itself. */
export function onLeaveApp(listener: () => void): void {
  leaveListener = listener;
}
