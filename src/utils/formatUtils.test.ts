import { settings } from '@kovani/platform/settings';
import { expect, it } from 'vitest';
import { formatUtils as f } from './formatUtils';

it.each([
  [f.nFormatter(1500), '2k'],
  [f.nFormatter(1500, 1), '1.5k'],
  [f.nFormatter(1000, 1), '1k'],
  [f.nFormatter(1234567, 2), '1.23M'],
  [f.nFormatter(2e9), '2G'],
  [f.nFormatter(999), '999'],
  [f.nFormatter(0), '0'],
  [f.nFormatter(-5000), '-5000'],
  [f.pluralize(1, 'lesson'), '1 lesson'],
  [f.pluralize('1', 'lesson'), '1 lesson'],
  [f.pluralize(0, 'lesson'), '0 lessons'],
  [f.pluralize(1500, 'view'), '1.5k views'],
  [f.pluralize(2, 'class', 'es'), '2 classes'],
  [f.commas(1234567), '1,234,567'],
  [f.commas(1000), '1,000'],
  [f.commas(999.5), '999.5'],
  [f.commas(1234.57), '1,234.57'],
  [f.commas(1234.56, true), '1,235'],
  [f.commas(-5000), '-5000'],
  [f.commasIndianSystem(1234567), '12,34,567'],
  [f.commasIndianSystem(100000), '1,00,000'],
  [f.commasIndianSystem('1000'), '1,000'],
  [f.commasIndianSystem(12345678.9), '1,23,45,678.9'],
  [f.commasIndianSystem(999), '999'],
  [f.commasIndianSystem('free'), 'free'],
  [f.getFormattedLessonDuration(3725), '1h 2m 5s'],
  [f.getFormattedLessonDuration(3600), '1h 0s'],
  [f.getFormattedLessonDuration(59.6), '1m 0s'],
  [f.getFormattedLessonDuration(0), '-- s'],
  [f.truncate('a'.repeat(120)), `${'a'.repeat(97)}...`],
  [f.truncate('a'.repeat(100)), 'a'.repeat(100)],
  [f.getSymbolForCurrency('BRL'), 'R$'],
  [f.getSymbolForCurrency('constructor'), '₹'],
])('formats %s as %s', (text, expected) => {
  expect(text).toBe(expected);
});

it.each([
  ['v1/feed', 'v1/feed?page=2'],
  ['v1/feed?', 'v1/feed?page=2'],
  ['v1/feed?a=1', 'v1/feed?a=1&page=2'],
  ['v1/feed?a=1&', 'v1/feed?a=1&page=2'],
])('adds a parameter to %s', (url, expected) => {
  expect(f.addQueryParam(url, 'page', 2)).toBe(expected);
});

it('round-trips every parameter value', () => {
  for (const value of ['a b', 'x&y=z#top', '50%', 'a+b']) {
    expect(f.getParameterByName('q', f.addQueryParam('v1/feed?uid=7', 'q', value))).toBe(value);
  }
});

it.each([
  ['q', 'x?q=a+b%21', 'a b!'],
  ['q', 'x?p=1', null],
  ['q', 'x?q=50%', null],
  ['id', 'x?uid=7&id=8#id=9', '8'],
  ['q', 'x?q', undefined],
])('reads %s of %s', (name, url, expected) => {
  expect(f.getParameterByName(name, url)).toBe(expected);
});

it('resolves an image path against the image server, and keeps absolute URLs', () => {
  expect(f.getImageUrl('goal/upsc.png')).toBe(`${settings.imageServer}/goal/upsc.png`);
  expect(f.getImageUrl('https://elsewhere.example/a.png')).toBe('https://elsewhere.example/a.png');
  expect(f.getImageUrl('')).toBeUndefined();
});

it('finds the extension before a query', () => {
  expect(f.getExtension('notes.pdf?token=a.b')).toBe('pdf');
  expect(f.getExtension('https://kovani.example/notes')).toBeUndefined();
});

it.each([
  [1, [0, 1, 2, 3, 4, 5, 6]],
  [3, [0, 3, 6, 1, 4, 2, 5]],
  [4, [0, 4, 1, 5, 2, 6, 3]],
])('reads rows of %i column by column', (rowLength, expected) => {
  expect(f.reorderArray([0, 1, 2, 3, 4, 5, 6], rowLength)).toEqual(expected);
});

it('splits a list into chunks that share their extra data', () => {
  const list: { uid: string; extraData?: object }[] = [...'abcde'].map((uid) => ({ uid }));
  const chunks = f.chunkArray(list, 2);
  expect(chunks.map((chunk) => chunk.map(({ uid }) => uid).join(''))).toEqual(['ab', 'cd', 'e']);
  expect(new Set(list.map(({ extraData }) => extraData)).size).toBe(1);
});
