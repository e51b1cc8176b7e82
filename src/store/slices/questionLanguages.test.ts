import { createTestStore } from '@kovani/sample/testStore';
import { expect, it } from 'vitest';
import {
  chooseQuestionLanguage,
  restoreQuestionLanguages,
  selectQuestionLanguage,
} from './questionLanguages';

it('keeps a chosen language through a restart, each for what it was chosen for', async () => {
  const { store } = createTestStore();
  store.dispatch(chooseQuestionLanguage('test', 'SESSION1', 2));
  store.dispatch(chooseQuestionLanguage('test', 'SESSION2', 1));
  store.dispatch(chooseQuestionLanguage('liveQuiz', 'QUIZ1', 3));

  const { store: restarted } = createTestStore();
  const languageOf = (...source: [Parameters<typeof selectQuestionLanguage>[1], string?]) =>
    selectQuestionLanguage(restarted.getState(), ...source);
  // A choice that is made before the earlier ones are read stays.
  restarted.dispatch(chooseQuestionLanguage('liveQuiz', 'QUIZ1', 2));
  await restarted.dispatch(restoreQuestionLanguages());
  expect([languageOf('test', 'SESSION1'), languageOf('test', 'SESSION2'), languageOf('test')]).toEqual([
    2, 1, 1,
  ]);
  expect([languageOf('liveQuiz', 'QUIZ1'), languageOf('contest'), languageOf('test', 'toString')]).toEqual([
    2,
    undefined,
    undefined,
  ]);
});
