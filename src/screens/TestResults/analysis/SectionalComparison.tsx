/*
 * Compares a test's sections by one measure at a time, as a pie chart with a row for each section.
 * The chosen filter picks the field to read from the sections, and from it come the shares,
 * colours and texts of the slices. Chart and rows share one selected section, which a tap on a row
 * sets or clears. If no section has a share, a grey placeholder pie with the filter's message
 * takes their place.
 */
import { ReportBlock } from '@kovani/app/components/testReports/ReportBlock';
import { marksText, marksWithUnit, type ReportRow } from '@kovani/app/models/quiz/testReport';
import { PieChartBasic, PieChartSectionRow } from '@kovani/app/ui-components/charts/PieChartBasic';
import { FilterChip, FilterChipRow } from '@kovani/app/ui-components/controls/FilterChip';
import { KvView, THEME_CONSTANTS as T, useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, Span } from '@kovani/app/ui-components/primitives/texts';
import { getHoursFromSeconds } from '@kovani/app/utils/durations';
import { toPercentages } from '@kovani/platform/toPercentages';
import { useState } from 'react';

const MAX_SECTIONS = 6;

/**
 * Each id is also the name of the ReportRow field that the filter reads, so it can't be renamed on
 * its own. The order is that of the chips, and the first usable one is selected at the start.
 */
const SECTION_COMPARISON_FILTERS = [
  { id: 'positive', title: 'Correct', colors: T.COLORS_CORRECT_ANSWERS, empty: 'No correct answers' },
  { id: 'negative', title: 'Incorrect', colors: T.COLORS_INCORRECT_ANSWERS, empty: 'No marks lost' },
  {
    id: 'unanswered',
    title: 'Unanswered',
    colors: T.COLORS_UNANSWERED_ANSWERS,
    empty: 'No unanswered questions',
  },
  { id: 'seconds', title: 'Time spent', colors: T.COLORS_TIMESPENT_ANSWERS, empty: 'No time recorded' },
] as const;

type Filter = (typeof SECTION_COMPARISON_FILTERS)[number];

/**
 * Fixed scores that add up to 100, so the placeholder looks like a real pie.
 */
const EMPTY_PIE = [43, 21, 15, 21].map((score, index) => ({
  id: `empty_${index + 1}`,
  score,
  color: T.COLORS_EMPTY_PIE[index] ?? '',
}));

/** A section's value as its row and its tooltip write it. */
function sectionTexts(id: Filter['id'], value: number): readonly [string, string] {
  // A duration with no text becomes a dash in the row but stays empty in the tooltip.
  if (id === 'seconds') return [getHoursFromSeconds(value) || '-', getHoursFromSeconds(value)];
  // Lost marks are held as positive numbers and get their minus here: 3.96 is written as -3.96. A
  // loss of 0 gets no sign, which avoids -0.
  const sign = id === 'negative' && value > 0 ? '-' : '';
  return [sign + marksText(value), sign + marksWithUnit(value)];
}

export const SectionalComparisonHeading = () => (
  <ReportBlock
    title="Sectional Comparison"
    text="Compare your performance in each section on different parameters"
  />
);

interface Props {
  readonly sections: readonly ReportRow[];
  readonly isLocked?: boolean;
}

export function SectionalComparison({ sections, isLocked }: Props) {
  const { dark } = useKvTheme();
  const [selectedId, setSelectedId] = useState<string>();
  // Later sections are dropped before anything is computed, so the percentages are shares of the
  // sections shown, not of the whole test.
  const shown = sections.slice(0, MAX_SECTIONS);
  // Sections can't be compared by figures that some lack.
  const filters = SECTION_COMPARISON_FILTERS.filter(({ id }) =>
    shown.every((each) => each[id] !== undefined),
  );
  const [chosen, setFilter] = useState<Filter>();
  // Until a chip is tapped the first usable filter applies, which also covers sections that change
  // after the first render.
  const filter = chosen ?? filters[0];
  // Reached when each measure is missing from some section. The hooks are all called above, as
  // React needs them to run on every render.
  if (!filter) return null;
  // A section can score below zero, but a slice can't be smaller than nothing: 30, -5 and 10 are
  // shared out as 30, 0 and 10. The slices below keep the unclamped score for the texts.
  const percentages = toPercentages(shown.map((section) => Math.max(0, section[filter.id] ?? 0)));
  const slices = shown.map((section, index) => {
    const score = section[filter.id] ?? 0;
    const [value, tooltip] = isLocked ? ['-', '-'] : sectionTexts(filter.id, score);
    const text = isLocked ? '-' : `${percentages[index]}%`;
    return {
      id: section.key,
      title: section.title,
      color: filter.colors[index] ?? '',
      score,
      value,
      tooltip,
      text,
    };
  });
  // Undefined when nothing is selected, which hides the tooltip and leaves all the rows untinted.
  const selected = slices.find(({ id }) => id === selectedId);
  // Rows without a positive score have no slice to point at, so they can't be pressed. Pressing
  // the selected row again clears the selection.
  return (
    <KvView>
      <FilterChipRow>
        {filters.map((each) => (
          <FilterChip
            key={each.id}
            label={each.title}
            isSelected={each === filter}
            onPress={() => {
              setFilter(each);
              // The tooltip belongs to the old measure, so changing the filter starts without a
              // selection.
              setSelectedId(undefined);
            }}
          />
        ))}
      </FilterChipRow>
      {percentages.some(Boolean) ? (
        <>
          <PieChartBasic
            sections={slices}
            selectedSectionId={selectedId}
            tooltip={selected && [selected.title, selected.tooltip]}
          />
          {slices.map(({ id, title, color, value, score }) => (
            <PieChartSectionRow
              key={id}
              label={title}
              labelColor={color}
              labelValue={value}
              tinted={selected && id !== selectedId}
              onPress={score > 0 ? () => setSelectedId(id === selectedId ? undefined : id) : undefined}
            />
          ))}
        </>
      ) : (
        <KvView style={EMPTY}>
          <KvView style={dark && DIMMED}>
            <PieChartBasic sections={EMPTY_PIE} />
          </KvView>
          <H3 text={filter.empty} />
          <Span text="Please change filters to check other comparisons" />
        </KvView>
      )}
    </KvView>
  );
}

/** The placeholder's greys glare on a dark page. */
const DIMMED = { opacity: 0.15 };
/**
 * Centres the placeholder, its message and the hint under the chips, which stay in view so that
 * another filter can be chosen.
 */
const EMPTY = { alignItems: 'center', paddingBottom: T.SPACING_MEDIUM } as const;
