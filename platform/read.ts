/**
 * Readers for data from outside (server, host, links, device storage). Each takes a value of unknown
 * shape and gives the wanted kind or its fallback, so that a wrong record never reaches a screen.
 */

export type UnknownRecord = Readonly<Record<string, unknown>>;

const EMPTY_RECORD: UnknownRecord = Object.freeze({});

const EMPTY_LIST: readonly unknown[] = Object.freeze([]);

export function isRecord(value: unknown): value is UnknownRecord {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

/** The value as a record; an empty one for anything else. */
export function readRecord(value: unknown): UnknownRecord {
  return isRecord(value) ? value : EMPTY_RECORD;
}

/** The value as a list; an empty one for anything else. */
export function readList(value: unknown): readonly unknown[] {
  return Array.isArray(value) ? value : EMPTY_LIST;
}

/** The records of a list, without its other elements. */
export function readRecords(value: unknown): readonly UnknownRecord[] {
  return readList(value).filter(isRecord);
}

/** Texts stay, numbers become text; anything else gives the fallback. */
export function readText(value: unknown, fallback = ''): string {
  if (typeof value === 'string') return value;
  return typeof value === 'number' ? String(value) : fallback;
}

/** Texts and numbers as text; nothing for anything else and for the empty text. */
export function readOptionalText(value: unknown): string | undefined {
  return readText(value) || undefined;
}

export function readTexts(value: unknown): readonly string[] {
  return readList(value).filter((entry) => typeof entry === 'string');
}

/** Finite numbers and numeric texts; anything else gives the fallback. */
export function readNumber(value: unknown, fallback = 0): number {
  return readOptionalNumber(value) ?? fallback;
}

export function readOptionalNumber(value: unknown): number | undefined {
  const number = typeof value === 'string' && value.trim() !== '' ? Number(value) : value;
  return typeof number === 'number' && Number.isFinite(number) ? number : undefined;
}

/** Servers send flags as true, 1 or "true". */
export function readFlag(value: unknown): boolean {
  return value === true || value === 1 || value === 'true';
}

/** The parsed JSON text; nothing for any other value and for text that is no JSON. */
export function parseJson(text: unknown): unknown {
  if (typeof text !== 'string') return undefined;
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

/** The value at a dotted path such as "topology.uid" or "authors.0.name". */
export function readPath(value: unknown, path: string): unknown {
  return path
    .split('.')
    .reduce<unknown>(
      (at, key) => (typeof at === 'object' && at !== null ? Reflect.get(at, key) : undefined),
      value,
    );
}
