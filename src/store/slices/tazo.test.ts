/*
 * Walks through the onboarding questions against the sample service: start, a failed answer, the
 * same answer again, an edit and the list of all questions.
 */
import { readPath, readText } from '@kovani/platform/read';
import { fixtures } from '@kovani/sample/service/fixtures';
import { createTestStore } from '@kovani/sample/testStore';
import { expect, it } from 'vitest';
import * as tazo from './tazo';

it('asks one question after the other, and repeats it after a failure', async () => {
  const { store, service } = createTestStore();
  const state = () => store.getState().tazo;
  const uidOf = (path: string) => readText(readPath(state().currentPreference, path));
  await store.dispatch(tazo.startOnboarding(fixtures.goal.uid));
  const first = state().currentPreference;
  // Taken from the first question and reused below, so the later edit refers to an earlier answer
  // and not to the current question.
  const answer = [uidOf('uid'), uidOf('options.0.uid')] as const;

  service.faults.add({ times: 1, response: 500 });
  const failing = store.dispatch(tazo.savePreference(...answer));
  // Checked before awaiting, since `loading` must be true while the request runs.
  expect(state().loading).toBe(true);
  await failing;
  expect(state()).toMatchObject({ loading: false, currentPreference: first });

  await store.dispatch(tazo.savePreference(...answer));
  const second = state().currentPreference;
  expect(second).not.toEqual(first);
  expect(await store.dispatch(tazo.editPreference(...answer))).toBeDefined();
  // The same object, so the edit's response wasn't taken for a new question.
  expect(state().currentPreference).toBe(second);
  await store.dispatch(tazo.getAllPreferences(fixtures.goal.uid));
  expect(state().allPreference).toHaveLength(2);
});
