/** Runs inside the page. It is serialised, so it can't use anything from this module's scope. */
export function createSpeedProbe(firstText: string) {
  /** Milliseconds from a moment until something new with this text has been painted. */
  function timeUntil(text: string, since = performance.now()): Promise<number> {
    return new Promise((resolve) => {
      const observer = new MutationObserver((changes) => {
        const added = changes.flatMap(({ addedNodes }) => [...addedNodes]);
        if (!added.some(({ textContent }) => textContent?.includes(text))) return;
        observer.disconnect();
        requestAnimationFrame(() => setTimeout(() => resolve(performance.now() - since)));
      });
      observer.observe(document, { childList: true, subtree: true });
    });
  }

  /** A list without any of the app's code. */
  function addPlainRows(count: number): HTMLElement {
    const list = document.createElement('div');
    Object.assign(list.style, { position: 'fixed', inset: 0, overflow: 'auto', background: 'white' });
    for (let index = 0; index < count; index++) {
      const row = document.createElement('div');
      row.style.padding = '20px';
      row.append(`Row ${index}`);
      list.append(row);
    }
    document.body.append(list);
    list.getBoundingClientRect();
    return list;
  }

  /** Scrolls as after a fling. Returns the 95th percentile of the frame times. */
  async function scroll(list: Element): Promise<number> {
    const frames: number[] = [];
    const end = performance.now() + 2000;
    for (let last = performance.now(); last < end; ) {
      const now = await new Promise<number>(requestAnimationFrame);
      frames.push(now - last);
      list.scrollTop += 1.5 * (now - last);
      last = now;
    }
    return frames.sort((one, other) => one - other)[Math.floor(frames.length * 0.95)] ?? 0;
  }

  window.speedProbe = {
    start: timeUntil(firstText, 0),
    timeUntil,
    drawPlainRows(count: number) {
      const since = performance.now();
      addPlainRows(count).remove();
      return performance.now() - since;
    },
    async scrollPlainRows(count: number) {
      const list = addPlainRows(count);
      const time = await scroll(list);
      list.remove();
      return time;
    },
    /** Scrolls the list that contains a row. */
    scrollListOf(row: Element) {
      let list = row;
      while (list.parentElement && getComputedStyle(list).overflowY !== 'auto') list = list.parentElement;
      return scroll(list);
    },
  };
}

interface SpeedProbe {
  readonly start: Promise<number>;
  timeUntil(text: string): Promise<number>;
  drawPlainRows(count: number): number;
  scrollPlainRows(count: number): Promise<number>;
  scrollListOf(row: Element): Promise<number>;
}

declare global {
  interface Window {
    speedProbe: SpeedProbe;
  }
}
