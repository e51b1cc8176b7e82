/*
 * Fills the gaps in a learner's report by walking the test's totals and looking up the learner's
 * row for each by `key`. `withFigures` does this for the sections and again for the topics within
 * each group. A report without `user_details` comes back unchanged.
 */
import { readRecord, readRecords, type UnknownRecord } from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';

const FIGURES = [
  'positive_score_sum',
  'negative_score_sum',
  'unanswered_score_sum',
  'time_taken',
  'actual_positive_score_sum',
];

/**
 * Rows without a key share the entry under undefined, and of rows with the same key the last one
 * stays.
 */
const byKey = (rows: unknown) => new Map(readRecords(rows).map((row) => [row.key, row]));

/**
 * Every row of the totals, with the learner's figures for it. The server omits rows that they didn't touch, which can only be
 * told if all have a key.
 */
function withFigures(totals: unknown, learnerRows: unknown): UnknownRecord[] {
  if (learnerRows === undefined) return [];
  const learner = byKey(learnerRows);
  const rows = readRecords(totals);
  // An omitted row means 0 only if all rows on both sides have a key. One row without a key makes
  // the missing figures undefined, since the learner's row may be there but unmatched.
  const untouched = [...rows, ...learner.values()].every(({ key }) => key !== undefined) ? 0 : undefined;
  return rows.map((total) => {
    const own = total.key === undefined ? undefined : learner.get(total.key);
    return { ...total, ...Object.fromEntries(FIGURES.map((name) => [name, own ? own[name] : untouched])) };
  });
}

/** Completes the learner's section and topic rows of a newer report from the test's totals. */
export function normaliseReport(report: UnknownRecord): UnknownRecord {
  const extras = optional(report);
  if (!extras.user_details) return report;
  const learner = readRecord(extras.user_details);
  const required = readRecord(report.quiz_details);
  const totals = optional(required);
  const sections = withFigures(totals.section_wise_total_marks, optional(learner).section_wise_info);
  // Sections win if the totals have both; topic groups lend their names only in the absence of
  // sections.
  const isByGroup = !totals.section_wise_total_marks && Boolean(totals.topic_group_wise_total_marks);
  const nameField = isByGroup ? 'topic_group_name' : 'section_title';
  const names = byKey(isByGroup ? totals.topic_group_wise_total_marks : totals.section_wise_total_marks);
  const { topic_wise_info } = optional(learner);
  const groups = byKey(topic_wise_info);
  // An empty list makes `withFigures` return the group's topics with zeros, while undefined makes
  // it return no topics.
  const untouched = topic_wise_info === undefined || groups.has(undefined) ? undefined : [];
  const topicsOf = (key: unknown) => {
    if (key === undefined) return undefined;
    return groups.has(key) ? groups.get(key)?.topics : untouched;
  };
  return {
    ...report,
    user_details: {
      ...learner,
      section_wise_info: sections.length > 0 ? sections : null,
      topic_wise_info: readRecords(totals.topic_wise_total_marks).map((group) => ({
        ...group,
        topics: withFigures(group.topics, topicsOf(group.key)),
        [nameField]: names.get(group.key)?.[nameField],
      })),
    },
  };
}
