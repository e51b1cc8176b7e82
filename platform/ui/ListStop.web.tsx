import { type KeyDownEvent, View } from 'react-native';
import type { ListStopProps } from './listStopProps';

/** Makes a long list a single stop of the Tab key. The arrow keys then move among its rows and their buttons. */
export function ListStop({ label, ...view }: ListStopProps) {
  return <View {...view} role="group" aria-label={label} tabIndex={0} onKeyDown={moveInList} />;
}

/** Props for rows that are buttons: coming back with Shift and Tab also leads to the list, not to its last row. */
export const useRowStop = (_isFirst: boolean) => ROW;

const ROW = { tabIndex: -1 } as const;

const REACHABLE = '[tabindex]:not([aria-disabled="true"], h1)';

function moveInList(event: KeyDownEvent) {
  const { key } = event.nativeEvent;
  const list: unknown = event.currentTarget;
  const target: unknown = event.target;
  if (!(list instanceof HTMLElement && target instanceof HTMLElement)) return;
  if (key === 'Tab') leave(list);
  const isUp = key === 'ArrowUp';
  if (!isUp && key !== 'ArrowDown') return;

  const heightOf = (row: Element) => row.getBoundingClientRect().top;
  const rows = [...list.querySelectorAll<HTMLElement>(REACHABLE)].sort(
    (one, other) => heightOf(one) - heightOf(other),
  );
  const at = rows.indexOf(target);
  // From the list itself, the first step leads to the row at its end.
  const next = at < 0 ? rows.at(isUp ? -1 : 0) : rows[at + (isUp ? -1 : 1)];
  if (!next) return;
  event.preventDefault();
  next.focus();
}

/** Lets the browser look for the next stop outside. */
function leave(list: HTMLElement) {
  list.inert = true;
  setTimeout(() => {
    list.inert = false;
  });
}
