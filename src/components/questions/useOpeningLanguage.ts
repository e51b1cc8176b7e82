import { useRootDispatch, useRootSelector } from '@kovani/app/store/hooks';
import {
  chooseQuestionLanguage,
  type QuestionKind,
  selectQuestionLanguage,
} from '@kovani/app/store/slices/questionLanguages';
import { useCallback, useState } from 'react';

/**
 * The language that the learner chose earlier for these questions, and a function that remembers a new choice. On the
 * page itself, a choice concerns one question and leaves the others as they are.
 */
export function useOpeningLanguage(kind: QuestionKind, uid?: string) {
  const dispatch = useRootDispatch();
  const latest = useRootSelector((state) => selectQuestionLanguage(state, kind, uid));
  const [earlier, keepEarlier] = useState<{ readonly code: number | undefined }>();
  const opening = earlier ? earlier.code : latest;
  const remember = useCallback(
    (code: number) => {
      keepEarlier({ code: opening });
      dispatch(chooseQuestionLanguage(kind, uid, code));
    },
    [dispatch, kind, uid, opening],
  );
  return [opening, remember] as const;
}
