/** One timer for many listeners, such as the rows of a list. It runs while there are any. */
export function sharedTimer(milliseconds: number): (listener: () => void) => () => void {
  const listeners = new Set<() => void>();
  let timer: ReturnType<typeof setInterval> | undefined;
  return function listenToTimer(listener) {
    listeners.add(listener);
    timer ??= setInterval(() => {
      for (const notify of [...listeners]) notify();
    }, milliseconds);
    return () => {
      listeners.delete(listener);
      if (listeners.size > 0) return;
      clearInterval(timer);
      timer = undefined;
    };
  };
}
