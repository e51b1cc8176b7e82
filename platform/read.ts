import { watchParsed } from './requiredFields';

/**
 * Readers for external data (server, host, links, device storage). Each returns the expected type or a
 * fallback, so that malformed data never reaches a screen.
 */

export type UnknownRecord = Readonly<Record<string, unknown>>;

const EMPTY_RECORD: UnknownRecord = Object.freeze({});

const EMPTY_LIST: readonly unknown[] = Object.freeze([]);

export function isRecord(value: unknown): value is UnknownRecord {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

/** Returns an empty object for anything that isn't an object. */
export function readRecord(value: unknown): UnknownRecord {
  return isRecord(value) ? value : EMPTY_RECORD;
}

/** Returns an empty array for anything that isn't an array. */
export function readList(value: unknown): readonly unknown[] {
  return Array.isArray(value) ? value : EMPTY_LIST;
}

/** Keeps only the objects in an array. */
export function readRecords(value: unknown): readonly UnknownRecord[] {
  return readList(value).filter(isRecord);
}

/**
 * The objects in a list that was asked for. Throws if it didn't come, as that doesn't mean that it is empty: whoever reads
 * a response fails with it. Null says that there are none.
 */
export function requireRecords(value: unknown): readonly UnknownRecord[] {
  if (value === undefined) throw new Error('The response lacks its list');
  return readRecords(value);
}

/** Strings and numbers as a string; otherwise the fallback. */
export function readText(value: unknown, fallback = ''): string {
  if (typeof value === 'string') return value;
  return typeof value === 'number' ? String(value) : fallback;
}

/** Strings and numbers as a string; undefined for anything else, including the empty string. */
export function readOptionalText(value: unknown): string | undefined {
  return readText(value) || undefined;
}

export function readTexts(value: unknown): readonly string[] {
  return readList(value).filter((entry) => typeof entry === 'string');
}

/** Finite numbers and numeric strings as a number; otherwise the fallback. */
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

export const readOptionalFlag = (value: unknown): boolean | undefined =>
  value == null ? undefined : readFlag(value);

/** Returns undefined for anything that isn't a valid JSON string. */
export function parseJson(text: unknown): unknown {
  if (typeof text !== 'string') return undefined;
  try {
    return watchParsed(JSON.parse(text));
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
