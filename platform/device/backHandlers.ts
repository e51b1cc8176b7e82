import type { Subscription } from '../types';
import type { ScreenFocus } from '../ui/ScreenFocus';

/** The screen that a handler belongs to; the handler is skipped while another one is in front. */
export type BackOwner = Pick<ScreenFocus, 'isFocused'>;

/** Returns true if it handled the press; otherwise the next older handler is called. */
export type BackHandler = () => boolean;

let handlers: readonly BackHandler[] = [];
let rootHandler: BackHandler | undefined;

export function pushHandler(screen: BackOwner, handler: BackHandler): Subscription {
  const own: BackHandler = () => screen.isFocused() && handler();
  handlers = [...handlers, own];
  return {
    remove() {
      handlers = handlers.filter((other) => other !== own);
    },
  };
}

export function setRootHandler(handler: BackHandler | undefined): void {
  rootHandler = handler;
}

/** The newest handler of the screen in front first, the root's last. */
export function pressBack(): boolean {
  const newestFirst = handlers.toReversed();
  return newestFirst.some((handler) => handler()) || (rootHandler?.() ?? false);
}
