import { createContext } from 'react';

/** False inside a route that is covered, or whose tab is not the chosen one. */
export const InSight = createContext(true);
