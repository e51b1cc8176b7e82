import {
  isRecord,
  readFlag,
  readOptionalNumber,
  readPath,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';

const readCounts = (record: UnknownRecord) => ({
  correct: readOptionalNumber(record.correct_count),
  incorrect: readOptionalNumber(record.incorrect_count),
  skipped: readOptionalNumber(record.skipped_count),
});

export type AnswerCounts = ReturnType<typeof readCounts>;

const readMarksInfo = (value: unknown) => ({
  total: readOptionalNumber(readRecord(value).total),
  topics: readRecords(readRecord(value).topology_wise).map((topic) => ({
    title: readText(topic.topology_title),
    section: readText(topic.section_title),
    marks: readOptionalNumber(topic.marks),
  })),
});

export type MarksInfo = ReturnType<typeof readMarksInfo>;

const readTime = (value: unknown) =>
  isRecord(value) ? { name: readText(value.name), seconds: readOptionalNumber(value.time) } : undefined;

/** The report of an attempt without `is_es_analytics`, or of one of its sections. */
export function readOlderReport(response: unknown) {
  const report = readRecord(response);
  const timing = readRecord(report.timing_info);
  const topper = report.topper_session_info;
  return {
    ...readCounts(report),
    isWithheld: report.show_analytics === false,
    isLive: readFlag(report.is_live),
    score: readOptionalNumber(report.score),
    rank: readOptionalNumber(report.rank),
    percentile: readOptionalNumber(report.percentile),
    topper: isRecord(topper)
      ? { score: readOptionalNumber(topper.score), correct: readOptionalNumber(topper.correct_count) }
      : undefined,
    sections: readRecords(report.section_wise_info).map((entry) => ({
      ...readCounts(entry),
      uid: readText(readPath(entry, 'section.uid')),
      title: readText(readPath(entry, 'section.title')),
      score: readOptionalNumber(entry.score),
      totalScore: readOptionalNumber(entry.total_score),
      accuracy: readOptionalNumber(entry.accuracy),
    })),
    topics: readRecords(report.topology_wise_info).map((entry) => ({
      ...readCounts(entry),
      title: readText(entry.title),
    })),
    negativeMarks: readMarksInfo(report.negative_marks_info),
    missedMarks: readMarksInfo(report.missed_marks_info),
    averageSeconds: readOptionalNumber(timing.avg_time_per_question),
    mostTime: readTime(timing.most_time),
    leastTime: readTime(timing.least_time),
  };
}

export type TestAnalyticsReport = ReturnType<typeof readOlderReport>;
