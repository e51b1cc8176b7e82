/*
 * Gives each question in a list its language and provides the sheet for changing it, optionally
 * joined with the report sheet. Passing a question to `chooseLanguage` opens the sheet; the pick
 * is stored under that question's uid for this page and also remembered for later visits.
 * `languageOf` then reads the pick back.
 */
import type { QuestionKind } from '@kovani/app/store/slices/questionLanguages';
import { LanguageChooserBottomSheet } from '@kovani/app/ui-components/composite/sheets/LanguageChooserBottomSheet';
import { type LocalText, languagesOf, pickLanguage, type TestLanguage } from '@kovani/app/utils/pickLanguage';
import { useCallback, useState } from 'react';
import { useOpeningLanguage } from './useOpeningLanguage';
import { type ReportOptions, useQuestionReport } from './useQuestionReport';

interface Question {
  readonly uid: string;
  readonly content: LocalText;
}

interface LanguageOptions {
  readonly kind: QuestionKind;
  /** The attempt, quiz or contest to which the questions belong. */
  readonly sourceUid?: string;
  readonly languages: readonly TestLanguage[];
  /** Shown until the learner has chosen a language. */
  readonly defaultLanguage?: number;
}

/** The report sheet and each question's language, for a list of solved questions. Render `sheets`. */
export function useQuestionTools(options: LanguageOptions & ReportOptions) {
  const { languageOf, chooseLanguage, languageSheet } = useQuestionLanguage(options);
  const { report, sheet } = useQuestionReport(options);
  const sheets = (
    <>
      {sheet}
      {languageSheet}
    </>
  );
  return { languageOf, chooseLanguage, report, sheets };
}

/** Each question's language. Render `languageSheet`. */
export function useQuestionLanguage({ kind, sourceUid, languages, defaultLanguage }: LanguageOptions) {
  const [openingLanguage, remember] = useOpeningLanguage(kind, sourceUid);
  // Keyed by question uid. A question without an entry yields undefined, which leaves the decision
  // to the next candidate.
  const [chosen, setChosen] = useState<Readonly<Record<string, number | undefined>>>({});
  // The question whose sheet is open. Its setter doubles as the public `chooseLanguage`, so
  // setting undefined closes the sheet.
  const [translated, chooseLanguage] = useState<Question>();

  // Candidates go from the most specific to the most general: the question's own pick, the opening
  // language, then the default or, without one, the first language the content offers. The
  // function changes only with these sources, so it can serve as a dependency.
  const languageOf = useCallback(
    ({ uid, content }: Question) =>
      pickLanguage(
        content,
        chosen[uid],
        openingLanguage,
        defaultLanguage ?? languagesOf(content, languages)[0]?.code,
      ),
    [chosen, openingLanguage, defaultLanguage, languages],
  );

  const languageSheet = translated && (
    <LanguageChooserBottomSheet
      title="Change language"
      data={languagesOf(translated.content, languages)}
      initialLanguage={languageOf(translated)}
      onClose={() => chooseLanguage(undefined)}
      onLanguageClick={({ code }) => {
        // Needed besides `remember`, which holds this page's opening language at its old value:
        // without this entry the question itself wouldn't change either. The copy gives React a
        // new object to notice.
        setChosen({ ...chosen, [translated.uid]: code });
        remember(code);
        chooseLanguage(undefined);
      }}
    />
  );
  return { languageOf, chooseLanguage, languageSheet };
}
