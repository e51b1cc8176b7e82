import { createContext } from 'react';

/** False inside a covered route or an unselected tab. */
export const ScreenVisible = createContext(true);
