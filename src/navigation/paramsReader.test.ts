import type { RouteParams } from '@kovani/app/router/types';
import { readNumber, readText, readTexts } from '@kovani/platform/read';
import { expect, it } from 'vitest';
import { paramsReader, required } from './paramsReader';

const opened = (params: RouteParams) => ({
  state: { key: 'quiz', routeName: 'QuizAttempt', params, openedWith: params, visit: 1 },
});

const readParams = paramsReader({ quizId: required(readText), page: readNumber, tags: readTexts });

it('parses the declared parameters and no others', () => {
  const params = readParams(opened({ quizId: 7, page: '2', extra: true }));
  expect(params).toEqual({ quizId: '7', page: 2, tags: [] });
  // @ts-expect-error The name is not declared.
  expect(params.quizzId).toBeUndefined();
});

it('parses again only when the parameters change', () => {
  const navigation = opened({ quizId: 'Q1' });
  const first = readParams(navigation);
  expect(readParams(navigation)).toBe(first);
  navigation.state.params = { quizId: 'Q2' };
  expect(readParams(navigation).quizId).toBe('Q2');
});

it('throws when a required parameter is declared under a wrong name', () => {
  const readMisspelt = paramsReader({ quizzId: required(readText) });
  expect(() => readMisspelt(opened({ quizId: 'Q1' }))).toThrow(
    'Route QuizAttempt requires the parameter "quizzId" (given: quizId)',
  );
});
