/*
 * Shows a text over the page in a fixed element and removes it after 2 or 3.5 seconds. `shown`
 * keeps the current element with its timer, so there is at most one toast: each call removes the
 * old one before it adds its own.
 */
import type { ToastOptions } from '../types';

const SHOWN_FOR_MS = { short: 2000, long: 3500 };
const DEFAULT_OFFSET = 64;

let shown: { element: HTMLElement; timer: ReturnType<typeof setTimeout> } | undefined;

/** As on Android, a new toast replaces the current one. */
export function showToast(
  text: string,
  { duration = 'short', gravity = 'bottom', offset = DEFAULT_OFFSET }: ToastOptions = {},
): void {
  removeToast();
  // A bare number is the distance from the edge that `gravity` names. In the centre, only `x`
  // counts.
  const { x, y } = typeof offset === 'object' ? offset : { x: 0, y: offset };
  const element = document.createElement('div');
  element.setAttribute('role', 'status');
  element.textContent = text;
  Object.assign(element.style, {
    position: 'fixed',
    left: `calc(50% + ${x}px)`,
    zIndex: '10001',
    width: 'max-content',
    maxWidth: '80%',
    boxSizing: 'border-box',
    padding: '10px 18px',
    borderRadius: '20px',
    background: 'light-dark(#30343b, #dfe3e8)',
    color: 'light-dark(#ffffff, #1f2937)',
    font: '14px/20px sans-serif',
    textAlign: 'center',
    textWrap: 'balance',
    pointerEvents: 'none',
    transform: gravity === 'center' ? 'translate(-50%, -50%)' : 'translateX(-50%)',
    ...(gravity === 'center' ? { top: '50%' } : { [gravity]: `${y}px` }),
  });
  document.body.append(element);
  shown = { element, timer: setTimeout(removeToast, SHOWN_FOR_MS[duration]) };
}

function removeToast(): void {
  if (!shown) return;
  // Otherwise the timer of a replaced toast would remove its successor too early.
  clearTimeout(shown.timer);
  shown.element.remove();
  shown = undefined;
}
