import { onAppStateChange } from './appState';

/**
 * Timers that go by the clock. Phones and browsers slow ordinary timers down or stop them while the app is
 * in the background; what has become due by then runs as soon as the app is in front again, and an interval
 * keeps its beat.
 */

interface Timer {
  readonly run: () => void;
  /** The interval's length; nothing for a timer that runs once. */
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
