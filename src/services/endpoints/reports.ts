import { path } from './path';

/** GET the report reasons for a content type. */
export const reportReasonsPath = (kind: string) => path`v1/report/reasons/?type=${kind}`;
/** POST: a report. */
export const reportPath = () => 'v1/report/';
