/*
 * Loads the feedback form on mount and remembers which question is being reported; the sheet
 * exists only while both are present. A request made before the form has arrived is kept, so the
 * sheet opens once the form is in the store.
 */
import { useRootDispatch, useRootSelector } from '@kovani/app/store/hooks';
import {
  getZelraTestSolutionFeedbackOptions,
  selectSolutionFeedback,
  submitSubscriptionFeedback,
} from '@kovani/app/store/slices/zelra';
import { quietly } from '@kovani/app/store/storeHelpers';
import { useEffect, useState } from 'react';
import { QuestionReportSheet, questionReport } from './QuestionReportSheet';

export interface ReportOptions {
  readonly prompt?: string;
  readonly closesWhenSent?: boolean;
  /** Called as a report is sent, with the names of the chosen reasons. */
  readonly onReport?: (questionUid: string, reasons: readonly string[]) => void;
}

/** The report sheet for a list of solved questions. Render `sheet`; `report` opens it for a question's uid. */
export function useQuestionReport({ prompt, closesWhenSent, onReport }: ReportOptions) {
  const dispatch = useRootDispatch();
  const form = useRootSelector(selectSolutionFeedback);
  const [questionIdToReport, report] = useState<string>();
  // As a boolean it reruns the effect below only when the form appears or disappears, not for each
  // new form object.
  const lacksForm = !form;

  useEffect(() => void dispatch(quietly(getZelraTestSolutionFeedbackOptions())), [dispatch]);

  // Tries the load again if a report is wanted and the form is lacking. On failure the uid is
  // dropped, so that asking for the same question again changes the state and starts another try.
  useEffect(() => {
    if (!questionIdToReport || !lacksForm) return;
    let isCurrent = true;
    dispatch(getZelraTestSolutionFeedbackOptions()).then((response) => {
      if (!response && isCurrent) report(undefined);
    });
    // Keeps a late failure for an earlier question from closing the one requested since.
    return () => {
      isCurrent = false;
    };
  }, [questionIdToReport, lacksForm, dispatch]);

  const sheet = questionIdToReport && form && (
    <QuestionReportSheet
      questionUid={questionIdToReport}
      data={form}
      prompt={prompt}
      closesWhenSent={closesWhenSent}
      onClose={() => report(undefined)}
      onSubmit={(feedback) => {
        const answer = questionReport(form, questionIdToReport, feedback);
        const reasons = answer.options.map(({ name }) => name);
        // Runs before the dispatch, so it doesn't wait to learn whether sending succeeds.
        onReport?.(questionIdToReport, reasons);
        return dispatch(submitSubscriptionFeedback(answer, form.uid));
      }}
    />
  );
  return { report, sheet };
}
