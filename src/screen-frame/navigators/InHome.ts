import { createContext } from 'react';

/** True inside a home's drawer. A tab's screen can also be opened on its own, on the root stack. */
export const InHome = createContext(false);
