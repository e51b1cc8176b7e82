import { LanguageChooserBottomSheet } from '@kovani/app/ui-components/composite/sheets/LanguageChooserBottomSheet';
import { type LocalText, languagesOf, pickLanguage, type TestLanguage } from '@kovani/app/utils/pickLanguage';
import { useCallback, useState } from 'react';
import { type ReportOptions, useQuestionReport } from './useQuestionReport';

interface Question {
  readonly uid: string;
  readonly content: LocalText;
}

interface Options extends ReportOptions {
  readonly languages: readonly TestLanguage[];
  /** Shown until the learner picks another language for a question. */
  readonly defaultLanguage?: number;
}

/** The report sheet and each question's language, for a list of solved questions. Render `sheets`. */
export function useQuestionTools({ languages, defaultLanguage, ...reporting }: Options) {
  const [chosen, setChosen] = useState<Readonly<Record<string, number | undefined>>>({});
  const [translated, chooseLanguage] = useState<Question>();
  const { report, sheet } = useQuestionReport(reporting);

  const languageOf = useCallback(
    ({ uid, content }: Question) =>
      pickLanguage(content, chosen[uid] ?? defaultLanguage ?? languagesOf(content, languages)[0]?.code),
    [chosen, defaultLanguage, languages],
  );

  const sheets = (
    <>
      {sheet}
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
