import { coverApp } from '@kovani/platform/appState';
import type { LaunchProperties } from './launchProperties';

/** A screen of the host app that stands over the layer. */
export interface NativePage {
  readonly name: string;
  readonly details: readonly unknown[];
  /** What the learner can finish there; the layer is told before the page closes. */
  readonly finish?: () => void;
}

export interface PhoneState {
  readonly isLayerOpen: boolean;
  /** Counts the starts of the layer. */
  readonly run: number;
  /** What the latest start changed in the launch properties. */
  readonly changes: LaunchProperties;
  readonly page: NativePage | undefined;
}

let state: PhoneState = { isLayerOpen: true, run: 0, changes: {}, page: undefined };
const listeners = new Set<() => void>();

export const phone = {
  current: () => state,

  subscribe(listener: () => void): () => void {
    listeners.add(listener);
    return () => listeners.delete(listener);
  },

  change(changes: Partial<PhoneState>): void {
    state = { ...state, ...changes };
    coverApp(state.page !== undefined);
    for (const listener of [...listeners]) listener();
  },
};

export function openPage(name: string, details: readonly unknown[] = [], finish?: () => void): void {
  phone.change({ page: { name, details, finish } });
}

export function leavePage(): void {
  if (state.page) phone.change({ page: undefined });
}

/** Ends the layer; it can be started again in the same process, as the host does. */
export function closeLayer(): void {
  phone.change({ isLayerOpen: false });
}

export function openLayer(changes: LaunchProperties): void {
  phone.change({ isLayerOpen: true, run: state.run + 1, changes, page: undefined });
}
