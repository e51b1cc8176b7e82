/*
 * Shows a bottom sheet with radio rows for exams and, below them, for the year ranges of the
 * chosen exam. The choice lives in one state object of exam and years; pressing Next turns it into
 * a PyqChoice and hands it to the parent through onNextPressed. The parent owns the loading flag,
 * which disables the rows and the Next button while it is set.
 */
import { ALL_YEARS_FILTER_TEXT_PYQ as ALL_YEARS } from '@kovani/app/components/practice/practiceTexts';
import type { PyqExam } from '@kovani/app/models/practice/topics';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { CustomBottomSheet } from '@kovani/app/ui-components/overlays/CustomBottomSheet';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3Bold, P } from '@kovani/app/ui-components/primitives/texts';
import { useState } from 'react';
import type { PracticeItem } from './topicItems';

type Years = readonly number[];

/**
 * Accepts a single year or a pair of start and end: [2019] and [2015, 2020] pass, while an empty
 * list or three years do not. It filters both the ranges on offer and the one that is handed over.
 */
const isRange = (years: Years) => years.length === 1 || years.length === 2;

/**
 * Without a valid range the choice means all years: the label is ALL_YEARS and exam_year is an
 * empty list. With [2015, 2020] the label becomes "Year 2015 - 2020" and exam_year keeps both
 * numbers; [2019] gives "Year 2019".
 */
function pyqChoice(exam: PyqExam, chosen: Years = []) {
  const years = isRange(chosen) ? chosen : [];
  const examYear = years.length > 0 ? `Year ${years.join(' - ')}` : ALL_YEARS;
  return {
    headingText: `${exam.name} • ${examYear}`,
    examName: exam.name,
    examYear,
    exam_uid: exam.uid,
    exam_year: years,
  };
}

export type PyqChoice = ReturnType<typeof pyqChoice>;

interface Props {
  readonly pyqInfo: PracticeItem;
  readonly availableExams: readonly PyqExam[];
  readonly isLoading: boolean;
  readonly themeColor: string;
  readonly onNextPressed: (choice: PyqChoice) => void;
  readonly handleBSClose: () => void;
}

/** Chooses the exam and years of previous-year questions. */
export function PracticePyqSheet({
  pyqInfo,
  availableExams,
  isLoading,
  themeColor,
  onNextPressed,
  handleBSClose,
}: Props) {
  const styles = sheets(useKvTheme());
  // The first exam is preselected on mount; later changes to availableExams don't touch the state.
  // With an empty list exam is undefined, which hides the year section and disables Next.
  // Undefined years stand for all years. Each choice replaces the whole object, so picking another
  // exam drops the years of the previous one.
  const [{ exam, years }, choose] = useState<{ exam?: PyqExam; years?: Years }>({ exam: availableExams[0] });

  // The text doubles as the React key, so labels within one section have to differ. Callers decide
  // isSelected by identity, not by content: if the parent passed fresh copies of the exams on a
  // later render, the row of the chosen one would lose its mark.
  const radio = (text: string, isSelected: boolean, onPress: () => void) => (
    <KvTouchable
      key={text}
      role="radio"
      aria-checked={isSelected}
      disabled={isLoading}
      style={styles.row}
      onPress={onPress}
    >
      <KvView style={[styles.circle, isSelected && styles.selected]} />
      <P color="primary" text={text} style={styles.text} testId="practice_pyq_bs_option_title" />
    </KvTouchable>
  );

  const footer = (
    <>
      <Divider />
      <ButtonRow style={styles.footer}>
        <Button
          size="fullWidth"
          label="Next"
          themeColor={themeColor}
          textStyle={styles.white}
          loaderColor={T.COLOR_WHITE}
          showLoader={isLoading}
          disabled={isLoading || !exam}
          onPress={() => exam && onNextPressed(pyqChoice(exam, years))}
          testId="practice_pyq_bs_next_button"
        />
      </ButtonRow>
    </>
  );

  // Pressing the exam that is already chosen does nothing, which keeps its year range. The filter
  // returns the exam's own arrays, so the comparison of range with years still holds after a
  // render.
  return (
    <CustomBottomSheet
      showBottomSheet
      title={pyqInfo.name}
      subtitle={pyqInfo.subtext}
      handleBSClose={handleBSClose}
      footer={footer}
    >
      <KvView style={styles.section}>
        <H3Bold text="Select the exam" style={styles.heading} />
        {availableExams.map((one) =>
          radio(one.name, one === exam, () => one !== exam && choose({ exam: one })),
        )}
      </KvView>
      <Divider />
      {exam && (
        <KvView style={styles.section}>
          <H3Bold text="Select the year range" style={styles.heading} />
          {radio(ALL_YEARS, !years, () => choose({ exam }))}
          {exam.year
            .filter(isRange)
            .map((range) => radio(range.join(' - '), range === years, () => choose({ exam, years: range })))}
        </KvView>
      )}
    </CustomBottomSheet>
  );
}

/**
 * A selected circle is the same 18-wide ring with a thicker border: 18 - 2 * 6 leaves a hole of 6,
 * which reads as a filled radio button without a second view.
 */
const sheets = themedSheets((colors) => ({
  section: { paddingHorizontal: T.SPACING_SMALL, paddingVertical: T.SPACING_TINY },
  heading: { marginVertical: T.SPACING_TINY },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    paddingVertical: T.SPACING_XSMALL,
  },
  circle: { width: 18, height: 18, borderRadius: 9, borderWidth: 1, borderColor: colors.textSecondary },
  selected: { borderWidth: 6, borderColor: colors.heading },
  text: { flex: 1 },
  footer: { margin: T.SPACING_SMALL },
  white: { color: colors.whitePure },
}));
