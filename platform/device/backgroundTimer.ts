import { onHostEvent, openHouse } from '../host';
import { onAppStateChange } from './appState';

/**
 * Wall-clock timers. Phones and browsers throttle or suspend normal timers in the background. These fire on time
 * where the host offers timers, and else as soon as the app returns to the foreground. Intervals don't drift.
 */

interface Timer {
  readonly run: () => void;
  /** The interval; undefined for a one-shot timer. */
  readonly every?: number;
  due: number;
  handle?: ReturnType<typeof setTimeout>;
  /** Names the current wait to the host, so that its report of an earlier one is ignored. */
  hostId?: number;
}

const timers = new Map<number, Timer>();
let lastId = 0;
let lastHostId = 0;
let isWatching = false;

export const backgroundTimer = {
  setTimeout(run: () => void, delay = 0): number {
    return start({ run, due: Date.now() + delay });
  },

  setInterval(run: () => void, every: number): number {
    const step = Math.max(1, every);
    return start({ run, every: step, due: Date.now() + step });
  },

  clearTimeout: stop,
  clearInterval: stop,
};

function start(timer: Timer): number {
  watchWakeUps();
  lastId += 1;
  timers.set(lastId, timer);
  wait(lastId, timer);
  return lastId;
}

function stop(id: number | undefined): void {
  if (id === undefined) return;
  clearTimeout(timers.get(id)?.handle);
  timers.delete(id);
}

function wait(id: number, timer: Timer): void {
  const delay = Math.max(0, timer.due - Date.now());
  timer.handle = setTimeout(() => fire(id, timer), delay);
  timer.hostId = ++lastHostId;
  openHouse.startTimer?.(timer.hostId, delay);
}

function fire(id: number, timer: Timer): void {
  clearTimeout(timer.handle);
  if (timer.every === undefined) {
    timers.delete(id);
  } else {
    const missed = Math.max(0, Math.floor((Date.now() - timer.due) / timer.every));
    timer.due += (missed + 1) * timer.every;
    wait(id, timer);
  }
  timer.run();
}

function watchWakeUps(): void {
  if (isWatching) return;
  isWatching = true;
  onHostEvent('OpenHouseTimer', ({ id: hostId }) => {
    const due = [...timers].find(([, timer]) => timer.hostId === hostId);
    if (due) fire(...due);
  });
  onAppStateChange((state) => {
    if (state !== 'active') return;
    for (const [id, timer] of [...timers]) {
      if (timer.due <= Date.now() && timers.has(id)) fire(id, timer);
    }
  });
}
