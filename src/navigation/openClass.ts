import type { Subscription } from '@kovani/platform/types';
import type { Navigation } from './types';

/** The class in the player, which holds one at a time. */
interface OpenClass {
  hasEnded(): boolean;
  /** Lets `open` replace it. During a call, the learner is asked first. */
  leaveFor(open: (navigation: Navigation) => void): void;
}

let openClass: OpenClass | undefined;

/** Called by the player's screen. */
export function registerClass(opened: OpenClass): Subscription {
  openClass = opened;
  return {
    remove() {
      if (openClass === opened) openClass = undefined;
    },
  };
}

export const getOpenClass = () => openClass;

/** Returns false if the player doesn't show this class, or if the class is over. */
export const returnToClass = (navigation: Navigation, sessionUid: string): boolean =>
  !openClass?.hasEnded() && navigation.returnToBusy({ sessionUid }, 'LiveClass');
