/*
 * Posts an issue report to two places, the report service and the help desk, each with its own
 * field names. The two requests are independent, and the caller decides when to repeat either.
 */
import { postAndConfirm } from '@kovani/class-player/requests/feedbackService';
import { getUrl } from '@kovani/class-player/requests/serverUrls';

interface IssueReport {
  readonly text: string;
  /** Empty without a picture. */
  readonly imageUrl: string;
}

const OPEN = 2;
const LOW_PRIORITY = 1;

/** Resolves with whether the service accepted the report. */
export const submitIssueReport = ({ text, imageUrl }: IssueReport, isReplay: boolean) =>
  postAndConfirm(getUrl('REPORT_SUBMIT_URL'), {
    text,
    image_url: imageUrl,
    issue_type: isReplay ? 'ReplayClass' : 'LiveClass',
  });

/**
 * Resolves with whether the ticket was accepted. Without a picture it sends null, where the report
 * sends an empty text.
 */
export const openHelpDeskTicket = ({ text, imageUrl }: IssueReport) =>
  postAndConfirm(getUrl('REPORT_SUBMIT_FRESHDESK_URL'), {
    description: text,
    subject: 'Live Class learner issue',
    status: OPEN,
    priority: LOW_PRIORITY,
    image_url: imageUrl || null,
    'custom_fields[cf_disposition]': 'Others',
  });
