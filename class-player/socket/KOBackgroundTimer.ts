/*
 * Starts one-shot timers that hand back their own cancel function, using either the ordinary
 * setTimeout or the platform's background timer, so that SocketConnection can run its delays
 * without knowing which one it has.
 */
import type { Stop } from '@kovani/class-player/utils/Listeners';
import { backgroundTimer } from '@kovani/platform/device/backgroundTimer';

export type StartTimer = (milliseconds: number, run: () => void) => Stop;

const plain: StartTimer = (milliseconds, run) => {
  const timer = setTimeout(run, milliseconds);
  return () => clearTimeout(timer);
};

const inBackground: StartTimer = (milliseconds, run) => {
  const timer = backgroundTimer.setTimeout(run, milliseconds);
  return () => backgroundTimer.clearTimeout(timer);
};

export const KOBackgroundTimer = {
  timers: (runInBackground: boolean): StartTimer => (runInBackground ? inBackground : plain),
};
