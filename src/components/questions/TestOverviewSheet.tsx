import { type AttemptFacts, hasRemainingSections, overviewOf } from '@kovani/app/models/quiz/attemptOverview';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { ConfirmModal } from '@kovani/app/ui-components/overlays/ConfirmModal';
import { CustomBottomSheet } from '@kovani/app/ui-components/overlays/CustomBottomSheet';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, H2, H4, Span } from '@kovani/app/ui-components/primitives/texts';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { steadyNow } from '@kovani/platform/device/steadyNow';
import { activity } from '@kovani/platform/host';
import { useEffect, useState } from 'react';
import { COUNTS, ColourKey, TestSectionOverview } from './TestSectionOverview';

interface Props extends AttemptFacts {
  readonly slideIndex: number;
  /** Shows the counts and the finish button in place of the instructions. */
  readonly isReview: boolean;
  /** On the clock of `steadyNow`. */
  readonly deadline?: number;
  /** Shown above the finish button, such as why the last press didn't finish. */
  readonly notice?: string;
  /** Replaces the finish button's usual label. */
  readonly finishLabel?: string;
  readonly closeQANav: () => void;
  readonly goToQuestion: (uid: string) => void;
  readonly goToInstructions: () => void;
  readonly finishTest: () => void;
}

/** The questions of a running attempt as tiles, section by section. It opens at the shown question's section. */
export function TestOverviewSheet(props: Props) {
  const { questions, sections, slideIndex, isReview, notice, closeQANav } = props;
  const styles = sheets(useKvTheme());
  const overview = overviewOf(props);
  const shown = questions[slideIndex];
  const [openSections, setOpenSections] = useState([shown?.section?.uid]);
  const [answeredAtOpening] = useState(overview.answered);
  const showFinishSectionAlert = hasRemainingSections(sections, props.ongoingSection);
  const [isAsking, setAsking] = useState(false);
  /** After a try that failed, the sheet opens again with its notice. */
  const [hasAgreed] = useState(Boolean(notice));

  useEffect(() => {
    activity.setSharedPreferenceInt?.('attempted_questions_count', answeredAtOpening);
  }, [answeredAtOpening]);

  /** The button lies where "Save & Next" was, so a habit can lead to it. */
  function finish() {
    const isTimeLeft = props.deadline === undefined || steadyNow() < props.deadline;
    if (overview.unanswered > 0 && isTimeLeft && !hasAgreed) setAsking(true);
    else props.finishTest();
  }

  const toggleOpen = (uid: string) =>
    setOpenSections((open) => (open.includes(uid) ? open.filter((each) => each !== uid) : [...open, uid]));

  const footer = (
    <KvView style={styles.footer}>
      {isReview && notice ? <Span text={notice} style={styles.warning} /> : null}
      {isReview && showFinishSectionAlert && (
        <Span
          text="*Once submitted, you cannot go to this section again."
          numberOfLines={1}
          style={styles.warning}
        />
      )}
      <ButtonRow>
        {isReview ? (
          <Button
            size="fullWidth"
            label={props.finishLabel ?? (showFinishSectionAlert ? 'Finish section' : 'Finish Test')}
            testId="test_overview_finish_button"
            onPress={finish}
          />
        ) : (
          <Button size="fullWidth" type="hollow" label="Instructions" onPress={props.goToInstructions} />
        )}
      </ButtonRow>
    </KvView>
  );

  return (
    <>
      <CustomBottomSheet
        showBottomSheet
        hideBSHeader
        bsOffSet={isReview ? 0.94 : 0.8}
        handleBSClose={closeQANav}
        sheetStyle={isReview && styles.tall}
        footer={footer}
      >
        {isReview && (
          <KvView>
            <KvTouchable aria-label="Back to the questions" style={styles.header} onPress={closeQANav}>
              <Icon kvIcon name="arrow-back" color="heading" />
              <H2 text="Review" />
            </KvTouchable>
            <H4 text="OVERVIEW" style={styles.label} />
            <KvView style={styles.counts}>
              {COUNTS.map((kind) => (
                <KvView key={kind} accessible style={styles.count}>
                  <KvView style={styles.countName}>
                    <ColourKey kind={kind} />
                    <Span text={formatUtils.toUpperCaseFirst(kind)} />
                  </KvView>
                  <H1 text={String(overview[kind])} testId={`test_overview_${kind}`} />
                </KvView>
              ))}
            </KvView>
          </KvView>
        )}
        {overview.blocks.map((section) => (
          <TestSectionOverview
            key={section.uid}
            section={section}
            isOpen={sections.length === 0 || openSections.includes(section.uid)}
            toggle={sections.length > 0 ? () => toggleOpen(section.uid) : undefined}
            showCounts={!isReview}
            submittedAnswers={props.submittedAnswers}
            markedQuestions={props.markedQuestions}
            currentQuestionUid={shown?.uid ?? ''}
            goToQuestion={props.goToQuestion}
          />
        ))}
      </CustomBottomSheet>
      {isAsking && (
        <ConfirmModal
          headerMessage={showFinishSectionAlert ? 'Finish this section?' : 'Finish the test?'}
          message={openQuestionsText(overview.unanswered)}
          buttonText="Finish anyway"
          cancelText="Go on answering"
          actionConfirmation={() => {
            setAsking(false);
            props.finishTest();
          }}
          setModalVisible={() => setAsking(false)}
        />
      )}
    </>
  );
}

const openQuestionsText = (count: number) =>
  count === 1
    ? "1 question is still open. You can't come back to it."
    : `${count} questions are still open. You can't come back to them.`;

const sheets = themedSheets((colors) => ({
  tall: { height: '100%' },
  header: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_SMALL, padding: T.SPACING_SMALL },
  label: { textAlign: 'center', letterSpacing: 1, color: colors.textSecondary },
  counts: {
    flexDirection: 'row',
    padding: T.SPACING_SMALL,
    borderBottomWidth: T.BORDER_WIDTH,
    borderColor: colors.dividerLight,
  },
  count: { flex: 1, alignItems: 'center' },
  countName: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_MINIMUM },
  footer: { padding: T.SPACING_SMALL, gap: T.SPACING_TINY },
  warning: { textAlign: 'center', color: colors.error },
}));
