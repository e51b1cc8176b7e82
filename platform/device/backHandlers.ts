import type { Subscription } from '../types';

/** Returns true if it handled the press; otherwise the next older handler is called. */
export type BackHandler = () => boolean;

let handlers: readonly BackHandler[] = [];
let rootHandler: BackHandler | undefined;

export function pushHandler(handler: BackHandler): Subscription {
  const own: BackHandler = () => handler();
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

/** Newest handler first, the root's last. */
export function pressBack(): boolean {
  const asked = handlers.toReversed();
  return asked.some((handler) => handler()) || (rootHandler?.() ?? false);
}
