/*
 * Checks how `paramsReader` parses, caches and rejects parameters, with one reader shared by the
 * tests; each test passes fresh parameter objects, so no cached result carries over.
 */
import type { RouteParams } from '@kovani/app/router/types';
import { readNumber, readOptionalText, readText } from '@kovani/platform/read';
import { expect, it } from 'vitest';
import { paramsReader, required } from './paramsReader';

const opened = (params: RouteParams) => ({
  state: { key: 'quiz', routeName: 'TestSeriesQA', params, openedWith: params, visit: 1 },
});

const readParams = paramsReader('TestSeriesQA', {
  quizId: required(readText),
  timer: readNumber,
  goalUid: readOptionalText,
});

it('parses the declared parameters and no others', () => {
  const params = readParams(opened({ quizId: 7, timer: '2', extra: true }));
  expect(params).toEqual({ quizId: '7', timer: 2, goalUid: undefined });
});

it('parses again only when the parameters change', () => {
  const navigation = opened({ quizId: 'Q1' });
  const first = readParams(navigation);
  expect(readParams(navigation)).toBe(first);
  // The cache is keyed by the identity of the parameters object, so this must assign a new one.
  // Changing `quizId` inside the old object would still return the result for "Q1".
  navigation.state.params = { quizId: 'Q2' };
  expect(readParams(navigation).quizId).toBe('Q2');
});

it('throws when a required parameter is missing', () => {
  expect(() => readParams(opened({ timer: 1 }))).toThrow(
    'Route TestSeriesQA requires the parameter "quizId" (given: timer)',
  );
});
