import { createContext } from 'react';

/** What a screen's content needs to know of the screen's requests. */
interface ScreenRequests {
  /** Travels with every action that the screen dispatches. */
  readonly screenKey: string | undefined;
  /** When the latest `load` began, on the clock of `steadyNow`. Earlier failures aren't its own. */
  readonly loadingSince?: number;
}

export const ScreenRequests = createContext<ScreenRequests>({ screenKey: undefined });
