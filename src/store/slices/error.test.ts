import { expect, it } from 'vitest';
import { clearError, errorReducer, raiseSuccess } from './error';

it('keeps the message until it is cleared', () => {
  const raised = errorReducer(undefined, raiseSuccess('Saved'));
  expect(raised.api_error).toEqual({ message: 'Saved', type: 'success' });
  expect(errorReducer(raised, { type: 'user/ME' })).toBe(raised);
  expect(errorReducer(raised, clearError()).api_error).toBeNull();
});
