import type { Inline } from './blockTypes';
import { splitLines } from './directions';
import { BULLET, listMarker } from './listMarker';
import type { Tag } from './markup';
import { speakLine, textOf } from './speakLine';

interface Cell {
  readonly inlines: Inline[];
  readonly columns: number;
  readonly rows: number;
}

const APART = /^(br|div|li|p)$/;

const span = (value: string | undefined) => Math.max(Number.parseInt(value ?? '', 10) || 1, 1);

/** What a table says to screen readers, which can't look into it. */
export class SpokenTable {
  private readonly rows: Cell[][] = [];
  private readonly lists: { readonly tag: Tag; items: number }[] = [];

  /** The lines of all cells. */
  get lines(): readonly (readonly Inline[])[] {
    return this.rows.flat().flatMap(({ inlines }) => splitLines(inlines));
  }

  openTag(tag: Tag) {
    const { name, attributes } = tag;
    if (name === 'tr' || name === 'caption') this.rows.push([]);
    if (/^(td|th|caption)$/.test(name)) {
      if (this.rows.length === 0) this.rows.push([]);
      this.rows
        .at(-1)
        ?.push({ inlines: [], columns: span(attributes.colspan), rows: span(attributes.rowspan) });
    } else if (name === 'ol' || name === 'ul') this.lists.push({ tag, items: 0 });
    else if (APART.test(name)) this.addText('\n');
    const list = this.lists.at(-1);
    if (name !== 'li' || !list) return;
    const marker = listMarker(list.tag, list.items);
    list.items += 1;
    if (marker !== BULLET) this.addText(`${marker}\n`);
  }

  closeTag(name: string) {
    if (name === 'ol' || name === 'ul') this.lists.pop();
  }

  add(inline: Inline) {
    const cell = this.rows.at(-1)?.at(-1);
    if (cell) cell.inlines.push(inline);
    // In a broken table, words can stand outside the cells.
    else if (inline.kind === 'picture' || inline.text.trim())
      this.rows.push([{ inlines: [inline], columns: 1, rows: 1 }]);
  }

  private addText(text: string) {
    this.add({ kind: 'text', key: ADDED, text, marks: {} });
  }

  /** Pauses after each cell and row, and counts the empty ones, so that all know their column. */
  speak(): string {
    return repeatAcrossRows(this.rows.filter((row) => row.length > 0))
      .map((row) => row.map((cell) => speakCell(cell) || 'empty').join(', '))
      .join('. ');
  }
}

/** The key of what only the ear gets. */
export const ADDED = -1;

const speakCell = ({ inlines }: Cell) => speakLine(inlines) ?? textOf(inlines).replace(/\s+/g, ' ').trim();

/** A cell that spans rows is part of each. */
function repeatAcrossRows(rows: readonly (readonly Cell[])[]): readonly (readonly Cell[])[] {
  let above = new Map<number, Cell>();
  return rows.map((row) => {
    const filled: Cell[] = [];
    const below = new Map<number, Cell>();
    let column = 0;
    const place = (cell: Cell) => {
      filled.push(cell);
      if (cell.rows > 1) below.set(column, { ...cell, rows: cell.rows - 1 });
      column += cell.columns;
    };
    const placeFromAbove = () => {
      for (let cell = above.get(column); cell; cell = above.get(column)) place(cell);
    };
    for (const cell of row) {
      placeFromAbove();
      place(cell);
    }
    placeFromAbove();
    above = below;
    return filled;
  });
}
