import { createContext } from 'react';

/** The key of the screen around a component. It travels with all that the screen's content requests. */
export const ScreenKey = createContext<string | undefined>(undefined);
