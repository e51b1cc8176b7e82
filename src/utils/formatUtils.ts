import { encodeUrlPart } from '@kovani/platform/network/encodeUrl';
import { getImageUrl } from '@kovani/platform/network/imageUrl';
import { shorten } from '@kovani/platform/text/characters';
import { twoDigits } from './calendar';
import { FORMAT_TOKENS } from './formatTokens';
import { loadScript } from './loadScript';

type Absent = null | undefined;

const UNITS = [
  [1e18, 'E'],
  [1e15, 'P'],
  [1e12, 'T'],
  [1e9, 'G'],
  [1e6, 'M'],
  [1e3, 'k'],
] as const;

/** A compact count: 1500 with one digit is "1.5k". */
function nFormatter(value: number | string, digits?: number): string;
function nFormatter<None extends Absent>(value: number | string | None, digits?: number): string | None;
function nFormatter(value: number | string | Absent, digits = 0) {
  if (value === null || value === undefined) return value;
  const unit = UNITS.find(([size]) => Number(value) >= size);
  if (!unit) return String(value || 0);
  const [size, letter] = unit;
  return `${Number((Number(value) / size).toFixed(digits))}${letter}`;
}

function pluralize(count: number | string | Absent, word: string, suffix = 's'): string {
  return `${nFormatter(count ?? 0, 1)} ${word}${Number(count) === 1 ? '' : suffix}`;
}

function getPluralSuffix(count: number): string {
  return count === 1 ? '' : 's';
}

function round(value: number, digits = 0): number {
  const factor = 10 ** digits;
  return Math.round(value * factor) / factor;
}

/** Two decimals, or none if they are both 0. */
function decimals(value: number): string {
  return value.toFixed(2).replace(/\.00$/, '').replace(/^-0$/, '0');
}

function commas(value: number | string, roundFirst = false): string {
  return group(value, roundFirst, 1000, /\B(?=(\d{3})+$)/g);
}

/** Indian digit grouping: 12,34,567. */
function commasIndianSystem(value: number | string, roundFirst = false): string {
  return group(value, roundFirst, 100, /\B(?=(\d{2})*\d{3}$)/g);
}

function group(value: number | string, roundFirst: boolean, from: number, gaps: RegExp): string {
  const text = String(roundFirst ? Math.round(Number(value)) : value);
  if (!(Number(text) >= from)) return text;
  const [whole = '', ...fraction] = text.split('.');
  return [whole.replace(gaps, ','), ...fraction].join('.');
}

function getFormattedLessonDuration(duration: number | Absent): string {
  if (!duration) return '-- s';
  const seconds = Math.round(duration);
  const hours = Math.floor(seconds / 3600);
  const minutes = Math.floor((seconds % 3600) / 60);
  return `${hours > 0 ? `${hours}h ` : ''}${minutes > 0 ? `${minutes}m ` : ''}${seconds % 60}s`;
}

function truncate(text: string | Absent, longest?: number | null, ellipsis?: string | null): string {
  const whole = text ?? '';
  const limit = longest ?? 100;
  const end = ellipsis ?? '...';
  return shorten(whole, limit, Math.max(0, limit - end.length), end);
}

function toTitleCase(text: string): string {
  return text
    .toLowerCase()
    .split(' ')
    .map((word) => word.charAt(0).toUpperCase() + word.slice(1))
    .join(' ');
}

function toUpperCase<Text extends string | Absent>(text: Text): Text | string {
  return text ? text.toUpperCase() : text;
}

function toUpperCaseFirst<Text extends string | Absent>(text: Text): Text | string {
  return text ? text.charAt(0).toUpperCase() + text.slice(1).toLowerCase() : text;
}

function getStringWordsJoinedWith<Text extends string | Absent>(text: Text, separator = '_'): Text | string {
  return text ? text.toLowerCase().split(' ').join(separator) : text;
}

function getSymbolForCurrency(code: string | Absent): string {
  const symbols: Readonly<Record<string, string>> = FORMAT_TOKENS.CURRENCY_TO_SYMBOL_MAP;
  return code && Object.hasOwn(symbols, code) ? (symbols[code] ?? '') : FORMAT_TOKENS.RUPEE_SYMBOL;
}

function getCoursePlaceholderImageUrl(): string {
  return getImageUrl(FORMAT_TOKENS.COURSE_PLACEHOLDER_IMAGE);
}

function getExtension(name: string | Absent): string | null | undefined {
  if (!name) return null;
  const [path = ''] = name.split('?', 1);
  return /\.([^./]+)$/.exec(path)?.[1];
}

function addQueryParam(url: string, name: string, value: string | number | boolean): string {
  const separator = !url.includes('?') ? '?' : /[?&]$/.test(url) ? '' : '&';
  return `${url}${separator}${encodeUrlPart(name)}=${encodeUrlPart(value)}`;
}

/** The decoded query parameter; null if it is absent, undefined if it has no value. */
function getParameterByName(name: string, url: string): string | null | undefined {
  const [beforeFragment = ''] = url.split('#', 1);
  const found = beforeFragment.split(/[?&]/).find((part) => part === name || part.startsWith(`${name}=`));
  if (found === undefined) return null;
  if (found === name) return undefined;
  try {
    return decodeURIComponent(found.slice(name.length + 1).replaceAll('+', ' '));
  } catch {
    return null;
  }
}

function isNullOrUndefined(value: unknown): value is Absent {
  return value === null || value === undefined;
}

/** Mutates its argument, as `deleteFromArray` and `chunkArray` do: never pass them state. */
function insertIntoArray<Item>(list: Item[], position: number, value: Item): Item[] {
  list[position] = value;
  return list;
}

function deleteFromArray<Item>(list: Item[], position: number): Item[] {
  if (position >= 0) list.splice(position, 1);
  return list;
}

/** Splits the list into chunks and adds the extra data to every element. */
function chunkArray<Item extends object, Extra = object>(
  list: Item[],
  chunkSize: number,
  extraData: Extra | object = {},
): Item[][] {
  if (extraData) for (const item of list) Object.assign(item, { extraData });
  const size = Math.max(1, Math.floor(chunkSize));
  return Array.from({ length: Math.ceil(list.length / size) }, (_, index) =>
    list.slice(index * size, (index + 1) * size),
  );
}

/** Reorders a row-major list to column-major. */
function reorderArray<Item>(list: readonly Item[], rowLength: number): Item[] {
  const columns = Math.max(1, Math.floor(rowLength));
  return Array.from({ length: columns }, (_, column) =>
    list.filter((_item, index) => index % columns === column),
  ).flat();
}

/** Display formatting for numbers, durations, URLs and words. */
export const formatUtils = {
  nFormatter,
  pluralize,
  getPluralSuffix,
  round,
  decimals,
  commas,
  commasIndianSystem,
  getFormattedLessonDuration,
  getFormattedDuration: twoDigits,
  truncate,
  toTitleCase,
  toUpperCase,
  toUpperCaseFirst,
  getStringWordsJoinedWith,
  getSymbolForCurrency,
  getImageUrl,
  getCoursePlaceholderImageUrl,
  getExtension,
  addQueryParam,
  getParameterByName,
  isNullOrUndefined,
  insertIntoArray,
  deleteFromArray,
  chunkArray,
  reorderArray,
  loadScript,
} as const;
