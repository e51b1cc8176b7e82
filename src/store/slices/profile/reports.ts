import { reportPath, reportReasonsPath } from '@kovani/app/services/endpoints/reports';
import { readOptionalText, readRecords, readText, type UnknownRecord } from '@kovani/platform/read';
import { defineRequest } from '../../defineRequest';

export const getReportOptions = defineRequest('profile/GET_REPORT_OPTIONS', {
  url: (reportType: string) => reportReasonsPath(reportType),
  read: (response) => readRecords(response).map(readReportReason),
});

interface Report {
  readonly type: string;
  readonly uid: string;
  readonly description: string;
  readonly reason_uid: string;
}

const report = defineRequest('profile/REPORT_ISSUE', {
  url: (_report: Report) => reportPath(),
  body: (sent) => sent,
});

export const reportIssue = (type: string, uid: string, description: string, reason_uid: string) =>
  report({ type, uid, description, reason_uid });

export interface ReportReason {
  readonly uid: string;
  readonly text: string;
  readonly subtext: string;
  readonly children: readonly ReportReason[];
  /** The page that takes reports for this reason. */
  readonly link?: string;
}

const readReportReason = (reason: UnknownRecord): ReportReason => ({
  uid: readText(reason.uid),
  text: readText(reason.text),
  subtext: readText(reason.subtext),
  children: readRecords(reason.children).map(readReportReason),
  link: readOptionalText(reason.link),
});
