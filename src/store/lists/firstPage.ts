import { readOptionalText, readRecord } from '@kovani/platform/read';

// How a new first page takes its place in a list.

/** Tells a row from others; undefined for a row without an id. */
type IdOf<Row> = (row: Row) => string | undefined;

function ownIdOf(row: unknown): string | undefined {
  const { uid, id, nid } = readRecord(row);
  return readOptionalText(uid ?? id ?? nid);
}

const byId = <Row>(rows: readonly Row[], idOf: IdOf<Row>): ReadonlyMap<string | undefined, Row> =>
  new Map(rows.filter((row) => idOf(row) !== undefined).map((row) => [idOf(row), row]));

/**
 * A response is as old as its request. What the learner has changed, removed or added since then, when the list held
 * the rows `before`, stays as it is `now`.
 */
function keepChanges<Row>(
  page: readonly Row[],
  before: readonly Row[],
  now: readonly Row[],
  idOf: IdOf<Row>,
): readonly Row[] {
  if (now === before) return page;
  const [old, held, sent] = [byId(before, idOf), byId(now, idOf), byId(page, idOf)];
  const kept = page.flatMap((row) => {
    const present = held.get(idOf(row));
    if (present === old.get(idOf(row))) return [row];
    return present === undefined ? [] : [present];
  });
  const firstOld = now.findIndex((row) => idOf(row) === undefined || old.has(idOf(row)));
  const added = now.slice(0, firstOld < 0 ? undefined : firstOld);
  return [...added.filter((row) => !sent.has(idOf(row))), ...kept];
}

interface Join<Row> {
  /** What the list held when the page was requested. */
  readonly before?: readonly Row[];
  /** Somebody is reading the list and isn't waiting for the page, so no row may move. */
  readonly keepsPlace?: boolean;
  /** No page follows it. */
  readonly isWhole?: boolean;
  readonly idOf?: IdOf<Row>;
}

interface Joined<Row> {
  readonly rows: readonly Row[];
  /** The page's rows, if they wait because they would move those of the list. */
  readonly newer?: readonly Row[];
  /** The list is the page now, and continues with the page after it. */
  readonly isReplaced: boolean;
}

/** The page replaces the list, unless that would move or remove rows that somebody is reading. */
export function joinFirstPage<Row>(
  rows: readonly Row[],
  page: readonly Row[],
  { before = rows, keepsPlace, isWhole = false, idOf = ownIdOf }: Join<Row>,
): Joined<Row> {
  const newest = keepChanges(page, before, rows, idOf);
  const isInOrder = newest.every(
    (row, index) => index >= rows.length || idOf(row) === idOf(rows[index] as Row),
  );
  if (!keepsPlace || (isInOrder && newest.length >= rows.length)) return { rows: newest, isReplaced: true };
  const sent = byId(newest, idOf);
  const renewed = rows.map((row) => sent.get(idOf(row)) ?? row);
  return { rows: renewed, newer: isInOrder && !isWhole ? undefined : newest, isReplaced: false };
}

/** The next page without the rows that the list has: newer ones have pushed them down. */
export function dropRepeats<Row>(
  rows: readonly Row[],
  nextPage: readonly Row[],
  idOf: IdOf<Row> = ownIdOf,
): readonly Row[] {
  const held = byId(rows, idOf);
  return nextPage.filter((row) => !held.has(idOf(row)));
}
