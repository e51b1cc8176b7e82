/*
 * Checks that a draft sent while the storage is full stays empty when it is opened again.
 */
import { setStorageFull } from '@kovani/sample/host/phoneStorage';
import { createTestStore } from '@kovani/sample/testStore';
import { expect, it } from 'vitest';
import { openDraft, selectDraft, sendDraft, writeDraft } from './drafts';
import { submitQuestion } from './freshdesk';

it('doesn’t bring back a sent text that a full storage still has', async () => {
  const { dispatch, getState } = createTestStore().store;
  await dispatch(openDraft('question'));
  dispatch(writeDraft('question', { text: 'Where are my notes?' }));
  await dispatch(openDraft('another'));
  setStorageFull(true);
  await dispatch(sendDraft('question', submitQuestion('Where are my notes?')));
  // The emptied draft is still in the store, so `openDraft` returns before reading the device,
  // where the old text may remain.
  await dispatch(openDraft('question'));
  expect(selectDraft(getState(), 'question').text).toBe('');
});
