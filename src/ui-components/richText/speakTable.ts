import type { Inline } from './blockTypes';
import type { Tag } from './markup';
import { speakLine, textOf } from './speakLine';

/** The cells of each row, for screen readers, which can't look into a table. */
export type Cells = Inline[][][];

const APART = /^(br|div|li|p)$/;

/** Begins the cell or the line that a tag opens. */
export function openCell(cells: Cells, { name }: Tag) {
  if (name === 'tr' || name === 'caption') cells.push([]);
  if (/^(td|th|caption)$/.test(name)) {
    if (cells.length === 0) cells.push([]);
    cells.at(-1)?.push([]);
  } else if (APART.test(name)) addToCell(cells, { kind: 'text', key: 0, text: ' ', marks: {} });
}

export function addToCell(cells: Cells, inline: Inline) {
  const cell = cells.at(-1)?.at(-1);
  if (cell) cell.push(inline);
  // In a broken table, words can stand outside the cells.
  else if (inline.kind === 'picture' || inline.text.trim()) cells.push([[inline]]);
}

const speakCell = (cell: readonly Inline[]) => speakLine(cell) ?? textOf(cell).replace(/\s+/g, ' ').trim();

/** Pauses after each cell and row, and counts the empty ones, so that all know their column. */
export const speakTable = (cells: Cells): string =>
  cells
    .filter((row) => row.length > 0)
    .map((row) => row.map((cell) => speakCell(cell) || 'empty').join(', '))
    .join('. ');
