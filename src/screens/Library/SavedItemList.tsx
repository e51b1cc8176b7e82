/*
 * Lists saved items page by page and picks the renderer by class: a QuizQuestion becomes a
 * solution card here, while other items go to the parent's renderPlanItem. The parent also owns
 * the paging and the removal. This component adds the choice of language, which needs the language
 * names from the store and fetches them if they are missing.
 */
import { SolutionQuestionCard } from '@kovani/app/components/questions/SolutionQuestionCard';
import { useQuestionLanguage } from '@kovani/app/components/questions/useQuestionTools';
import type ProgrammeItem from '@kovani/app/models/course/ProgrammeItem';
import { QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { useRootDispatch, useRootSelector } from '@kovani/app/store/hooks';
import { fetchAllLanguages, selectAllLanguages } from '@kovani/app/store/slices/constants';
import { selectQuestionLanguage } from '@kovani/app/store/slices/questionLanguages';
import type { SavedItem } from '@kovani/app/store/slices/save';
import { quietly } from '@kovani/app/store/storeHelpers';
import { PaginatedList, type PaginatedListProps } from '@kovani/app/ui-components/lists/PaginatedList';
import { languagesOf, readLanguages } from '@kovani/app/utils/pickLanguage';
import { type ReactNode, useEffect, useMemo } from 'react';

/**
 * The label is also what the menu handler compares, so the menu and the handler must share this
 * constant. A label other than this one is taken as the wish to change the language.
 */
const REMOVE = 'Remove from saved';

interface Props extends ScreenProps {
  readonly list: PaginatedListProps<SavedItem>;
  readonly hasQuestions: boolean;
  readonly renderPlanItem: (item: ProgrammeItem) => ReactNode;
  readonly onRemove: (question: QuizQuestion) => void;
}

/** The saved items of one kind. Questions show their solution, in any of their languages. */
export function SavedItemList({ navigation, list, hasQuestions, renderPlanItem, onRemove }: Props) {
  const dispatch = useRootDispatch();
  // A saved question doesn't say what its languages are called.
  const records = useRootSelector(selectAllLanguages);
  // Keeps the same array until the records change, so the hook below isn't handed a new list on
  // each render.
  const languages = useMemo(() => readLanguages(records), [records]);
  const { languageOf, chooseLanguage, languageSheet } = useQuestionLanguage({
    kind: 'saved',
    languages,
    defaultLanguage: useRootSelector((state) => selectQuestionLanguage(state, 'test')),
  });
  // No request goes out for sessions and tests, or once names are there. If the fetch brings no
  // names, this value stays true, the effect's dependencies don't change and the request isn't
  // repeated in a loop.
  const needsNames = hasQuestions && languages.length === 0;
  useEffect(() => {
    if (needsNames) dispatch(quietly(fetchAllLanguages()));
  }, [dispatch, needsNames]);

  function renderQuestion(question: QuizQuestion) {
    const language = languageOf(question);
    // Has no value if the question lacks a video in this language, and a click on the thumbnail
    // then does nothing.
    const video = question.videoUrl[language];
    // A question in two languages gets both menu entries, and a question in one language gets only
    // the removal.
    const hasChoice = languagesOf(question.content, languages).length > 1;
    return (
      <SolutionQuestionCard
        savedQuestion
        question={question}
        selectedLanguageId={language}
        dropDownMenuLabels={hasChoice ? [REMOVE, 'Change language'] : [REMOVE]}
        onPressDropdownMenuAction={(label) =>
          label === REMOVE ? onRemove(question) : chooseLanguage(question)
        }
        onSolutionThumbnailClick={() =>
          video && navigationHelper.goToDoubtSolutionVideo(navigation, video, { isContest: true })
        }
      />
    );
  }

  // What a row shows depends on the chosen language as well as on its item, so languageOf is
  // passed as extraData to have the rows drawn again after a choice. The sheet is a sibling of the
  // list, so one sheet serves every row.
  return (
    <>
      <PaginatedList
        {...list}
        extraData={languageOf}
        renderItem={(item) => (item instanceof QuizQuestion ? renderQuestion(item) : renderPlanItem(item))}
      />
      {languageSheet}
    </>
  );
}
