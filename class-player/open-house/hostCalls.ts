import type { OpenHouseStore } from '@kovani/class-player/store/openHouseState';
import { openHouse } from '@kovani/platform/host';
import { inCallAudio } from '@kovani/platform/media/inCallAudio';
import type { ScreenProps } from './navigation';

export function notifyHost(method: 'onOpenHouseStarted' | 'onOpenHouseStopped'): void {
  try {
    openHouse[method]?.();
  } catch {
    // The room doesn't depend on the host's bookkeeping.
  }
}

export const routeCallAudio = (step: keyof typeof inCallAudio): void =>
  void inCallAudio[step]().catch(() => {});

const stopped = new WeakSet<OpenHouseStore>();

/** Hands control back to the host app, once per launch: a second call would close another of its screens. */
export function stopOpenHouseSession(store: OpenHouseStore, { goBack }: ScreenProps): void {
  if (stopped.has(store)) return;
  stopped.add(store);
  goBack({ hasSessionEnded: store.getState().openHouse.hasSessionEnded });
  routeCallAudio('stop');
  notifyHost('onOpenHouseStopped');
}
