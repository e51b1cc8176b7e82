import { expect, it } from 'vitest';
import { failureReason, READ_ONLY_MESSAGE } from './failureTexts';

const NOT_FOUND = "Looks like you're looking for something that doesn't exist.";
const BROKEN = 'Something went wrong. Please try again later.';

it.each([
  [{}, 'Check your internet and try again'],
  [new Error('x is undefined'), BROKEN],
  [{ status: 400, message: 'This contest is full' }, 'This contest is full'],
  [{ message: READ_ONLY_MESSAGE }, "This can't be changed here"],
  [{ status: 422, detail: 'Not yet' }, 'Not yet'],
  [{ status: 400 }, BROKEN],
  [{ status: 401, message: 'JWT expired' }, 'Unauthorized access'],
  [{ status: 403, message: 'Only the host may do this' }, 'Only the host may do this'],
  [{ status: 403 }, NOT_FOUND],
  [{ status: 404, message: 'Quiz matching query does not exist.' }, NOT_FOUND],
  [{ status: 429 }, 'Rate limit exceeded, please try after some time!'],
  [{ status: 502, message: 'upstream' }, BROKEN],
])('explains why %o failed', (error, text) => {
  expect(failureReason(error)).toBe(text);
});

it('prefers the server’s reason, then the request’s own text, then the general texts', () => {
  expect(failureReason({ status: 400, message: 'Too late' }, 'Not saved')).toBe('Too late');
  expect(failureReason({}, 'Not saved')).toBe('Not saved');
});
