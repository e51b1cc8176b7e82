import { path } from './address';

/** GET why something of this kind can be reported. */
export const reportReasonsPath = (kind: string) => path`v1/report/reasons/?type=${kind}`;
/** POST: a report. */
export const reportPath = () => 'v1/report/';
