import { setAppCovered } from '@kovani/platform/device/appState';
import type { LaunchProperties } from './launchProperties';

/** A screen of the host app that stands over the layer. */
export interface NativePage {
  readonly title: string;
  /** What the layer handed over. */
  readonly details: readonly unknown[];
  /** What the learner can do there besides going back. */
  readonly choices?: readonly {
    readonly title: string;
    readonly note?: string;
    readonly onPress: () => void;
  }[];
  /** Reports the learner's action to the layer, if it is waiting for a result. */
  readonly answer?: (...result: unknown[]) => void;
  readonly onLeave?: () => void;
}

interface PhoneState {
  readonly launch: LaunchProperties;
  readonly isLayerOpen: boolean;
  readonly page: NativePage | undefined;
}

let state: PhoneState = { launch: {}, isLayerOpen: false, page: undefined };
let opening: ReturnType<typeof setTimeout> | undefined;
const listeners = new Set<() => void>();

export const phone = {
  current: () => state,

  subscribe(listener: () => void): () => void {
    listeners.add(listener);
    return () => listeners.delete(listener);
  },
};

function change(changes: Partial<PhoneState>): void {
  state = { ...state, ...changes };
  setAppCovered(!state.isLayerOpen || state.page !== undefined);
  for (const listener of [...listeners]) listener();
}

/** Starts the layer. One that is open ends first, as on a phone: its screens are gone when the next one begins. */
export function openLayer(launch: LaunchProperties): void {
  clearTimeout(opening);
  if (state.isLayerOpen) {
    closeLayer();
    opening = setTimeout(() => openLayer(launch));
  } else {
    change({ launch, isLayerOpen: true });
  }
}

/** Ends the layer; the process goes on, as it does on a phone. */
export function closeLayer(): void {
  change({ isLayerOpen: false, page: undefined });
}

/** The layer ends itself; a page that it has just opened stays in front. */
export function leaveLayer(): void {
  change({ isLayerOpen: false });
}

export function resetPhone(): void {
  clearTimeout(opening);
  state = { launch: {}, isLayerOpen: false, page: undefined };
  setAppCovered(false);
}

export function openPage(page: NativePage): void {
  change({ page });
}

/** Closes the page in front, with what the learner did there if they did anything. */
export function leavePage(...result: unknown[]): void {
  const { page } = state;
  change({ page: undefined });
  page?.onLeave?.();
  if (result.length > 0) page?.answer?.(...result);
}
