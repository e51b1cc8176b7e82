/*
 * Keeps two things for a list of solved questions: which question is being reported and which
 * language each one is shown in. The list calls `report` with a question's uid or `chooseLanguage`
 * with the question, and the matching sheet then appears in `sheets`. The report form is loaded in
 * advance, and again if it is still absent when a report begins.
 */
import type { QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';
import type { FeedbackAnswer } from '@kovani/app/store/slices/zelra';
import type { FeedbackForm } from '@kovani/app/store/slices/zelra/records';
import { languagesOf, pickLanguage, type TestLanguage } from '@kovani/app/utils/pickLanguage';
import { showToast } from '@kovani/platform/ui/toast';
import { useCallback, useEffect, useState } from 'react';
import { LanguageChooserBottomSheet } from '../sheets/LanguageChooserBottomSheet';
import { QuestionReportSheet, questionReport } from '../TestQuestion/QuestionReportSheet';

export interface QuestionReporting {
  readonly reportForm: FeedbackForm | undefined;
  /** Both resolve to a truthy value on success. */
  readonly loadReportForm: () => Promise<unknown>;
  readonly submitReport: (answer: FeedbackAnswer, formUid: string) => Promise<unknown>;
}

interface Options extends QuestionReporting {
  readonly languages: readonly TestLanguage[];
  /** Shown until the learner picks another language for a question. */
  readonly defaultLanguage?: number;
  readonly prompt?: string;
}

/** The report sheet and each question's language, for a list of solved questions. Render `sheets`. */
export function useQuestionTools({
  languages,
  defaultLanguage,
  prompt,
  reportForm,
  loadReportForm,
  submitReport,
}: Options) {
  // Languages picked by the learner, by question uid. Questions without an entry follow the
  // default.
  const [chosen, setChosen] = useState<Readonly<Record<string, number | undefined>>>({});
  const [translated, chooseLanguage] = useState<QuizQuestion>();
  const [questionIdToReport, report] = useState<string>();
  // A boolean, so that the effect below reacts to the form's arrival but not to a new form object.
  const lacksForm = !reportForm;

  // `void` keeps the promise from being returned as the effect's cleanup. The loader must keep its
  // identity between renders, or each render would load again.
  useEffect(() => void loadReportForm(), [loadReportForm]);

  useEffect(() => {
    if (!questionIdToReport || !lacksForm) return;
    // The cleanup runs when the form arrives, another question is reported or the list unmounts. A
    // late failure then can't close the newer report or show a toast for the old one.
    let isCurrent = true;
    loadReportForm().then((response) => {
      if (response || !isCurrent) return;
      report(undefined);
      showToast('Something went wrong, please try again');
    });
    return () => {
      isCurrent = false;
    };
  }, [questionIdToReport, lacksForm, loadReportForm]);

  // The learner's pick comes first, then the default, then the first language the content has.
  // With default 1 and a pick of 2 for one question, that question asks for 2 and the others for
  // 1. A pick changes this function's identity, which lets memoised lists notice it.
  const languageOf = useCallback(
    ({ uid, content }: QuizQuestion) =>
      pickLanguage(content, chosen[uid] ?? defaultLanguage ?? languagesOf(content, languages)[0]?.code),
    [chosen, defaultLanguage, languages],
  );

  const sheets = (
    <>
      {questionIdToReport && reportForm && (
        <QuestionReportSheet
          data={reportForm}
          prompt={prompt}
          onClose={() => report(undefined)}
          onSubmit={(feedback) =>
            submitReport(questionReport(reportForm, questionIdToReport, feedback), reportForm.uid)
          }
        />
      )}
      {translated && (
        <LanguageChooserBottomSheet
          title="Change language"
          data={languagesOf(translated.content, languages)}
          initialLanguage={languageOf(translated)}
          onClose={() => chooseLanguage(undefined)}
          onLanguageClick={({ code }) => {
            setChosen({ ...chosen, [translated.uid]: code });
            chooseLanguage(undefined);
          }}
        />
      )}
    </>
  );
  return { languageOf, chooseLanguage, report, sheets };
}
