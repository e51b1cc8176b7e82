/*
 * Checks the figures a learner reads in the sectional comparison, using three sections with
 * identical marks so that rounding has to be settled between equals.
 */
import type { ReportRow } from '@kovani/app/models/quiz/testReport';
import { tapText } from '@kovani/sample/tap';
import { render, screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { SectionalComparison } from './SectionalComparison';

it('writes shares that add up, and marks with two decimals', async () => {
  const marks = { positive: 20, negative: 0.66 * 6, unanswered: 0, seconds: 60 };
  const sections = ['Physics', 'Chemistry', 'Maths'].map(
    (title): ReportRow => ({ ...marks, key: title, title, totalMarks: 100 }),
  );
  render(<SectionalComparison sections={sections} />);
  // Each share is 33.33%, and rounding them alone would give 99, so one section must take the
  // extra point.
  expect(screen.getAllByText(/^\d+%$/).map(({ textContent }) => textContent)).toEqual(['34%', '33%', '33%']);
  await tapText('Incorrect');
  await tapText('Maths');
  // The three rows match this text exactly; the tooltip carries a unit and is looked up
  // separately.
  expect(screen.getAllByText('-3.96')).toHaveLength(3);
  await screen.findByText('-3.96 marks');
});
