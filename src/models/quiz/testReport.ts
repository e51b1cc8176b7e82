import { formatUtils } from '@kovani/app/utils/formatUtils';
import {
  readList,
  readNumber,
  readOptionalNumber,
  readPath,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import { normaliseReport } from './normaliseReport';

/** Marks gained, lost (a positive number) and left unanswered. What the server didn't send is undefined. */
export interface MarksSplit {
  readonly positive?: number;
  readonly negative?: number;
  readonly unanswered?: number;
}

export interface Performance extends MarksSplit {
  readonly score?: number;
  /** From 0 to 1. */
  readonly accuracy?: number;
}

/** A section or topic of a report. */
export interface ReportRow extends MarksSplit {
  readonly key: string;
  readonly title: string;
  readonly totalMarks?: number;
  readonly seconds?: number;
}

export interface TopicGroup {
  readonly key: string;
  readonly title: string;
  readonly topics: readonly ReportRow[];
}

/** The report of an attempt with `is_es_analytics`, or of the first-week test. */
export interface TestReport {
  readonly learner: Performance;
  readonly topper?: Performance;
  readonly median?: Performance;
  readonly rank?: number;
  readonly percentile?: number;
  readonly totalMarks: number;
  /** The distribution of scores. */
  readonly curve?: {
    readonly heights: readonly number[];
    /** The score at each height. If their numbers differ, the heights are at even steps. */
    readonly scores?: readonly number[];
    readonly minScore?: number;
    readonly maxScore?: number;
  };
  readonly sections: readonly ReportRow[];
  readonly topicGroups: readonly TopicGroup[];
  readonly submittedAt?: string;
  /** The learner can have a rank predicted from the score. */
  readonly hasRankPredictor?: boolean;
  /** The server's record of the learner, which the host's assistant takes as it is. */
  readonly userDetails?: UnknownRecord;
}

export const marksText = (marks: number) => formatUtils.decimals(marks);

/** For a cell, which can't be left out. */
export const marksOrDash = (marks: number | undefined) => (marks === undefined ? '-' : marksText(marks));

export const marksUnit = (marks: number) => (marks === 1 ? 'mark' : 'marks');

export const marksWithUnit = (marks: number) => `${marksText(marks)} ${marksUnit(marks)}`;

/** "/20", to follow a score; empty if the total isn't known. */
export const outOfText = (total = 0) => (total > 0 ? `/${marksText(total)}` : '');

/** Stands in where the real distribution isn't known. */
export const FIXED_BELL = Array.from({ length: 91 }, (_, index) => Math.exp(-(((index - 45) / 18) ** 2) / 2));

/** Titles come as a list whose first element holds the text. */
const readTitle = (row: UnknownRecord) =>
  readText(readPath(row.topic_title ?? row.section_title ?? row.topic_group_name, '0.key'));

const readRow = (row: UnknownRecord): ReportRow => ({
  key: readText(row.key),
  title: readTitle(row),
  positive: readOptionalNumber(row.positive_score_sum),
  negative: readOptionalNumber(row.negative_score_sum),
  unanswered: readOptionalNumber(row.unanswered_score_sum),
  totalMarks: readOptionalNumber(row.total_marks),
  seconds: readOptionalNumber(row.time_taken),
});

/** Undefined unless both are known. */
export const marksScored = ({ positive, negative }: MarksSplit): number | undefined =>
  positive === undefined || negative === undefined ? undefined : positive - negative;

const hasFigures = ({ positive, negative, unanswered, seconds }: ReportRow) =>
  [positive, negative, unanswered, seconds].some((figure) => figure !== undefined);

function readPerformance(details: UnknownRecord): Performance {
  const extras = optional(details);
  const positive = readOptionalNumber(extras.session_positive_score_sum ?? extras.median_positive_score);
  const negative = readOptionalNumber(extras.session_negative_score_sum ?? extras.median_negative_score);
  return {
    positive,
    negative,
    unanswered: readOptionalNumber(extras.session_unanswered_score_sum ?? extras.median_unanswered_score),
    score: readOptionalNumber(extras.median_total_score) ?? marksScored({ positive, negative }),
    accuracy: readOptionalNumber(extras.session_accuracy ?? extras.median_accuracy_score),
  };
}

/** The server sends a record with a single key when it has no figures. */
const readOthers = (value: unknown) =>
  Object.keys(readRecord(value)).length > 1 ? readPerformance(readRecord(value)) : undefined;

function readCurve(value: unknown): TestReport['curve'] {
  const curve = readRecord(value);
  return {
    heights: readList(curve.y_axis).map((height) => readNumber(height)),
    scores: readList(curve.x_axis).map((score) => readNumber(score)),
    minScore: readOptionalNumber(curve.min_score),
    maxScore: readOptionalNumber(curve.max_score),
  };
}

/** What a response says of the other learners. It may be only a part of a report. */
export function readReportPart(response: unknown): Partial<TestReport> {
  const { topper_details, median_details, bell_curve_data } = optional(readRecord(response));
  return {
    ...(topper_details ? { topper: readOthers(topper_details) } : undefined),
    ...(median_details ? { median: readOthers(median_details) } : undefined),
    ...(bell_curve_data ? { curve: readCurve(bell_curve_data) } : undefined),
  };
}

/** Returns undefined for a report that isn't ready. */
export function readTestReport(response: unknown): TestReport | undefined {
  const report = normaliseReport(readRecord(response));
  const { user_details } = optional(report);
  if (!user_details) return undefined;
  const learner = readRecord(user_details);
  return {
    ...readReportPart(report),
    learner: readPerformance(learner),
    rank: readOptionalNumber(learner.rank),
    percentile: readOptionalNumber(learner.session_percentile),
    totalMarks: readNumber(readPath(report, 'quiz_details.total_marks')),
    sections: readRecords(learner.section_wise_info).map(readRow).filter(hasFigures),
    topicGroups: readRecords(learner.topic_wise_info)
      .map((group) => ({
        key: readText(group.key),
        title: readTitle(group),
        topics: readRecords(group.topics).map(readRow),
      }))
      .filter(({ topics }) => topics.length > 0),
    userDetails: learner,
    submittedAt: readText(report.submitted_at),
    hasRankPredictor: Boolean(report.rankPredictor),
  };
}
