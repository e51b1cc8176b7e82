/*
 * Hands the room's controls to nested views; the default of undefined lets the hook detect a
 * missing provider and throw.
 */
import { createContext, useContext } from 'react';
import type { RoomControls } from '../session/RoomControls';

export const ControlsContext = createContext<RoomControls | undefined>(undefined);

export function useControls(): RoomControls {
  const controls = useContext(ControlsContext);
  if (!controls) throw new Error('This view belongs inside the room screen');
  return controls;
}
