import { type ComponentProps, createContext } from 'react';
import type { HostInstance, View } from 'react-native';

export interface CoveredProps extends ComponentProps<typeof View> {
  /** Something lies over it, and leaves it in view. */
  readonly isCovered: boolean;
  /** It isn't displayed at all. When it comes back, it gets the focus back, too. */
  readonly isHidden?: boolean;
}

/** The titles in a `Covered`. Its focus returns to one if what had it is gone. */
export const Beginnings = createContext<Set<HostInstance> | undefined>(undefined);

/** Whether a view lies in a `Covered` that is covered. */
export const IsCovered = createContext(false);
