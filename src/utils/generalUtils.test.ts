import { expect, it, vi } from 'vitest';
import * as dates from './dateTexts';
import * as utils from './generalUtils';
import { getAppropriateParams } from './getAppropriateParams';
import { getUrlParams } from './getUrlParams';
import { textIn } from './pickLanguage';

it.each([
  [dates.formatDateString('2024-09-05'), '5 Sept'],
  [dates.formatTimeString('2024-09-05 15:07'), '03:07 pm'],
  [dates.formatMonthString('2024-07-01'), 'July'],
  [dates.formatDateMonthOnlyString('2024-01-01'), '1st January'],
  [dates.formatDateMonthOnlyShortString('2024-09-22'), '22nd Sept'],
  [dates.formatDateMonthOnlyShortString(''), ''],
  [dates.weekArrSetup({ days: 3, is_completed: true, weekday: 'Wed' }).join(), 'Mon,Tue,Wed,Thu,Fri,Sat,Sun'],
  [
    dates.weekArrSetup({ days: 1, is_completed: false, weekday: 'Sun' }).join(),
    'Sat,Sun,Mon,Tue,Wed,Thu,Fri',
  ],
  [utils.paisaToRupee(1050), 10.5],
  [utils.paisaToRupee('1050'), 0],
  [utils.getFirstItemFromSentence('Asha de Souza'), 'Asha'],
  [utils.getDisplayName({ short_name: '', name: 'Physics' }), 'Physics'],
  [utils.getIsCorrect(['a', 'b'], ['b', 'a']), true],
  [utils.getIsCorrect(['a'], ['a', 'b']), false],
  [utils.getIsCorrect(), true],
  [textIn({ 1: 'English', 2: 'Hindi' }, 2), 'Hindi'],
  [textIn({ [-1]: 'plain', 1: 'English' }, 2), 'English'],
  [textIn({ [-1]: 'plain', 2: 'Hindi' }, 1), 'plain'],
  [utils.isRedirectionAllowedForUrl('goal/upsc/G1/subscribe', []), true],
  [utils.isRedirectionAllowedForUrl('course/a/C1', ['[', '^course/']), true],
  [utils.isRedirectionAllowedForUrl('course/a/C1', ['[']), false],
])('returns %s', (result, expected) => {
  expect(result).toBe(expected);
});

it.each([
  ['goal/K?a=1&b=%E0%A4%85&a=2&a=3', { a: ['1', '2', '3'], b: 'अ' }],
  ['practice?color=#F00&title=part #2&left=50%', { color: '#F00', title: 'part #2', left: '50%' }],
  ['renew??code=A=B&&empty=&=nameless&flag', { code: 'A=B', empty: '' }],
  ['goal/K', {}],
])('reads the query of %s', (url, params) => {
  expect({ ...getUrlParams(url) }).toEqual(params);
});

it.each(['&', '?', '&a=1', '?=&'])('parses 256 KB of "%s" quickly', (piece) => {
  const url = `goal/K?${piece.repeat(262_144 / piece.length)}`;
  const start = performance.now();
  getUrlParams(url);
  expect(performance.now() - start).toBeLessThan(1000);
});

it('treats an item activated within a week as new', () => {
  const daysAgo = (days: number) => new Date(Date.now() - days * 86_400_000).toISOString();
  const items = [
    { activated_at: daysAgo(8) },
    { activatedAt: daysAgo(1) },
    { activated_at: daysAgo(-1) },
    {},
  ];
  expect(items.map(dates.isNew)).toEqual([false, true, false, false]);
});

it('debounces a burst of calls to one, at its end or its start', () => {
  vi.useFakeTimers();
  const runs: string[] = [];
  const atEnd = utils.debounce((call: number) => runs.push(`end ${call}`), 100);
  const atStart = utils.debounce((call: number) => runs.push(`start ${call}`), 100, true);
  for (const call of [1, 2, 3]) {
    atEnd(call);
    atStart(call);
    vi.advanceTimersByTime(60);
  }
  vi.advanceTimersByTime(60);
  atStart(4);
  expect(runs).toEqual(['start 1', 'end 3', 'start 4']);
});

it("reads a link's flags from a screen's parameters", () => {
  const paramsOf = (params?: Record<string, unknown>) =>
    getAppropriateParams({ navigation: { state: { params } } });
  expect(paramsOf({ a: 'true', b: 'false', c: 'yes' })).toEqual({ a: true, b: false, c: 'yes' });
  expect(paramsOf()).toBeNull();
});
