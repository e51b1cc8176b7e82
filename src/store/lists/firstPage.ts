import { readOptionalText, readRecord } from '@kovani/platform/read';

// How a new first page joins the rows that a list holds already.

/** Tells a row from others; undefined for a row without an id. */
type IdOf<Row> = (row: Row) => string | undefined;

function ownIdOf(row: unknown): string | undefined {
  const { uid, id, nid } = readRecord(row);
  return readOptionalText(uid ?? id ?? nid);
}

/** The rows' ids, numbered, since an id can come twice. Rows without an id have no key. */
function keysOf<Row>(rows: readonly Row[], idOf: IdOf<Row>): readonly (string | undefined)[] {
  const counts = new Map<string, number>();
  return rows.map((row) => {
    const id = idOf(row);
    if (id === undefined) return undefined;
    const count = (counts.get(id) ?? 0) + 1;
    counts.set(id, count);
    return `${id} ${count}`;
  });
}

const byKey = <Row>(rows: readonly Row[], idOf: IdOf<Row>): ReadonlyMap<string | undefined, Row> => {
  const keys = keysOf(rows, idOf);
  return new Map(rows.map((row, index) => [keys[index], row]));
};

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
  const old = byKey(before, idOf);
  const held = byKey(now, idOf);
  const pageKeys = keysOf(page, idOf);
  const kept = page.flatMap((row, index) => {
    const key = pageKeys[index];
    const present = held.get(key);
    if (key === undefined || present === old.get(key)) return [row];
    return present === undefined ? [] : [present];
  });
  const nowKeys = keysOf(now, idOf);
  const firstOld = nowKeys.findIndex((key) => key === undefined || old.has(key));
  const added = now.slice(0, firstOld < 0 ? undefined : firstOld);
  return [...added.filter((_, index) => !pageKeys.includes(nowKeys[index])), ...kept];
}

/** The rows in their old places with what the page says of them; undefined if the page moves none of them. */
function updateInPlace<Row>(
  rows: readonly Row[],
  page: readonly Row[],
  idOf: IdOf<Row>,
): readonly Row[] | undefined {
  const keys = keysOf(rows, idOf);
  const isInOrder = keysOf(page, idOf).every((key, index) => index >= rows.length || key === keys[index]);
  if (isInOrder) return undefined;
  const updated = byKey(page, idOf);
  return rows.map((row, index) => (keys[index] && updated.get(keys[index])) || row);
}

/** The rows that follow a new first page; none if the two share no row. */
function rowsAfter<Row>(rows: readonly Row[], firstPage: readonly Row[], idOf: IdOf<Row>): readonly Row[] {
  const ids = rows.map(idOf);
  const newIds = firstPage.map(idOf).filter((id) => id !== undefined);
  const last = newIds.findLast((id) => ids.includes(id));
  if (last === undefined) return [];
  const end = ids.indexOf(last);
  // A row can have moved up to the first page, which also has its own blocks without an id.
  return rows.filter((_, index) => {
    const id = ids[index];
    return index > end && (id === undefined ? index >= firstPage.length : !newIds.includes(id));
  });
}

interface Join<Row> {
  /** What the list held when the page was requested. */
  readonly before?: readonly Row[];
  /** Somebody is reading the list and hasn't asked for the page, so no row may move. */
  readonly keepsPlace?: boolean;
  /** The list has rows of later pages, or waits for them. */
  readonly hasLater?: boolean;
  readonly idOf?: IdOf<Row>;
}

interface Joined<Row> {
  readonly rows: readonly Row[];
  /** The page's rows, if `rows` are still the old ones because they would have moved. */
  readonly newer?: readonly Row[];
  /** The list is the page now, and continues with the page after it. */
  readonly isReplaced: boolean;
}

/** Joins a newly requested first page with the rows that the list holds. */
export function joinFirstPage<Row>(
  rows: readonly Row[],
  page: readonly Row[],
  { before = rows, keepsPlace, hasLater, idOf = ownIdOf }: Join<Row>,
): Joined<Row> {
  const current = keepChanges(page, before, rows, idOf);
  const inPlace = keepsPlace && updateInPlace(rows, current, idOf);
  if (inPlace) return { rows: inPlace, newer: current, isReplaced: false };
  const later = hasLater ? rowsAfter(rows, current, idOf) : [];
  return { rows: [...current, ...later], isReplaced: later.length === 0 };
}

/**
 * The next page without the rows that the list has: newer ones have pushed them down. Between two new rows, one can be
 * a real repetition.
 */
export function dropRepeats<Row>(
  rows: readonly Row[],
  nextPage: readonly Row[],
  idOf: IdOf<Row> = ownIdOf,
): readonly Row[] {
  const ids = rows.map(idOf);
  const nextIds = nextPage.map(idOf);
  const isNew = (id: string | undefined) => id !== undefined && !ids.includes(id);
  const first = nextIds.findIndex(isNew);
  const last = nextIds.findLastIndex(isNew);
  return nextPage.filter((_, index) => nextIds[index] === undefined || (first <= index && index <= last));
}
