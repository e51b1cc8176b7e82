import { createContext, useContext } from 'react';
import type { ClassSession } from './ClassSession';

export const ClassContext = createContext<ClassSession | null>(null);

/** The running class's commands and engines. It never changes, so it never causes a render. */
export function useClass(): ClassSession {
  const session = useContext(ClassContext);
  if (!session) throw new Error('useClass needs a class screen above it');
  return session;
}
