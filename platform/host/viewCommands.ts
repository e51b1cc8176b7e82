import type { ComponentRef } from 'react';
import { findNodeHandle, UIManager, type View } from 'react-native';

/** Android takes a command's name, though the types only know its number. */
interface NamedCommands {
  dispatchViewManagerCommand(handle: number, command: string | number, values: unknown[]): void;
}

const commands: NamedCommands = UIManager;

/** Sends a command to a view of the host's, if it is mounted. */
export function sendViewCommand(
  view: ComponentRef<typeof View> | null,
  name: string,
  values: unknown[],
): void {
  const handle = findNodeHandle(view);
  if (handle) commands.dispatchViewManagerCommand(handle, name, values);
}
