import { plagiarismPath } from '@kovani/app/services/endpoints/profiles';
import { reportPath, reportReasonsPath } from '@kovani/app/services/endpoints/reports';
import { readOptionalText, readRecords, readText, type UnknownRecord } from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import { defineRequest } from '../../defineRequest';
import { type ByKey, entryOf, reducerOf, withEntry } from '../../sliceTools';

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
  link: readOptionalText(optional(reason).link),
});

export const getReportOptions = defineRequest('profile/GET_REPORT_OPTIONS', {
  url: (reportType: string) => reportReasonsPath(reportType),
  read: (response) => readRecords(response).map(readReportReason),
});

const report = defineRequest('profile/REPORT_ISSUE', {
  url: () => reportPath(),
  body: (sent: Readonly<Record<'type' | 'uid' | 'description' | 'reason_uid', string>>) => sent,
  // The server refuses a second report, or stores both. No read lists them.
  confirm: 'impossible',
});
export const reportIssue = (type: string, uid: string, description: string, reason_uid: string) =>
  report({ type, uid, description, reason_uid });

/** Reports copied content. */
export const submitPlagiarism = defineRequest('profile/SUBMIT_PLAGIARISM', {
  url: () => plagiarismPath(),
  body: (copied: UnknownRecord) => copied,
  // Reports the content twice. No read lists the reports.
  confirm: 'impossible',
});

export const reportFields = {
  /** The reasons for the content type that was requested last. */
  reportOptions: reducerOf<ByKey<readonly ReportReason[]>>(
    {},
    getReportOptions.on({ success: (_, reportType, reasons) => withEntry({}, reportType, reasons) }),
  ),
};

interface Root {
  readonly profile: { readonly reportOptions: ByKey<readonly ReportReason[]> };
}

export const selectReportOptions = ({ profile }: Root, reportType: string) =>
  entryOf(profile.reportOptions, reportType);
