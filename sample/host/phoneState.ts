import { setAppCovered } from '@kovani/platform/device/appState';
import type { LaunchProperties } from './launchProperties';

/** A screen of the host that covers the app. */
export interface NativePage {
  readonly title: string;
  /** The arguments of the call that opened it. */
  readonly details: readonly unknown[];
  /** What the learner can do there besides going back. */
  readonly choices?: readonly {
    readonly title: string;
    readonly note?: string;
    readonly onPress: () => void;
  }[];
  /** Reports the learner's action to the app, if it is waiting for a result. */
  readonly callback?: (...result: unknown[]) => void;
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

/** Starts the app. As on a phone, one that is already open ends first, with its screens. */
export function openLayer(launch: LaunchProperties): void {
  clearTimeout(opening);
  if (state.isLayerOpen) {
    closeLayer();
    opening = setTimeout(() => openLayer(launch));
  } else {
    change({ launch, isLayerOpen: true });
  }
}

/** Closes the app. As on a phone, the process keeps running. */
export function closeLayer(): void {
  change({ isLayerOpen: false, page: undefined });
}

/** The app closes itself; a host screen that it has just opened stays. */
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

/** Closes the host screen in front, with the learner's action if there was one. */
export function leavePage(...result: unknown[]): void {
  const { page } = state;
  change({ page: undefined });
  page?.onLeave?.();
  if (result.length > 0) page?.callback?.(...result);
}
