import { onAppStateChange } from './appState';

/**
 * Wall-clock timers. Phones and browsers throttle or suspend normal timers in the background; these fire as
 * soon as the app returns to the foreground if they are overdue, and intervals don't drift.
 */

interface Timer {
  readonly run: () => void;
  /** The interval; undefined for a one-shot timer. */
  readonly every?: number;
  due: number;
  handle?: ReturnType<typeof setTimeout>;
}

const timers = new Map<number, Timer>();
let lastId = 0;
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
  watchAppState();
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
  timer.handle = setTimeout(() => fire(id, timer), Math.max(0, timer.due - Date.now()));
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

function watchAppState(): void {
  if (isWatching) return;
  isWatching = true;
  onAppStateChange((state) => {
    if (state !== 'active') return;
    for (const [id, timer] of [...timers]) {
      if (timer.due <= Date.now() && timers.has(id)) fire(id, timer);
    }
  });
}
