import { learnerKey, storage } from '@kovani/app/services/storage';
import { parseJson, readOptionalNumber, readRecord } from '@kovani/platform/read';
import { defineAction } from '../defineRequest';
import type { Thunk } from '../requestAction';
import { type ByKey, entryOf, reducerOf } from '../sliceTools';
import { isOtherLearner, type LearnerRootState } from './user/learner';

/**
 * The languages in which the learner reads questions. A choice holds until the next one: for a test's attempt, a live
 * quiz or a contest after a restart and in the solutions, and as the first suggestion for the next one of its kind.
 * The server keeps the language of practice (`savePracticeLanguage`).
 */
export type QuestionKind = 'test' | 'liveQuiz' | 'contest' | 'saved';

/** Language codes, by kind and by `keyOf` an attempt or quiz, the latest choice last. */
type Languages = ByKey<number>;

/** JSON: `Languages`. */
const QUESTION_LANGUAGES = learnerKey('question_languages');
const MAX_LANGUAGES = 60;

const keyOf = (kind: QuestionKind, uid = '') => (uid ? `${kind}/${uid}` : kind);

const setLanguages = defineAction<Languages>('questionLanguages/SET');

export const questionLanguagesReducer = reducerOf<Languages>(
  {},
  setLanguages.on((_state, languages) => languages),
);

export interface QuestionLanguagesRoot extends LearnerRootState {
  readonly questionLanguages: Languages;
}

function merge(earlier: Languages, later: Languages): Languages {
  const others = Object.entries(earlier).filter(([key]) => !Object.hasOwn(later, key));
  return Object.fromEntries([...others, ...Object.entries(later)].slice(-MAX_LANGUAGES));
}

const readLanguages = (stored: string | null): Languages =>
  Object.fromEntries(
    Object.entries(readRecord(parseJson(stored))).map(([key, code]) => [key, readOptionalNumber(code)]),
  );

/** `uid` is that of a test's attempt, a live quiz or a contest. */
export const chooseQuestionLanguage =
  (kind: QuestionKind, uid: string | undefined, code: number): Thunk<void, QuestionLanguagesRoot> =>
  (dispatch, getState) => {
    const choice = { [keyOf(kind)]: code, [keyOf(kind, uid)]: code };
    dispatch(setLanguages(merge(getState().questionLanguages, choice)));
    storage.change(QUESTION_LANGUAGES, (stored) => JSON.stringify(merge(readLanguages(stored), choice)));
  };

/** Brings back what the learner chose in an earlier run of the app. */
export const restoreQuestionLanguages =
  (): Thunk<Promise<void>, QuestionLanguagesRoot> => async (dispatch, getState) => {
    const before = getState();
    const stored = readLanguages(await storage.get(QUESTION_LANGUAGES));
    if (!isOtherLearner(before, getState()))
      dispatch(setLanguages(merge(stored, getState().questionLanguages)));
  };

/** What the learner chose for this attempt, quiz or contest, or without a uid, for the latest one. */
export const selectQuestionLanguage = (
  { questionLanguages }: Pick<QuestionLanguagesRoot, 'questionLanguages'>,
  kind: QuestionKind,
  uid?: string,
) => entryOf(questionLanguages, keyOf(kind, uid));
