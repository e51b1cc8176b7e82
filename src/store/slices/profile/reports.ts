import { reportPath, reportReasonsPath } from '@kovani/app/services/endpoints/reports';
import { readOptionalText, readRecords, readText, type UnknownRecord } from '@kovani/platform/read';
import { getRequest, postRequest } from '../../sliceTools';
import { requests } from './actionTypes';

export const getReportOptions = (reportType: string) =>
  getRequest(requests.GET_REPORT_OPTIONS, reportReasonsPath(reportType), { reportType });

export const reportIssue = (reportType: string, uid: string, description: string, reasonUid: string) =>
  postRequest(requests.REPORT_ISSUE, reportPath(), {
    type: reportType,
    uid,
    description,
    reason_uid: reasonUid,
  });

export interface ReportReason {
  readonly uid: string;
  readonly text: string;
  readonly subtext: string;
  readonly children: readonly ReportReason[];
  /** The page that takes reports for this reason. */
  readonly link?: string;
}

export const readReportReason = (reason: UnknownRecord): ReportReason => ({
  uid: readText(reason.uid),
  text: readText(reason.text),
  subtext: readText(reason.subtext),
  children: readRecords(reason.children).map(readReportReason),
  link: readOptionalText(reason.link),
});
