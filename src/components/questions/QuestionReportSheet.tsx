import { useRootDispatch, useRootSelector } from '@kovani/app/store/hooks';
import { discardDraft, selectDraft, whileSending } from '@kovani/app/store/slices/drafts';
import type { FeedbackForm } from '@kovani/app/store/slices/zelra';
import { withReason } from '@kovani/app/store/storeHelpers';
import {
  FeedbackReportForm,
  type FeedbackState,
} from '@kovani/app/ui-components/composite/FeedbackReportForm';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { CustomBottomSheet } from '@kovani/app/ui-components/overlays/CustomBottomSheet';
import {
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P } from '@kovani/app/ui-components/primitives/texts';
import { FailureLine } from '@kovani/app/ui-components/status/FailureLine';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { useTimeout } from '@kovani/platform/useTimeout';
import { useRef, useState } from 'react';

interface Props {
  readonly questionUid: string;
  readonly data: FeedbackForm;
  /** Sends the report, and resolves to a truthy value if it arrived. */
  readonly onSubmit: (feedback: FeedbackState) => Promise<unknown>;
  readonly onClose: () => void;
  /** The line above the reasons. */
  readonly prompt?: string;
  /** Closes at once in place of a thank-you message. */
  readonly closesWhenSent?: boolean;
  /** A report may be sent without a reason or a text. */
  readonly allowsEmpty?: boolean;
  readonly buttonTestId?: string;
}

const THANKS_MS = 2000;
const TEST_PROMPT = 'Your feedback will help us to improve your test taking experience';
export const SOLUTION_PROMPT = 'Your feedback will help us improve your experience';

/** The request body of a report on a question. */
export const questionReport = (form: FeedbackForm, questionUid: string, feedback: FeedbackState) => ({
  choice_id: form.choices[0]?.id ?? 0,
  object_id: questionUid,
  options: feedback.selectedOptions.filter(({ value }) => value === 1),
  others: feedback.suggestion,
});

/** Collects a report on a question. It thanks the learner only once the report has arrived. */
export function QuestionReportSheet({
  questionUid,
  data,
  onSubmit,
  onClose,
  prompt = TEST_PROMPT,
  closesWhenSent = false,
  allowsEmpty = false,
  buttonTestId = 'test_question_report_button',
}: Props) {
  const theme = useKvTheme();
  const dispatch = useRootDispatch();
  const styles = sheets(theme);
  const form = useRef<FeedbackReportForm>(null);
  const draftId = `report on question ${questionUid}`;
  const [hasContent, setHasContent] = useState(false);
  // The form unmounts while another screen covers the sheet.
  const [chosen, setChosen] = useState<FeedbackState['selectedOptions']>();
  const isEnabled = hasContent || allowsEmpty;
  const [step, setStep] = useState<'writing' | 'failed' | 'sent'>('writing');
  const [reason, setReason] = useState<string>();
  const { isSending } = useRootSelector((state) => selectDraft(state, draftId));
  const close = useEffectEvent(onClose);

  useTimeout(onClose, step === 'sent' ? THANKS_MS : undefined);

  function onFormUpdate(isEnough: boolean) {
    setHasContent(isEnough);
    setChosen(form.current?.getFinalState().selectedOptions);
  }

  async function send() {
    if (!form.current || isSending) return;
    setStep('writing');
    const feedback = form.current.getFinalState();
    const [sent, getReason] = withReason(() => dispatch(whileSending(draftId, () => onSubmit(feedback))));
    const hasArrived = await sent;
    setReason(getReason());
    if (hasArrived) dispatch(discardDraft(draftId));
    if (hasArrived && closesWhenSent) close();
    else setStep(hasArrived ? 'sent' : 'failed');
  }

  if (step === 'sent') {
    return (
      <CustomBottomSheet showBottomSheet handleBSClose={onClose}>
        <KvView style={styles.thanks}>
          <Icon kvIcon name="check-big" size="large" color="success" />
          <H2 text="Question Reported" testId="test_series_question_reported" />
          <P
            text="Thank you. Your valuable feedback will help us to improve Test Series!"
            style={styles.centred}
          />
        </KvView>
      </CustomBottomSheet>
    );
  }
  const footer = (
    <KvView style={styles.footer}>
      {step === 'failed' && <FailureLine reason={reason} />}
      <ButtonRow>
        <Button
          size="fullWidth"
          label="Report"
          type={isEnabled ? 'fill' : 'disabled'}
          disabled={!isEnabled || isSending}
          showLoader={isSending}
          testId={buttonTestId}
          onPress={send}
        />
      </ButtonRow>
    </KvView>
  );
  return (
    <CustomBottomSheet
      showBottomSheet
      title="What seems to be the problem?"
      handleBSClose={onClose}
      footer={footer}
    >
      <KvView style={styles.content}>
        <P text={prompt} />
        <FeedbackReportForm
          ref={form}
          theme={theme}
          data={data.choices}
          draftId={draftId}
          chosenBefore={chosen}
          shouldEnableButtonCallback={onFormUpdate}
        />
      </KvView>
    </CustomBottomSheet>
  );
}

const sheets = themedSheets((colors) => ({
  content: { paddingHorizontal: T.SPACING_SMALL, paddingBottom: T.SPACING_SMALL, gap: T.SPACING_SMALL },
  footer: {
    gap: T.SPACING_TINY,
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_XSMALL,
    borderTopWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
  },
  thanks: {
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    padding: T.SPACING_LARGE,
    paddingBottom: T.SPACING_XXXXLARGE,
  },
  centred: { textAlign: 'center' },
}));
