import { type KeyDownEvent, View } from 'react-native';
import type { ListStopProps } from './listStopProps';

/** Makes a long list a single stop of the Tab key. The arrow keys then move among its rows. */
export function ListStop({ label, ...view }: ListStopProps) {
  return <View {...view} role="group" aria-label={label} tabIndex={0} onKeyDown={moveAmongRows} />;
}

/** Props for what can be pressed in a row. */
export const useRowStop = (_isFirst: boolean) => ROW;

const ROW = { tabIndex: -1 } as const;

function moveAmongRows(event: KeyDownEvent) {
  const { key } = event.nativeEvent;
  const list: unknown = event.currentTarget;
  const target: unknown = event.target;
  if (!(list instanceof HTMLElement && target instanceof HTMLElement)) return;
  if (!/^Arrow(Up|Down)$/.test(key)) return;
  const heightOf = (row: Element) => row.getBoundingClientRect().top;
  const rows = [...list.querySelectorAll<HTMLElement>('[tabindex="-1"]')].sort(
    (one, other) => heightOf(one) - heightOf(other),
  );
  const at = rows.indexOf(target);
  const isUp = key === 'ArrowUp';
  // From the list itself, the first step leads to the row at its end.
  const next = at < 0 ? rows.at(isUp ? -1 : 0) : rows[at + (isUp ? -1 : 1)];
  if (!next) return;
  event.preventDefault();
  next.focus();
}
