/*
 * Lists the solutions of a contest as cards and connects them to the shared question tools. The
 * hook supplies the language for each question, the handlers for changing it and for reporting,
 * and the sheets these open. The cards get their answers by question uid, so a question without an
 * entry shows as not attempted.
 */
import { SOLUTION_PROMPT } from '@kovani/app/components/questions/QuestionReportSheet';
import { useQuestionTools } from '@kovani/app/components/questions/useQuestionTools';
import type { ContestSolutions } from '@kovani/app/models/contest/solutions';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { DEFAULT_LANGUAGE_ID, languagesOf } from '@kovani/app/utils/pickLanguage';
import { ContestSolutionCard, type SolutionHandler } from './ContestSolutionCard';

interface Props {
  readonly contestUid: string;
  readonly solutions: ContestSolutions;
  readonly onPlayVideo: SolutionHandler;
  readonly onToggleSaved?: SolutionHandler;
  readonly onReport: (questionUid: string, reasons: readonly string[]) => void;
}

export function ContestSolutionList({ contestUid, solutions, onPlayVideo, onToggleSaved, onReport }: Props) {
  const { questions, userAnswers, availableLanguages: languages, selectedLanguage } = solutions;
  // The language of the solutions is only the default here, with DEFAULT_LANGUAGE_ID behind it if
  // they name none.
  const { languageOf, chooseLanguage, report, sheets } = useQuestionTools({
    kind: 'contest',
    sourceUid: contestUid,
    languages,
    defaultLanguage: selectedLanguage ?? DEFAULT_LANGUAGE_ID,
    prompt: SOLUTION_PROMPT,
    closesWhenSent: true,
    onReport,
  });
  // Choosing a language leaves the rows as they are, so languageOf is passed as extraData to have
  // them drawn again. A question available in one language gets no change handler, and its menu
  // then offers only the report. The sheets stand beside the list, so they do not depend on a row
  // staying mounted.
  return (
    <>
      <PaginatedList
        rows={questions}
        extraData={languageOf}
        renderItem={(question) => (
          <ContestSolutionCard
            question={question}
            userAnswer={userAnswers[question.uid]}
            selectedLanguage={languageOf(question)}
            onPlayVideo={onPlayVideo}
            onReport={report}
            onChangeLanguage={
              languagesOf(question.content, languages).length > 1 ? chooseLanguage : undefined
            }
            onToggleSaved={onToggleSaved}
          />
        )}
        initialNumToRender={2}
        windowSize={7}
        renderEmpty
        emptyMsg="Solutions will be available soon"
      />
      {sheets}
    </>
  );
}
