/*
 * Connects uncaught errors to `reportProblem` and re-exports what the app needs for reporting.
 */
import { reportProblem, setRelease } from './crashReports';
import { onUncaughtError } from './uncaughtErrors';

export type { ProblemReport } from './crashReports';
export { leaveBreadcrumb, reportProblem } from './crashReports';
export { ErrorBoundary } from './ErrorBoundary';

let isStarted = false;

/** Starts reporting uncaught errors. `release` identifies the build in each report. */
export function startCrashReporter(release: string): void {
  setRelease(release);
  // A second handler would wrap the first and report errors twice; a repeated call only updates
  // the release.
  if (isStarted) return;
  isStarted = true;
  onUncaughtError((error, isFatal) => reportProblem(error, { severity: isFatal ? 'fatal' : 'error' }));
}
